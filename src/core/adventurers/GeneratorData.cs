/*
 * Gathers the data types of the generator and the weighted draw they depend on. A batch's
 * GenerateSettings supplies the weights, GetRandomIndex turns weights into a place, and TypeIndex
 * says where each chosen number stands in the array that describes an appearance. From that array
 * NameOf recovers enum names, both for the log entry here and for the row built by
 * GenerateAdventurerData.Create. An AdventureGenerationRule then adds the stats for the chosen
 * rarity, race and job. The remaining classes only carry JSON fields.
 */
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Generator;

/// <summary>The records of the workshop that makes new adventurers, and what it decides by chance.</summary>
public abstract partial class GeneratorData
{
    /// <summary>
    /// Places in the int array that describes one appearance. Whoever fills the array and whoever
    /// reads it must agree on them, so inserting or moving a member changes the meaning of arrays
    /// filled by number.
    /// </summary>
    public enum TypeIndex
    {
        /// <summary>
        /// Sex comes before Job here, although the properties of GenerateAdventurerData have them
        /// the other way round. The readers here use places 0 (Race) to 10 (WeaponColor), so an
        /// array needs at least 11 entries.
        /// </summary>
        Race, Sex, Job, Head, Body, Face, Weapon, HeadColor, BodyColor, FaceColor, WeaponColor, WarHead,
    }

    public enum SettingKey
    {
        MAX_RARE_COUNT, MAX_EPIC_COUNT, MAX_LEGEND_COUNT, ADVENTURER_TOTAL_COUNT, MAX_GENESIS_COUNT,
    }

    /// <summary>
    /// The member names are lower case because they are used as text: AnyOne stores
    /// nameof(GrantType.nosale) as its status.
    /// </summary>
    public enum GrantType { sale, nosale, lost }

    /// <summary>A place drawn by weight, or -1 when all weights are 0.</summary>
    public static int GetRandomIndex(int[] weightTable) => GetRandomIndex(weightTable, Random.Shared);

    /// <summary>
    /// Each place is drawn with a chance of its weight divided by the sum, so weights need not add
    /// up to 100. The caller's Random makes the draw repeatable, and exactly one number is taken
    /// from it per call.
    /// </summary>
    public static int GetRandomIndex(int[] weightTable, Random dice)
    {
        // Gives 1 up to the sum. Starting at 1 matters: a 0 would let a first place with weight 0
        // win. If all weights are 0, Next(0) gives 0 and drawn is 1. A sum beyond the range of int
        // throws.
        var drawn = dice.Next(weightTable.Sum()) + 1;
        // Takes the weights off one after another until nothing is left, changing the captured
        // variable as it goes. With 80, 16, 4, 0 and a draw of 85, 85 - 80 leaves 5, and 5 - 16 is
        // below 0, so place 1 wins. When all weights are 0, the 1 is never used up and FindIndex
        // returns -1.
        return Array.FindIndex(weightTable, weight => (drawn -= weight) <= 0);
    }

    /// <summary>
    /// The cast through object unboxes an int as the enum, which works only for enums based on int;
    /// others throw. A number without a member comes out as its digits, not as an error.
    /// </summary>
    static string NameOf<T>(int[] array, TypeIndex index) where T : struct, Enum => $"{(T)(object)array[(int)index]}";

    /// <summary>The stats that every adventurer of one rarity, race and job has.</summary>
    public struct AdventureGenerationRule
    {
        /// <summary>
        /// Being a struct without initializers, a default rule has null strings and zero numbers.
        /// GenerateAdventurerData.Create meets one when its search finds no match.
        /// </summary>
        [JsonProperty("id")] public uint Id { get; set; }
        /// <summary>
        /// Rarity, race and job together are the key of a rule; there should be one rule for each
        /// combination, since the search stops at the first.
        /// </summary>
        [JsonProperty("target_rarity")] public string Rarity { get; set; }
        [JsonProperty("target_race")] public string Race { get; set; }
        [JsonProperty("target_job")] public string Job { get; set; }
        /// <summary>
        /// The three alignment weights are passed to the draw as good, neutral, evil, and the place
        /// found plus 1 is cast to the alignment enum, so this order is bound to the enum's
        /// numbers.
        /// </summary>
        [JsonProperty("alignment_good")] public int AlignmentGood { get; set; }
        [JsonProperty("alignment_nutral")] public int AlignmentNutral { get; set; }
        [JsonProperty("alignment_evil")] public int AlignmentEvil { get; set; }
        [JsonProperty("passive_skill_id1")] public uint PassiveSkillId_1 { get; set; }
        [JsonProperty("passive_skill_id2")] public uint PassiveSkillId_2 { get; set; }
        [JsonProperty("passive_skill_id3")] public uint PassiveSkillId_3 { get; set; }
        [JsonProperty("attack_interval")] public float AttackInterval { get; set; }
        [JsonProperty("dps")] public int Dps { get; set; }
        [JsonProperty("trap_search")] public int TrapSearch { get; set; }
        [JsonProperty("luck")] public int Luck { get; set; }
        [JsonProperty("ap_boost")] public float BaseAPBoost { get; set; }
        [JsonProperty("gold_boost")] public float BaseGoldBoost { get; set; }
        [JsonProperty("damage_boost")] public float BaseDamageBoost { get; set; }
        [JsonProperty("splish_boost")] public float BaseSplishBoost { get; set; }
        [JsonProperty("skill_boost")] public float BaseSkillBoost { get; set; }
        [JsonProperty("teleport_boost")] public float BaseTeleportBoost { get; set; }
    }

