using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// How a fight against a boss goes on average. Some strike the whole party down again and again, and whoever lies on
/// the floor deals nothing.
/// </summary>
public static class BossFight
{
    const int WholeParty = 2;
    const double Step = 0.1;

    /// <summary>Whoever gets up has to raise his weapon first.</summary>
    const double SecondsToSwing = 0.7;

    /// <summary>With fewer on their feet it is most likely that nobody is.</summary>
    const double Anybody = 0.1;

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

    /// <summary>The seconds until he falls, or more than the limit.</summary>
    /// <param name="party">What everybody together deals a second.</param>
    /// <param name="player">What the player's own taps deal a second.</param>
    /// <param name="parties">Into how many the fighters are split. Each blow strikes one of them.</param>
    public static double Seconds(
        MonsterData boss, LargeNumber hp, LargeNumber party, LargeNumber player, double limit, int parties)
    {
        var seconds = 0.0;
        foreach (var standing in Standing(boss, limit, parties))
        {
            var damage = party * standing + player;
            if (hp <= damage * Step)
                return seconds + (double)(hp / damage);
            hp -= damage * Step;
            seconds += Step;
        }
        return limit + Step;
    }

    /// <summary>How many seconds of the limit everybody together can use.</summary>
    public static double SecondsOfParty(MonsterData boss, double limit, int parties) =>
        Standing(boss, limit, parties).Sum() * Step;

    /// <summary>The share of all fighters that stands, step by step.</summary>
    static IEnumerable<double> Standing(MonsterData boss, double limit, int parties)
    {
        var (ofParty, downtime) = BlowOf(boss);
        var share = ofParty / Math.Max(parties, 1);
        var fallen = new Queue<(double Until, double Share)>();
        var (standing, turns, untilBlow) = (1.0, share > 0 ? Math.Max(boss.AtkLimit, 1) : 0, (double)boss.AtkTrigger);
        for (var second = 0.0; second < limit; second += Step)
        {
            yield return standing;
            while (fallen.TryPeek(out var first) && first.Until <= second)
                standing += fallen.Dequeue().Share;
            // He waits until somebody is up again.
            if (turns == 0 || standing <= Anybody || (untilBlow -= Step) > 0)
                continue;
            (turns, untilBlow) = (turns - 1, boss.AtkTrigger);
            fallen.Enqueue((second + downtime + SecondsToSwing, standing * share));
            standing -= standing * share;
        }
    }

    static (double Share, double Downtime) BlowOf(MonsterData boss)
    {
        if (!MasterData.MonsterAttack.TryGetData(boss.AttackPattern1Id, out var blow) || blow.Target != WholeParty)
            return default;
        var downtime = MasterData.AdventurerStatuses.GetData(blow.Status1Id).Duration;
        return (Percent(boss.AtkRate1) * Percent(blow.Rate1), downtime);
    }

    /// <summary>The dice have 99 sides.</summary>
    static double Percent(int chance) => Math.Min(chance, 99) / 99.0;
}
