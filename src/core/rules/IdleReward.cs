using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the party has done while the game was closed.</summary>
public readonly record struct IdleReward(int Rooms, LargeNumber Enemies, LargeNumber Gold)
{
    /// <summary>
    /// The party goes on for a limited number of rooms and as long as it beats the bosses in time. Then it practises on
    /// the monsters of its room, as in the open game, until they pay nothing more.
    /// </summary>
    public static IdleReward Of(
        TimeSpan away, int room, int lastRoom, LargeNumber monsterDamagePerSecond, LargeNumber bossDamagePerSecond)
    {
        var most = (int)LogicCalculations.CalculateInactiveProgressCount(
            MasterData.GameIntSetting.GetDataByLabel("INACTIVE_PROGRESS_COUNT_DEFAULT"));
        var bossSeconds = LogicCalculations.CalculateNemesisTimerDuration(Pace.BossSeconds);
        var left = away.TotalSeconds;
        var reward = default(IdleReward);
        while (true)
        {
            var at = room + reward.Rooms;
            var hp = EnemyData.EnemyHPCalculate(at, isBoss: false);
            var bossHp = EnemyData.EnemyHPCalculate(at, isBoss: true);
            var baseGold = LogicCalculations.CalculateBaseGold(hp, at);
            var gold = LargeNumber.Max(LogicCalculations.CalculateMonsterGoldDrop(baseGold), 1);
            var monsters = LogicCalculations.CalculateMaxEnemyCount(at, LogicCalculations.CalculateMonstersPerStage(0));
            var each = Pace.SecondsFor(hp, monsterDamagePerSecond);
            var whole = monsters * each + Pace.SecondsFor(bossHp, bossDamagePerSecond) + Pace.SecondsToNextRoom;

            if (reward.Rooms >= most || at >= lastRoom || left < whole || bossHp > bossDamagePerSecond * bossSeconds)
            {
                var practised = Math.Min(left / each, MasterData.GameIntSetting.GetDataByLabel("LOOP_BATTLE"));
                reward = reward.With(0, Math.Floor(practised), gold);
                return reward with
                {
                    Gold = LargeNumber.Round(LogicCalculations.CalculateInactiveGold(1) * reward.Gold),
                };
            }

            left -= whole;
            reward = reward.With(0, monsters, gold)
                .With(1, 1, LargeNumber.Max(LogicCalculations.CalculateNemesisGoldDrop(baseGold), 1));
        }
    }

    IdleReward With(int rooms, LargeNumber enemies, LargeNumber goldEach) =>
        new(Rooms + rooms, Enemies + enemies, Gold + enemies * goldEach);
}
