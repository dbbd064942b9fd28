using static OSTREL.InGame.ShopTabInfoRunner;
using static OSTREL.InGame.ShopTabInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// Shows a shelf. What the player has read there keeps its place, whatever he buys or earns meanwhile.
/// </summary>
/// <param name="first">The shelf to which the player has come.</param>
/// <param name="wanted">What he has come for. It is pointed out to him once.</param>
sealed class ShelfLooks(ShopTabInfoUI view, TabType first, Ware? wanted, ShopLooks.Purse purse, UserItemData[] bag)
{
    /// <summary>The setting that keeps what was handy on a shelf when the player last stood there.</summary>
    const string LastHandy = "Town/Handy/";

    readonly Dictionary<TabType, (MerchandiseData[] Goods, int Handy)> seen = [];

    public Shelf Shelf { get; private set; } = new([], []);

    /// <summary>In the order in which they are shown.</summary>
    public MerchandiseData[] Goods { get; private set; } = [];

    public void ShowOffer(MerchandiseUI card, int place) => card.Show(ShopLooks.CardOf(Goods[place], purse, bag));

    public void Fill(TabType type, Shelf shelf, ShopLooks.Purse balance)
    {
        (Shelf, purse) = (shelf, balance);
        Arrange(type);
        foreach (var (pickup, goods) in view.Pickups.Zip(shelf.Pickups))
            // The pictures take a moment, and nobody waits for them.
            Frames.Current.Forget(async () => pickup.Picture = await ScenePictures.Get(ShopLooks.SceneOf(goods)));
    }

    /// <summary>
    /// Nothing on the shelf changes its place while the player reads there, unless his balance was not known before.
    /// </summary>
    public void Count(TabType type, ShopLooks.Purse balance, UserItemData[] items)
    {
        var hasWaited = purse == default;
        (purse, bag) = (balance, items);
        if (hasWaited)
            Arrange(type);
        view.Refresh();
    }

    void Arrange(TabType type)
    {
        PreferencesHelper.GetPreferencesArray<uint>(LastHandy + type, out var before);
        (Goods, var handy) = Shelf.ArrangeFor(purse, seen.GetValueOrDefault(type, ([], 0)), before);
        if (purse != default)
        {
            seen[type] = (Goods, handy);
            PreferencesHelper.SavePreferencesArray(
                LastHandy + type, [.. Goods.Take(handy).Select(ware => ware.Product.Id)]);
        }
        view.Show(new(
            type, [.. Shelf.Pickups.Select(pickup => ShopLooks.PickupOf(pickup, purse))], Goods.Length,
            GameStatus.HasTransactionLaw, !Shelf.IsPlain, handy));
        if (wanted is { } ware && Array.FindIndex(Goods, one => ware.Is(one.Product)) is >= 0 and var place)
            Frames.Current.Forget(async () =>
            {
                // Behind the curtain nobody would see it.
                await Frames.Current.WaitUntil(ScreenManager.IsLoaded, default);
                view.PointOut(place);
            });
        // Until the balance is known, all may change its place again.
        if (purse != default || type != first)
            wanted = null;
    }
}
