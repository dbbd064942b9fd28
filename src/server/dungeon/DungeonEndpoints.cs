using OSTREL.Common;
using OSTREL.InGame;

namespace OSTREL.Server;

/// <summary>
/// The run through a dungeon. Gold, MP and what gold buys are the client's to change and to report; everything else is
/// decided here.
/// </summary>
public sealed class DungeonEndpoints(Visits visits) : IEndpoints
{
    const int SecondsPerDay = 86400;

    /// <summary>The least seconds for a room. A strong party rushes through those that it knows.</summary>
    const double SecondsPerRoom = 0.1, SecondsPerNewRoom = 0.5;

    /// <summary>Three times what the fastest guild of the balance tool walks.</summary>
    const double NewRoomsPerDay = 4000;

    /// <summary>A party that has stood still may catch up on at most this much time at once.</summary>
    static readonly TimeSpan LongestRush = TimeSpan.FromSeconds(30);

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUserDungeon, call => new GetUserDungeonResponse { UserDungeons = Runs.All(call) });
        routes.Map(ApiTable.DungeonEnter, Enter);
        routes.Map(ApiTable.PlayerFloorAdvance, Advance);
        routes.Map(ApiTable.UpdateDungeon, Update);
        routes.Map(ApiTable.UpdateUserDungeon, call => new UpdateUserDungeonResponse
        {
            UserDungeon = Runs.Save(call, Runs.Find(call)),
        });
        routes.Map(ApiTable.IdleRewardReceive, call => Absence.End(call, Runs.Find(call)));
        routes.Map(ApiTable.GetActiveSkills, call => new GetUserActiveSkillResponse
        {
            UserActiveSkills =
            [
                .. call.Db.Query<UserActiveSkillData>(
                    "SELECT * FROM user_dungeon_active_skill WHERE user_dungeon_id = @Id", new { Runs.Find(call).Id }),
            ],
        });
        routes.Map(ApiTable.GetUserDungeonManagements, call => new GetUserDungeonManagementResponse
        {
            UserDungeonManagements =
            [
                .. call.Db.Query<UserDungeonManagementData>(
                    "SELECT * FROM user_dungeon_management WHERE user_id = @player", new { player = call.Player }),
            ],
        });
    }

    /// <summary>Enters a dungeon. The first time a new run begins.</summary>
    DungeonEnterResponse Enter(Call call)
    {
        visits.Begin(call, call.Player); // whoever is still signed in comes straight here
        var wanted = call.Read<DungeonEnterRequest>().DungeonId;
        var dungeon = MasterData.Dungeon.GetActives().FirstOrDefault(dungeon => dungeon.Id == wanted);
        Reasons.NotFound.Unless(dungeon is not null);

        var isNew = call.Db.Execute(
            """
            INSERT OR IGNORE INTO user_dungeon
                (user_id, dungeon_id, recovered_prestige_num, reach_deepest_progress_at, created_at, updated_at,
                 active_at)
            VALUES (@player, @Id, @prestiges, @now, @now, @now, @now)
            """,
            new { player = call.Player, dungeon.Id, prestiges = Math.Max(dungeon.PrestigeNumMax, 0), now = call.Now });
        var run = Season.Begin(call, Runs.All(call).Single(run => run.DungeonId == dungeon.Id));
        if (isNew == 1)
            run = Populate(call, run);
        call.Db.Execute(
            """
            UPDATE user SET entered_dungeon_id = @dungeon WHERE id = @player;
            UPDATE user_dungeon SET awaits_entry = 0 WHERE id = @run
            """,
            new { player = call.Player, dungeon = dungeon.Id, run = run.Id });
        Rankings.Note(call, run);
        return new() { UserDungeon = Absence.EndShort(call, run) };
    }

    /// <summary>The party of the main dungeon comes along. Only there somebody new waits at the gate.</summary>
    static UserDungeonData Populate(Call call, UserDungeonData run)
    {
        call.Db.Execute(
            "INSERT OR IGNORE INTO user_dungeon_management (user_id, dungeon_id) VALUES (@player, @DungeonId)",
            new { player = call.Player, run.DungeonId });
        if (Runs.All(call).FirstOrDefault(other => !other.Dungeon().IsEvent && other.Id != run.Id) is { } main)
        {
            Party.BringAlong(call, main.Id, run.Id);
            return Outset.Take(call, run);
        }
        Party.Unlock(call, run.Id);
        return run;
    }

    /// <summary>
    /// Keeps the room exactly as it was sent, or refuses: the client has gone there already. How much damage it took is
    /// the client's affair.
    /// </summary>
    static PlayerFloorAdvanceResponse Advance(Call call)
    {
        var request = call.Read<PlayerFloorAdvanceRequest>();
        var run = Runs.Find(call);
        var (floor, room) = request.CurrentRoom == 0
            ? (request.CurrentFloor - 1, FloorInfoData.RoomsPerFloor)
            : (request.CurrentFloor, request.CurrentRoom);
        Reasons.NotAllowed.Unless(Runs.IsPlace(floor, room, request.CurrentEnemyNum) && !AwaitsEntry(call, run));

        var (goal, deepest) = (Runs.RoomOf(floor, room), run.DeepestRoom());
        Reasons.NotAllowed.Unless(CanWalk(call, run, goal - run.CurrentRoom(), Math.Max(goal - deepest, 0)));

        var isKnown = goal <= deepest;
        var gold = LargeNumber.Parse(run.Gold) + LargeNumber.Parse(Runs.ReadAmount(request.EarnedGold));
        // Who was carried past a room has beaten nobody there.
        run = Runs.MoveTo(call, run, floor, room, request.ValidateData.IsTeleport ? 1 : int.MaxValue) with
        {
            CurrentEnemyNum = request.CurrentEnemyNum,
            Gold = gold.ToString(),
            AppearTeleporterInCurrentRoom = isKnown && HasTeleporter(call, run),
        };
        return new() { UserDungeon = Runs.Save(call, run) };
    }

    /// <summary>
    /// Many rooms at once are possible, but not again and again. Whoever claims more has not fought, and would be first
    /// in every ranking.
    /// </summary>
    /// <param name="newRooms">How many of them this guild has never seen.</param>
    static bool CanWalk(Call call, UserDungeonData run, int rooms, int newRooms) => 1 == call.Db.Execute(
        """
        UPDATE user_dungeon SET walked_until = walked + @seconds, explored_until = explored + @share
        FROM (SELECT iif(walked_until > @now, 0, max(walked_until, @now - @longest)) AS walked,
                iif(explored_until > @now, 0, max(explored_until, @now - @day)) AS explored
            FROM user_dungeon WHERE id = @Id)
        WHERE id = @Id AND walked + @seconds <= @now AND explored + @share <= @now
        """,
        new
        {
            run.Id, now = new DateTimeOffset(call.Now).ToUnixTimeSeconds(), longest = LongestRush.TotalSeconds,
            seconds = Math.Max(rooms - newRooms, 1) * SecondsPerRoom + newRooms * SecondsPerNewRoom,
            day = SecondsPerDay, share = newRooms * SecondsPerDay / NewRoomsPerDay,
        });

    /// <summary>Teleporters help through rooms that the party already knows.</summary>
    static bool HasTeleporter(Call call, UserDungeonData run) =>
        call.Dice.NextDouble() < (double)Rules.Of(call, run).TeleportChance(isTeleportBoost: true);

    /// <summary>Each report tells all of the run, so one that got lost is mended by the next.</summary>
    static UpdateDungeonResponse Update(Call call)
    {
        var report = call.Read<UpdateDungeonRequest>();
        var run = Runs.Find(call);
        if (!AwaitsEntry(call, run))
        {
            Reasons.NotAllowed.Unless(report.CurrentEnemyNum >= 1 && report.Mp >= 0);
            run = Runs.Save(call, run with
            {
                Gold = Runs.ReadAmount(report.Gold),
                Mp = report.Mp,
                CurrentEnemyNum = report.CurrentEnemyNum,
                PlayerLevel = report.PlayerLevel == ""
                    ? run.PlayerLevel
                    : Runs.ReadLevel(report.PlayerLevel, MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX")),
            });
            Party.TakeReport(call, run.Id, report);
            foreach (var skill in report.UserDungeonActiveSkills)
                SetSkill(call, run.Id, skill);
            Lessons.Advance(call, report.TutorialId);
        }
        return new()
        {
            UserDungeonData = run,
            UpdateDungeonUserDungeonPartySlotData =
            [
                .. call.Db.Query<UpdateDungeonUserDungeonPartySlotData>(
                    "SELECT * FROM user_dungeon_party_slot WHERE user_dungeon_id = @Id ORDER BY party_slot_id",
                    new { run.Id }),
            ],
        };
    }

    static void SetSkill(Call call, uint run, UpdateDungeonRequest.ActiveSkill skill)
    {
        var steps = MasterData.ActiveSkillLevel.GetAll().Where(step => step.SkillId == skill.Id).ToArray();
        Reasons.NotFound.Unless(steps.Length > 0);
        var level = int.Parse(Runs.ReadLevel(skill.Level, steps.Max(step => step.SkillLevel)), Times.Plain);
        call.Db.Execute(
            """
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (@run, @Id, @level)
            ON CONFLICT DO UPDATE SET level = @level
            """,
            new { run, skill.Id, level });
    }

    /// <summary>After a reset the client has to enter anew. What it still reports is the run that is over.</summary>
    static bool AwaitsEntry(Call call, UserDungeonData run) =>
        call.Db.ExecuteScalar<bool>("SELECT awaits_entry FROM user_dungeon WHERE id = @Id", new { run.Id });
}
