using Dapper;
using OSTREL.Api;
using OSTREL.Database;

namespace OSTREL.Server;

/// <summary>What the player owns: items and tokens.</summary>
public sealed class ItemEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUserItems, call => new GetUserItemResponse
        {
            UserItems =
            [
                .. call.Db.Query<UserItemData>(
                    """
                    SELECT id, item_id, CAST(num AS TEXT) AS num FROM user_item
                    WHERE user_id = @player AND num > 0 ORDER BY id
                    """,
                    new { player = call.Player }),
            ],
        });
        routes.Map(ApiTable.BCGGetPoint, call =>
        {
            Listing.Settle(call); // what was sold while the player was away is paid
            return new BCGGetPointsResponse { UserPoints = Belongings.Points(call) };
        });
    }
}
