using Dapper;

namespace Tests;

/// <summary>The calls by which the game tells of its run, and what somebody else might make of them.</summary>
public sealed class ReportTests : IDisposable
{
    readonly ServerStage stage = new();

    [Fact]
    public async Task An_answer_that_got_lost_is_given_again_and_nothing_happens_twice()
    {
        var (player, run) = await Enter();
        var token = player.ReportToken;
        var room = Advance(gold: "30", room: 2);
        var first = await player.Report(run, "advance", room);

        player.ReportToken = token; // the answer never arrived
        Assert.Equal(first, await player.Report(run, "advance", room));
        Assert.Equal("30", (string)first.Json["user_dungeon"]!["gold"]!);

        // The game goes on from there, and a refusal in between changes nothing.
        Assert.Equal("9003", (await player.Report(run, "advance", "{")).Code);
        Assert.Equal(
            "60", (string)(await player.Report(run, "advance", Advance("30", 3))).Json["user_dungeon"]!["gold"]!);
        // What he has spent since is gone.
        Assert.Equal(
            "5", (string)(await player.Report(run, "update_dungeon", Update(gold: "5")))
                .Json["user_dungeon"]!["gold"]!);
    }

    /// <summary>At the end of a month the tables change, maybe just between a question and its repeat.</summary>
    [Fact]
    public async Task An_answer_that_got_lost_is_given_again_when_the_tables_have_changed_since()
    {
        var (player, _) = await Enter();
        var tables = (await player.Get("game_statuses")).Json["game_status"]![0]!["master_version"]!;
        player.Headers["Master-Version"] = $"{tables}";
        Task<PlainClient.Reply> Open() => player.Send(HttpMethod.Post, "users/me/present_boxes/all_open", "", "once");
        var first = await Open();
        Assert.Equal("", first.Code);

        stage.Frames.Step(8 * 24 * 3600);
        Assert.Equal(first, await Open());
        Assert.Equal("0005", (await player.Post("users/me/present_boxes/all_open", "")).Code);
    }

    /// <summary>The question and its repeat were answered, and the game heard neither.</summary>
    [Theory]
    [InlineData("update_dungeon", "")]
    [InlineData("advance", "9002")] // the party stands in another room than the game thinks
    public async Task After_a_report_whose_answer_got_lost_the_next_one_counts(string lost, string code)
    {
        var (player, run) = await Enter();
        var token = player.ReportToken;
        for (var gold = 5; gold < 8; gold++)
        {
            player.ReportToken = token;
            await player.Report(run, lost, lost == "advance" ? Advance("1", 2) : Update(gold: $"{gold}"));
        }
        player.ReportToken = token;
        Assert.Equal(code, (await player.Report(run, "update_dungeon", Update(gold: "8"))).Code);
    }

    /// <summary>What the game remembers of a sign-in is as old as the sign-in.</summary>
    [Fact]
    public async Task Whoever_comes_back_without_signing_in_anew_can_report_again()
    {
        var (player, run) = await Enter();
        var remembered = player.ReportToken;
        for (var gold = 5; gold < 8; gold++)
            await player.Report(run, "update_dungeon", Update(gold: $"{gold}"));
        player.ReportToken = remembered;
        await player.Post("users/me/dungeons/enter", """{"dungeon_id":1}""");
        Assert.Equal("", (await player.Report(run, "update_dungeon", Update(gold: "8"))).Code);
    }

    public static TheoryData<string, string, string> Nonsense => new()
    {
        { "update_dungeon", Update(gold: "-5"), "9006" },
        { "update_dungeon", Update(gold: "1e999999999999"), "9006" },
        { "update_dungeon", Update(gold: "much"), "9003" },
        { "update_dungeon", Update(slot: 999), "9005" },
        { "update_dungeon", Update(level: "1e9"), "9006" },
        { "update_dungeon", Update(level: "1.5"), "9006" },
        { "update_dungeon", """{"user_dungeon_party_slots":[null]}""", "9003" },
        { "update_dungeon", """{"gold":"5","user_dungeon_party_slots":""", "9003" },
        { "update_dungeon", new string('[', 100_000), "9003" },
        { "advance", Advance("-1", 2), "9006" },
        { "advance", Advance("1", 50), "9006" },
        { "advance", Advance("1", 2, floor: 501), "9006" },
        { "advance", Advance("1", 49, floor: 500), "9006" }, // nobody gets there within a second
        { "advance", "null", "9003" },
    };

