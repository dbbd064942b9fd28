using Dapper;
using Microsoft.Data.Sqlite;
using OSTREL.DEBUG;
using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>
/// Puts a guild into any situation. All questions but one come to one address and are told apart by a word in them.
/// </summary>
public sealed class DebugEndpoints(TimeProvider clock, Newcomers newcomers) : IEndpoints
{
    const int MostAtOnce = 1000;

    /// <summary>Some combinations are rare, but a few thousand tries find all that exist.</summary>
    const int Patience = 50_000;

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.DebugUpdateUser, call => call.Read<DebugAPIRequest>() is var request
            ? request.UtilitiesType switch
            {
                "update_user" => UpdateUser(call, request),
                "update_user_dungeon" => UpdateRun(call, request),
                "update_user_dungeon_management" => UpdateManagement(call, request),
                "update_server_time" => MoveClock(call, request),
                "add_user_items" => AddItems(call, request),
                "add_user_item_boxes" => AddBoxes(call, request),
                "add_ut" => AddPoints(call, Belongings.Ut),
                "add_gt" => AddPoints(call, Belongings.Gt),
                "add_bt" => AddBt(call),
                "grant_adventurers" => Grant(call),
                "convert_user" => GuildCopy.Write(call),
                "import_user" => GuildCopy.Read(call),
                "reset_beginner_mission" => ResetBeginnerMissions(call),
                _ => throw new Refusal(Reasons.NotFound),
            }
            : throw new Refusal(Reasons.UnreadableBody));
        routes.Map(ApiTable.GetParamFromServer, CalculateEffect);
    }

    static UpdateUserDungeonResponse UpdateUser(Call call, DebugAPIRequest request)
    {
        Write(call, "user", call.Player, request);
        return new() { UserDungeon = Runs.FindMain(call) };
    }

    /// <summary>The client has to enter anew. What it still reports is the run as it was before.</summary>
    static UpdateUserDungeonResponse UpdateRun(Call call, DebugAPIRequest request)
    {
        var id = Runs.Find(call, request.UserDungeonId).Id;
        Write(call, "user_dungeon", id, request);
        var run = Runs.Find(call, id);
        Reasons.NotAllowed.Unless(Runs.IsPlace(run.CurrentFloor, run.CurrentRoom, run.CurrentEnemyNum));
        run = run with { Gold = Runs.ReadAmount(run.Gold), Ap = Runs.ReadAmount(run.Ap) };
        if (run.CurrentRoom() > run.DeepestRoom())
            run = run with { DeepestReachFloor = run.CurrentFloor, DeepestReachRoom = run.CurrentRoom };

        var isTimeOnly = Fields(request).Any(field => field.Key == "updated_at");
        var seen = run.UpdatedAt;
        run = Runs.Save(call, run, isPlayed: false);
        call.Db.Execute(
            """
            UPDATE user_dungeon SET awaits_entry = 1, active_at = iif(@isTimeOnly, @seen, active_at) WHERE id = @id
            """,
            new { id, isTimeOnly, seen });
        return new() { UserDungeon = run };
    }

    static DebugUpdateResetPrestigeCountResponse UpdateManagement(Call call, DebugAPIRequest request)
    {
        var dungeon = Runs.Find(call, request.UserDungeonId).DungeonId;
        var id = call.Db.ExecuteScalar<uint>(
            "SELECT id FROM user_dungeon_management WHERE user_id = @player AND dungeon_id = @dungeon",
            new { player = call.Player, dungeon });
        Write(call, "user_dungeon_management", id, request);
        return new()
        {
            UserDungeonManagementData = call.Db.QuerySingle<UserDungeonManagementData>(
                "SELECT * FROM user_dungeon_management WHERE id = @id", new { id }),
        };
    }

    DebugBCGGetPointsResponse MoveClock(Call call, DebugAPIRequest request)
    {
        Reasons.NotAllowed.Unless(clock is MovableClock);
        ((MovableClock)clock).MoveTo(Times.Read($"{Fields(request).Single().Value}"));
        return PointsOf(call);
    }

    static GetUserItemResponse AddItems(Call call, DebugAPIRequest request)
    {
        foreach (var item in Contents<DebugAPIItemData>(request))
        {
            Reasons.NotFound.Unless(MasterData.Item.TryGetData(item.ItemId, out _));
            Belongings.AddItem(
                call, item.ItemId, Fitting(call, GivenResourceData.RewardType.Item, item.ItemId, item.Num));
        }
        return new() { UserItems = Belongings.Items(call) };
    }

    static ItemBoxDataResponse AddBoxes(Call call, DebugAPIRequest request)
    {
        var boxes = Contents<DebugAPIItemBoxData>(request);
        foreach (var box in boxes)
        {
            Reasons.NotFound.Unless(MasterData.ItemBoxData.TryGetData(box.ItemBoxId, out _));
            Belongings.AddItemBox(
                call, box.ItemBoxId, Fitting(call, GivenResourceData.RewardType.ItemBox, box.ItemBoxId, box.Num));
        }
        return new() { ItemBoxData = [.. boxes.Select(box => MasterData.ItemBoxData.GetData(box.ItemBoxId))] };
    }

    /// <summary>As many as the player can still carry.</summary>
    static int Fitting(Call call, GivenResourceData.RewardType type, uint id, int count) =>
        (int)Math.Clamp(count, 0, Belongings.RoomFor(call, type, id));

    static DebugBCGGetPointsResponse AddPoints(Call call, string asset)
    {
        var amount = call.Read<DebugAPIAddUT>().Value;
        Reasons.NotAllowed.Unless(amount is >= 0 and < 1e15);
        Belongings.AddPoints(call, asset, (decimal)amount);
        return PointsOf(call);
    }

    static DebugBCGOnChainTokensResponse AddBt(Call call)
    {
        AddPoints(call, Belongings.Bt);
        return new() { IsSuccess = true };
    }

    static DebugBCGGetPointsResponse PointsOf(Call call) =>
        new() { IsSuccess = true, Points = new() { UserPoints = Belongings.Points(call) } };

    EmptyResponse Grant(Call call)
    {
        var labels = call.Read<DebugAPIGrantAdventurersLabelRequest>().LabelIds;
        var wish = call.Read<DebugAPIGrantAdventurersRequest>();
        Reasons.NotAllowed.Unless(wish.Num is >= 1 and <= MostAtOnce);
        for (var left = wish.Num; left > 0; left--)
            if (labels.Length == 0)
                Join(call, Find(call, wish), wish.ProficiencyNum);
            else
                foreach (var label in labels)
                    Join(call, newcomers.Create(AdventurerType.Rarity.rare, call.Dice) with { Label10Id = label }, "1");
        return new();
    }

    /// <summary>Draws until somebody comes who is as wished. An empty wish means anybody.</summary>
    AdventurerData Find(Call call, DebugAPIGrantAdventurersRequest wish)
    {
        Reasons.NotAllowed.Unless(
            Enum.TryParse<AdventurerType.Rarity>(wish.Rarity, out var rarity) && Enum.IsDefined(rarity) && rarity != 0);
        for (var tries = 0; tries < Patience; tries++)
        {
            var born = newcomers.Create(rarity, call.Dice);
            if (Fits(wish.Job, born.Job) && Fits(wish.Race, born.Race) && Fits(wish.Sex, born.Sex)
                && Fits(wish.Alignment, born.Alignment))
                return born;
        }
        throw new Refusal(Reasons.NotFound);

        static bool Fits(string wished, string born) => wished is "" || wished == born;
    }

    void Join(Call call, AdventurerData born, string proficiency)
    {
        var id = Guild.Add(call, newcomers.DrawName(born, call.Language, call.Dice), born);
        if (int.TryParse(proficiency, Times.Plain, out var level) && level > 1)
            Guild.Save(call, Guild.Find(call, id) with { ProficiencyNum = Math.Min(level, 20) });
    }

    static DebugAPIBeginnerMissionResponse ResetBeginnerMissions(Call call)
    {
        call.Db.Execute(
            """
            DELETE FROM user_beginner_mission WHERE user_id = @player;
            UPDATE user SET beginner_mission_end = 0 WHERE id = @player
            """,
            new { player = call.Player });
        return new();
    }

    /// <summary>What the shared rules give for the dungeon in which the player is.</summary>
    static DebugAPICheckParamResponse CalculateEffect(Call call)
    {
        Reasons.NotFound.Unless(Enum.TryParse<Common.SkillEffectType>(call.Query("effect_type"), out var type));
        var dungeon = call.Db.ExecuteScalar<uint>(
            "SELECT entered_dungeon_id FROM user WHERE id = @player", new { player = call.Player });
        var run = Runs.All(call).FirstOrDefault(run => run.DungeonId == dungeon) ?? Runs.FindMain(call);
        var values = new RunValues
        {
            Rules = Rules.Of(call, run),
            SkillLevels = PlayerRules.ActiveSkills(call, run)
                .ToDictionary(skill => (ActiveSkillType)skill.ActiveSkillId, skill => skill.SkillLevel),
        };
        return new() { Value = $"{EffectTable.TotalOf(values, type)}" };
    }

    /// <summary>Puts values into columns of one row. Who it belongs to cannot be changed.</summary>
    static void Write(Call call, string table, uint id, DebugAPIRequest request)
    {
        var columns = call.Db.Query<string>("SELECT name FROM pragma_table_info(@table)", new { table }).ToHashSet();
        foreach (var field in Fields(request))
        {
            Reasons.NotFound.Unless(columns.Contains(field.Key) && field.Key is not ("id" or "user_id"));
            try
            {
                call.Db.Execute(
                    $"UPDATE {table} SET {field.Key} = @value WHERE id = @id",
                    new { id, value = field.Value is DateTime moment ? Times.Write(moment) : field.Value });
            }
            catch (SqliteException fault) when (fault.SqliteErrorCode == SQLitePCL.raw.SQLITE_CONSTRAINT)
            {
                throw new Refusal(Reasons.NotAllowed);
            }
        }
    }

    static DebugAPIContent[] Fields(DebugAPIRequest request) => Contents<DebugAPIContent>(request);

    static T[] Contents<T>(DebugAPIRequest request)
    {
        try
        {
            return Json.ReadWire<T[]>(Json.Write(request.Contents));
        }
        catch (Newtonsoft.Json.JsonException)
        {
            throw new Refusal(Reasons.UnreadableBody);
        }
    }
}
