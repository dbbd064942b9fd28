using OSTREL.InGame.ShareGameLogic;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// Chances, and how many enemies there are and are hit.
public sealed partial record Rules
{
    /// <summary>So many enemies wait in a room before its boss.</summary>
    public const int Enemies = 5;

    /// <summary>So many more wait there after each thousand rooms.</summary>
    const int MoreEnemies = 4, RoomsForMoreEnemies = 1000;

    public LargeNumber AllProbabilityBoost(LargeNumber def) =>
        RoundMultiplier(def * Relics(all_probability_boost, 1));

    public LargeNumber BashChance() => Chance(
        Decimal("BASH_CHANCE_DEFAULT") + Relics(bash_chance, 0) + Board(bash_chance, 0) + Skills(bash_chance, 0)
        + Moment.BashChanceSkillEffect);

    public LargeNumber JackpotChance() => Chance(
        Decimal("JACKPOT_CHANCE_DEFAULT") + Relics(jackpot_chance, 0) + Board(jackpot_chance, 0)
        + Skills(jackpot_chance, 0));

    public LargeNumber MimicChance() =>
        Chance(Decimal("MIMIC_CHANCE_DEFAULT") + Relics(mimic_chance, 0) + Skills(mimic_chance, 0));

    public LargeNumber TeleportChance(bool isTeleportBoost) => Chance(
        Decimal("TELEPORT_CHANCE_DEFAULT") + RelicValue(teleport_chance, isTeleportBoost)
        + Skills(teleport_chance, 0));

    /// <summary>By how many enemies the rooms are smaller.</summary>
    public LargeNumber MonstersPerStage(LargeNumber def) =>
        RoundMultiplier(def + Board(monsters_per_stage, 0));

    /// <summary>An enemy's hit points with what relics take off.</summary>
    public LargeNumber EnemyHp(LargeNumber room, bool isBoss) => Logic.EnemyHPCalculate(room, isBoss, MonsterHP(0));

    public int MaxEnemyCount(LargeNumber currentroom, LargeNumber MonstersPerStage)
    {
        var more = (int)LargeNumber.Floor(currentroom / RoomsForMoreEnemies) * MoreEnemies;
        return Math.Max(Enemies + more - Count(MonstersPerStage), 1);
    }

    /// <summary>The seconds that a boss can be fought.</summary>
    public float NemesisTimerDuration(float def) => (float)RoundMultiplier(
        def + Relics(nemesis_timer_duration, 0) + Skills(nemesis_timer_duration, 0));

    public LargeNumber InactiveProgressCount(LargeNumber def) =>
        RoundMultiplier(def + Board(inactive_progress_count, 0));

    public int SplashCount(int def) => Count(def + LargeNumber.Floor(Skills(splash_count, 0)));
    public int SplashSkip(int def) => Count(def + LargeNumber.Floor(Skills(splash_skip, 0)));
    public int MirrorBladeSplashSkip(int def) => Count(def + Board(mirror_blade_splash_skip, 0));

    public int AdventurerSplashCount(int def) => Count(
        def + Relics(adventurer_splash_count, 0) + LargeNumber.Floor(Skills(adventurer_splash_count, 0)));

    public int AdventurerSplashSkip(int def) =>
        Count(def + LargeNumber.Floor(Skills(adventurer_splash_skip, 0)));

    /// <summary>A lottery's weight in percent, with two decimals.</summary>
    public static double ConvertWeightToPercent(double weight, double maxWeight) =>
        Math.Round(weight / maxWeight * 10000, MidpointRounding.AwayFromZero) / 100;

    LargeNumber Chance(LargeNumber sum) => RoundMultiplier(sum * AllProbabilityBoost(1));
    int Count(LargeNumber value) => (int)RoundMultiplier(value);
}
