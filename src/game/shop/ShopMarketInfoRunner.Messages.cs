using static OSTREL.InGame.ShopMarketInfoUI;

namespace OSTREL.InGame;

public sealed partial class ShopMarketInfoRunner
{
    /// <summary>There while the player is in the shop or on the market.</summary>
    /// <param name="Request">Counts the pages that were asked for. Only the last one is opened.</param>
    /// <param name="NowDateTime">When the player came in.</param>
    /// <param name="Notice">Why the chosen page is closed; empty while it is not.</param>
    public record struct State(TabType CurrentSelectedType, int Request, DateTime NowDateTime, string Notice) : IState;

    /// <summary>Marks the entity of the open page. Whoever has it goes when another page is chosen.</summary>
    public record struct TabInfoState : IState;

    /// <param name="IsForce">Also when it is open already.</param>
    public readonly record struct OnSelectedTabMessage(TabType SelectedType, bool IsForce) : IMessage;

    /// <summary>The page may be opened, if it is not closed for maintenance.</summary>
    public readonly record struct CreateTabMessage(int Request, bool IsOpen) : IMessage;

    /// <summary>Somebody was refused because shop or market is closed, or cannot be reached.</summary>
    public readonly record struct CheckMaintenanceMessage : IMessage;

    /// <param name="IsClosed">The server has said so.</param>
    public readonly record struct OpenMaintenanceMessage(int Request, bool IsClosed) : IMessage;
}
