/*
 * Carries the JSON bodies for entering a dungeon, advancing a floor, recovering MP and collecting
 * idle rewards. Apart from the idle rewards and the management list, replies bring the dungeon's
 * state under the key user_dungeon, so the caller can take it over in one way.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record DungeonEnterRequest
{
    /// <summary>
    /// Signed, unlike the uint UserItemId below, so a uint id needs a cast.
    /// </summary>
    [JsonProperty("dungeon_id")] public int DungeonId { get; init; }
}

public sealed record DungeonEnterResponse
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeon { get; init; } = new();
}

public sealed record PlayerFloorAdvanceResponse
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeon { get; init; } = new();
}

public sealed record UpdateUserDungeonResponse
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeon { get; init; } = new();
}

/// <summary>What the party did while the player was away; the time is in seconds.</summary>
public sealed record IdleRewardReceiveResponse
{
    [JsonProperty("inactive_time")] public double InactiveTime { get; init; }
    [JsonProperty("inactive_defeated_enemy_amount")] public double InactiveDefeatedEnemyAmount { get; init; }
    [JsonProperty("inactive_room_skipped_amount")] public double InactiveRoomSkippedAmount { get; init; }
    /// <summary>
    /// Text, so that large amounts keep their digits until parsed; the default "0" still parses
    /// when the key is missing.
    /// </summary>
    [JsonProperty("inactive_gold_drop")] public string InactiveGoldDrop { get; init; } = "0";
}

public sealed record MpRecoverRequestData
{
    [JsonProperty("user_item_id")] public uint UserItemId { get; init; }
}

public sealed record MpRecoverResponseData
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeon { get; init; } = new();
}

public sealed record GetUserDungeonManagementResponse
{
    [JsonProperty("user_dungeon_managements")]
    public UserDungeonManagementData[] UserDungeonManagements { get; init; } = [];
}
