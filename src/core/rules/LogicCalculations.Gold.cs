using OSTREL.InGame;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// What enemies and finds are worth.
public static partial class LogicCalculations
{
    // Up to here gold follows the enemies' hit points; deeper down it falls behind them.
    const int LastRichRoom = 56;

    public static LargeNumber CalculateAllGold() => RoundMultiplier(
        Relics(all_gold, 1) * Board(all_gold, 1) * Skills(all_gold, 1) * OrOne(Moment.AllGoldSkillEffect)
        * OrOne(Moment.MimicGoldBonus));

    public static LargeNumber CalculateNemesisGold(LargeNumber def) =>
        RoundMultiplier(def * Relics(nemesis_gold, 1) * Board(nemesis_gold, 1) * Skills(nemesis_gold, 1));

    public static LargeNumber CalculateJackpotGold() =>
        RoundMultiplier(Board(jackpot_gold, 1) * Skills(jackpot_gold, 1));

    public static LargeNumber CalculateMimicGold() =>
        RoundMultiplier(Relics(mimic_gold, 1) * Board(mimic_gold, 1) * Skills(mimic_gold, 1));

    public static LargeNumber CalculateInactiveGold(LargeNumber def) => OfRelicsAndSkills(inactive_gold, def);

    /// <summary>The effect of a relic of gold, with what other relics add to it.</summary>
    public static LargeNumber CalculateAllLegacyGoldEffect(LargeNumber def) =>
        def * RoundMultiplier(Relics(all_legacy_gold_effect, 1));

    public static LargeNumber CalculateBaseGold(LargeNumber enemyHp, LargeNumber currentRoom)
    {
        var room = (double)LargeNumber.Max(currentRoom, LastRichRoom);
        var decline = Math.Pow(Exact("BASE_GOLD_A"), (room - (LastRichRoom - 1)) * Exact("BASE_GOLD_B"));
        var divisor = (room - LastRichRoom) * Exact("BASE_GOLD_C") + 1;
        return LargeNumber.Max(enemyHp * Exact("BASE_GOLD_D") * decline / divisor, 1) * CalculateAllGold();
    }

    public static LargeNumber CalculateMonsterGoldDrop(LargeNumber baseGold) =>
        LargeNumber.Round(baseGold * Exact("MONSTER_GOLD_DROP_A"));

    public static LargeNumber CalculateNemesisGoldDrop(LargeNumber baseGold) =>
        LargeNumber.Round(baseGold * Exact("NEMESIS_GOLD_DROP_A") * CalculateNemesisGold(1));

    public static LargeNumber CalculateMimicGoldDrop(LargeNumber baseGold) =>
        LargeNumber.Round(baseGold * CalculateMimicGold());

    /// <summary>A reward that is worth something at any depth.</summary>
    public static LargeNumber CalculateMaxFloorGold(LargeNumber deepestRoom) => LargeNumber.Round(
        Decimal("MAX_PROGRESS_GOLD_MULTIPLIER") * CalculateNemesisGoldDrop(BaseGoldOf(deepestRoom)));

    public static LargeNumber CalculateMonsterGoldBouns() =>
        CalculateAllGold() * CalculateJackpotGold() * CalculateNemesisGold(1);

    public static LargeNumber CalculateMimicGoldMultiplier() =>
        CalculateAllGold() * CalculateJackpotGold() * CalculateMimicGold();

    /// <summary>What the next run starts with. Without it nothing could be killed where it starts.</summary>
    public static LargeNumber CalculationPrestigeGoldDrop(LargeNumber mimicGoldDrop, LargeNumber nemesisGoldDrop) =>
        LargeNumber.Round(mimicGoldDrop + nemesisGoldDrop) * Decimal("PRESTIGE_GOLD");

    static LargeNumber BaseGoldOf(LargeNumber room) => CalculateBaseGold(EnemyData.EnemyHPCalculate(room, false), room);
}
