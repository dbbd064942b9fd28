namespace OSTREL.InGame;

/// <summary>Stands over the slots of a party: its name, and what all of them deal together.</summary>
public sealed class PartyHeadUI : Row
{
    readonly Label name = new("", TextStyle.Body.Black) { IsOutlined = true };
    readonly Number damage = new(TextStyle.Body.Black) { Colour = Skin.White };

    readonly Button overview = new(
        Localizer.GetString("INGAME_PartyInfo_COMPACT"), Skin.Petrol, "grid", ButtonSize.Small)
    {
        Name = "INGAME_PartyInfo_COMPACT", Height = 84, Padding = (24, 4, 28, 14), IsVisible = false,
    };

    public PartyHeadUI()
    {
        (Gap, Height, Margin) = (16, 84, (0, 4, 0, 0));
        Children =
        [
            new Row
            {
                MinWidth = 250, Height = 84, Padding = (32, 0, 32, 14), Justify = Justify.Center,
                Ground = Skin.Pennant(Skin.Vermilion, 14, 7), Children = [name],
            },
            new Overlay
            {
                Grow = 1, Height = 84,
                Children =
                [
                    new Overlay { Left = 0, Right = 0, Top = 40, Height = 5, Ground = Skin.Plain(Skin.Line, 3) },
                ],
            },
            new Icon("damage", 48), damage, overview,
        ];
    }

    /// <summary>The player wants to see everybody at one glance.</summary>
    public Listenable<Unit> OnOverview => overview.ToListenable();

    /// <summary>Only the first party has the button to the overview.</summary>
    public bool HasOverview { set => overview.IsVisible = value; }

    public void Show(string party, Amount total) => (name.Text, damage.Value) = (party, total);
}
