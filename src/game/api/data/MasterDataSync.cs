using System.Diagnostics;
using Loomwork;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>
/// Brings tables up to date: from the device where it has what the server has, else from the server. What goes wrong
/// with one table leaves its old rows and does not keep the others from coming.
/// </summary>
/// <param name="serverVersion">The version of a table that the server has.</param>
/// <param name="ask">Asks the server for a table: the reply as it came, or null when it refused.</param>
public sealed class MasterDataSync(
    MasterDataCache cache, Func<string, uint> serverVersion, Func<MasterTable, CancellationToken, Task<string?>> ask)
{
    const int RequestsAtOnce = 4;

    // Reading goes on over several frames, so that the loading screen keeps moving.
    static readonly TimeSpan WorkInOneFrame = TimeSpan.FromMilliseconds(12);

    /// <returns>Whether all of them are up to date now.</returns>
    public async Task<bool> Bring(IEnumerable<MasterTable> tables, string language, CancellationToken cancel)
    {
        if (language != cache.LastLanguage)
            cache.Forget(MasterData.LocalizationTable);

        var missing = new List<MasterTable>();
        var work = Stopwatch.StartNew();
        foreach (var table in tables)
        {
            if (!Restore(table))
                missing.Add(table);
            if (work.Elapsed < WorkInOneFrame)
                continue;
            await Frames.Current.NextFrame(Phase.Update);
            work.Restart();
        }

        // The other ranking tables are asked for by what this one holds.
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

    /// <summary>Forgets all that is kept, in files and in memory.</summary>
    public void Clear()
    {
        cache.Clear();
        foreach (var table in MasterData.Tables)
            table.Clear();
    }

    bool Restore(MasterTable table)
    {
        if (cache.Read(table.Name, serverVersion(table.Name)) is not { } reply)
            return false;
        try
        {
            table.ReadReply(reply);
            return true;
        }
        catch (Exception fault)
        {
            Log.Warning($"[MasterData] {table.Name} > An error occurred while updating from protected data: {fault.Message}");
            return false;
        }
    }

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
