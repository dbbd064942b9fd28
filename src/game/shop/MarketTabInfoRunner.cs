using Loomwork;

namespace OSTREL.InGame;

/// <summary>What other guilds can do without.</summary>
public sealed class MarketTabInfoRunner
{
    /// <summary>There while the player looks at the market.</summary>
    public record struct State : IState;

    public Updater GetUpdater() => Updater.None;
}
