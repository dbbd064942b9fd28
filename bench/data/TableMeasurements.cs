/*
 * Fills a temporary cache with each master table once, then times how a fresh sync reads and
 * installs them from there. The folder is deleted at the end, even when the measurement throws.
 */
using OSTREL.Database.Master;

namespace Bench;

public static class TableMeasurements
{
    /// <summary>
    /// What each start of the game costs when no table has changed: read, check, unpack and decode them all.
    /// </summary>
    [Measure("tables-load")]
    public static Figure LoadTables()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            GameContext.Current = new();
            MasterContent.Load();
            var cache = new MasterDataCache(folder);
            foreach (var table in MasterData.Tables)
                cache.Write(table.Name, 1, table.WriteReply());
            cache.Save("english");

            var tables = MasterData.Tables.Select(table => (table, 1u)).ToArray();
            return Measure.Time(runs: 20, run: () =>
            {
                // Built anew in each run, cache included, as a start of the game would. The
                // version 1 matches the one written above, and the last argument has no table to
                // offer, so the tables come from the folder.
                var sync = new MasterDataSync(new(folder), _ => 1, (_, _) => Task.FromResult<string?>(null));
                foreach (var (_, install) in sync.ReadKept(tables).GetAwaiter().GetResult())
                    install!();
            });
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