    /// <summary>How many adventurers of one appearance exist.</summary>
    public struct AdventureGenerationLog
    {
        [JsonProperty("id")] public int Id { get; set; }
        [JsonProperty("rarity")] public string Rarity { get; set; }
        [JsonProperty("race")] public string Race { get; set; }
        [JsonProperty("sex")] public string Sex { get; set; }
        [JsonProperty("job")] public string Job { get; set; }
        [JsonProperty("head_id")] public uint HeadId { get; set; }
        [JsonProperty("body_id")] public uint BodyId { get; set; }
        [JsonProperty("face_id")] public uint FaceId { get; set; }
        [JsonProperty("weapon_id")] public uint WeaponId { get; set; }
        [JsonProperty("head_color_id")] public uint HeadColorId { get; set; }
        [JsonProperty("body_color_id")] public uint BodyColorId { get; set; }
        [JsonProperty("face_color_id")] public uint FaceColorId { get; set; }
        [JsonProperty("weapon_color_id")] public uint WeaponColorId { get; set; }
        [JsonProperty("total_count")] public uint TotalGenCount { get; set; }

        /// <summary>
        /// Plain enum names without anything between them, in the order race, sex, job.
        /// </summary>
        public readonly string GetKeyHeader() => Race + Sex + Job;

        /// <summary>
        /// Describes looks only: id, rarity and count are left out, so the same appearance in two
        /// rarities has the same key. Parts 1, 2, 3, 4 with colours 5, 6, 7, 8 end in "_12345678".
        /// Changing the order or format changes the LogKey of every new row.
        /// </summary>
        public readonly string GetKey() =>
            $"{GetKeyHeader()}_{HeadId}{BodyId}{FaceId}{WeaponId}"
            + $"{HeadColorId}{BodyColorId}{FaceColorId}{WeaponColorId}";

        /// <summary>
        /// Reads nothing from the instance it is called on, which is why AdventurerGenerator can
        /// call it on a default value. The new entry counts as 1 because it stands for the
        /// adventurer just described.
        /// </summary>
        public readonly AdventureGenerationLog CreateLogFromArrayData(int[] array, string rarity, int id) => new()
        {
            Id = id, Rarity = rarity, Race = NameOf<AdventurerType.Race>(array, TypeIndex.Race),
            Sex = NameOf<AdventurerType.Sex>(array, TypeIndex.Sex),
            Job = NameOf<AdventurerType.Job>(array, TypeIndex.Job),
            HeadId = (uint)array[(int)TypeIndex.Head], BodyId = (uint)array[(int)TypeIndex.Body],
            FaceId = (uint)array[(int)TypeIndex.Face], WeaponId = (uint)array[(int)TypeIndex.Weapon],
            HeadColorId = (uint)array[(int)TypeIndex.HeadColor], BodyColorId = (uint)array[(int)TypeIndex.BodyColor],
            FaceColorId = (uint)array[(int)TypeIndex.FaceColor],
            WeaponColorId = (uint)array[(int)TypeIndex.WeaponColor],
            TotalGenCount = 1,
        };

        /// <summary>
        /// Changes this struct and returns a copy. When called on a copy, such as an element read
        /// from a list or dictionary, the result has to be stored back or the count is lost.
        /// </summary>
        public AdventureGenerationLog AddCount()
        {
            TotalGenCount++;
            return this;
        }

        /// <summary>
        /// Works like AddCount, including the need to store the result back. The count is unsigned,
        /// so it must be above 0 before the call.
        /// </summary>
        public AdventureGenerationLog MinusCount()
        {
            TotalGenCount--;
            return this;
        }
    }

