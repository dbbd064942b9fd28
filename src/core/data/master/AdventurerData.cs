/*
 * Holds the JSON columns of an adventurer and answers what follows from them: rarity, labels, what
 * may be changed and what a passive skill is worth. The answers are worked out at each call, and
 * several read settings, dungeons or override rows from MasterData, so they can change with those
 * tables while the row stays the same. WithSkill returns a changed copy sorted by the skills' own
 * indexes, so a new skill must already carry the index of its place. The bank searches by token
 * row by row, without an index.
 */
using Loomwork;
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>What an adventurer is from birth, wherever one is shown: owned, for sale or in a table.</summary>
public sealed record AdventurerData : DataBankItem
{
    [JsonProperty("race")] public string Race { get; init; } = "";
    [JsonProperty("job")] public string Job { get; init; } = "";
    [JsonProperty("sex")] public string Sex { get; init; } = "";
    [JsonProperty("alignment")] public string Alignment { get; init; } = "";
    [JsonProperty("rarity")] public string Rarity { get; init; } = "";
    [JsonProperty("head_id")] public int HeadId { get; init; }
    [JsonProperty("body_id")] public int BodyId { get; init; }
    [JsonProperty("face_id")] public int FaceId { get; init; }
    [JsonProperty("weapon_id")] public int WeaponId { get; init; }
    [JsonProperty("head_color_id")] public int HeadColorId { get; init; }
    [JsonProperty("body_color_id")] public int BodyColorId { get; init; }
    [JsonProperty("face_color_id")] public int FaceColorId { get; init; }
    [JsonProperty("weapon_color_id")] public int WeaponColorId { get; init; }
    [JsonProperty("grow_id")] public uint GrowId { get; init; }
    /// <summary>
    /// Record equality compares this array by reference, so two rows with the same skills in
    /// separate arrays are not equal.
    /// </summary>
    [JsonProperty("user_adventurer_passive_skills")]
    public UserPassiveSkillData[] UserPassiveSkills { get; init; } = [];
    /// <summary>
    /// The default holds a maximum of 0, so as long as the JSON does not bring this value,
    /// CanChangeSkill refuses every place from 1 on.
    /// </summary>
    [JsonProperty("user_adventurer_max_passive_skill_num")]
    public UserMaxPassiveSkillNumData UserMaxPassiveSkillNum { get; init; } = new();
    [JsonProperty("attack_interval")] public float AttackInterval { get; init; }
    [JsonProperty("dps")] public int Dps { get; init; }
    [JsonProperty("trap_search")] public int TrapSearch { get; init; }
    [JsonProperty("luck")] public int Luck { get; init; }
    [JsonProperty("get_ut")] public int BaseGetUt { get; init; }
    [JsonProperty("get_gt")] public int BaseGetGt { get; init; }
    [JsonProperty("ap_boost")] public float BaseAPBoost { get; init; }
    [JsonProperty("gold_boost")] public float BaseGoldBoost { get; init; }
    [JsonProperty("damage_boost")] public float BaseDamageBoost { get; init; }
    [JsonProperty("splish_boost")] public float BaseSplishBoost { get; init; }
    [JsonProperty("skill_boost")] public float BaseSkillBoost { get; init; }
    [JsonProperty("teleport_boost")] public float BaseTeleportBoost { get; init; }
    [JsonProperty("token_id")] public uint TokenId { get; init; }
    [JsonProperty("can_grant")] public string GrantType { get; init; } = "";
    [JsonProperty("is_nft")] public bool IsNft { get; init; }
    [JsonProperty("nft_collection_id")] public uint NftCollectionId { get; init; }
    [JsonProperty("hash_value")] public string Hash { get; init; } = "";
    [JsonProperty("fixed_adventurer_name_id")] public int? FixedAdventurerNameId { get; init; }
    [JsonProperty("label_1_id")] public int Label1Id { get; init; }
    [JsonProperty("label_2_id")] public int Label2Id { get; init; }
    [JsonProperty("label_3_id")] public int Label3Id { get; init; }
    [JsonProperty("label_4_id")] public int Label4Id { get; init; }
    [JsonProperty("label_5_id")] public int Label5Id { get; init; }
    [JsonProperty("label_6_id")] public int Label6Id { get; init; }
    [JsonProperty("label_7_id")] public int Label7Id { get; init; }
    [JsonProperty("label_8_id")] public int Label8Id { get; init; }
    [JsonProperty("label_9_id")] public int Label9Id { get; init; }
    [JsonProperty("label_10_id")] public int Label10Id { get; init; }

