using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>What the party has brought home meanwhile.</summary>
public sealed class WelcomeBackUI : Column
{
    readonly Label inactiveTimeText = new("", TextStyle.Strong.Medium)
    {
        TextAlign = Align.Center, Lines = 3,
    };

    readonly Label goldEarnedText = new("", TextStyle.Hero) { IsOutlined = true, Colour = Skin.Brass, Least = 60 };
    readonly Label roomsExploredText = new("", TextStyle.Title);
    readonly Row roomsExplored = new() { Ground = Skin.Well, Padding = (32, 20), Gap = 24 };
    readonly Button continueButton = new(Localizer.GetString("INGAME_WelcomeBackUI_CONTINUE"), size: ButtonSize.Large);

    public WelcomeBackUI()
    {
        (Gap, Padding) = (36, (0, 24, 0, 0));
        Children =
        [
            inactiveTimeText,
            new Column
            {
                Ground = Skin.Well, Padding = (32, 40), Gap = 16, Align = Align.Center,
                Children =
                [
                    new Icon("gold_pile", 260),
                    Caption("INGAME_WelcomeBackUI_GOLD"),
                    goldEarnedText,
                ],
            },
            roomsExplored, continueButton,
        ];
        continueButton.OnClick += () =>
        {
            SE.Play(SEType.Reward);
            goldEarnedText.Sparkle();
        };
        roomsExplored.Children =
            [new Icon("record", 88), Caption("INGAME_WelcomeBackUI_ROOMS", grow: 1), roomsExploredText];
    }

    public Listenable<Unit> OnContinueButton => continueButton.ToListenable();

    public void Set(string inactiveTime, int rooms, string gold)
    {
        inactiveTimeText.Text = Localizer.GetStringFormat("INGAME_WelcomeBackUI_AWAY", inactiveTime);
        (roomsExploredText.Text, roomsExplored.IsVisible, goldEarnedText.Text) = ($"{rooms}", rooms > 0, gold);
    }

    static Label Caption(string label, float grow = 0) =>
        new(Localizer.GetString(label), TextStyle.Body.Bold) { Colour = Skin.Text2, Grow = grow };
}
