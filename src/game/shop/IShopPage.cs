using static OSTREL.InGame.ShopMarketInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// The runner of a page under the roof of shop and market. The scene finds it by this interface, and
/// <see cref="ShopMarketInfoRunner"/> has one page open at a time.
/// </summary>
public interface IShopPage
{
    TabType Tab { get; }

    Updater GetUpdater();

    /// <summary>
    /// Makes an entity with <see cref="ShopMarketInfoRunner.TabInfoState"/> and a state of its own. The page plays
    /// while that exists.
    /// </summary>
    void Open(World world);
}
