using System.Data;
using Dapper;
using Loomwork;
using Newtonsoft.Json;
using OSTREL.Database;
using OSTREL.Generator;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Testing;

/// <summary>People for the guild: always the same ones, as the server would draw them.</summary>
static class SampleGuild
{
    sealed record Name
    {
        [JsonProperty("race")] public string Race { get; init; } = "";
        [JsonProperty("sex")] public OSTREL.Database.Master.AdventurerType.Sex? Sex { get; init; }
        [JsonProperty("en")] public string English { get; init; } = "";
        [JsonProperty("ja")] public string Japanese { get; init; } = "";
    }

    /// <summary>The name of one who is no match for the others.</summary>
    public static string First => Create(1).Single().Name;

    public static IEnumerable<UserAdventurerData> Create(int count, uint firstId = 101)
    {
        var generator = new AdventurerGenerator(new Random(32));
        var names = Json.ReadContent<Name[]>("house/adventurer_names.json").ToLookup(name => name.Race);
        var settings = AdventurerGenerator.AnyOne;
        for (var number = 0; number < count; number++)
        {
            var id = firstId + (uint)number;
            var rarity = number % 19 == 7 ? "genesis" : null;
            var made = generator.Create(id, 0, settings, rarity);
            uint[] skills = [made.PassiveSkillId_1, made.PassiveSkillId_2, made.PassiveSkillId_3];
            var race = names[made.Race].Where(name => name.Sex is null || $"{name.Sex}" == made.Sex).ToArray();
            var name = race[number * 7 % race.Length];
            yield return new()
            {
                Id = id, Name = Localizer.GetLocale() == Locale.Japanese ? name.Japanese : name.English,
                ProficiencyNum = 1 + number * 3 % 8, ProficiencyExperience = 40 + number * 13 % 50,
                AlchemicalPower = number * 97 % 2000, LastUpdatedMiningPower = number * 31 % 101,
                LastUpdatedMiningPowerAt = GameTimer.Now, introductionNum = number % 5,
                Adventurer = new()
                {
                    Id = id, Race = made.Race, Job = made.Job, Sex = made.Sex, Alignment = $"{(Alignment)(number % 3)}",
                    Rarity = made.Rarity, HeadId = made.HeadId, BodyId = made.BodyId, FaceId = made.FaceId,
                    WeaponId = made.WeaponId, HeadColorId = made.HeadColorId, BodyColorId = made.BodyColorId,
                    FaceColorId = made.FaceColorId, WeaponColorId = made.WeaponColorId,
                    AttackInterval = made.AttackInterval, Dps = made.Dps, TrapSearch = made.TrapSearch,
                    Luck = made.Luck, GrantType = "sale",
                    BaseAPBoost = made.BaseAPBoost, BaseGoldBoost = made.BaseGoldBoost,
                    BaseDamageBoost = made.BaseDamageBoost, BaseSplishBoost = made.BaseSplishBoost,
                    BaseSkillBoost = made.BaseSkillBoost, BaseTeleportBoost = made.BaseTeleportBoost,
                    UserPassiveSkills =
                    [
                        .. skills.Index().Where(skill => skill.Item != 0).Select(skill => new UserPassiveSkillData
                        {
                            Id = (uint)skill.Index + 1, SkillId = skill.Item, SkillIndex = (uint)skill.Index + 1,
                            BaseEffectParam = 1.1,
                        }),
                    ],
                    UserMaxPassiveSkillNum = new() { MaxPassiveSkillNum = 3 },
                },
            };
        }
    }

    /// <summary>
    /// Looks for the places of an endless list, with a few faces that are painted already. Anybody may ask, on the
    /// game's thread.
    /// </summary>
    public static Func<int, AdventurerListSlotUI.Look?> Cards(int people = 12)
    {
        var all = Create(people).ToArray();
        foreach (var person in all)
            CharacterModelData.GetIcon(new(person.Adventurer!), default);
        Portraits.Finish();
        Frames.Current.Step(); // takes them in
        return place =>
        {
            var person = all[place % all.Length];
            return new(
                (uint)place + 1, person.Adventurer!, $"{person.Name} {place}", 1 + place % 99, 1000 * (place % 977),
                new("alchemy", $"{place % 2000}"), new("mining_power", $"{place % 101}", IsLow: place % 101 < 10),
                ["passive_gold", "passive_speed", "passive_rear"], place % 7 == 3 ? 1 : 0, default,
                place % 23 == 6 ? Localizer.GetString("ADVENTURER_LIST_ONMARKET") : "", IsChosen: false,
                IsStronger: place % 31 == 4);
        };
    }

    /// <summary>They join the only player.</summary>
    public static void Join(IDbConnection db, IEnumerable<UserAdventurerData> people)
    {
        foreach (var person in people)
            db.Execute(
                """
                INSERT INTO user_adventurer (id, user_id, name, introduction_num, proficiency_num,
                    proficiency_experience, alchemical_power, mining_power, last_updated_mining_power_at, adventurer)
                VALUES (@Id, 1, @Name, @introductionNum, @ProficiencyNum, @ProficiencyExperience, @AlchemicalPower,
                    @LastUpdatedMiningPower, @LastUpdatedMiningPowerAt, @Adventurer)
                """,
                person);
    }
}
