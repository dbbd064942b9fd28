using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>Stands over the slots of a party: its name, and what all of them deal together.</summary>
public sealed class PartyHeadUI : Row
{
    readonly Label name = new("", TextStyle.Body.Black) { IsOutlined = true };
    readonly Number damage = new(TextStyle.Body.Black) { Colour = Skin.White };

    /// <summary>One burns for everybody who has come. They hang here while the tools leave them no room.</summary>
    readonly GateLamp[] lamps =
    [
        .. Enumerable.Range(0, InGameContents.MAX_PARTY_ADVENTURER_NUM).Select(_ => new GateLamp { Scale = 0.44f }),
    ];
    readonly Row hooks;

    public PartyHeadUI()
    {
        hooks = new()
        {
            Left = 0, Right = 0, Top = 0, Height = 84, Justify = Justify.Center, IsVisible = false, Children = lamps,
        };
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
                    new Overlay { Left = 0, Right = 0, Top = 40, Height = 5, Ground = Skin.Plain(Skin.Line, 3) }, hooks,
                ],
            },
            new Icon("damage", 48), damage,
        ];
    }

    /// <param name="lit">So many burn; 0 hides them all.</param>
    public void ShowLamps(int lit)
    {
        hooks.IsVisible = lit > 0;
        foreach (var (place, lamp) in lamps.Index())
            lamp.IsLit = place < lit;
    }

    public void Show(string party, Amount total) => (name.Text, damage.Value) = (party, total);
}
