/*
 * Holds one finished adventurer as a flat row whose JSON names are set property by property.
 * Create fills a new row from an array of part numbers, the matching generation rule and the
 * values of the batch. UpdateId and CreateDataFromCSV instead change the row they are called on
 * and return it, so calls can be chained but no copy is made. CreateDataFromCSV counts on the
 * order in which the properties are declared, since it reads its cells by position.
 */
using System.Globalization;
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Generator;

public abstract partial class GeneratorData
{
    /// <summary>One generated adventurer, as it goes into the stock.</summary>
    public sealed class GenerateAdventurerData
    {
        /// <summary>The key of its appearance in the generation log.</summary>
        public string LogKey = "";

        /// <summary>
        /// The order of the properties from here on is the order of the CSV columns, starting with
        /// 0 for the id. A property put in between moves every later column and needs new numbers
        /// in CreateDataFromCSV.
        /// </summary>
        [JsonProperty("id")] public uint ID { get; set; }
        [JsonProperty("race")] public string Race { get; set; } = "";
        [JsonProperty("job")] public string Job { get; set; } = "";
        [JsonProperty("sex")] public string Sex { get; set; } = "";
        [JsonProperty("alignment")] public string Alignment { get; set; } = "";
        [JsonProperty("rarity")] public string Rarity { get; set; } = "";
        [JsonProperty("head_id")] public int HeadId { get; set; }
        [JsonProperty("body_id")] public int BodyId { get; set; }
        [JsonProperty("face_id")] public int FaceId { get; set; }
        [JsonProperty("weapon_id")] public int WeaponId { get; set; }
        [JsonProperty("head_color_id")] public int HeadColorId { get; set; }
        [JsonProperty("body_color_id")] public int BodyColorId { get; set; }
        [JsonProperty("face_color_id")] public int FaceColorId { get; set; }
        [JsonProperty("weapon_color_id")] public int WeaponColorId { get; set; }
        /// <summary>
        /// From here to the teleport boost are columns 14 to 26, which Create copies unchanged from
        /// the rule.
        /// </summary>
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
        [JsonProperty("token_id")] public int TokenId { get; set; }
        /// <summary>
        /// Holds text, not the enum of the same name; Create stores what the caller passes, such as
        /// "nosale" from AdventurerGenerator.AnyOne.
        /// </summary>
        [JsonProperty("can_grant")] public string GrantType { get; set; } = "";
        /// <summary>
        /// Create writes "TRUE" or "FALSE" here, in capitals, so a comparison with the text of a C#
        /// bool must ignore case.
        /// </summary>
        [JsonProperty("is_nft")] public string IsNft { get; set; } = "";
        [JsonProperty("nft_collection_id")] public int NftCollectionId { get; set; }
        [JsonProperty("hash_value")] public string Hash { get; set; } = "";
        [JsonProperty("label_1_id")] public int LabelId01 { get; set; }
        [JsonProperty("label_2_id")] public int LabelId02 { get; set; }
        [JsonProperty("label_3_id")] public int LabelId03 { get; set; }
        [JsonProperty("label_4_id")] public int LabelId04 { get; set; }
        [JsonProperty("label_5_id")] public int LabelId05 { get; set; }
        [JsonProperty("label_6_id")] public int LabelId06 { get; set; }
        [JsonProperty("label_7_id")] public int LabelId07 { get; set; }
        [JsonProperty("label_8_id")] public int LabelId08 { get; set; }
        [JsonProperty("label_9_id")] public int LabelId09 { get; set; }
        /// <summary>
        /// Create works this label out from race, job and alignment; the other nine come from the
        /// caller.
        /// </summary>
        [JsonProperty("label_10_id")] public int LabelId10 { get; set; }
        /// <summary>
        /// Null stands for no fixed name; Create turns a name id of 0 into null.
        /// </summary>
        [JsonProperty("fixed_adventurer_name_id")] public int? AdventurerNameId { get; set; }

