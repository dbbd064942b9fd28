namespace OSTREL.Server;

/// <summary>What the player owns: items and tokens.</summary>
public sealed class ItemEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUserItems, call => new GetUserItemResponse { UserItems = Belongings.Items(call) });
        routes.Map(ApiTable.BCGGetPoint, call =>
        {
            Listing.Settle(call); // what was sold while the player was away is paid
            return new BCGGetPointsResponse { UserPoints = Belongings.Points(call) };
        });
    }
}
