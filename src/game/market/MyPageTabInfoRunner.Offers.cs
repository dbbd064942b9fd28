/*
 * Shows one of the player's own offers in a popup and takes it back from the market. A pressed
 * card creates the popup entity, and its button sends a SuspendProductMessage. That asks the
 * server in a task and ends in a SuspendProductCompletedMessage, which hands over the goods. The
 * popup's entity id travels through these messages, so that the answer reaches the window it came
 * from.
 */
namespace OSTREL.InGame;

/// <summary>An own offer from near. What nobody has bought yet can be taken back.</summary>
public sealed partial class MyPageTabInfoRunner
{
    /// <summary>What the player has is not what it was, neither in his bag nor in his purse.</summary>
    static Command ReadBelongings { get; } = Command.Batch(
        Orders.ReadBelongings(ChangeUtType.None), Dispatch.Just<InGameInventoryItemRunner.RequestGetItemBoxMessage>());

    Updater OfferUpdater() => Updater.Batch(
        Updater.CaseOf<ClickedMerchandiseMessage>(OnClickedMerchandise),
        Updater.CaseOf<SuspendProductMessage>(OnSuspendProduct),
        Updater.CaseOf<SuspendProductCompletedMessage>(OnSuspendProductCompleted));

    static Command OnClickedMerchandise(World world, ClickedMerchandiseMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("SHOP_TAB_MINE") },
            new MerchandiseDetailState(message.Offer));
        return Command.None;
    }

    /// <summary>
    /// Drawn again whenever the time left changes. The offer itself is the one from the moment of
    /// opening.
    /// </summary>
    static Command BindDetail(EntityId id, MarketProductData offer, MarketDetailUI view) => Command.Batch(
        Render.OnChanged(_ => ShopLooks.TimeUntil(offer.SellEndAt), (_, _, _) =>
            view.Show(MarketLooks.DetailOf(offer) with { IsOwn = true })),
        Dispatch.OnEvent(view.OnSuspendClick, _ => new SuspendProductMessage(id, offer)));

    Command OnSuspendProduct(World world, SuspendProductMessage message) =>
        Orders.Place(world, message.EntityId, async cancel =>
        {
            // Goes along with the API call for the case that the server refuses: the stall then
            // shows something outdated, so the popup closes and the tab is read again.
            var afterRefusal = Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId), Dispatch.Just<RefreshCurrentTabMessage>());
            var (delivery, result) = await Orders.Send(ShopMarketInfoUI.TabType.MyPage, cancel, () =>
                ApiList.SuspendMarketProduct(cancel, message.Offer.Id, afterRefusal));
            // Awaited before the message is sent, so the stall is up to date when the popup
            // closes.
            if (delivery == Delivery.Done)
                await SyncStall(cancel);
            // The server's offer says how much has come back, and that quantity is handed over.
            // Without one, the offer known from the popup takes its place.
            return new SuspendProductCompletedMessage(
                message.EntityId,
                (result.Response as SuspensionMarketProductResponse)?.CancelMarketProduct ?? message.Offer, delivery);
        });

    Command OnSuspendProductCompleted(World world, SuspendProductCompletedMessage message) =>
        Orders.Receive(world, message.EntityId, message.Delivery, () =>
        {
            ShopNotificationRunner.TellOfChange(world);
            return Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId),
                MarketPopup.HandOver(world, message.Offer, message.Offer.Quantity), ReadBelongings);
        });

    /// <summary>
    /// Reads the three lists side by side and ends when all are there. Selling uses it too.
    /// </summary>
    internal static Task SyncStall(CancellationToken cancel) => Task.WhenAll(
        PlayerData.UserSellAdventurerProducts.SyncFromServer(cancel),
        PlayerData.UserSellItemProducts.SyncFromServer(cancel), PlayerData.UserSoldProductLogs.SyncFromServer(cancel));
}
