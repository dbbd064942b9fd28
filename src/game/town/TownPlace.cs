using static OSTREL.InGame.ShopMarketInfoUI;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>Where in town somebody wants to be. Without it the way begins in the hall.</summary>
/// <param name="Page">Of the shop.</param>
public sealed record TownPlace(ContentsType Contents, TabType Page = TabType.Shop)
{
    /// <summary>Where the player sells. A guest learns there how to get one.</summary>
    public static TownPlace Stall { get; } = new(ContentsType.Shop, TabType.MyPage);
}
