using Engine;
using Loomwork;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>What other guilds can do without.</summary>
public sealed class MarketTabInfoRunner(ShopMarketInfoUI hub)
{
    /// <summary>There while the player looks at the market.</summary>
    public record struct State : IState;

    public Updater GetUpdater() => Updater.FromCommand(Spawner<State>.Spawn(
        Spawnable.FromTemplate(
            () => new Column
            {
                Padding = 32,
                Children =
                [
                    new EmptyState("search", Localizer.GetString("MARKET_SOON"), Localizer.GetString("MARKET_ADVICE")),
                ],
            }, hub.Window),
        (_, _, _, _) => Command.None));
}
