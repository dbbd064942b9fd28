using Loomwork;
using static Tests.ApiStage;

namespace Tests;

public class WebRequestTests
{
    static WebRequest Web => WebRequest.Instance;

    [Fact]
    public void Changes_go_one_at_a_time_and_reads_at_once()
    {
        using var game = new ApiStage();
        var first = ApiList.OpenAllPresentBox(default);
        var second = ApiList.DailyLogin(default);
        var read = ApiList.GetUserItems(default);
        game.Frames.Step();
        Assert.Equal(["users/me/present_boxes/all_open", "users/me/items"], game.Waiting);

        game.Answer(200, "{}");
        Assert.Equal(["users/me/items", "daily_login"], game.Waiting);
        Assert.True(Ended(first).IsSuccessful);

        game.Answer(200, """{"user_items":[{"id":3}]}""");
        Assert.Equal(3u, ((GetUserItemResponse)Ended(read).Response!).UserItems.Single().Id);
        Assert.False(second.IsCompleted);
    }

    [Fact]
    public void A_locked_reply_holds_the_others_until_it_is_taken_over()
    {
        using var game = new ApiStage();
        var unlock = ApiList.UnlockParty(4, Command.None, default);
        _ = ApiList.DailyLogin(default);
        Web.RemoveAPILockRequest(); // somebody else's: the reply has not come yet
        game.Answer(200, "{}");
        Assert.True(Ended(unlock).IsSuccessful);
        Assert.Empty(game.Waiting);

        Web.RemoveAPILockRequest();
        game.Frames.Step();
        Assert.Equal(["daily_login"], game.Waiting);
    }

    /// <summary>Whatever happens to the first call, the second gets its turn.</summary>
    [Theory]
    [InlineData("refused")]
    [InlineData("cancelled")]
    [InlineData("unreadable")]
    [InlineData("hung")]
    [InlineData("forgotten")]
    public void No_call_blocks_the_next(string fate)
    {
        using var game = new ApiStage();
        using var cancel = new CancellationTokenSource();
        var ahead = fate == "cancelled" ? ApiList.OpenAllPresentBox(default) : null;
        var call = ApiList.UnlockParty(4, Command.None, cancel.Token);
        switch (fate)
        {
            case "refused": game.Answer(400, """{"error_code":"0102"}"""); break;
            case "cancelled": cancel.Cancel(); game.Frames.Step(); game.Answer(200, "{}"); break;
            case "unreadable": game.Answer(502, "<html>"); break;
            case "hung": game.Frames.Step(31); game.Frames.Step(2); game.Frames.Step(31); break;
            case "forgotten": game.Answer(200, "{}"); _ = ApiList.DailyLogin(default); game.Frames.Step(11); break;
        }
        if (fate != "forgotten")
            _ = ApiList.DailyLogin(default);
        game.Frames.Step();

        Assert.True(call.IsCompleted);
        Assert.Equal("daily_login", game.Waiting.Last());
    }

    [Fact]
    public void A_record_that_makes_no_sense_counts_as_no_answer()
    {
        using var game = new ApiStage();
        var call = ApiList.RestorePrestigeNum(1, default);
        game.Answer(200, """{"consume_ut":"plenty"}""");
        Assert.Equal(ApiList.ClientErrorCode.HtmlError, Ended(call).ClientErrorCode);
    }

    [Fact]
    public void An_error_that_ends_the_session_ends_all_that_wait()
    {
        using var game = new ApiStage();
        _ = ApiList.DailyLogin(default);
        var waiting = ApiList.OpenAllPresentBox(default);
        game.Answer(400, """{"error_code":"0005"}""");
        game.Answer(400, "{}"); // nor does it say what is new

        var later = ApiList.DailyLogin(default);
        Assert.Equal(
            [ApiList.ClientErrorCode.NotPopup, ApiList.ClientErrorCode.NotPopup],
            [Ended(waiting).ClientErrorCode, Ended(later).ClientErrorCode]);
        Assert.True(Assert.Single(game.Messages).Message.IsReturnBoot);

        Web.CancelRequestCancellation();
        _ = ApiList.DailyLogin(default);
        Assert.Equal(["daily_login"], game.Waiting);
    }