    [Theory, MemberData(nameof(Nonsense))]
    public async Task Nonsense_is_refused_and_changes_nothing(string what, string report, string code)
    {
        var (player, run) = await Enter();
        var before = await Saved();

        Assert.Equal(code, (await player.Report(run, what, report)).Code);

        Assert.Equal(before, await Saved());
        Assert.Equal("", (await player.Report(run, "update_dungeon", Update())).Code);
    }

    [Fact]
    public async Task Nobody_is_deep_after_five_minutes_or_at_the_bottom_after_a_day()
    {
        var (player, run) = await Enter();
        Assert.Equal("", (await player.Report(run, "advance", Advance("1", 49))).Code);
        Assert.InRange(await WalkFor(30, seconds: 10), 300, 700);
        Assert.InRange(await WalkFor(60 * 24, seconds: 60), 4000, 8000);

        // What the guild knows, it can rush through.
        stage.Write(
            "UPDATE user_dungeon SET current_floor = 1, current_room = 1, walked_until = 0, explored_until = 0");
        Assert.Equal("", (await player.Report(run, "advance", Advance("1", 1, floor: 6))).Code);

        async Task<int> WalkFor(int times, int seconds)
        {
            var floor = stage.Saved<int>("SELECT current_floor FROM user_dungeon") + 1; // the next to be tried
            for (; times > 0; times--)
            {
                stage.Frames.Step(seconds);
                while (floor < 500 && (await player.Report(run, "advance", Advance("1", 1, floor))).Code == "")
                    floor++;
            }
            return (floor - 2) * 49;
        }
    }

    /// <summary>A cure costs something, so a report brings nobody back earlier.</summary>
    [Theory]
    [InlineData(0, 0, "9005")]
    [InlineData(1, 0, "")] // for a minute
    [InlineData(5, 60, "")]
    public async Task What_an_enemy_has_done_lasts_until_it_is_over_or_cured(int status, int later, string code)
    {
        const string moment = "SELECT unixepoch(current_adventurer_status_enable_at) FROM user_dungeon_adventurer";
        var (player, run) = await Enter();
        string Struck(int by) =>
            $$"""
            {"gold":"5","player_level":"1","current_enemy_num":1,
             "user_dungeon_adventurers":[{"id":1,"adventurer_status_id":{{by}}}]}
            """;
        Assert.Equal("", (await player.Report(run, "update_dungeon", Struck(5))).Code);
        var begun = stage.Saved<long>(moment);
        stage.Frames.Step(60);

        Assert.Equal(code, (await player.Report(run, "update_dungeon", Struck(status))).Code);
        Assert.Equal(5, stage.Saved<int>("SELECT current_adventurer_status_id FROM user_dungeon_adventurer"));
        Assert.Equal(later, stage.Saved<long>(moment) - begun);
    }

    [Fact]
    public async Task Nobody_reports_for_somebody_else()
    {
        var (_, run) = await Enter();
        var (stranger, own) = await Enter();
        var before = await Saved();

        Assert.Equal("9005", (await stranger.Report(run, "update_dungeon", Update())).Code);
        Assert.Equal("9005", (await stranger.Get($"users/me/dungeons/{run}/party_slots")).Code);
        Assert.Equal("9005", (await stranger.Post($"users/me/dungeons/{run}/prestige", "")).Code);
        stranger.ReportToken = "guessed";
        Assert.Equal("9002", (await stranger.Report(own, "update_dungeon", Update())).Code);
        Assert.Equal("9001", (await stage.NewClient().Report(run, "update_dungeon", Update())).Code);
        Assert.Equal(before, await Saved());
    }

    [Fact]
    public async Task What_is_told_of_a_run_that_is_over_does_not_bring_its_gold_back()
    {
        var (player, run) = await Enter();
        stage.Write("UPDATE user_dungeon SET current_floor = 3, deepest_reach_floor = 3");
        var token = player.ReportToken;
        Assert.Equal("", (await player.Post($"users/me/dungeons/{run}/prestige", "")).Code);
        var home = await Saved();

        var next = player.ReportToken;
        player.ReportToken = token; // written before the return, and late
        Assert.Equal("9002", (await player.Report(run, "update_dungeon", Update(gold: "1e30"))).Code);
        Assert.Equal("9002", (await player.Report(run, "advance", Advance("1e30", 2, floor: 4))).Code);
        Assert.Equal(home, await Saved());
        player.ReportToken = next;
        Assert.Equal("", (await player.Report(run, "update_dungeon", Update())).Code);
    }

