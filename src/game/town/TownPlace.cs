using static OSTREL.InGame.ShopMarketInfoUI;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>Where in town somebody wants to be. Without it the way begins in the hall.</summary>
/// <param name="Page">Of the shop.</param>
public sealed record TownPlace(ContentsType Contents, TabType Page = TabType.Shop)
{
    /// <summary>Where the player sells. Guests have no stall yet, and learn at the market how to get one.</summary>
    public static TownPlace Stall => new(
        ContentsType.Shop, GuestContents.IsGuestloggedIn() ? TabType.Market : TabType.MyPage);
}
