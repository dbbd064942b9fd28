namespace OSTREL.InGame;

/// <summary>What the party has brought home meanwhile.</summary>
public sealed class WelcomeBackUI : Column
{
    readonly Label inactiveTimeText = new("", TextStyle.Strong.Medium)
    {
        TextAlign = Align.Center, Lines = 3,
    };

    readonly Rays rays = new() { Left = 0, Right = 0, Top = -230, Height = 900, Opacity = 0 };
    readonly Bunting bunting = new() { Left = 8, Right = 8, Top = 0 };
    readonly Icon pile = new("gold_pile", 260);
    readonly Label goldEarnedText = new("", TextStyle.Hero) { IsOutlined = true, Colour = Skin.Brass, Least = 60 };
    readonly Label roomsExploredText = new("", TextStyle.Title);
    readonly Row roomsExplored = new() { Ground = Skin.Well, Padding = (32, 20), Gap = 24 };
    readonly Column stall = new() { Ground = Skin.Well, Padding = (24, 18, 32, 22), IsVisible = false };
    readonly Button continueButton = new(Localizer.GetString("INGAME_WelcomeBackUI_CONTINUE"), size: ButtonSize.Large);

    public WelcomeBackUI()
    {
        (Gap, Padding) = (36, (0, 24, 0, 0));
        Children =
        [
            inactiveTimeText,
            new Shrine
            {
                Ground = Skin.Well,
                Children =
                [
                    rays, bunting,
                    new Column
                    {
                        Padding = (32, 116, 32, 40), Gap = 16, Align = Align.Center,
                        Children = [pile, Caption("INGAME_WelcomeBackUI_GOLD"), goldEarnedText],
                    },
                ],
            },
            roomsExplored, stall, continueButton,
        ];
        continueButton.OnClick += goldEarnedText.Sparkle;
        roomsExplored.Children =
            [new Icon("record", 88), Caption("INGAME_WelcomeBackUI_ROOMS", grow: 1), roomsExploredText];
    }

    public Listenable<Unit> OnContinueButton => continueButton.ToListenable();

    public void Set(string words, int rooms, string gold)
    {
        (inactiveTimeText.Text, goldEarnedText.Text) = (words, gold);
        (roomsExploredText.Text, roomsExplored.IsVisible) = ($"{rooms}", rooms > 0);
    }

    /// <summary>The stall has earned something too.</summary>
    public void ShowSales(SalesLine.Look sales) => (stall.Children, stall.IsVisible) = ([new SalesLine(sales)], true);

    /// <summary>It is a present. The player should see how it appears.</summary>
    public async Task Celebrate()
    {
        SE.Play(SEType.Reward);
        _ = rays.Spread();
        _ = pile.Pop();
        await goldEarnedText.Pop();
        goldEarnedText.Sparkle();
    }

    /// <summary>Light that leaves the paper around it alone.</summary>
    sealed class Shrine : Overlay
    {
        protected override bool IsAlwaysLive => true;
        protected override bool IsClipping => true;

        protected override void DrawChildren(Painter painter)
        {
            painter.Canvas.Save();
            painter.ClipRound(Box, 24);
            base.DrawChildren(painter);
            painter.Canvas.Restore();
        }
    }

    static Label Caption(string label, float grow = 0) =>
        new(Localizer.GetString(label), TextStyle.Body.Bold) { Colour = Skin.Text2, Grow = grow };
}
