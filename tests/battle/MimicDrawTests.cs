namespace Tests;

/// <summary>When the server sends a mimic, and what it holds.</summary>
public sealed class MimicDrawTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly uint run;

    public MimicDrawTests()
    {
        stage.SignIn();
        run = stage.Enter().Id;
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_mimic_that_came_is_opened_once()
    {
        Assert.Equal("0106", stage.Refused(() => Open(1)));
        MimicDrawResponse Draw() => stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(run, default));
        var called = Enumerable.Range(0, 200).Count(_ => Draw().SelectedMimic is not null);
        Assert.InRange(called, 0, 2); // one in this room, and one as time goes by

        MimicDrawResponse drawn;
        var draws = 0;
        do
        {
            stage.Frames.Step(120);
            drawn = Draw();
        }
        while (drawn.SelectedMimic is null && ++draws < 100);
        Assert.Single(stage.Ask<MimicOpenResponse>(() => Open(drawn.SelectedMimic!.Id)).GivenResources);
        stage.Game.Get<WebRequest>().RemoveAPILockRequest();
        Assert.Equal("0106", stage.Refused(() => Open(drawn.SelectedMimic!.Id)));
    }

    /// <summary>Mimics wait for a player who reads, and two of them may be alike.</summary>
    [Fact]
    public void Each_mimic_that_waits_can_be_opened()
    {
        stage.Write(
            $"INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES ({run}, 28, 999)");
        var waiting = new List<uint>();
        while (waiting.Distinct().Count() == waiting.Count)
        {
            stage.Frames.Step(120);
            waiting.Add(stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(run, default)).SelectedMimic!.Id);
        }
        foreach (var mimic in waiting)
            stage.Ask<MimicOpenResponse>(() => Open(mimic));
    }

    [Fact]
    public void Whoever_runs_through_the_rooms_does_not_meet_a_mimic_in_each()
    {
        stage.Write(
            $"INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES ({run}, 28, 999)");
        foreach (var (room, seconds, comes) in new[] { (2, 0, true), (3, 60, false), (4, 60, true) })
        {
            stage.Frames.Step(seconds);
            stage.Write($"UPDATE user_dungeon SET current_room = {room}");
            Assert.Equal(
                comes, stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(run, default)).SelectedMimic is not null);
        }
    }

    [Theory]
    [InlineData("prestige_num = 0", "item 506", false)] // a newcomer has enough to get to know
    [InlineData("prestige_num = 1", "item 506", true)]
    [InlineData("mp = 20", "mp 0", true)]
    [InlineData("mp = 35", "mp 0", false)]
    [InlineData("deepest_reach_floor = 1", "item_box 3", false)] // it is trapped
    [InlineData("deepest_reach_floor = 2", "item_box 3", true)]
    public void A_mimic_holds_only_what_is_of_use(string guild, string reward, bool comes)
    {
        stage.Write(
            $"""
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES ({run}, 28, 999);
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES ({run}, 1, 1);
            UPDATE user_dungeon SET {guild}
            """);
        var drawn = Enumerable.Range(0, 60).Select(_ =>
        {
            stage.Frames.Step(120);
            return stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(run, default)).SelectedMimic;
        });
        Assert.Equal(comes, drawn.Any(mimic => $"{mimic?.Reward_type} {mimic?.Reward_id}" == reward));
    }

    /// <summary>Nobody hunts a mimic for a few coins, and nobody lives on mimics.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(10, 2)]
    [InlineData(1000, 10)]
    public void A_mimic_holds_more_gold_for_whoever_has_saved_up(int owned, int times)
    {
        const uint mouthful = 1;
        LargeNumber Found(LargeNumber gold)
        {
            stage.Write(
                $"""
                UPDATE user_dungeon SET current_room = 20, gold = '{gold}';
                INSERT INTO user_dungeon_mimic (user_dungeon_id, mimic_id, can_open) VALUES ({run}, {mouthful}, 1)
                ON CONFLICT DO UPDATE SET can_open = 1
                """);
            var given = stage.Ask<MimicOpenResponse>(() => Open(mouthful)).GivenResources[0];
            stage.Game.Get<WebRequest>().RemoveAPILockRequest();
            return given.NumToLargeNumber();
        }
        var least = Found(0);
        Assert.Equal(times, (double)(Found(owned * least) / least), precision: 1);
    }

    Task<ApiResult> Open(uint mimic) => ApiList.MimicOpen(run, mimic, 1, [], false, default, false);
}
