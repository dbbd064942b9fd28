using System.Globalization;
using OSTREL.Database;

namespace Tests;

/// <summary>A game of a few rows: relics, the skill board, a party of adventurers with one kind of skill.</summary>
sealed class SmallGame
{
    const string Rarity = "rare";

    readonly List<Func<Rules, Rules>> afterwards = [];
    uint ids;

    public SmallGame()
    {
        GameContext.Current = new();
        MasterData.Dungeon.AddData(new());
        MasterData.DungeonDetailDatas.AddData(new());
        MasterData.PartySlotSkillLevels.AddData(new() { AdventurerPassiveSkillIndex = 1, ConditionLevel = 1 });
        MasterData.PartySlotSkillLevels.AddData(new() { AdventurerPassiveSkillIndex = 2, ConditionLevel = 5 });
    }

    public SmallGame Setting(string label, double value)
    {
        MasterData.GameFloatSetting.AddData(new() { Id = ++ids, Label = label, Param = Text(value) });
        if (value == (int)value)
            MasterData.GameIntSetting.AddData(new() { Id = ids, Label = label, Param = (int)value });
        return this;
    }

    public SmallGame GoldSettings() =>
        Setting("BASE_GOLD_A", 0.995).Setting("BASE_GOLD_B", 0.3)
            .Setting("BASE_GOLD_C", 0.45).Setting("BASE_GOLD_D", 0.008);

    public SmallGame SlotBoost(int slot, double boost)
    {
        MasterData.PartySlotBoostData.AddData(new() { Id = ++ids, PartySlotId = slot, Boost = Text(boost) });
        return this;
    }

    public SmallGame PlayerBoost(uint level, double boost)
    {
        MasterData.PlayerBoostData.AddData(new() { Id = ++ids, PlayerLevel = level, Boost = Text(boost) });
        return this;
    }

    /// <summary>An owned relic whose effect is constant + perLevel × level ^ expo.</summary>
    public SmallGame Relic(
        string effect, int level, double perLevel, double expo = 1, int constant = 1,
        EffectCalculationType kind = EffectCalculationType.normal, float bonus = 0)
    {
        MasterData.Legacy.AddData(new()
        {
            Id = ++ids, Effect = effect, EffectConstant = constant, EffectPerLevel = perLevel, EffectExpo = expo,
            EffectCalculationType = kind, LegacyDmgBouns = bonus,
        });
        PlayerData.UserLegacyItems.AddData(new() { Id = ids, LegacyItemId = ids, Level = level });
        return this;
    }

    public SmallGame Damage(string effect, int level, double perLevel, double expo) =>
        Relic(effect, level, perLevel, expo, kind: EffectCalculationType.damage);

    public SmallGame Gold(string effect, int level, double perLevel, double expo) =>
        Relic(effect, level, perLevel, expo, kind: EffectCalculationType.gold);

    public SmallGame Cell(string effect, double value, string second = "nothing", double secondValue = 0)
    {
        MasterData.SkillBoardLevels.AddData(new()
        {
            Id = ++ids, SkillBoardId = ids, SkillLevel = 1, Effect1 = effect, EffectParam1 = Text(value),
            Effect2 = second, EffectParam2 = Text(secondValue),
        });
        PlayerData.UserDungeonSkillBoards.AddData(new() { Id = ids, SkillboardId = ids, Level = 1 });
        return this;
    }

    /// <summary>A cell that strengthens all skills of adventurers.</summary>
    public SmallGame Training(double multiplicative, double additive) =>
        Cell("adventurer_skills_multiplicative", multiplicative, "adventurer_skills_additive", additive);

    /// <summary>What the skills of all adventurers raise.</summary>
    public SmallGame Skill(string effect)
    {
        MasterData.AdventurerSkills.AddData(new() { Id = 1, Effect = effect });
        return this;
    }

