using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// Chances, and how many enemies there are and are hit.
public static partial class LogicCalculations
{
    const int Enemies = 5, MoreEnemies = 4, RoomsForMoreEnemies = 1000;

    public static LargeNumber CalculateAllProbabilityBoost(LargeNumber def) =>
        RoundMultiplier(def * Relics(all_probability_boost, 1));

    public static LargeNumber CalculateBashChance() => Chance(
        Decimal("BASH_CHANCE_DEFAULT") + Relics(bash_chance, 0) + Board(bash_chance, 0) + Skills(bash_chance, 0)
        + Moment.BashChanceSkillEffect);

    public static LargeNumber CalculateJackpotChance() => Chance(
        Decimal("JACKPOT_CHANCE_DEFAULT") + Relics(jackpot_chance, 0) + Board(jackpot_chance, 0)
        + Skills(jackpot_chance, 0));

    public static LargeNumber CalculateMimicChance() =>
        Chance(Decimal("MIMIC_CHANCE_DEFAULT") + Relics(mimic_chance, 0) + Skills(mimic_chance, 0));

    public static LargeNumber CalculateTeleportChance(bool isTeleportBoost) => Chance(
        Decimal("TELEPORT_CHANCE_DEFAULT") + LegacyItemEffects.GetEffectValue(teleport_chance, isTeleportBoost)
        + Skills(teleport_chance, 0));

    /// <summary>By how many enemies the rooms are smaller.</summary>
    public static LargeNumber CalculateMonstersPerStage(LargeNumber def) =>
        RoundMultiplier(def + Board(monsters_per_stage, 0));

    public static int CalculateMaxEnemyCount(LargeNumber currentroom, LargeNumber MonstersPerStage)
    {
        var more = (int)LargeNumber.Floor(currentroom / RoomsForMoreEnemies) * MoreEnemies;
        return Math.Max(Enemies + more - Count(MonstersPerStage), 1);
    }

    /// <summary>The seconds that a boss can be fought.</summary>
    public static float CalculateNemesisTimerDuration(float def) => (float)RoundMultiplier(
        def + Relics(nemesis_timer_duration, 0) + Skills(nemesis_timer_duration, 0));

    public static LargeNumber CalculateInactiveProgressCount(LargeNumber def) =>
        RoundMultiplier(def + Board(inactive_progress_count, 0));

    public static int CalculateSplashCount(int def) => Count(def + LargeNumber.Floor(Skills(splash_count, 0)));
    public static int CalculateSplashSkip(int def) => Count(def + LargeNumber.Floor(Skills(splash_skip, 0)));
    public static int CalculateMirrorBladeSplashSkip(int def) => Count(def + Board(mirror_blade_splash_skip, 0));

    public static int CalculateAdventurerSplashCount(int def) => Count(
        def + Relics(adventurer_splash_count, 0) + LargeNumber.Floor(Skills(adventurer_splash_count, 0)));

    public static int CalculateAdventurerSplashSkip(int def) =>
        Count(def + LargeNumber.Floor(Skills(adventurer_splash_skip, 0)));

    /// <summary>A lottery's weight in percent, with two decimals.</summary>
    public static double ConvertWeightToPercent(double weight, double maxWeight) =>
        Math.Round(weight / maxWeight * 10000, MidpointRounding.AwayFromZero) / 100;

    static LargeNumber Chance(LargeNumber sum) => RoundMultiplier(sum * CalculateAllProbabilityBoost(1));
    static int Count(LargeNumber value) => (int)RoundMultiplier(value);
}
