using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// Prices in gold. They are whole numbers.
public sealed partial record Rules
{
    /// <summary>Each level of a slot costs so many times as much as the one before.</summary>
    const double SlotGrowth = 1.082, SlotGrowthExcess = 0.082;

    /// <summary>A press that goes on to the next leap spends at most this share of the gold.</summary>
    const double SmallShare = 0.3;

    /// <summary>What one press may spend grows in steps. Each is so many times the one before.</summary>
    const double Stride = 2;

    public const int AsManyAsPossible = -1;

    /// <summary>Levels that one buys together where nothing else says how many.</summary>
    public const int Few = 10;

    public int LastSlotLevel => Whole("PARTY_SLOTS_MAX_LEVEL");

    /// <summary>The share by which everything is cheaper.</summary>
    public LargeNumber AllUpgradeCost(LargeNumber def) =>
        RoundMultiplier(def + Relics(all_upgrade_cost, 0));

    /// <summary>The share by which party slots are cheaper still.</summary>
    public LargeNumber AdvUpgradeCost(LargeNumber def) =>
        RoundMultiplier(def + Relics(slot_upgrade_cost, 0));

    public LargeNumber SkillActivationCost(LargeNumber purchaseCost) =>
        LargeNumber.Round(purchaseCost * (1 - AllUpgradeCost(0)));

    public LargeNumber SlotActivationCost(LargeNumber purchaseCost) =>
        LargeNumber.Round(purchaseCost * (1 - AdvUpgradeCost(0)) * (1 - AllUpgradeCost(0)));

    public LargeNumber SlotLevelUpCost(
        LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber dvUpgradeCost, LargeNumber allUpgradeCost) =>
        LargeNumber.Ceiling(LevelPrice(purchaseCost, slotLevel, dvUpgradeCost, allUpgradeCost));

    public LargeNumber SlotLevelUpCost(
        LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber upgradeLevels, LargeNumber dvUpgradeCost,
        LargeNumber allUpgradeCost)
    {
        var levels = (LargeNumber.Pow(SlotGrowth, upgradeLevels) - 1) / SlotGrowthExcess;
        return LargeNumber.Ceiling(LevelPrice(purchaseCost, slotLevel, dvUpgradeCost, allUpgradeCost) * levels);
    }

    /// <summary>How many levels the gold pays for.</summary>
    public LargeNumber LevelUpNum(
        LargeNumber currentGold, LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber dvUpgradeCost,
        LargeNumber allUpgradeCost)
    {
        var price = LevelPrice(purchaseCost, slotLevel, dvUpgradeCost, allUpgradeCost);
        return LargeNumber.Floor(LargeNumber.Ln(currentGold * SlotGrowthExcess / price + 1) / Math.Log(SlotGrowth));
    }

    /// <summary>
    /// The next level at which a slot makes its adventurer much stronger. After a return, when gold is plenty, one step
    /// at a time would keep the player busy and lead nowhere, so it is the last one for which a small share is enough.
    /// </summary>
    public LargeNumber? SlotJump(int order, LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber currentGold) =>
        Tables.PartySlotBoostData.GetNextLevel(order, slotLevel, slotLevel + LevelUpNum(
            Budget(currentGold, SmallShare), purchaseCost, slotLevel, AdvUpgradeCost(0), AllUpgradeCost(0)));

    /// <summary>
    /// What one press may spend at most. While gold comes in it stands still for long, and no price changes under the
    /// finger.
    /// </summary>
    public static LargeNumber Budget(LargeNumber gold, double share) => gold <= 0
        ? 0
        : LargeNumber.Pow(Stride, Math.Floor(LargeNumber.Log10(gold * share) / Math.Log10(Stride)));

    /// <summary>What the gold button of a slot costs and buys.</summary>
    /// <param name="count">How many levels one press buys, as the player has chosen.</param>
    public (LargeNumber Price, LargeNumber Levels) SlotPress(
        int order, LargeNumber purchaseCost, LargeNumber level, int count, LargeNumber gold,
        AdventurerData? adventurer) => SlotMultipleLevelUpCost(
        gold, count, purchaseCost, level, LastSlotLevel, SlotJump(order, purchaseCost, level, gold), adventurer);

    /// <summary>
    /// What the gold button sells to whoever wants to go on to something that counts: the last skill or leap that the
    /// gold lasts for, or else the whole way to the next leap, with its price. Half of it would hardly be felt.
    /// </summary>
    public (LargeNumber Price, LargeNumber Levels) SlotMilestone(
        int order, LargeNumber purchaseCost, LargeNumber level, LargeNumber gold, AdventurerData? adventurer)
    {
        var press = SlotPress(order, purchaseCost, level, AsManyAsPossible, gold, adventurer);
        if (press.Price <= gold && press.Levels > 1)
            return press;
        var next = Tables.PartySlotBoostData.GetNextLevel(order, level) ?? level + Few;
        var levels = LargeNumber.Min(next, LastSlotLevel) - level;
        return (SlotLevelUpCost(purchaseCost, level, levels, AdvUpgradeCost(0), AllUpgradeCost(0)), levels);
    }