        /// <summary>
        /// The stats come from the rule for this rarity, race and job; only the alignment is drawn.
        /// </summary>
        /// <param name="array">Numbers in the order of <see cref="TypeIndex"/>.</param>
        public static GenerateAdventurerData Create(
            uint id, int[] array, string rarity, List<AdventureGenerationRule> ruleMaster, int tokenId, string logKey,
            string grantType, bool isNft, string hash, List<int> labels, int collectionId, int nameId,
            Random? dice = null)
        {
            // The rules hold race and job as text, so the numbers are turned into enum names
            // first; the comparison below is exact, including case.
            var race = NameOf<AdventurerType.Race>(array, TypeIndex.Race);
            var job = NameOf<AdventurerType.Job>(array, TypeIndex.Job);
            // The first match wins. The rule is a struct, so when nothing matches, Find returns
            // one with all numbers 0 and not null; the check of the alignment below catches that
            // case.
            var rule = ruleMaster.Find(rule => rule.Race == race && rule.Rarity == rarity && rule.Job == job);
            // The place drawn is 0, 1 or 2 for good, neutral and evil, and adding 1 makes it the
            // enum's number 1, 2 or 3. When all three weights are 0 the draw gives -1, so the sum
            // is 0. Without dice from the caller the result cannot be repeated from a seed.
            var alignment = 1 + GetRandomIndex(
                [rule.AlignmentGood, rule.AlignmentNutral, rule.AlignmentEvil], dice ?? Random.Shared);
            // Reached both when no rule was found and when the rule found has no alignment weight,
            // so neither can produce an adventurer with empty stats.
            if (alignment == 0)
                throw new ArgumentException($"No generation rule gives a {rarity} {race} {job} an alignment.");
            // The array must reach at least to WeaponColor and the list must hold nine labels, or
            // the indexing throws. The tenth label joins a leading 1, two digits each for race and
            // job, and the alignment: race 2, job 3 and alignment 1 give "1" + "02" + "03" + "1",
            // so 102031. The leading 1 keeps the zero of a small race number from being lost in
            // the parse.
            return new()
            {
                LogKey = logKey, ID = id, Rarity = rarity, Race = race, Job = job,
                Sex = NameOf<AdventurerType.Sex>(array, TypeIndex.Sex),
                Alignment = $"{(AdventurerType.Aligment)alignment}",
                HeadId = array[(int)TypeIndex.Head], BodyId = array[(int)TypeIndex.Body],
                FaceId = array[(int)TypeIndex.Face], WeaponId = array[(int)TypeIndex.Weapon],
                HeadColorId = array[(int)TypeIndex.HeadColor], BodyColorId = array[(int)TypeIndex.BodyColor],
                FaceColorId = array[(int)TypeIndex.FaceColor], WeaponColorId = array[(int)TypeIndex.WeaponColor],
                PassiveSkillId_1 = rule.PassiveSkillId_1, PassiveSkillId_2 = rule.PassiveSkillId_2,
                PassiveSkillId_3 = rule.PassiveSkillId_3, AttackInterval = rule.AttackInterval, Dps = rule.Dps,
                TrapSearch = rule.TrapSearch, Luck = rule.Luck, BaseAPBoost = rule.BaseAPBoost,
                BaseGoldBoost = rule.BaseGoldBoost, BaseDamageBoost = rule.BaseDamageBoost,
                BaseSplishBoost = rule.BaseSplishBoost, BaseSkillBoost = rule.BaseSkillBoost,
                BaseTeleportBoost = rule.BaseTeleportBoost, TokenId = tokenId, GrantType = grantType,
                IsNft = isNft ? "TRUE" : "FALSE", NftCollectionId = collectionId, Hash = hash,
                LabelId01 = labels[0], LabelId02 = labels[1], LabelId03 = labels[2], LabelId04 = labels[3],
                LabelId05 = labels[4], LabelId06 = labels[5], LabelId07 = labels[6], LabelId08 = labels[7],
                LabelId09 = labels[8],
                LabelId10 = int.Parse($"1{array[(int)TypeIndex.Race]:00}{array[(int)TypeIndex.Job]:00}{alignment}"),
                AdventurerNameId = nameId == 0 ? null : nameId,
            };
        }

        /// <summary>
        /// Gives the row a new identity while looks, stats, labels and LogKey stay as they were.
        /// </summary>
        public GenerateAdventurerData UpdateId(uint id, int tokenId)
        {
            (ID, TokenId) = (id, tokenId);
            // The same object, so whoever else holds it sees the new numbers too.
            return this;
        }

        /// <summary>Columns follow the properties. What the rule gives (14 to 26) and the labels stay.</summary>
        public GenerateAdventurerData CreateDataFromCSV(string csvLine)
        {
            // All quotes are removed before the split, so a quoted cell must not contain a comma.
            // The line needs at least 32 cells, because the hash is read from column 31.
            var columns = csvLine.Replace("\"", "").Split(',');
            int Number(int column) => int.Parse(columns[column], CultureInfo.InvariantCulture);
            // A cell that is empty or not a whole number throws here or below, and the properties
            // assigned before it keep their new values. Columns 28 and 29 are not read either, so
            // GrantType and IsNft stay, as does LogKey.
            ID = uint.Parse(columns[0], CultureInfo.InvariantCulture);
            (Race, Job, Sex, Alignment, Rarity) = (columns[1], columns[2], columns[3], columns[4], columns[5]);
            (HeadId, BodyId, FaceId, WeaponId) = (Number(6), Number(7), Number(8), Number(9));
            (HeadColorId, BodyColorId, FaceColorId, WeaponColorId) = (Number(10), Number(11), Number(12), Number(13));
            (TokenId, NftCollectionId, Hash) = (Number(27), Number(30), columns[31]);
            // Returns the row itself, now changed, not a new one.
            return this;
        }
    }
}