    /// <summary>One batch: how many, and how likely each rarity, job, race and sex is.</summary>
    public sealed class GenerateSettings
    {
        [JsonProperty("valid")] public bool IsActive { get; set; }
        [JsonProperty("num")] public int GenerateNum { get; set; }
        [JsonProperty("sheet_name")] public string SheetName { get; set; } = "";
        [JsonProperty("status_rule_sheet_name")] public string StatusRuleSheetName { get; set; } = "";
        [JsonProperty("parts_setting_sheet_name")] public string PartsSettingSheetName { get; set; } = "";
        /// <summary>
        /// 0 means no fixed name, and the stock row then gets null.
        /// </summary>
        [JsonProperty("name_id")] public int NameId { get; set; }
        [JsonProperty("collection_id")] public int CollectionId { get; set; }
        /// <summary>
        /// Labels 1 to 9 go into the stock row in this order. The row's tenth label is calculated
        /// from race, job and alignment.
        /// </summary>
        [JsonProperty("label01")] public int LabelId01 { get; set; }
        [JsonProperty("label02")] public int LabelId02 { get; set; }
        [JsonProperty("label03")] public int LabelId03 { get; set; }
        [JsonProperty("label04")] public int LabelId04 { get; set; }
        [JsonProperty("label05")] public int LabelId05 { get; set; }
        [JsonProperty("label06")] public int LabelId06 { get; set; }
        [JsonProperty("label07")] public int LabelId07 { get; set; }
        [JsonProperty("label08")] public int LabelId08 { get; set; }
        [JsonProperty("label09")] public int LabelId09 { get; set; }
        [JsonProperty("label10")] public int LabelId10 { get; set; }
        [JsonProperty("seed")] public int Seed { get; set; }
        [JsonProperty("is_mint")] public bool IsMint { get; set; }
        /// <summary>
        /// Becomes the GrantType text of the row without being checked against the enum.
        /// </summary>
        [JsonProperty("status")] public string Status { get; set; } = "";
        [JsonProperty("is_nft")] public bool IsNFT { get; set; }
        [JsonProperty("is_ignore_rule")] public bool IsIgnoreRule { get; set; }
        [JsonProperty("collaboration_id")] public int CollaboId { get; set; }
        /// <summary>
        /// The weights from here on are relative within their own group: rarity, job, race or sex.
        /// A weight of 0 rules a choice out, and a group with only zeros makes AdventurerGenerator
        /// throw. AnyOne's 80, 16 and 4 make 80, 16 and 4 percent because they add up to 100.
        /// </summary>
        [JsonProperty("rare_weight")] public int RareWeight { get; set; }
        [JsonProperty("epic_weight")] public int EpicWeight { get; set; }
        [JsonProperty("legend_weight")] public int LegendWeight { get; set; }
        [JsonProperty("genesis_weight")] public int GenesisWeight { get; set; }
        [JsonProperty("fig_weight")] public int FigWeight { get; set; }
        [JsonProperty("pri_weight")] public int PriWeight { get; set; }
        [JsonProperty("mag_weight")] public int MagWeight { get; set; }
        [JsonProperty("thi_weight")] public int ThiWeight { get; set; }
        [JsonProperty("bis_weight")] public int BisWeight { get; set; }
        [JsonProperty("sam_weight")] public int SamWeight { get; set; }
        [JsonProperty("lor_weight")] public int LorWeight { get; set; }
        [JsonProperty("nin_weight")] public int NinWeight { get; set; }
        /// <summary>
        /// AdventurerGenerator lists the race weights as human, elf, dwarf, quessil and matches
        /// them by place to its enum values.
        /// </summary>
        [JsonProperty("human_weight")] public int HumanWeight { get; set; }
        [JsonProperty("elf_weight")] public int ElfWeight { get; set; }
        [JsonProperty("dwarf_weight")] public int DwarfWeight { get; set; }
        [JsonProperty("quessil_weight")] public int QuessilWeight { get; set; }
        [JsonProperty("male_weight")] public int MaleWeight { get; set; }
        [JsonProperty("female_weight")] public int FemaleWeight { get; set; }
        [JsonProperty("")] public string memo { get; set; } = "";

        /// <summary>
        /// Ties each weight to its job by name, so the jobs need no agreed order as the races do. A
        /// job missing here can never be drawn. The order of the entries still decides which job a
        /// given seed yields.
        /// </summary>
        public Dictionary<AdventurerType.Job, int> JobWeightList() => new()
        {
            [AdventurerType.Job.fig] = FigWeight, [AdventurerType.Job.pri] = PriWeight,
            [AdventurerType.Job.mag] = MagWeight, [AdventurerType.Job.thi] = ThiWeight,
            [AdventurerType.Job.bis] = BisWeight, [AdventurerType.Job.lor] = LorWeight,
            [AdventurerType.Job.sam] = SamWeight, [AdventurerType.Job.nin] = NinWeight,
        };
    }

