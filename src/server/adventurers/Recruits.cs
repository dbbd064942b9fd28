using Newtonsoft.Json;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Generator;
using OSTREL.Shared;

namespace OSTREL.Server;

/// <summary>
/// New faces for the guild. Who they are is drawn, what they can do follows from their rarity, race and job.
/// </summary>
public sealed class Recruits(Random dice)
{
    sealed record SkillValues
    {
        [JsonProperty("adventurer_skill_id")] public uint SkillId { get; init; }
        [JsonProperty("least")] public double Least { get; init; }
        [JsonProperty("most")] public double Most { get; init; }
    }

    sealed record Names
    {
        [JsonProperty("race")] public string Race { get; init; } = "";
        [JsonProperty("en")] public string English { get; init; } = "";
        [JsonProperty("ja")] public string Japanese { get; init; } = "";
    }

    readonly Lazy<AdventurerGenerator> generator = new(() => new(dice));
    readonly Lazy<Names[]> names = new(() => Json.ReadContent<Names[]>("house/adventurer_names.json"));
    readonly Lazy<Dictionary<uint, SkillValues>> skillValues = new(() =>
        Json.ReadContent<SkillValues[]>("house/passive_skill_values.json").ToDictionary(row => row.SkillId));

    /// <returns>The new adventurer's id.</returns>
    public uint Join(Call call, AdventurerType.Rarity rarity)
    {
        var settings = AdventurerGenerator.AnyOne;
        if (rarity != AdventurerType.Rarity.common)
            settings.Status = nameof(GeneratorData.GrantType.sale);
        var made = generator.Value.Create(0, 0, settings, $"{rarity}");
        uint[] skills = [made.PassiveSkillId_1, made.PassiveSkillId_2, made.PassiveSkillId_3];
        var born = new AdventurerData
        {
            Race = made.Race, Job = made.Job, Sex = made.Sex, Alignment = made.Alignment, Rarity = made.Rarity,
            HeadId = made.HeadId, BodyId = made.BodyId, FaceId = made.FaceId, WeaponId = made.WeaponId,
            HeadColorId = made.HeadColorId, BodyColorId = made.BodyColorId, FaceColorId = made.FaceColorId,
            WeaponColorId = made.WeaponColorId, AttackInterval = made.AttackInterval, Dps = made.Dps,
            TrapSearch = made.TrapSearch, Luck = made.Luck, BaseAPBoost = made.BaseAPBoost,
            BaseGoldBoost = made.BaseGoldBoost, BaseDamageBoost = made.BaseDamageBoost,
            BaseSplishBoost = made.BaseSplishBoost, BaseSkillBoost = made.BaseSkillBoost,
            BaseTeleportBoost = made.BaseTeleportBoost, GrantType = made.GrantType,
            NftCollectionId = (uint)made.NftCollectionId, Label10Id = made.LabelId10,
            UserPassiveSkills =
            [
                .. skills.Select((skill, place) => (Id: skill, Index: (uint)place + 1)).Where(skill => skill.Id != 0)
                    .Select(skill => new UserPassiveSkillData
                    {
                        Id = skill.Index, SkillId = skill.Id, SkillIndex = skill.Index,
                        BaseEffectParam = DrawValue(skill.Id, rarity),
                    }),
            ],
            UserMaxPassiveSkillNum = new() { MaxPassiveSkillNum = (uint)skills.Length },
        };
        var fitting = names.Value.Where(name => name.Race == born.Race).ToArray();
        var name = fitting[dice.Next(fitting.Length)];
        return Guild.Add(call, call.Language == "ja" ? name.Japanese : name.English, born);
    }

    /// <summary>How strong a passive skill is: rarer adventurers begin further up.</summary>
    public double DrawValue(uint skill, AdventurerType.Rarity rarity)
    {
        var (least, most) = rarity switch
        {
            AdventurerType.Rarity.common => (0, 0.3),
            AdventurerType.Rarity.rare => (0, 0.6),
            AdventurerType.Rarity.epic => (0.2, 0.8),
            _ => (0.5, 1.0),
        };
        var range = skillValues.Value[skill];
        var value = range.Least + (range.Most - range.Least) * (least + (most - least) * dice.NextDouble());
        return Math.Round(value, 4);
    }
}
