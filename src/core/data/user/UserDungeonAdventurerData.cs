using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>An adventurer in one dungeon, with the status it suffers from there.</summary>
public sealed record UserDungeonAdventurerData : DataBankItem
{
    readonly UserAdventurerData? sent;

    /// <summary>The id of the adventurer who was sent with the row, if there is one.</summary>
    [JsonProperty("user_adventurer_id")] public uint UserAdventurerId { get => sent?.Id ?? field; init; }

    [JsonProperty("current_adventurer_status_id")] public uint? StatusId { get; init; }
    [JsonProperty("current_adventurer_status_enable_at")] public string StatusAt { get; init; } = "";

    /// <summary>The adventurer who was sent with the row, or else the current one in the bank.</summary>
    [JsonProperty("user_adventurer", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public UserAdventurerData? UserAdventurerData
    {
        get => sent ?? (PlayerData.UserAdventurer.TryGetData(UserAdventurerId, out var adventurer) ? adventurer : null);
        init => sent = value;
    }
}

public sealed class UserDungeonAdventurerDataBank : DataBank<UserDungeonAdventurerData>
{
    /// <summary>Takes changed adventurers in. True when one of them has been in this dungeon.</summary>
    public bool UpdateUserAdventurerData(IReadOnlyCollection<UserAdventurerData> changed)
    {
        PlayerData.UserAdventurer.AddOrUpdateData(changed);
        return GetAll().Any(row => changed.Any(adventurer => adventurer.Id == row.UserAdventurerId));
    }

    protected override UserDungeonAdventurerData Keep(UserDungeonAdventurerData row)
    {
        if (row.UserAdventurerData is { } adventurer)
            PlayerData.UserAdventurer.AddOrUpdateData(adventurer);
        return row with { UserAdventurerId = row.UserAdventurerId, UserAdventurerData = null };
    }
}
