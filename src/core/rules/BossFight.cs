using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// How a fight against a boss goes on average. Some bosses strike the whole party down again and again, and whoever
/// lies on the floor deals nothing.
/// </summary>
public static class BossFight
{
    /// <summary>A great boss who has never been beaten leaves so many times his usual gold on top of it.</summary>
    public const int Savings = 5;

    /// <summary>The target of an attack that strikes everybody in one party.</summary>
    const int WholeParty = 2;

    /// <summary>Bad luck is measured in so many simulated fights. So many of them may go worse than said.</summary>
    const int Fights = 100, Worse = 5;

    /// <summary>Seconds from one look at the fight to the next.</summary>
    const double Step = 0.1;

    /// <summary>An adventurer who gets up needs so many seconds to raise his weapon.</summary>
    const double SecondsToSwing = 0.7;

    /// <summary>Where at most this share of the fighters stands, mostly nobody does, and the boss waits.</summary>
    const double Anybody = 0.1;

    /// <summary>The share of the standing fighters whom a blow strikes down, and for how many seconds.</summary>
    readonly record struct Blow(double Share, double Downtime);

    /// <summary>The boss of a room, counted from the top of the dungeon.</summary>
    public static MonsterData BossOf(int room)
    {
        var (floor, place) = Math.DivRem(room - 1, FloorInfoData.RoomsPerFloor);
        var designs = MasterData.Room.GetAll().Max(row => row.FloorId);
        return BossOf(MasterData.Room.GetAll().First(
            row => row.FloorId == floor % designs + 1 && row.RoomNum == place + 1));
    }

    public static MonsterData BossOf(RoomsData room) =>
        MasterData.Monster.GetData(MasterData.MonsterGroup.BossOf(room));

    /// <summary>The seconds until the boss falls, or more than the limit.</summary>
    /// <param name="party">What everybody together deals a second.</param>
    /// <param name="player">What the player's own taps deal a second.</param>
    public static double Seconds(
        MonsterData boss, LargeNumber hp, LargeNumber party, LargeNumber player, double limit, Formation formation)
    {
        var seconds = 0.0;
        foreach (var standing in Standing(boss, limit, formation))
        {
            var damage = party * standing + player;
            if (hp <= damage * Step)
                return seconds + (double)(hp / damage);
            hp -= damage * Step;
            seconds += Step;
        }
        return limit + Step;
    }

    /// <summary>The seconds of the limit that the party can use. While half of it is down, they count half.</summary>
    public static double SecondsOfParty(MonsterData boss, double limit, Formation formation) =>
        Standing(boss, limit, formation).Sum() * Step;

    /// <summary>
    /// The same with bad luck: where one deals most of the damage, much depends on whom the boss strikes.
    /// </summary>
    /// <param name="fighters">The party of each, and his share of all damage.</param>
    public static double SecondsInBadLuck(
        MonsterData boss, double limit, IReadOnlyList<(int Party, double Share)> fighters)
    {
        if (fighters.Count == 0)
            return limit;
        var dice = new Random(1); // always the same, or each look would find something else
        return Enumerable.Range(0, Fights).Select(_ => Play(boss, limit, fighters, dice)).Order().ElementAt(Worse);
    }

    static double Play(
        MonsterData boss, double limit, IReadOnlyList<(int Party, double Share)> fighters, Random dice)
    {
        var (seconds, second, upAgain) = (limit, 0.0, new double[fighters.Count]);
        for (var turns = Math.Max(boss.AtkLimit, 1); turns > 0; turns--)
        {
            second = Math.Max(second, upAgain.Min()) + boss.AtkTrigger;
            if (second >= limit)
                break;
            foreach (var (target, downtime) in Strike(boss, fighters, dice))
            {
                if (upAgain[target] > second)
                    continue;
                upAgain[target] = second + downtime + SecondsToSwing;
                seconds -= fighters[target].Share * (Math.Min(upAgain[target], limit) - second);
            }
        }
        return seconds;
    }

    /// <returns>Who falls, and for how long.</returns>
    static IEnumerable<(int Target, double Downtime)> Strike(
        MonsterData boss, IReadOnlyList<(int Party, double Share)> fighters, Random dice)
    {
        var id = Hits(boss.AtkRate1) ? boss.AttackPattern1Id : Hits(boss.AtkRate2) ? boss.AttackPattern2Id : 0;
        if (!MasterData.MonsterAttack.TryGetData(id, out var attack))
            yield break;
        var chosen = dice.Next(fighters.Count);
        for (var target = 0; target < fighters.Count; target++)
        {
            if (attack.Target == WholeParty ? fighters[target].Party != fighters[chosen].Party : target != chosen)
                continue;
            var status = Hits(attack.Rate1) ? attack.Status1Id : Hits(attack.Rate2) ? attack.Status2Id : 0;
            if (MasterData.AdventurerStatuses.TryGetData(status, out var data))
                yield return (target, data.Duration);
        }

        bool Hits(int chance) => dice.NextDouble() < Percent(chance);
    }

    /// <summary>The share of all fighters that stands, step by step.</summary>
    static IEnumerable<double> Standing(MonsterData boss, double limit, Formation formation)
    {
        var blows = BlowsOf(boss, formation).ToArray();
        var fallen = new List<(double Until, double Share)>();
        var (standing, turns, untilBlow) = (
            1.0, blows.Length > 0 ? Math.Max(boss.AtkLimit, 1) : 0, (double)boss.AtkTrigger);
        for (var second = 0.0; second < limit; second += Step)
        {
            yield return standing;
            standing += fallen.Where(one => one.Until <= second).Sum(one => one.Share);
            fallen.RemoveAll(one => one.Until <= second);
            if (turns == 0 || standing <= Anybody || (untilBlow -= Step) > 0)
                continue;
            (turns, untilBlow) = (turns - 1, boss.AtkTrigger);
            var before = standing;
            foreach (var blow in blows)
            {
                fallen.Add((second + blow.Downtime + SecondsToSwing, before * blow.Share));
                standing -= before * blow.Share;
            }
        }
    }

    /// <summary>A boss tries his second attack only without the first, and an attack its second status.</summary>
    static IEnumerable<Blow> BlowsOf(MonsterData boss, Formation formation)
    {
        var chance = 1.0;
        (uint, int)[] choices = [(boss.AttackPattern1Id, boss.AtkRate1), (boss.AttackPattern2Id, boss.AtkRate2)];
        foreach (var (id, rate) in choices)
        {
            if (!MasterData.MonsterAttack.TryGetData(id, out var attack))
                continue;
            var share = chance * Percent(rate)
                / Math.Max(attack.Target == WholeParty ? formation.Parties : formation.Fighters, 1);
            chance *= 1 - Percent(rate);
            foreach (var (status, hits) in new[] { (attack.Status1Id, attack.Rate1), (attack.Status2Id, attack.Rate2) })
            {
                if (share * Percent(hits) > 0 && MasterData.AdventurerStatuses.TryGetData(status, out var data))
                    yield return new(share * Percent(hits), data.Duration);
                share *= 1 - Percent(hits);
            }
        }
    }

    /// <summary>A chance as a share. The dice have 99 sides, so 99 percent is certain.</summary>
    static double Percent(int chance) => Math.Min(chance, 99) / 99.0;
}

/// <summary>Whom a blow can strike: one of the fighters, or one of the parties into which they are split.</summary>
public readonly record struct Formation(int Parties, int Fighters);
