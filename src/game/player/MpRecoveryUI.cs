namespace OSTREL.InGame;

/// <summary>A bottle that fills the guild master's magic points.</summary>
public sealed class MpRecoveryUI : Column
{
    /// <param name="HasShop">Its door is open: a newcomer is not led past it.</param>
    /// <param name="Price">
    /// Of a drink, in UT; empty where the player cannot have one, and null until the shop has answered.
    /// </param>
    public readonly record struct Look(int Bottles, bool IsFull, bool HasShop, string? Price);

    readonly ItemPicture bottle = new("potion_mp", rarity: 1);
    readonly Label text = new("", TextStyle.Body) { Colour = Skin.Text2, Lines = 3 };
    readonly Button use = new(Localizer.GetString("INGAME_Common_USE"), size: ButtonSize.Large);
    readonly Button buy = new(
        Localizer.GetString("INGAME_MpRecoveryUI_BUY"), Skin.Violet, size: ButtonSize.Large) { Name = "Buy and drink" };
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
            MpStatusUI, use, buy, toShop,
        ];
    }

    public MpStatusUI MpStatusUI { get; } = new(isOnPaper: true);
    public Listenable<Unit> MpRecoveryEventListenable => use.ToListenable();

    /// <summary>The player has no bottle, and wants one at once.</summary>
    public Listenable<Unit> OnBuy => buy.ToListenable();

    /// <summary>The player has no bottle, and wants to see how he comes by one.</summary>
    public Listenable<Unit> OnShop => toShop.ToListenable();

    /// <summary>A drink is on its way.</summary>
    public bool IsWaiting { set => buy.IsWaiting = value; }

    public void Show(Look look)
    {
        var (hasBottle, hasOffer) = (look.Bottles > 0, look.Price != "");
        bottle.Count = $"×{look.Bottles}";
        text.Text = Localizer.GetString(
            hasBottle || hasOffer ? "INGAME_MpRecoveryUI_TEXT" : "INGAME_PlayerInfoUI_NOPOTION");
        (use.IsVisible, buy.IsVisible, toShop.IsVisible) = (
            hasBottle, !hasBottle && hasOffer, !hasBottle && !hasOffer && look.HasShop);
        buy.IsWaiting = look.Price is null;
        if (look.Price is { } price)
            buy.ShowPrice("token_ut", price);
        foreach (var button in new[] { use, buy })
            (button.IsEnabled, button.Reason) = (!look.IsFull, Localizer.GetString("INGAME_MpRecoveryUI_FULL"));
    }
}
