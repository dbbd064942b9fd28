namespace OSTREL.Api;

/// <summary>
/// Some tables change with the month, for events end and others begin. Whoever plays at that moment plays on: his game
/// reads the new ones, and nothing is said of it.
/// </summary>
sealed class TableRenewal
{
    Task<bool>? running;

    /// <summary>Several calls may learn of it at once.</summary>
    /// <returns>Whether the game has the tables that the server has.</returns>
    public Task<bool> Run() => running is { IsCompleted: false } ? running : running = Read();

    static async Task<bool> Read()
    {
        var (version, versions) = (GameStatus.MasterVersion, GameStatus.MasterVersionList);
        if ((await ApiList.GameStatus(default, isErrorCheck: false)).Response is not GameStatusResponse status
            || GameStatus.ReceiveGameStatusRquest(status) != GameStatus.ReceiveResult.Success)
            return false;
        if (await MasterData.GetChangedData(versions, default))
            return true;
        // The server must refuse the next call, too, or nobody would ever read what is missing.
        GameStatus.SetTableVersions(version, versions);
        return false;
    }
}
