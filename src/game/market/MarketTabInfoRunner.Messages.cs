using static OSTREL.InGame.MarketTabInfoUI;

namespace OSTREL.InGame;

public sealed partial class MarketTabInfoRunner
{
    /// <summary>There while the player looks at the market.</summary>
    /// <param name="Request">Counts the lists that he has asked for. Only answers to the last one count.</param>
    /// <param name="Page">The last one that has come.</param>
    /// <param name="HasMore">There may be another page, and nobody has asked for it.</param>
    /// <param name="Offers">Null while the first page is on its way.</param>
    public record struct State(
        TabType CurrentSelectedType, int Request, int Page, bool HasMore, MarketProductData[]? Offers) : IState;

    /// <summary>The popup that shows an offer from near.</summary>
    public record struct MerchandiseDetailState(MarketProductData Offer) : IState;

    public record struct AdventurerFilterWindowState : IState;
    public record struct ItemFilterWindowState : IState;

    /// <param name="IsForce">Also when the player is there already.</param>
    public readonly record struct OnSelectedTabMessage(TabType SelectedType, bool IsForce) : IMessage;

    /// <summary>The player has come to the end of what is there.</summary>
    public readonly record struct LoadNextPageMessage : IMessage;

    /// <param name="Offers">Null when there was no answer.</param>
    /// <param name="IsClosed">The market is, and that is why.</param>
    public readonly record struct LoadMerchandiseMessage(
        int Request, int Page, MarketProductData[]? Offers, bool IsClosed) : IMessage;

    /// <summary>The player wants to see the list another way. What he has not touched is nothing.</summary>
    public readonly record struct OnWishesChangedMessage(
        Maybe<bool> ExcludesSold, Maybe<MarketOrder> Order) : IMessage;

    /// <param name="Offer">As it is now; null when it has left the market.</param>
    public readonly record struct UpdatedMerchandiseMessage(uint Id, MarketProductData? Offer) : IMessage;

    public readonly record struct ClickedMerchandiseMessage(MarketProductData Offer) : IMessage;

    /// <summary>The player puts his heart on an offer, or takes it back.</summary>
    public readonly record struct ClickedFavoriteMessage(MarketProductData Offer) : IMessage;

    /// <param name="EntityId">The popup in which the player has ordered it.</param>
    public readonly record struct PurchaseProductMessage(
        EntityId EntityId, MarketProductData Offer, int Quantity) : IMessage;

    /// <param name="Offer">What is left of it.</param>
    public readonly record struct PurchaseCompletedMessage(
        EntityId EntityId, MarketProductData Offer, int Quantity, Delivery Delivery) : IMessage;

    public readonly record struct OpenFilterWindowMessage : IMessage;

    /// <param name="FilterEntity">The window in which the player has chosen them.</param>
    public readonly record struct CheckFilterResultMessage(EntityId FilterEntity, MarketWishes Wishes) : IMessage;

    /// <param name="IsFound">Whether anything on the market fits.</param>
    public readonly record struct LoadFilterResultMessage(
        EntityId FilterEntity, MarketWishes Wishes, bool IsFound) : IMessage;
}
