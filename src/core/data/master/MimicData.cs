using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A chest that walks in and what it brings.</summary>
public sealed record MimicData : DataBankItem
{
    [JsonProperty("group_id")] public uint GroupId { get; init; }
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("model")] public int Model { get; init; }
    [JsonProperty("reward_type")] public string Reward_type { get; init; } = "";
    [JsonProperty("reward_id")] public int Reward_id { get; init; }
    [JsonProperty("reward_num")] public float Reward_num { get; init; }
    [JsonProperty("Weight")] public int Weight { get; init; }
    [JsonProperty("limit")] public int Limit { get; init; }
    [JsonProperty("advertisement")] public bool Advertisement { get; init; }
    [JsonProperty("img")] public string Img { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";

    [JsonIgnore]
    public GivenResourceData.RewardType GetRewardType => Reward_type switch
    {
        "user_ut" => GivenResourceData.RewardType.TokenUt,
        "tokengt" => GivenResourceData.RewardType.TokenGt,
        "user_adventurer" => GivenResourceData.RewardType.Adventure,
        "user_dungeon_ap" => GivenResourceData.RewardType.Ap,
        "item" => GivenResourceData.RewardType.Item,
        "skill_point" => GivenResourceData.RewardType.SkillPoint,
        "item_box" => GivenResourceData.RewardType.ItemBox,
        "gold" => GivenResourceData.RewardType.Gold,
        "mp" => GivenResourceData.RewardType.Mp,
        "activate_skill" => GivenResourceData.RewardType.ActivateSkill,
        "activate_all_skill" => GivenResourceData.RewardType.ActivateAllSkill,
        "bonus_gold" => GivenResourceData.RewardType.BonusGold,
        "gold_up" => GivenResourceData.RewardType.GoldUp,
        "damage_up" => GivenResourceData.RewardType.DamageUp,
        _ => GivenResourceData.RewardType.Empty,
    };

    public string GetModelName() => "Mimic";
    public string GetImageName() => $"mimic_icon_{Reward_type}";
}

public sealed class MimicDataBank : DataBank<MimicData>
{
    public IEnumerable<MimicData> GetByDungeon(uint groupId) => GetAll().Where(row => row.GroupId == groupId);
}