    /// <summary>Each of them tells all that it has bought, and would take back what the other has.</summary>
    [Fact]
    public async Task Of_two_windows_the_one_opened_last_plays()
    {
        var (first, run) = await Enter();
        stage.Write($"UPDATE user SET guest_digest = '{OSTREL.Server.Session.Digest("key")}'");
        var second = stage.NewClient();
        await second.Post("auth/guest/callback", """{"guest_user_hash":"key"}""");

        Assert.Equal("9012", (await first.Report(run, "update_dungeon", Update())).Code);
        Assert.Equal("", (await second.Report(run, "update_dungeon", Update())).Code);
        await first.Post("auth/guest/callback", """{"guest_user_hash":"key"}""");
        Assert.Equal("", (await first.Report(run, "update_dungeon", Update())).Code);
        Assert.Equal("9012", (await second.Get("users/me")).Code);
    }

    [Theory]
    [InlineData("App-Version", "0.9.0", "0006")]
    [InlineData("Master-Version", "1", "0005")]
    public async Task An_old_game_is_sent_for_what_is_new(string header, string version, string code)
    {
        var (player, _) = await Enter();
        player.Headers[header] = version;
        Assert.Equal(code, (await player.Get("users/me")).Code);
    }

    [Fact]
    public async Task What_was_won_before_the_tables_changed_is_kept()
    {
        var (player, run) = await Enter();
        player.Headers["Master-Version"] = "1";
        Assert.Equal("", (await player.Report(run, "update_dungeon", Update())).Code);
        Assert.Equal("0005", (await player.Report(run, "advance", Advance("1", 2))).Code);
    }

    [Fact]
    public async Task A_page_that_a_browser_has_open_cannot_play()
    {
        var (player, run) = await Enter();
        player.Headers["Origin"] = "https://elsewhere.example";
        Assert.Equal(421, (await player.Report(run, "update_dungeon", Update())).Status);
    }

    [Fact]
    public async Task Of_many_hands_only_one_takes_the_presents()
    {
        var (player, _) = await Enter();
        var replies = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ =>
            Task.Run(() => player.Post("users/me/present_boxes/all_open", ""))));
        Assert.Equal(19, replies.Count(reply => reply.Code == "0106"));
        Assert.Equal("20", (string)(await player.Get("users/me")).Json["user"]!["ut"]!);
    }

    [Fact]
    public async Task Parcels_that_are_too_large_are_not_unpacked()
    {
        var (player, _) = await Enter();
        var blanks = new string(' ', 20_000_000);
        var plain = new byte[2_000_000];
        Assert.Equal("9004", (await player.Send(HttpMethod.Post, "users/me/terms", blanks, "a")).Code);
        Assert.Equal("9004", (await player.SendBytes(HttpMethod.Post, "users/me/terms", plain, "b")).Code);
        Assert.Equal("9003", (await player.SendBytes(HttpMethod.Post, "users/me/terms", plain[..100], "c")).Code);
    }

    public void Dispose() => stage.Dispose();

    static string Update(string gold = "5", long slot = 1, string level = "2") =>
        $$"""
        {"gold":"{{gold}}","mp":0,"player_level":"1","current_enemy_num":1,
         "user_dungeon_party_slots":[{"id":{{slot}},"level":"{{level}}"}]}
        """;

    static string Advance(string gold, int room, int floor = 1) =>
        $$"""{"current_floor":{{floor}},"current_room":{{room}},"earned_gold":"{{gold}}","current_enemy_num":1}""";

    async Task<(PlainClient Player, uint Run)> Enter()
    {
        var player = stage.NewClient();
        return (player, await player.Start());
    }

    async Task<string> Saved()
    {
        using var work = await stage.Database.Begin(isWriting: false);
        return string.Join('\n', work.Db.Query(
            """
            SELECT user_dungeon.*, level, enable
            FROM user_dungeon JOIN user_dungeon_party_slot ON user_dungeon_id = user_dungeon.id
            """));
    }
}
