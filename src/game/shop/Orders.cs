using static OSTREL.InGame.ShopMarketInfoUI;

namespace OSTREL.InGame;

/// <summary>What has become of an order. Why it was refused has the player been told already.</summary>
public enum Delivery { Refused, ShopClosed, Done }

/// <summary>
/// Whatever is bought, offered or taken back is ordered in a popup. Its button waits until the server has answered, so
/// that a second tap orders nothing.
/// </summary>
static class Orders
{
    /// <summary>Beside the popup's own state while the answer is on its way.</summary>
    record struct SentState : IState;

    /// <param name="send">Ends in the message that tells what has become of it.</param>
    public static Command Place<M>(World world, EntityId popup, Func<CancellationToken, Task<M>> send)
        where M : struct, IMessage
    {
        if (!world.Entities.Get(popup).TryGet(out var entity) || entity.Has<SentState>())
            return Command.None;
        entity.Add(new SentState());
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            return await send(cancel);
        });
    }

    /// <summary>Sends the order, if the page on which it was made is open.</summary>
    public static async Task<(Delivery, ApiResult)> Send(
        TabType page, CancellationToken cancel, Func<Task<ApiResult>> order)
    {
        // Whoever reads that the connection is lost must not get the goods all the same: he would order them again.
        if (await ApiList.MaintenanceGameStatus(cancel, isErrorCheck: true) is { IsSuccessful: false } lost)
            return (Delivery.Refused, lost);
        if (ShopMarketInfoRunner.IsClosed(page))
            return (Delivery.ShopClosed, default);
        var result = await order();
        return (
            result.IsSuccessful ? Delivery.Done
            : ShopMarketInfoRunner.CheckMaintenanceError(result) ? Delivery.ShopClosed
            : Delivery.Refused, result);
    }

    public static Command Receive(World world, EntityId popup, Delivery delivery, Func<Command> whenDone)
    {
        world.Entities.Get(popup).Inspect(entity => entity.Remove<SentState>());
        return delivery switch
        {
            Delivery.Done => whenDone(),
            Delivery.ShopClosed => Dispatch.Just<ShopMarketInfoRunner.CheckMaintenanceMessage>(),
            _ => Command.None,
        };
    }

    /// <summary>The player has other things than before, and another balance.</summary>
    public static Command ReadBelongings(ChangeUtType reason) => Command.Batch(
        Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>(),
        Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(reason)));

    /// <summary>Has the popup's button wait with the player.</summary>
    public static Command BindWaiting(EntityId popup, Action<bool> show) => Render.OnChanged(
        world => world.Entities.Get<SentState>(popup).Unwrap(_ => true, false), (isWaiting, _, _) => show(isWaiting));
}