    public SmallGame ActiveSkill(int skill, int level, string cost)
    {
        MasterData.ActiveSkillLevel.AddData(new() { SkillId = skill, SkillLevel = level, Cost = cost });
        return this;
    }

    /// <summary>An adventurer in the next slot, with the values and the growth of its skills.</summary>
    public SmallGame Adventurer(int slotLevel, params (double Value, double Growth)[] skills) =>
        Adventurer(slotLevel, 0, 0, skills);

    public SmallGame Adventurer(
        int slotLevel, float boost, float boostGrowth, params (double Value, double Growth)[] skills)
    {
        var slot = PlayerData.UserDungeonPartySlots.GetCount + 1;
        MasterData.AdventurerProficiency.AddData(new()
        {
            Id = ++ids, AdventurerRarity = Rarity, ProficiencyNum = slot,
            GrowthSkills = [.. skills.Select((skill, i) => new AdventurerProficiencyData.GrowthSkillObject
            {
                Id = (uint)i + 1, GrowthSkill = skill.Growth,
            })],
            GrowthLegacy = new()
            {
                AP = boostGrowth, Damage = boostGrowth, Gold = boostGrowth, Skill = boostGrowth, Porter = boostGrowth,
                Splash = boostGrowth,
            },
        });
        PlayerData.UserAdventurer.AddData(new()
        {
            Id = (uint)slot, ProficiencyNum = slot, Adventurer = new()
            {
                Rarity = Rarity, BaseAPBoost = boost, BaseDamageBoost = boost, BaseGoldBoost = boost,
                BaseSkillBoost = boost, BaseSplishBoost = boost, BaseTeleportBoost = boost,
                UserPassiveSkills = [.. skills.Select((skill, i) => new UserPassiveSkillData
                {
                    SkillId = 1, SkillIndex = (uint)i + 1, BaseEffectParam = skill.Value,
                })],
            },
        });
        PlayerData.UserDungeonPartySlots.AddData(new() { Id = (uint)slot, SlotId = slot, Level = $"{slotLevel}" });
        return this;
    }

    /// <summary>Two adventurers at slot level 1, and a skill board that strengthens their skills a little.</summary>
    public SmallGame Pair(string effect, double value, double growth, double otherValue, double otherGrowth) =>
        Skill(effect).Training(0.0076, 0.05).Adventurer(1, (value, growth)).Adventurer(1, (otherValue, otherGrowth));

    /// <summary>Two adventurers who only make active skills stronger.</summary>
    public SmallGame Trainers() => Adventurer(2, 0.0209f, 1.01f).Adventurer(3, 0.0209f, 1.02f);

    /// <summary>An effect's value as it is, whatever the rows say.</summary>
    public SmallGame Fixed(SkillEffectType effect, double relics = 0, double board = 0, double skills = 0)
    {
        EffectValues Put(EffectValues values, double value) => value > 0 ? values.With(effect, value) : values;
        return Then(rules => rules with
        {
            RelicValues = Put(rules.RelicValues, relics),
            BoardValues = Put(rules.BoardValues, board),
            SkillValues = Put(rules.SkillValues, skills),
        });
    }

    /// <summary>Something that happens once everything else is in place, such as a skill that starts.</summary>
    public SmallGame Then(Func<Rules, Rules> happens)
    {
        afterwards.Add(happens);
        return this;
    }

    public static IEnumerable<Fighter> Party => PlayerData.UserDungeonPartySlots.Select(slot => new Fighter(
        PlayerData.UserAdventurer.GetData(slot.Id), LargeNumber.Parse(slot.Level)));

    /// <summary>Works the effects out as an entry into the dungeon does.</summary>
    public Rules TakeEffect() => afterwards.Aggregate(
        new Rules().WithBoard(PlayerData.UserDungeonSkillBoards).WithParty(Party, dungeon: 0)
            .WithRelics(0, PlayerData.UserLegacyItems.GetAll()),
        (rules, happens) => happens(rules));

    static string Text(double value) => value.ToString(CultureInfo.InvariantCulture);
}
