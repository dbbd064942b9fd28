using OSTREL.Database.Master;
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
        Rules rules, TimeSpan away, int room, int lastRoom, LargeNumber monsterDamagePerSecond,
        LargeNumber bossDamagePerSecond)
    {
        var most = (int)rules.InactiveProgressCount(
            MasterData.GameIntSetting.GetDataByLabel("INACTIVE_PROGRESS_COUNT_DEFAULT"));
        var bossSeconds = rules.NemesisTimerDuration(Pace.BossSeconds);
        var left = away.TotalSeconds;
        var reward = default(IdleReward);
        while (true)
        {
            var at = room + reward.Rooms;
            var hp = rules.EnemyHp(at, isBoss: false);
            var bossHp = rules.EnemyHp(at, isBoss: true);
            var baseGold = rules.BaseGold(hp, at);
            var gold = LargeNumber.Max(rules.MonsterGoldDrop(baseGold), 1);
            var monsters = rules.MaxEnemyCount(at, rules.MonstersPerStage(0));
            var each = Pace.SecondsFor(hp, monsterDamagePerSecond);
            var whole = monsters * each + Pace.SecondsFor(bossHp, bossDamagePerSecond) + Pace.SecondsToNextRoom;

            if (reward.Rooms >= most || at >= lastRoom || left < whole || bossHp > bossDamagePerSecond * bossSeconds)
            {
                var practised = Math.Min(left / each, MasterData.GameIntSetting.GetDataByLabel("LOOP_BATTLE"));
                reward = reward.With(0, Math.Floor(practised), gold);
                return reward with
                {
                    Gold = LargeNumber.Round(rules.InactiveGold(1) * reward.Gold),
                };
            }

            left -= whole;
            reward = reward.With(0, monsters, gold)
                .With(1, 1, LargeNumber.Max(rules.NemesisGoldDrop(baseGold), 1));
        }
    }

    IdleReward With(int rooms, LargeNumber enemies, LargeNumber goldEach) =>
        new(Rooms + rooms, Enemies + enemies, Gold + enemies * goldEach);
}