    /// <summary>How many introductions an adventurer may take part in.</summary>
    public const int MatingCount = 5;

    /// <summary>
    /// Builds a new array of ten at each call, with unfilled columns as 0, so its length says
    /// nothing about how many labels the adventurer has.
    /// </summary>
    [JsonIgnore]
    public int[] LabelIds =>
    [
        Label1Id, Label2Id, Label3Id, Label4Id, Label5Id, Label6Id, Label7Id, Label8Id, Label9Id, Label10Id,
    ];

    /// <summary>
    /// Decides what the adventurer says and what is told of him. It follows from his looks, so another guild hears the
    /// same.
    /// </summary>
    [JsonIgnore] public int Temper => HeadId + 3 * FaceId + 5 * HeadColorId + 11 * BodyColorId + 13 * WeaponId;

    /// <summary>
    /// The three indexes are the numbers of enum members, so reordering those enums changes them.
    /// </summary>
    [JsonIgnore] public int GetRarityIndex => (int)GetRarity();
    [JsonIgnore] public int GetRaceIndex => (int)AdventurerType.GetRaceType(Race);
    [JsonIgnore] public int GetJobIndex => (int)AdventurerType.GetJobType(Job);
    /// <summary>
    /// Only null leaves the name free; a fixed name id of 0 still forbids renaming.
    /// </summary>
    [JsonIgnore] public bool IsCanRename => FixedAdventurerNameId is null;

    /// <summary>Whether the adventurer is a legend, or even rarer.</summary>
    public bool IsLegend() => GetRarity() >= AdventurerType.Rarity.legend;

    public AdventurerType.Rarity GetRarity() => EnumStringMapper.GetEnum<AdventurerType.Rarity>(Rarity);

    /// <summary>
    /// Judges by rarity alone and does not look at IsNft: everything but "common" and "genesis"
    /// passes. That is why CanChangeSkill asks for IsNft as well, while CanTrain is content with
    /// the rarity.
    /// </summary>
    public bool isNormalNft() => Rarity is not ("common" or "genesis");

    public bool isTutorialChara() => HasLabel("TUTORIAL_REWARD_ADVENTURER_LABEL_ID");

    /// <summary>Whether the adventurer is ever tired.</summary>
    public bool CanRest() => !isTutorialChara() && !IsMaxMiningPowerZero();

    /// <summary>
    /// The rarity is asked first, so for common and genesis adventurers no label setting is read.
    /// </summary>
    public bool CanTrain() => isNormalNft() && !isTutorialChara() && !HasLabel("PROFICIENCY_NUM_FIXED_MINUS_LABEL_ID");

    /// <param name="place">From 1.</param>
    public bool CanChangeSkill(uint place) => IsNft && isNormalNft()
        && place >= MasterData.GameIntSetting.GetDataByLabel("ADV_PASSIVE_SKILL_EXCHANGEABLE_INDEXES")
        && place <= UserMaxPassiveSkillNum.MaxPassiveSkillNum;

    public bool GetIsMatingType() =>
        GetRarity() is AdventurerType.Rarity.rare or AdventurerType.Rarity.epic or AdventurerType.Rarity.legend;

    /// <summary>
    /// Either the label or the common rarity is enough. CanRest and GetMaxMiningPower both build on
    /// this, so a change here shifts who gets tired as well as how much power there is.
    /// </summary>
    public bool IsMaxMiningPowerZero() => HasLabel("MINING_POWER_FIXED_ZERO_LABEL_ID") || Rarity == "common";

