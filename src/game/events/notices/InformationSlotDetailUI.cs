namespace OSTREL.InGame;

/// <summary>A notice as a whole.</summary>
public sealed class InformationSlotDetailUI : Column
{
    /// <param name="Text">Its addresses are links.</param>
    /// <param name="Picture">A key of <see cref="ScenePictures"/>; empty for none.</param>
    /// <param name="IsSilent">It no longer opens by itself; null for one that never does so twice.</param>
    public readonly record struct Look(
        string Title, string Text, string Time, NotificationType Type, string Picture, bool? IsSilent, bool HasShop);

    const float PictureHeight = 560;

    readonly CheckLine silent = new(Localizer.GetString("SUB_TUTORIAL_HIDE"), TextStyle.Body)
    {
        Name = "Not again", Justify = Justify.Center,
    };

    readonly Button shop = new(Localizer.GetString("NOTICE_SHOP"), icon: "tab_shop")
    {
        Name = "Shop", Self = Align.Center,
    };

    readonly Button next = new(Localizer.GetString("NOTICE_NEXT"), icon: "arrow_next")
    {
        Name = "Next", Self = Align.Center, IsVisible = false,
    };

    /// <summary>The button that leads to the dungeon of which the notice tells.</summary>
    public Button Way { get; } = new(" ", Skin.Violet, "event_treasure")
    {
        Name = "Way", Self = Align.Center, IsVisible = false,
    };

    public InformationSlotDetailUI() => (Gap, Shrink) = (28, 1);

    /// <summary>The player does not want to see it again by itself, or does after all.</summary>
    public Listenable<bool> OnCheckMarkSwitched =>
        Listenable.Create<bool>(hear => silent.OnChange += hear, hear => silent.OnChange -= hear);

    public Listenable<Unit> OnShopClick => shop.ToListenable();
    public Listenable<Unit> OnNext => next.ToListenable();

    /// <summary>There are others that the player has not read.</summary>
    public bool HasNext { set => next.IsVisible = value; }

    public void Show(Look look)
    {
        silent.IsTicked = look.IsSilent ?? false;
        Children =
        [
            new Label(look.Title, TextStyle.Price) { Lines = 4, TextAlign = Align.Center },
            new Row
            {
                Gap = 16, Justify = Justify.Center, Children =
                [
                    .. InformationSlotUI.TagOf(look.Type) is { } tag ? (Node[])[tag] : [],
                    new Label(look.Time, TextStyle.Note) { Colour = Skin.Text2 },
                ],
            },
            new ScrollView(
                [
                    .. look.Picture.Length > 0 ? (Node[])[new ScenePictureUI(look.Picture, PictureHeight)] : [],
                    new Label(look.Text, TextStyle.Body)
                    {
                        Lines = 200, IsMarkup = true, OnLink = address => JavaScriptLib.OpenURL(address),
                    },
                ])
            {
                Gap = 24, Inset = (8, 8, 8, 16), Grow = 0, Shrink = 1,
            },
            Way, next,
            .. look.HasShop ? (Node[])[shop] : [],
            .. look.IsSilent is not null ? (Node[])[silent] : [],
        ];
    }
}
