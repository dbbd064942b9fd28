using System.Globalization;
using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>Something the server gave. The id names the thing itself, where the kind has several.</summary>
public sealed record GivenResourceData : DataBankItem
{
    [JsonProperty("type")] public string Type { get; init; } = "";
    [JsonProperty("num")] public string Resource_Num { get; init; } = "";
    [JsonProperty("user_dungeon_id")] public uint? User_Dungeon_Id { get; init; }

    [JsonIgnore] public RewardType GetRewardType => ConvertToRewardType(Type);

    public float NumToFloat() => float.Parse(Resource_Num, CultureInfo.InvariantCulture);
    public int NumToInit() => (int)NumToFloat();
    public LargeNumber NumToLargeNumber() => LargeNumber.Parse(Resource_Num);

    /// <summary>The one reading of reward words, but for mimics and events. Unknown words mean nothing.</summary>
    public static RewardType ConvertToRewardType(string text) => text switch
    {
        "ut" or "token_ut" => RewardType.TokenUt,
        "gt" or "token_gt" => RewardType.TokenGt,
        "bt" or "token_bt" => RewardType.TokenBt,
        "adventurer" or "user_adventurer" => RewardType.Adventure,
        "ap" or "user_dungeon_ap" or "max_progress_ap" => RewardType.Ap,
        "item" or "user_item" => RewardType.Item,
        "skill_point" or "user_dungeon_skill_point" => RewardType.SkillPoint,
        "item_box" or "user_item_box" => RewardType.ItemBox,
        "gold" or "user_dungeon_gold" or "max_progress_gold" => RewardType.Gold,
        "mp" or "user_dungeon_mp" => RewardType.Mp,
        "activate_skill" or "activate_random_skill" => RewardType.ActivateSkill,
        "activate_all_skill" => RewardType.ActivateAllSkill,
        "bonus_gold" or "bouns_gold" => RewardType.BonusGold,
        "gold_up" => RewardType.GoldUp,
        "damage_up" => RewardType.DamageUp,
        "bundle" or "user_shop_allow_list_element" => RewardType.Bundle,
        "shop_allow_list_element" => RewardType.Al,
        _ => RewardType.Empty,
    };

    public enum RewardType
    {
        Empty,
        TokenUt,
        TokenGt,
        TokenBt,
        Adventure,
        Ap,
        Item,
        SkillPoint,
        ItemBox,
        Gold,
        Mp,
        ActivateSkill,
        ActivateAllSkill,
        BonusGold,
        GoldUp,
        DamageUp,
        Bundle,
        Al,
    }
}
