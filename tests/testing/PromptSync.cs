using OSTREL.Database;

namespace Testing;

/// <summary>Decodes tables within the frame, not beside the game in a time that no test can step.</summary>
sealed class PromptSync(MasterDataCache cache)
    : MasterDataSync(cache, GameStatus.GetTableMasterVersion, ApiList.GetMasterTable)
{
    public override Task<(MasterTable Table, Action? Install)[]> ReadKept((MasterTable Table, uint Version)[] wanted)
    {
        var reading = base.ReadKept(wanted);
        reading.Wait();
        return reading;
    }
}
