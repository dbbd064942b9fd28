using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>A dungeon: the one that is always open, or one of an event.</summary>
public sealed record DungeonData : DataBankItem
{
    [JsonProperty("label")] public string Label { get; init; } = "";
    [JsonProperty("bgm")] public string BGM { get; init; } = "";
    [JsonProperty("event_id")] public int? EventId { get; init; }
    [JsonProperty("prestige_num_max")] public int PrestigeNumMax { get; init; }
    [JsonProperty("prestige_restore_token_cost")] public LargeNumber PrestigeRestoreTokenCost { get; init; }
    [JsonProperty("prestige_restore_max")] public int PrestigeRestoreMax { get; init; }
    [JsonProperty("reset_num_max")] public int ResetNumMax { get; init; }
    [JsonProperty("prestige_able_room_count")] public int PrestigeAbleRoomCount { get; init; }
    [JsonProperty("legacy_able_room_count")] public int LegacyAbleRoomCount { get; init; }
    [JsonProperty("button_asset")] public string ButtonAsset { get; init; } = "";
    [JsonProperty("start_at")] public DateTime StartAt { get; init; }
    [JsonProperty("end_at")] public DateTime EndAt { get; init; }
    [JsonProperty("attack_interval_adjust_coefficient")] public float AttackIntervalAdjustCoefficient { get; init; }
    [JsonProperty("dungeon_detail_id")] public uint DungeonDetailId { get; init; }
    [JsonProperty("earn_token")] public bool EarnToken { get; init; }

    [JsonIgnore] public bool IsEvent => EventId is not null;
    [JsonIgnore] public bool IsMain => !IsEvent;
    [JsonIgnore] public bool IsTokenEvent => IsEvent && EarnToken;
    [JsonIgnore] public bool CanObtainUt => EarnToken;
    [JsonIgnore] public bool IsUnLimitPrestigeNum => PrestigeNumMax == -1;
    [JsonIgnore] public DungeonDetailData DungeonDetailData => MasterData.DungeonDetailDatas.GetData(DungeonDetailId);

    /// <summary>Whether this run belongs to the present season. One of an earlier season is over.</summary>
    public bool IsOn(UserDungeonData run) => IsMain || (run.CreatedAt >= StartAt && run.CreatedAt <= EndAt);
}

public sealed class DungeonDataBank : DataBank<DungeonData>
{
    public IEnumerable<DungeonData> GetActives()
    {
        var now = GameTimer.Now;
        return GetAll().Where(row => row.IsMain || (row.StartAt <= now && now <= row.EndAt));
    }

    /// <summary>The main dungeon. It is open whatever the clock says: a wrong one must not lock anybody out.</summary>
    public DungeonData GetMain() => GetAll().First(row => row.IsMain);
}
