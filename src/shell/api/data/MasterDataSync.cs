using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>
/// Brings tables up to date: from the device where it has what the server has, else from the server. What goes wrong
/// with one table leaves its old rows, and the others come all the same. Only the rankings go before everything else.
/// </summary>
/// <param name="serverVersion">The version of a table that the server has.</param>
/// <param name="ask">Asks the server for a table: the reply as it came, or null when it refused.</param>
public class MasterDataSync(
    MasterDataCache cache, Func<string, uint> serverVersion, Func<MasterTable, CancellationToken, Task<string?>> ask)
{
    const int RequestsAtOnce = 4;

    /// <returns>Whether all of them are up to date now.</returns>
    public async Task<bool> SyncAndUpdateRegistry(
        IEnumerable<MasterTable> tables, string language, CancellationToken cancel)
    {
        if (language != cache.LastLanguage)
            cache.Forget(MasterData.LocalizationTable);

        var missing = new List<MasterTable>();
        var kept = await ReadKept([.. tables.Select(table => (table, serverVersion(table.Name)))]);
        foreach (var (table, install) in kept)
            if (install is null)
                missing.Add(table);
            else
                install();

        // The other ranking tables are asked for by what this one holds, so nothing goes on without it.
        if (missing.Find(table => table.Name == "event_rankings") is { } rankings)
        {
            missing.Remove(rankings);
            if (!await Download(rankings, cancel))
                return false;
        }

        var isComplete = true;
        foreach (var group in missing.Chunk(RequestsAtOnce))
            isComplete &= !(await Task.WhenAll(group.Select(table => Download(table, cancel)))).Contains(false);
        if (isComplete)
            Keep(() => cache.Save(language));
        return isComplete;
    }

    /// <summary>Decodes what the device has, beside the game, so that the loading screen keeps moving.</summary>
    public virtual Task<(MasterTable Table, Action? Install)[]> ReadKept((MasterTable Table, uint Version)[] wanted) =>
        Task.Run(() => wanted
            .AsParallel().AsOrdered()
            .Select(one => (one.Table, Restore(one.Table, one.Version)))
            .ToArray());

    Action? Restore(MasterTable table, uint version)
    {
        try
        {
            return cache.Read(table.Name, version) is { } reply ? table.Decode(reply) : null;
        }
        catch (Exception fault) when (fault is JsonException or InvalidDataException)
        {
            return null; // written by another version of the game
        }
    }

    /// <summary>
    /// Forgets all that is kept on the device, so that the next start asks for it anew. What is in memory stays: the
    /// player may be on his way into the game already.
    /// </summary>
    public void Clear() => cache.Clear();

    async Task<bool> Download(MasterTable table, CancellationToken cancel)
    {
        try
        {
            cancel.ThrowIfCancellationRequested();
            var version = serverVersion(table.Name);
            if (await ask(table, cancel) is not { } reply)
                return false;
            table.ReadReply(reply);
            Keep(() => cache.Write(table.Name, version, reply));
            return true;
        }
        catch (Exception fault)
        {
            Log.Error($"[MasterData] {table.Name} > Error synchronizing: {fault.Message}");
            return false;
        }
    }

    // A full disk costs the next start some time, but nobody his game.
    static void Keep(Action write)
    {
        try
        {
            write();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[MasterData] Nothing could be kept on the device: {fault.Message}");
        }
    }
}
