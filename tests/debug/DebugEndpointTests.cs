using OSTREL.Server;

namespace Tests;

/// <summary>What developers may ask of their own server, and nobody of a player's.</summary>
public sealed class DebugEndpointTests
{
    static readonly DebugAPIGrantAdventurersRequest TwentyEpics = new()
    {
        Rarity = "epic", Job = "nin", Race = "elf", Sex = "female", Alignment = "evil", ProficiencyNum = "7", Num = 20,
    };

    [Fact]
    public void A_players_server_does_not_know_the_way()
    {
        using var server = Open();
        Assert.Equal(Reasons.NoSuchPath.Code, server.Refused(() => ApiList.GrantAdventurer(TwentyEpics, default)));
        Assert.Equal(Reasons.NoSuchPath.Code, server.Refused(() => ApiList.AddUT(1, default)));
    }

    [Fact]
    public void A_guild_is_on_floor_30_with_twenty_epics_and_all_boxes()
    {
        using var server = Open(typeof(DebugEndpoints));
        server.Ask<UpdateUserDungeonResponse>(() => ApiList.UpdateUserDungeon(
            1, [("current_floor", 30), ("gold", "1e30")], default));
        server.Ask(() => ApiList.GrantAdventurer(TwentyEpics, default));
        var boxes = Json.ReadContent<ItemBoxData[]>("master/item_boxes.json");
        server.Ask<ItemBoxDataResponse>(() => ApiList.AddUserItemBoxes(
            [.. boxes.Select(box => new DebugAPIItemBoxData { ItemBoxId = box.Id, Num = int.MaxValue })], default));

        // Until the game enters anew, what it reports is the run as it was before.
        Assert.Equal("30 30 1", server.Saved<string>(
            "SELECT concat_ws(' ', current_floor, deepest_reach_floor, awaits_entry) FROM user_dungeon"));
        Assert.Equal(20, server.Saved<int>(
            """
            SELECT count(*) FROM user_adventurer WHERE proficiency_num = 7 AND adventurer ->> '$.rarity' = 'epic'
                AND adventurer ->> '$.job' = 'nin' AND adventurer ->> '$.race' = 'elf'
            """));
        Assert.Equal(boxes.Sum(box => box.Max), server.Saved<int>("SELECT count(*) FROM user_item_box"));
    }

    [Fact]
    public void A_copied_guild_is_the_same_and_belongs_to_somebody_else()
    {
        using var server = Open(typeof(DebugEndpoints));
        server.Ask(() => ApiList.GrantAdventurer(TwentyEpics, default));
        server.Ask<UpdateUserDungeonResponse>(() => ApiList.UpdateUserDungeon(1, [("current_floor", 30)], default));
        var copy = server.Ask<DebugAPIConvertUserResponse>(() => ApiList.ConvertUser(default)).ConvertJsonBase64;
        var account = server.Ask<DebugAPIImportUserResponse>(() => ApiList.ImportUser(copy, default));
        server.Ask(() => ApiList.Login(account.Email, account.Password, "", "", "", default));

        var run = server.Enter();
        Assert.Equal((2u, 30), (run.UserId, run.CurrentFloor));
        // The same people stand in the same places, each in his own guild.
        string PartyOf(int player) => server.Saved<string>(
            $"""
            SELECT group_concat(party_slot_id || name) FROM user_dungeon_party_slot
            JOIN user_dungeon_adventurer AS fighter ON fighter.id = user_dungeon_adventurer_id
            JOIN user_adventurer AS person ON person.id = user_adventurer_id AND person.user_id = {player}
            JOIN user_dungeon AS run ON run.id = fighter.user_dungeon_id AND run.user_id = {player}
            """);
        Assert.Contains("1", PartyOf(1));
        Assert.Equal(PartyOf(1), PartyOf(2));
        server.Refused(() => ApiList.ImportUser("nonsense", default));
    }

    [Fact]
    public void What_would_spoil_a_run_is_refused()
    {
        using var server = Open(typeof(DebugEndpoints));
        foreach (var (key, value) in ((string, object)[])
            [("current_floor", 0), ("current_room", 50), ("gold", "much"), ("user_id", 2), ("mp", "none")])
            server.Refused(() => ApiList.UpdateUserDungeon(1, [(key, value)], default));
        Assert.Equal(1, server.Saved<int>("SELECT current_floor FROM user_dungeon"));
    }

    static ServerStage Open(params Type[] more)
    {
        var server = new ServerStage(more);
        server.SignIn();
        server.Enter();
        return server;
    }
}
