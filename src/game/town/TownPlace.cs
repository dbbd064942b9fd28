using OSTREL.InGame;
using static OSTREL.InGame.ShopMarketInfoUI;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>Where in town somebody wants to be. Without it the way begins in the hall.</summary>
/// <param name="Page">Of the shop.</param>
/// <param name="Shelf">Of the player's own stall. Without it he finds the one that he has looked at last.</param>
public sealed record TownPlace(
    ContentsType Contents, TabType Page = TabType.Shop, MyPageTabInfoUI.TabType? Shelf = null)
{
    /// <summary>Where the player sells people. A guest learns there how to get one.</summary>
    public static TownPlace Stall { get; } =
        new(ContentsType.Shop, TabType.MyPage, MyPageTabInfoUI.TabType.Adventurers);

    /// <summary>Where he sells things.</summary>
    public static TownPlace StallForThings { get; } = Stall with { Shelf = MyPageTabInfoUI.TabType.Items };
}
