namespace OSTREL.InGame;

/// <summary>What somebody is good at besides fighting. A press on a value explains it.</summary>
public sealed class AdventurerFactsUI : Row
{
    /// <summary>What a value is good for.</summary>
    public enum Use { WayHome, Chests, Extras }

    /// <param name="IsFull">Time alone brings no more of it.</param>
    public readonly record struct Fact(
        string Icon, string Name, string Value, string Help, bool IsLow = false, bool IsFull = false,
        Use Use = Use.WayHome)
    {
        /// <summary>The value is more than nothing.</summary>
        public bool HasAny => Value.Split('/')[0].Any(letter => letter is >= '1' and <= '9');
    }

    static readonly Ground Underline = (painter, node) => painter.Fill(
        SKRect.Create(0, node.Size.Height - 4, node.Size.Width, 4), 2, Skin.Rule);

    public AdventurerFactsUI() => (Wraps, Gap, Margin) = (true, 60, (0, 40, 0, 0));

    /// <param name="isInGroups">By what they are good for.</param>
    public void Show(Fact[] facts, bool isInGroups)
    {
        Children = isInGroups
            ? [.. facts.GroupBy(fact => fact.Use).OrderBy(group => group.Key).Select(GroupOf)]
            : [.. facts.Select(FactLine)];
        IsVisible = facts.Length > 0;
    }

    /// <summary>Small extras are many, and hardly differ from one to the other: they fold into a window.</summary>
    Node GroupOf(IGrouping<Use, Fact> group)
    {
        if (group.Key != Use.Extras)
            return new Column
            {
                Self = Align.Start,
                Children =
                [
                    new Label(Localizer.GetString($"ADVENTURER_SHEET_{group.Key}"), TextStyle.Small.Bold),
                    .. group.Select(FactLine),
                ],
            };
        var title = Localizer.GetString("ADVENTURER_SHEET_Extras");
        var open = new Button(title, Skin.Cream, size: ButtonSize.Small)
        {
            Name = "Extras", OnClick = () => _ = Screen!.Open(new Window(title, 1160)
            {
                Body =
                [
                    new ScrollView([.. group.Select(ExtraLine)])
                    {
                        Grow = 0, Shrink = 1, Inset = (24, 4), Margin = (-16, 0), Ground = Skin.Well,
                    },
                ],
            }, from: this),
        };
        return new Row { Width = 1200, Justify = Justify.Center, Margin = (0, 24, 0, 8), Children = [open] };
    }

    static Row ExtraLine(Fact fact) => new()
    {
        Gap = 24, Padding = (0, 14, 0, 18), Ground = Underline,
        Children =
        [
            new Icon(fact.Icon, 72),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(fact.Name, TextStyle.Body.Bold),
                    new Label(fact.Help, TextStyle.Small) { Colour = Skin.Text2, Lines = 4 },
                ],
            },
            new Label(fact.Value, TextStyle.Strong),
        ],
    };

    /// <summary>All of it can be pressed, so a faint sign is enough.</summary>
    Row FactLine(Fact fact)
    {
        var line = new Row
        {
            Width = 570, Height = 80, Gap = 14, Ground = Underline,
            Children =
            [
                new Icon(fact.Icon, 56),
                new Label(fact.Name, TextStyle.Small) { Colour = Skin.Slate, Grow = 1, Least = 32 },
                new Label(fact.Value, TextStyle.Strong)
                {
                    Colour = fact.IsLow ? Skin.Bad : fact.IsFull ? Skin.Good : null,
                },
                AdventurerDetailUI.HelpSign(),
            ],
        };
        line.OnClick = () => Screen!.ShowTooltip(line, new Tooltip(fact.Name, fact.Help));
        return line;
    }
}