    /// <summary>
    /// Price and number of levels for a buy count. At least one level is priced, so that the button shows what is
    /// missing, and never more than the slot has left.
    /// </summary>
    /// <param name="jump">The next level that makes the adventurer much stronger, for one who has all skills.</param>
    public (LargeNumber Price, LargeNumber Levels) SlotMultipleLevelUpCost(
        LargeNumber currentGold, LargeNumber levelUpCount, LargeNumber purchaseCost, LargeNumber slotLevel,
        LargeNumber maxLevel, LargeNumber? jump, AdventurerData? adventurer)
    {
        var slots = AdvUpgradeCost(0);
        var all = AllUpgradeCost(0);
        LargeNumber Price(LargeNumber levels) => levels == 1
            ? SlotLevelUpCost(purchaseCost, slotLevel, slots, all)
            : SlotLevelUpCost(purchaseCost, slotLevel, levels, slots, all);

        var levels = levelUpCount;
        if (levels != 1 && (levels == AsManyAsPossible || currentGold < Price(levels)))
        {
            levels = LargeNumber.Max(LevelUpNum(currentGold, purchaseCost, slotLevel, slots, all), 1);
            if (levelUpCount == AsManyAsPossible)
                levels = UpToNextSkill(slotLevel, slotLevel + levels, jump, adventurer) - slotLevel;
        }
        levels = LargeNumber.Max(LargeNumber.Min(levels, maxLevel - slotLevel), 0);
        return (Price(levels), levels);
    }

    public LargeNumber CoinsConsumesForPlayer(
        LargeNumber currentLevel, LargeNumber upgradePlayerLevel)
    {
        LargeNumber growth = Decimal("PLAYER_LEVEL_UP_COST_B");
        var levels = (LargeNumber.Pow(growth, upgradePlayerLevel) - LargeNumber.Pow(growth, currentLevel))
            / Decimal("PLAYER_LEVEL_UP_COST_C");
        return LargeNumber.Round(Decimal("PLAYER_LEVEL_UP_COST_A") * levels * (1 - AllUpgradeCost(0)));
    }

    /// <summary>How many levels the gold pays for, but at least 1.</summary>
    public uint MaxUpgradeLevelsForPlayer(LargeNumber currentcoin, uint currentLevel)
    {
        LargeNumber growth = Decimal("PLAYER_LEVEL_UP_COST_B");
        var price = Decimal("PLAYER_LEVEL_UP_COST_A") * (1 - AllUpgradeCost(0))
            * LargeNumber.Pow(growth, currentLevel);
        var levels = LargeNumber.Ln(Decimal("PLAYER_LEVEL_UP_COST_C") * currentcoin / price + 1)
            / LargeNumber.Ln(growth);
        return checked((uint)LargeNumber.Max(LargeNumber.Floor(levels), 1));
    }

    /// <summary>The last leap of the master's taps for a small share of the gold, or else the next one.</summary>
    public LargeNumber? PlayerJump(uint level, LargeNumber gold) => Tables.PlayerBoostData.GetNextLevel(
        level, level + MaxUpgradeLevelsForPlayer(Budget(gold, SmallShare), level));

    /// <summary>Price and number of levels; the first one counts even when the gold does not pay for it.</summary>
    public (LargeNumber Price, uint Levels) ActiveSkillLevelUpCost(
        LargeNumber currentCoin, int buyCount, uint currentLevel, uint maxLevel, uint skillId)
    {
        var last = buyCount == AsManyAsPossible ? maxLevel : Math.Min(currentLevel + buyCount, maxLevel);
        LargeNumber total = 0;
        var level = currentLevel;
        while (level < last)
        {
            var price = total + PriceOf(Tables.ActiveSkillLevel.GetAll()
                .First(row => row.SkillId == skillId && row.SkillLevel == level + 1));
            if (level > currentLevel && currentCoin < price)
                break;
            total = price;
            level++;
        }
        return (total, level - currentLevel);
    }

    public (LargeNumber Price, uint Levels) ActiveSkillUnlockCost(
        IEnumerable<ActiveSkillLevelData> activeSkillLevelDatas) =>
        (PriceOf(activeSkillLevelDatas.First(row => row.SkillLevel == 1)), 1);

    LargeNumber PriceOf(ActiveSkillLevelData level) =>
        SkillActivationCost(LargeNumberExtra.Parse(level.Cost));

    LargeNumber LevelPrice(
        LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber slots, LargeNumber all) =>
        purchaseCost * LargeNumber.Pow(SlotGrowth, slotLevel) * (1 - slots) * (1 - all);

    /// <summary>
    /// The highest level within reach at which the slot's adventurer gains a skill, or else the next such level beyond
    /// it. Who has no more skills to gain goes on to the next jump, if the gold lasts, or takes one level: nobody means
    /// to spend everything here.
    /// </summary>
    LargeNumber UpToNextSkill(
        LargeNumber slotLevel, LargeNumber reach, LargeNumber? jump, AdventurerData? adventurer)
    {
        var ahead = (adventurer is null ? [] : SkillLevelsOf(adventurer)).Where(level => level > slotLevel).ToArray();
        return ahead.Length == 0 ? jump is { } next && next <= reach ? next : slotLevel + 1
            : ahead.Any(level => level <= reach) ? ahead.Where(level => level <= reach).Max()
            : ahead.Min();
    }

    /// <summary>Whether an adventurer gains a skill between these two levels of his slot.</summary>
    public bool TeachesSkill(AdventurerData adventurer, LargeNumber from, LargeNumber to) =>
        NextSkill(adventurer, from, to) > 0;

    /// <summary>The first level between these two at which the adventurer gains a skill; 0 for none.</summary>
    public int NextSkill(AdventurerData adventurer, LargeNumber from, LargeNumber to) =>
        SkillLevelsOf(adventurer).FirstOrDefault(level => level > from && level <= to);

    IEnumerable<int> SkillLevelsOf(AdventurerData adventurer) => Tables.PartySlotSkillLevels.GetAll()
        .Where(step => step.AdventurerPassiveSkillIndex <= adventurer.UserMaxPassiveSkillNum.MaxPassiveSkillNum
            && adventurer.GetMaybePassiveSkill(step.AdventurerPassiveSkillIndex).TryGet(out _))
        .Select(step => step.ConditionLevel);
}
