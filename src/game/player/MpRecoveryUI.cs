namespace OSTREL.InGame;

/// <summary>A bottle that fills the guild master's magic points.</summary>
public sealed class MpRecoveryUI : Column
{
    readonly ItemPicture bottle = new("potion_mp", rarity: 1);
    readonly Label text = new("", TextStyle.Body) { Colour = Skin.Text2, Lines = 3 };
    readonly Button use = new(Localizer.GetString("INGAME_Common_USE"), size: ButtonSize.Large);
    readonly Button toShop = new(Localizer.GetString("TOWN_TO_SHOP"), Skin.Azure, size: ButtonSize.Large)
    {
        Name = "Buy lemonade",
    };

    public MpRecoveryUI(string item)
    {
        Gap = 40;
        Children =
        [
            new Row
            {
                Gap = 36,
                Children =
                [
                    bottle,
                    new Column
                    {
                        Grow = 1, Gap = 8,
                        Children = [new Label(item, TextStyle.Head), text],
                    },
                ],
            },
            MpStatusUI, use, toShop,
        ];
    }

    public MpStatusUI MpStatusUI { get; } = new(isOnPaper: true);
    public Listenable<Unit> MpRecoveryEventListenable => use.ToListenable();

    /// <summary>The player has no bottle, and wants to buy one.</summary>
    public Listenable<Unit> OnShop => toShop.ToListenable();

    /// <param name="hasShop">Its door is open: a newcomer is not led past it.</param>
    public void Show(int bottles, bool isFull, bool hasShop)
    {
        bottle.Count = $"×{bottles}";
        text.Text = Localizer.GetString(
            bottles > 0 ? "INGAME_MpRecoveryUI_TEXT" : "INGAME_PlayerInfoUI_NOPOTION");
        (use.IsVisible, toShop.IsVisible) = (bottles > 0, bottles == 0 && hasShop);
        use.IsEnabled = !isFull;
        use.Reason = Localizer.GetString("INGAME_MpRecoveryUI_FULL");
    }
}
