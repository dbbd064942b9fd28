using OSTREL.InGame;

namespace OSTREL.Server;

/// <summary>The player's run in each dungeon, as the saved game holds it.</summary>
static class Runs
{
    /// <summary>More digits than the deepest room could ever pay.</summary>
    const int MostDigits = 2000;

    public static UserDungeonData[] All(Call call) =>
    [
        .. call.Db.Query<UserDungeonData>(
            "SELECT * FROM user_dungeon WHERE user_id = @player ORDER BY dungeon_id", new { player = call.Player }),
    ];

    /// <summary>The run that the path names. It must be the player's own.</summary>
    public static UserDungeonData Find(Call call) => Find(call, call.Id());

    public static UserDungeonData Find(Call call, uint run) =>
        call.Db.QuerySingleOrDefault<UserDungeonData>(
            "SELECT * FROM user_dungeon WHERE id = @run AND user_id = @player", new { run, player = call.Player })
        ?? throw new Refusal(Reasons.NotFound);

    /// <summary>The run in the main dungeon, where all rewards go that name no other.</summary>
    public static UserDungeonData FindMain(Call call)
    {
        var main = MasterData.Dungeon.GetMain().Id;
        return All(call).FirstOrDefault(run => run.DungeonId == main) ?? throw new Refusal(Reasons.NothingToCollect);
    }

    /// <returns>The row as it is now.</returns>
    public static UserDungeonData Save(Call call, UserDungeonData run, bool isPlayed = true)
    {
        run = run with { UpdatedAt = call.Now };
        call.Db.Execute(
            """
            UPDATE user_dungeon SET
                ap = @Ap, mp = @Mp, player_level = @PlayerLevel, skill_point = @SkillPoint, elevator_key = @ElevatorKey,
                last_skill_point_get_place = @LastSkillPointGetPlace, gold = @Gold, current_floor = @CurrentFloor,
                current_room = @CurrentRoom, deepest_prestige_floor = @DeepestPrestigeFloor,
                deepest_prestige_room = @DeepestPrestigeRoom, deepest_reach_floor = @DeepestReachFloor,
                deepest_reach_room = @DeepestReachRoom, reach_deepest_progress_at = @ReachDeepestProgressAt,
                current_enemy_num = @CurrentEnemyNum, recovered_prestige_num = @RecoveredPrestigeNum,
                appear_teleporter_in_current_room = @AppearTeleporterInCurrentRoom,
                mimic_open_num_in_term = @MimicOpenNumInTerm, mimic_term_sum_of_room_num = @MimicTermSumOfRoomNum,
                updated_at = @UpdatedAt, prestige_num = @PrestigeNum, prestige_restore_num = @PrestigeRestoreNum,
                minimum_prestige_sum_of_room_num = @MinimamPrestigeSumOfRoomNum
            WHERE id = @Id
            """,
            run);
        if (isPlayed)
            call.Db.Execute("UPDATE user_dungeon SET active_at = @Now WHERE id = @Id", new { call.Now, run.Id });
        return run;
    }

    /// <summary>The only way deeper, for a party that fights and for one that was left alone.</summary>
    /// <param name="mostBosses">How many bosses count as beaten; otherwise one in each room behind the party.</param>
    public static UserDungeonData MoveTo(
        Call call, UserDungeonData run, int floor, int room, int mostBosses = int.MaxValue)
    {
        var (deepest, before) = (run.DeepestRoom(), run.CurrentRoom());
        run = run with { CurrentFloor = floor, CurrentRoom = room };
        Missions.Walk(call, before, run, Math.Clamp(run.CurrentRoom() - before, 0, mostBosses));
        Rankings.Note(call, run);
        if (run.CurrentRoom() <= deepest)
            return run;

        // Nobody of this guild has been here before.
        return run with
        {
            DeepestReachFloor = floor,
            DeepestReachRoom = room,
            ReachDeepestProgressAt = call.Now,
        };
    }

    /// <summary>Rooms are counted through all floors.</summary>
    public static int RoomOf(int floor, int room) => (int)FloorInfoData.CalculateCurrentRoom(floor, room);

    /// <summary>Whether a party can stand there.</summary>
    /// <param name="enemy">The enemy that the party faces, counted from 1.</param>
    public static bool IsPlace(int floor, int room, int enemy) =>
        floor >= 1 && floor <= MasterData.GameIntSetting.GetDataByLabel("FLOOR_MAX")
        && room is >= 1 and <= FloorInfoData.RoomsPerFloor && enemy >= 1;

    public static int CurrentRoom(this UserDungeonData run) => RoomOf(run.CurrentFloor, run.CurrentRoom);
    public static int DeepestRoom(this UserDungeonData run) => RoomOf(run.DeepestReachFloor, run.DeepestReachRoom);

    /// <summary>The room of the next great boss whom nobody of this guild has beaten.</summary>
    public static int NextGreatBoss(this UserDungeonData run) =>
        (int)Math.Ceiling((double)run.DeepestRoom() / FloorInfoData.RoomsPerGreatBoss)
        * FloorInfoData.RoomsPerGreatBoss;

    public static DungeonData Dungeon(this UserDungeonData run) => MasterData.Dungeon.GetData(run.DungeonId);

    /// <summary>An amount that the client reports, in the form in which it is kept.</summary>
    public static string ReadAmount(string text, int least = 0)
    {
        LargeNumber amount;
        try
        {
            amount = LargeNumber.Parse(text);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            throw new Refusal(Reasons.UnreadableBody);
        }
        Reasons.NotAllowed.Unless(!amount.IsNaN && amount >= least && amount.Exponent < MostDigits);
        return amount.ToString();
    }

    public static string ReadLevel(string text, int most)
    {
        var level = ReadAmount(text, least: 1);
        var number = LargeNumber.Parse(level);
        Reasons.NotAllowed.Unless(number <= most && number == LargeNumber.Floor(number));
        return level;
    }
}
