using Engine;
using Loomwork;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>The player's own stall.</summary>
public sealed class MyPageTabInfoRunner(ShopMarketInfoUI hub)
{
    /// <summary>There while the player stands behind his stall.</summary>
    public record struct State : IState;

    /// <summary>He has looked at what he has sold.</summary>
    public readonly record struct UpdateMyPageNotificationMessage(DateTime NowDateTime) : IMessage;

    public Updater GetUpdater() => Updater.FromCommand(Spawner<State>.Spawn(
        Spawnable.FromTemplate(
            () => new Column
            {
                Padding = 32,
                Children =
                [
                    new EmptyState(
                        "tab_shop", Localizer.GetString("MARKET_SOON"), Localizer.GetString("MARKET_ADVICE")),
                ],
            }, hub.Window),
        (_, _, _, _) => Command.None));
}