    [Fact]
    public void A_report_tells_of_the_moment_when_it_is_sent_and_is_repeated_once()
    {
        using var game = new ApiStage();
        Web.SetAuth(new Dictionary<string, string> { ["uid"] = "1", ["client-session-token"] = "old" }, false);
        Web.GetUpdateDungeonRequestEvent.Listen(
            caller => Web.AddUpdateDungeonUpdateRequest(new() { CallerName = caller, Gold = "900" }));
        _ = ApiList.DailyLogin(default);
        var report = ApiList.UpdateDungeon("Room_Update", 11, new() { Gold = "100" }, default);
        game.Answer(200, "{}");

        var (body, hash) = (game.Server.Calls[0].Body, game.Server.Calls[0].Header(ApiHashHelper.RequestHeader));
        Assert.StartsWith("""{"caller_Name":"Room_Update","gold":"900",""", body);
        Assert.Equal(ApiHashHelper.GetRequestHash(body, 4, "old"), hash);

        game.Answer(0, "");
        game.Frames.Step(1);
        game.Frames.Step();
        Assert.Equal(body, game.Server.Calls[0].Body);
        Assert.Equal(hash, game.Server.Calls[0].Header(ApiHashHelper.RequestHeader));

        game.Answer(200, "{}", ("client-session-token", "new"));
        Assert.True(Ended(report).IsSuccessful);
        _ = ApiList.PlayerFloorAdvance(11, new(), default);
        Assert.Equal(
            ApiHashHelper.GetRequestHash(game.Server.Calls[0].Body, 4, "new"),
            game.Server.Calls[0].Header(ApiHashHelper.RequestHeader));
    }

    /// <param name="isNext">The report's turn has come, but nobody has written it yet.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_report_that_outlives_its_scene_does_not_tell_of_the_next_run(bool isNext)
    {
        using var game = new ApiStage();
        if (!isNext)
            _ = ApiList.DailyLogin(default);
        var report = ApiList.UpdateDungeon("LoopEnemy_Update", 11, new() { Gold = "900" }, default);
        ApiList.ForgetListeners();
        Web.GetUpdateDungeonRequestEvent.Listen(_ => Web.AddUpdateDungeonUpdateRequest(new()));
        if (!isNext)
            game.Answer(200, "{}");
        game.Frames.Step();
        Assert.Empty(game.Waiting);
        Assert.False(Ended(report).IsSuccessful);
    }

    /// <summary>The party fights on while its owner deletes the guild.</summary>
    [Theory]
    [InlineData(200, 0)]
    [InlineData(400, 2)]
    public void What_is_refused_while_an_account_is_deleted_counts_only_if_it_stays(int status, int messages)
    {
        using var game = new ApiStage();
        _ = ApiList.GetUser(default);
        var deletion = ApiList.DeleteAccount("open-sesame", "1234", default);
        game.Answer(401, """{"error_code":"9001"}""");
        game.Answer(status, status == 200 ? "{}" : """{"error_code":"0130"}""");

        Assert.Equal(status == 200, Ended(deletion).IsSuccessful);
        Assert.Equal(messages, game.Messages.Count);
    }

    /// <summary>The old scene goes on asking while the player is on his way to the title and signs in anew.</summary>
    [Theory]
    [InlineData(401, """{"error_code":"9001"}""")]
    [InlineData(502, "<html>")]
    [InlineData(200, "{}")]
    public void What_comes_of_a_scene_that_is_over_does_nothing_to_the_next(int status, string json)
    {
        using var game = new ApiStage();
        Web.GetUpdateDungeonRequestEvent.Listen(_ => Web.AddUpdateDungeonUpdateRequest(new()));
        Web.OnItemboxRefreshEvent.Listen(_ => Assert.Fail("The scene that is over still looks at its boxes."));
        _ = ApiList.UpdateDungeon("Run_Update", 11, new(), default);
        ApiList.ForgetListeners();
        Web.ResetAuth();
        Web.CancelRequestCancellation();
        ApiList.OnErrorEvent.Listen(game.Messages.Add);
        Web.SetAuth(
            new Dictionary<string, string> { ["uid"] = "1", ["client"] = "new", ["client-session-token"] = "new" },
            isSavePrefs: false);

        var next = ApiList.OpenAllPresentBox(default);
        _ = ApiList.PlayerFloorAdvance(11, new(), default);
        game.Answer(status, json, ("client-session-token", "old"));
        game.Answer(200, "{}", ("maximum_user_item_box_id", "7"));

        Assert.True(Ended(next).IsSuccessful);
        var call = Assert.Single(game.Server.Calls);
        Assert.Equal(ApiHashHelper.GetRequestHash(call.Body, 4, "new"), call.Header(ApiHashHelper.RequestHeader));
        Assert.Empty(game.Messages);
    }

    /// <summary>A sign-in that may have made a new account is not repeated.</summary>
    [Theory]
    [InlineData("read", 0, true)]
    [InlineData("sign in", FakeServer.Gone, true)]
    [InlineData("sign in", FakeServer.Going, true)]
    [InlineData("sign in", 0, false)]
    [InlineData("change", FakeServer.Gone, true)]
    public void A_server_that_starts_again_is_asked_again(string question, int loss, bool isRepeated)
    {
        using var game = new ApiStage();
        var call = question switch
        {
            "read" => ApiList.GetUser(default),
            "sign in" => ApiList.GuestAuth("", "", "", "", default),
            _ => ApiList.DailyLogin(default),
        };
        for (var second = 0; second < 3 && game.Server.Calls.Count > 0; second++)
        {
            game.Answer(loss, "");
            game.Frames.Step(1);
            game.Frames.Step();
        }
        if (isRepeated)
            game.Answer(200, "{}");

        Assert.Equal(isRepeated, Ended(call).IsSuccessful);
        Assert.Empty(game.Waiting);
    }

