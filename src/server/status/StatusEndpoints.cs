namespace OSTREL.Server;

/// <summary>What the game asks before anybody has signed in.</summary>
public sealed class StatusEndpoints(MasterTables tables) : IEndpoints
{
    public static readonly Version LowestAppVersion = new(1, 0, 0);

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GameStatus, GameStatus);

        routes.Map(ApiTable.MaintenanceGameStatus, call => Maintenance.Windows(call.Db, call.Now));
    }

    GameStatusResponse GameStatus(Call call)
    {
        var version = LowestAppVersion.ToString();
        var edition = tables.At(call.Now);
        return new()
        {
            GameStatusDatas =
            [
                new()
                {
                    Id = 1, LatestAndroidAppVersion = version, LowestAndroidAppVersion = version,
                    LatestIosAppVersion = version, LowestIosAppVersion = version,
                    LatestWebGLAppVersion = version, LowestWebGLAppVersion = version,
                    CryptoKey = call.Db.ExecuteScalar<string>("SELECT crypto_key FROM installation")!,
                    MasterVersion = edition.Version, MasterVersionList = new(edition.Versions),
                },
            ],
        };
    }
}