    /// <summary>One batch that adds stock from adventurers who exist already.</summary>
    public sealed class AddStockSettings
    {
        [JsonProperty("valid")] public bool IsActive { get; set; }
        [JsonProperty("num")] public int GenerateNum { get; set; }
        [JsonProperty("out_put_sheet_name")] public string OutputSheetName { get; set; } = "";
        [JsonProperty("add_adventurers_sheet_name")] public string InputSheetName { get; set; } = "";
        [JsonProperty("status_rule_sheet_name")] public string StatusRuleSheetName { get; set; } = "";
        [JsonProperty("name_id")] public int NameId { get; set; }
        [JsonProperty("is_mint")] public bool IsMint { get; set; }
        [JsonProperty("status")] public string Status { get; set; } = "";
        [JsonProperty("is_nft")] public bool IsNFT { get; set; }
        [JsonProperty("collection_id")] public int CollectionId { get; set; }
        [JsonProperty("collaboration_id")] public int CollaboId { get; set; }
        [JsonProperty("label01")] public int LabelId01 { get; set; }
        [JsonProperty("label02")] public int LabelId02 { get; set; }
        [JsonProperty("label03")] public int LabelId03 { get; set; }
        [JsonProperty("label04")] public int LabelId04 { get; set; }
        [JsonProperty("label05")] public int LabelId05 { get; set; }
        [JsonProperty("label06")] public int LabelId06 { get; set; }
        [JsonProperty("label07")] public int LabelId07 { get; set; }
        [JsonProperty("label08")] public int LabelId08 { get; set; }
        [JsonProperty("label09")] public int LabelId09 { get; set; }
        [JsonProperty("label10")] public int LabelId10 { get; set; }
    }

    /// <summary>Whether a part may be used.</summary>
    public sealed class GeneratePartsSettings
    {
        [JsonProperty("type")] public string PartsType { get; set; } = "";
        [JsonProperty("id")] public int PartsId { get; set; }
        [JsonProperty("is_use")] public bool IsUse { get; set; }
    }

    public sealed class AdventureGenerationSetting
    {
        [JsonProperty("id")] public uint Id { get; set; }
        [JsonProperty("label")] public string Label { get; set; } = "";
        [JsonProperty("value")] public uint Value { get; set; }
    }

    /// <summary>The last token number of a collection.</summary>
    public sealed class AdventurerCollectionLog
    {
        [JsonProperty("collection_id")] public int Id { get; set; }
        [JsonProperty("total_token_id")] public int TotalTokenId { get; set; }
    }

    public sealed class CollectionMaster
    {
        [JsonProperty("description")] public string Description = "";
        [JsonProperty("id")] public int Id { get; set; }
        [JsonProperty("name")] public string Name { get; set; } = "";
        [JsonProperty("asset_name")] public string AssetName { get; set; } = "";
    }

    public sealed class AddAdventurerLogData
    {
        [JsonProperty("adventurers_generation_log_id")] public int AdventurerLogId { get; set; }
    }

    /// <summary>What a part is called in a token's description.</summary>
    public sealed class MetaDataPartsName
    {
        [JsonProperty("id")] public uint Id { get; set; }
        [JsonProperty("parts_type")] public string PartsType { get; set; } = "";
        [JsonProperty("job")] public string Job { get; set; } = "";
        [JsonProperty("race")] public string Race { get; set; } = "";
        [JsonProperty("parts_id")] public uint PartsId { get; set; }
        [JsonProperty("name")] public string Name { get; set; } = "";
    }

    /// <summary>The description that a token carries.</summary>
    public sealed class AdventurerMetaData
    {
        [JsonProperty("image")] public string Image { get; set; } = "";
        [JsonProperty("description")] public string Description { get; set; } = "";
        [JsonProperty("name")] public string Name { get; set; } = "";
        [JsonProperty("attributes")] public MetaDataAttribute[] Attributes { get; set; } = [];
    }

    public sealed class MetaDataAttribute
    {
        [JsonProperty("trait_type")] public string TraitType { get; set; } = "";
        /// <summary>
        /// Typed as object so that an attribute can carry a number as well as text, and JSON writes
        /// it accordingly.
        /// </summary>
        [JsonProperty("value")] public object? Value { get; set; }
        [JsonProperty("display_type")] public string? DisplayType { get; set; }
        [JsonProperty("max_value")] public int? MaxValue { get; set; }
    }
}
