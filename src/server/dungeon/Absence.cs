using OSTREL.Common;
using OSTREL.InGame;

namespace OSTREL.Server;

/// <summary>While the player is away, the party goes on alone.</summary>
static class Absence
{
    /// <summary>In less than this nobody was away: a slow computer may need so long to load a scene.</summary>
    static readonly TimeSpan Moment = TimeSpan.FromSeconds(15);

    /// <summary>
    /// After less than this the player is not welcomed back, as from a look into the shop. He still finds what his
    /// party did.
    /// </summary>
    static readonly TimeSpan Short = TimeSpan.FromMinutes(2);

    /// <summary>In less than this the party waits for the player before a great boss who is new to it.</summary>
    static readonly TimeSpan Visit = TimeSpan.FromMinutes(10);

    /// <summary>The party goes on alone for at most this long. Then everybody goes home for soup.</summary>
    static readonly TimeSpan Longest = TimeSpan.FromDays(1);

    /// <summary>Ends a short absence without a word: the player finds the run as his party has left it.</summary>
    public static UserDungeonData EndShort(Call call, UserDungeonData run)
    {
        var away = TimeAway(call, run);
        return away >= Moment && away < Short ? GoOn(call, run, away).Run : run;
    }

    /// <summary>Ends a longer absence and returns what the player is welcomed back with.</summary>
    public static IdleRewardReceiveResponse End(Call call, UserDungeonData run)
    {
        var away = TimeAway(call, run);
        if (away < Short)
            return new();
        var idle = GoOn(call, run, away).Found;
        // Nobody wants to be welcomed back by a party that has found nothing.
        if (idle.Rooms == 0 && idle.Gold == 0)
            return new();
        return new()
        {
            InactiveTime = Math.Floor(away.TotalSeconds), InactiveDefeatedEnemyAmount = (double)idle.Enemies,
            InactiveRoomSkippedAmount = idle.Rooms, InactiveGoldDrop = idle.Gold.ToString(),
        };
    }

    /// <summary>The time since the last sign of play.</summary>
    static TimeSpan TimeAway(Call call, UserDungeonData run) =>
        call.Now - call.Db.ExecuteScalar<DateTime>("SELECT active_at FROM user_dungeon WHERE id = @Id", new { run.Id });

    /// <summary>Adds to the run what the party did alone. That is a sign of play, so it is counted once.</summary>
    static (UserDungeonData Run, IdleReward Found) GoOn(Call call, UserDungeonData run, TimeSpan away)
    {
        var (party, dungeon) = (Party.Slots(call, run.Id), run.Dungeon());
        var rules = Rules.Of(call, run, party);
        var start = run.CurrentRoom();
        var idle = IdleReward.Of(
            rules, away < Longest ? away : Longest, start,
            away < Visit
                ? run.NextGreatBoss()
                : MasterData.GameIntSetting.GetDataByLabel("FLOOR_MAX") * FloorInfoData.RoomsPerFloor,
            Pace.DamageOfParty(rules, party, dungeon, isBoss: false),
            Pace.DamageOfParty(rules, party, dungeon, isBoss: true));
        var (floor, room) = FloorInfoData.CalculateCurrentFloorRoom(start + idle.Rooms);
        run = Runs.MoveTo(call, run, (int)floor, (int)room) with
        {
            Gold = (LargeNumber.Parse(run.Gold) + idle.Gold).ToString(),
            Mp = (int)Math.Min(run.Mp + rules.MPRegen() * away.TotalMinutes, PlayerRules.MostMp(call, run, rules)),
            CurrentEnemyNum = idle.Rooms > 0 ? 1 : run.CurrentEnemyNum,
            AppearTeleporterInCurrentRoom = idle.Rooms == 0 && run.AppearTeleporterInCurrentRoom,
        };
        return (Runs.Save(call, run), idle);
    }
}
