namespace OSTREL.InGame;

/// <summary>Whoever has no drink left can have one from the shop without leaving the fight.</summary>
public sealed partial class PlayerInfoUIRunner
{
    readonly record struct OfferedDrinkMessage(ShopProductData? Offer) : IMessage;
    readonly record struct BuyDrinkMessage(EntityId Window) : IMessage;
    readonly record struct BoughtDrinkMessage(EntityId Window, Delivery Delivery) : IMessage;

    static Updater DrinksUpdater() => Updater.Batch(
        Updater.CaseOf<OfferedDrinkMessage>(OnOfferedDrink),
        Updater.CaseOf<BuyDrinkMessage>(OnBuyDrink),
        Updater.CaseOf<BoughtDrinkMessage>(OnBoughtDrink));

    static bool NeedsDrink(ReadOnlyWorld world) => !HasDrink(world) && IsShopOpen(world);

    static Command AskForDrink { get; } = Dispatch.FromTask(async (_, cancel) =>
        new OfferedDrinkMessage(await ShopTabInfoRunner.FindPlainOffer(Drink, cancel)));

    static Command OnOfferedDrink(World world, OfferedDrinkMessage message)
    {
        world.Entities.InspectFirst<MpRecoveryUIState>((ref state) => state = new(message.Offer, IsAsked: false));
        return Command.None;
    }

    /// <summary>What a drink costs; empty where there is none for this player, and null until that is known.</summary>
    static string? PriceOfDrink(ReadOnlyWorld world) =>
        world.Entities.First<MpRecoveryUIState>().WithDefault(default) is var window && window.IsAsked ? null
        : window.Offer is { } offer && new ShopOffer(offer, ShopLooks.PurseOf(world)) is { Most: > 0, Price: var price }
            ? ShopLooks.TextOf(price)
        : "";

    static Command OnBuyDrink(World world, BuyDrinkMessage message) =>
        world.Entities.Get<MpRecoveryUIState>(message.Window).WithDefault(default).Offer is not { } offer
            ? Command.None
            : Orders.Place(world, message.Window, async cancel =>
            {
                var (delivery, _) = await Orders.Send(ShopMarketInfoUI.TabType.Shop, cancel, () =>
                    ApiList.ShopProductPurchase(offer.Id, 1, cancel, Command.None));
                return new BoughtDrinkMessage(message.Window, delivery);
            });

    static Command OnBoughtDrink(World world, BoughtDrinkMessage message) =>
        Orders.Receive(world, message.Window, message.Delivery, () => Command.Batch(
            Dispatch.Just(_ => new InGameInventoryItemRunner.RefreshItemStateMessage(
                new[] { Dispatch.Just<UseMaxMpRecoverItemMessage>() })),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.ShopPurchase))));
}