    [Fact]
    public void A_reply_to_another_request_is_refused()
    {
        using var game = new ApiStage();
        var call = ApiList.GetUser(default);
        game.Answer(200, "{}", (ApiHashHelper.ReplyHeader, "0"));
        Assert.Equal((false, "9901"), (Ended(call).IsSuccessful, Ended(call).ToErrorResult().ErrorCode));
    }

    /// <summary>The number behind the server's code, whether the game starts over, and the label shown.</summary>
    [Theory]
    [InlineData("0102", "", 22, false, "ERORR_Message_0102")]
    [InlineData("0134", "", 22, false, "ERORR_Message_0134")]
    [InlineData("0136", "", 22, true, "ERORR_Message_0136")]
    [InlineData("1503", "", 97, true, "")]
    [InlineData("1304", "", 135, true, "COMMON_PopupMessage_LOGINLOCKEDDETAIL")]
    [InlineData("7777", "", 22, true, "")]
    [InlineData("0106", "", null, false, null)]
    public void A_refusal_becomes_a_message(string code, string error, int? clientCode, bool isReturnBoot, string? text)
    {
        using var game = new ApiStage();
        _ = ApiList.GetUser(default);
        game.Answer(400, $$"""{"error_code":"{{code}}","error":"{{error}}"}""");
        Assert.Equal(
            clientCode is null ? [] : [(clientCode.Value, isReturnBoot, text)],
            game.Messages.Select(told => told.Message)
                .Select(told => (told.ClientErrorCode, told.IsReturnBoot, (string?)told.ErrorText)));
    }

    [Fact]
    public void The_command_of_a_failed_call_runs_once()
    {
        using var game = new ApiStage();
        var close = Command.Batch();
        _ = ApiList.OpenPresentBox(5, default, close);
        game.Answer(404, """{"error_code":"0701","error":"Not Found"}""");

        var (message, key) = game.Messages.Single();
        Assert.Equal("INGAME_InboxCollected_EXCEEDED", message.ErrorText);
        var code = ApiList.ClientErrorCode.OpenPresentBox;
        Assert.Same(close, ApiList.GetAndRemoveErrorCommand(key, code));
        Assert.Same(Command.None, ApiList.GetAndRemoveErrorCommand(key, code));
    }

    [Fact]
    public void What_the_headers_say_is_heard()
    {
        using var game = new ApiStage();
        var heard = new List<string>();
        Web.GetUserEventGroupsEvent.Listen(_ => heard.Add("mission"));
        Web.OnItemboxRefreshEvent.Listen(_ => heard.Add("box"));
        RetryableTransactionManager.Instance.OnTransactionChanged.Listen(open => heard.Add($"{open}"));

        for (var time = 0; time < 2; time++)
        {
            _ = ApiList.GetUser(default);
            game.Answer(200, "{}",
                ("datetime", "2024-05-01T10:00:00Z"), ("mission_reward_receivable_flag", time == 0 ? "true" : "no"),
                ("maximum_user_item_box_id", "7"), ("retryable_transaction_status", "started"),
                ("retryable_transaction_type", "update_user_adventurer_passive_skill_transaction"),
                ("retryable_transaction_id", "42"));
        }
        game.Frames.Step(30);

        Assert.Equal(
            ["mission", "box", "Status: Started, Type: UpdateUserAdventurerPassiveSkillTransaction, ID: 42"], heard);
        Assert.Equal("2024-05-01T10:00:30Z", GameTimer.ToISOFormat(GameTimer.Now));
    }

    [Fact]
    public void Values_in_an_address_are_escaped()
    {
        using var game = new ApiStage();
        _ = ApiList.GetMarketProductItems(default, 2, "a+b/c==", "", false);
        Assert.Equal(
            ["market_products?page=2&filter_mode=items&filter=a%2Bb%2Fc%3D%3D&order=&exclude_sold_out=false&"],
            game.Waiting);
    }

    [Fact]
    public void Every_operation_fits_its_row_in_the_table()
    {
        Assert.Equal(220, Operations.All.Count);
        using var game = new ApiStage();
        Web.GetUpdateDungeonRequestEvent.Listen(_ => Web.AddUpdateDungeonUpdateRequest(new()));
        foreach (var (name, call) in Operations.All)
        {
            var asked = call();
            Assert.True(game.Server.Calls is [_], name);
            game.Answer(200, "{}");
            Assert.True(Ended(asked).IsSuccessful, name);
            Web.RemoveAPILockRequest();
        }
        Assert.Empty(game.Messages);
    }
}
