using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>An adventurer in one dungeon, with the status it suffers from there.</summary>
public sealed record UserDungeonAdventurerData : DataBankItem
{
    /// <summary>An adventurer that comes with the row knows best who it is.</summary>
    [JsonProperty("user_adventurer_id")]
    public uint UserAdventurerId { get => UserAdventurerData?.Id ?? field; init; }

    [JsonProperty("current_adventurer_status_id")] public uint? StatusId { get; init; }
    [JsonProperty("current_adventurer_status_enable_at")] public string StatusAt { get; init; } = "";
    [JsonProperty("user_adventurer")] public UserAdventurerData? UserAdventurerData { get; init; }
}

public sealed class UserDungeonAdventurerDataBank : DataBank<UserDungeonAdventurerData>
{
    /// <summary>Hands changed adventurers to the rows that carry them. True when there was one.</summary>
    public bool UpdateUserAdventurerData(IEnumerable<UserAdventurerData> changed)
    {
        var isChanged = false;
        foreach (var adventurer in changed)
            if (GetAll().FirstOrDefault(row => row.UserAdventurerId == adventurer.Id) is { } row)
                isChanged |= Replace(row with { UserAdventurerData = adventurer });
        return isChanged;
    }
}
