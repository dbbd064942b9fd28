namespace OSTREL.InGame;

/// <summary>Something that may come out, with its chance: of a box, or a skill of a shard.</summary>
/// <param name="Note">Below the name: how many, or what it does.</param>
/// <param name="Chance">In percent, or nothing where only the thing itself matters.</param>
public sealed record PrizeLook(string Icon, int Rarity, string Name, string Note, double? Chance = null)
{
    /// <summary>What it is good for, told to whoever presses it.</summary>
    public string Help { get; init; } = "";
}

public sealed class PrizeLine : Row
{
    const float LineHeight = 116, RuleHeight = 4, ListEdge = 10;

    public PrizeLine(PrizeLook look)
    {
        (MinHeight, Gap, Padding) = (LineHeight, 24, (20, 10, 28, 10));
        if (look.Help.Length > 0)
            OnClick = () => Screen!.ShowTooltip(this, new Tooltip(look.Name, look.Help));
        Children =
        [
            new Portrait(92)
            {
                Rarity = look.Rarity, HasPips = false, Radius = 24,
                Children = [new Icon(look.Icon, 68) { Self = Align.Center }],
            },
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(look.Name, TextStyle.Body.Bold) { Least = 32 },
                    new Label(look.Note, TextStyle.Note)
                    {
                        Colour = Skin.Text2, IsVisible = look.Note.Length > 0, IsMarkup = true, Lines = 2, Least = 32,
                    },
                ],
            },
            new Label(
                look.Chance is { } chance
                    ? Localizer.GetStringFormat("UNIT_PERCENT", FormattableString.Invariant($"{chance:0.##}"))
                    : "",
                TextStyle.Strong),
        ];
    }

    /// <summary>The height of a list that ends within a line, so that one sees that it goes on.</summary>
    public static float HeightOf(int lines) => ListEdge + (lines + 0.6f) * (LineHeight + RuleHeight);

    /// <summary>A list that fills the room it gets, with a rule between the lines.</summary>
    public static ScrollView List(IEnumerable<PrizeLook> looks, Action<int>? onClick = null) => new(
    [
        .. looks.SelectMany((look, place) => new Node[]
        {
            new Node { Height = place == 0 ? 0 : RuleHeight, Margin = (20, 0), Ground = Skin.Plain(Skin.Rule, 2) },
            new PrizeLine(look).With(line => line.OnClick = onClick is null ? line.OnClick : () => onClick(place)),
        }),
    ])
    {
        Grow = 0, Shrink = 1, Inset = (0, ListEdge),
    };
}
