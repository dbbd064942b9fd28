using OSTREL.InGame;
using static OSTREL.InGame.ShopMarketInfoUI;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>Where in town somebody wants to be. Without it the way begins in the hall.</summary>
/// <param name="Page">Of the shop.</param>
/// <param name="Shelf">Of the player's own stall. Without it he finds the one that is worth a look.</param>
/// <param name="Ware">
/// What he has come for: the shop points it out, his stall asks for the price, and where boxes are opened it is the one
/// that he sees.
/// </param>
public sealed record TownPlace(
    ContentsType Contents, TabType Page = TabType.Shop, MyPageTabInfoUI.TabType? Shelf = null, Ware? Ware = null)
{
    /// <summary>Where the player sells people. A guest learns there how to get one.</summary>
    public static TownPlace Stall { get; } =
        new(ContentsType.Shop, TabType.MyPage, MyPageTabInfoUI.TabType.Adventurers);

    /// <summary>Where the player sells a thing.</summary>
    public static TownPlace StallFor(Ware ware) => Stall with { Shelf = MyPageTabInfoUI.TabType.Items, Ware = ware };

    /// <summary>Where the player buys a thing.</summary>
    public static TownPlace ShopFor(Ware ware) => new(ContentsType.Shop, Ware: ware);

    /// <summary>What he has come for counts once. Afterwards he looks around by himself.</summary>
    public static TownPlace? Take(World world)
    {
        var place = world.Entities.First<MintContentsState>().WithDefault(default).Place;
        world.Entities.InspectFirst<MintContentsState>((ref state) => state.Place = null);
        return place;
    }
}
