using static OSTREL.InGame.MyPageTabInfoUI;

namespace OSTREL.InGame;

public sealed partial class MyPageTabInfoRunner
{
    /// <summary>There while the player stands behind his stall.</summary>
    /// <param name="Request">Counts the lists that he has asked for. Only the answer to the last one counts.</param>
    /// <param name="IsReady">What is in the banks is what the server has.</param>
    /// <param name="Seen">Until then he has read his sales. Later ones are marked.</param>
    /// <param name="Wanted">What he has come to sell.</param>
    public record struct State(
        TabType CurrentSelectedType, int Request, bool IsReady, DateTime Seen, Ware? Wanted) : IState;

    /// <summary>The popup that shows an own offer from near.</summary>
    public record struct MerchandiseDetailState(MarketProductData Offer) : IState;

    /// <summary>The popup in which the player names his price.</summary>
    /// <param name="Goods">What it is, as it will stand on the market. Its quantity is all that he has.</param>
    /// <param name="SellProductId">The row that holds it.</param>
    public record struct SellState(ProductType Type, uint SellProductId, MarketProductData Goods) : IState;

    /// <summary>The popup that says what is in a thing for sale.</summary>
    record struct ExplainedState(MarketProductData Goods) : IState;

    /// <param name="IsForce">Also when the player is there already.</param>
    public readonly record struct OnSelectedTabMessage(TabType SelectedType, bool IsForce) : IMessage;

    /// <summary>The offers on the server are not those on the stall.</summary>
    public readonly record struct RefreshCurrentTabMessage : IMessage;

    /// <param name="IsOpen">Whether the server has answered.</param>
    public readonly record struct LoadedMessage(int Request, bool IsOpen) : IMessage;

    /// <summary>The player has looked at what he has sold.</summary>
    public readonly record struct UpdateMyPageNotificationMessage(DateTime NowDateTime) : IMessage;

    public readonly record struct ClickedMerchandiseMessage(MarketProductData Offer) : IMessage;

    /// <summary>The player has chosen somebody from the list of those whom he could sell.</summary>
    public readonly record struct CheckPartyPresetSellMessage(uint UserAdventurerId) : IMessage;

    /// <summary>The player has come to sell this.</summary>
    public readonly record struct OfferMessage(Ware Ware) : IMessage;
    public readonly record struct OpenAdventurerSellMessage(uint UserAdventurerId) : IMessage;

    /// <param name="EntityId">The popup in which the player has named his price.</param>
    public readonly record struct SellMessage(
        EntityId EntityId, int Quantity, LargeNumber Price, uint Duration) : IMessage;

    readonly record struct ExplainMessage(MarketProductData Goods) : IMessage;

    public readonly record struct SoldMessage(EntityId EntityId, SellState Sold, Delivery Delivery) : IMessage;

    public readonly record struct SuspendProductMessage(EntityId EntityId, MarketProductData Offer) : IMessage;

    /// <param name="Offer">With what has come back.</param>
    public readonly record struct SuspendProductCompletedMessage(
        EntityId EntityId, MarketProductData Offer, Delivery Delivery) : IMessage;
}