    public float GetMaxMiningPower() =>
        IsMaxMiningPowerZero() ? 0 : MasterData.GameFloatSetting.GetDataByLabel("DEFAULT_INITIAL_MINING_POWER");

    /// <summary>
    /// A slot without a skill gives an empty Maybe. Should two skills claim one slot, the first in
    /// the array counts.
    /// </summary>
    public Maybe<UserPassiveSkillData> GetMaybePassiveSkill(uint skillIndex) =>
        UserPassiveSkills.FirstOrDefault(skill => skill.SkillIndex == skillIndex) is { } found
            ? found
            : default(Maybe<UserPassiveSkillData>);

    /// <summary>The same adventurer with another skill in this place, or with none.</summary>
    public AdventurerData WithSkill(uint place, UserPassiveSkillData? skill) => this with
    {
        UserPassiveSkills =
        [
            .. UserPassiveSkills.Where(old => old.SkillIndex != place).Concat(skill is null ? [] : [skill])
                .OrderBy(one => one.SkillIndex),
        ],
    };

    /// <summary>The value that a dungeon's group of overrides prescribes for a skill, or else the given one.</summary>
    public (double Value, bool IsOverridden) GetPassiveEffect(uint groupId, uint passiveSkillId, double defaultValue) =>
        MasterData.AdventurerOverridePassiveEffectData.GetData(groupId, passiveSkillId) is { } row
            ? (row.OverridePassiveSkillEffect, true)
            : (defaultValue, false);

    /// <summary>
    /// Goes from dungeon to override group and from slot to skill, then lets GetPassiveEffect
    /// choose. Say slot 2 holds skill 12 with a base value of 0.5 and the dungeon has group 3: a
    /// row for (3, 12) worth 0.8 gives (0.8, true), and without that row the result is (0.5,
    /// false).
    /// </summary>
    public (double Value, bool IsOverridden) GetPassiveEffectDataFromSkillIdx(uint dungeonId, uint skillIdx)
    {
        // An unknown dungeon is no error: it counts as group 0, and the skill keeps its own value
        // unless the override table has a row for that group.
        var group = MasterData.Dungeon.TryGetData(dungeonId, out var dungeon)
            ? dungeon.DungeonDetailData.AdventurerOverridePassiveSkillEffectGroupId
            : 0;
        // An empty slot does throw, so callers have to know that the slot is filled, for example
        // by asking GetMaybePassiveSkill first.
        return GetMaybePassiveSkill(skillIdx).TryGet(out var skill)
            ? GetPassiveEffect(group, skill.SkillId, skill.BaseEffectParam)
            : throw new InvalidOperationException("Passive skill not found");
    }

    /// <summary>
    /// An empty text becomes the enum member numbered 0 without asking AdventurerType, so a row
    /// whose columns are not filled yet still gives a parameter.
    /// </summary>
    public AdventurerDamageMultiplierParameter ToDamageMultiplierParameter() => new(
        Alignment == "" ? default : AdventurerType.GetAlignmentType(Alignment),
        Job == "" ? default : AdventurerType.GetJobType(Job),
        Race == "" ? default : AdventurerType.GetRaceType(Race));

    /// <summary>
    /// Takes the name of a setting, not a label id: the setting holds the id, which may stand in
    /// any of the ten columns.
    /// </summary>
    bool HasLabel(string setting) => LabelIds.Contains(MasterData.GameIntSetting.GetDataByLabel(setting));

    public sealed record UserMaxPassiveSkillNumData
    {
        [JsonProperty("max_passive_skill_num")] public uint MaxPassiveSkillNum { get; init; }
    }
}

/// <summary>Adventurers that were asked for one by one, by their token. This table is never downloaded whole.</summary>
public sealed class AdventurerDataBank : DataBank<AdventurerData>
{
    /// <summary>The first adventurer with this token, or null. Token ids are unique over all collections.</summary>
    public AdventurerData? GetDataByTokenId(uint id) => GetAll().FirstOrDefault(row => row.TokenId == id);
}
