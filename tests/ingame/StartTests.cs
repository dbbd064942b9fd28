using OSTREL.Cache;
using OSTREL.InGame;

namespace Tests;

public sealed class StartTests
{
    [Fact]
    public void A_fight_that_never_begins_tells_the_player_and_lets_him_start_over()
    {
        using var stage = new RunStage([typeof(ScenePopups), typeof(IdleRewardRunner), typeof(StallRunner)]);
        stage.Begin();
        stage.PlayUntil(() => stage.Screen.Shows("OK"), seconds: 25);
        stage.Screen.Tap("OK");
        stage.PlayUntil(() => stage.Next is not null, seconds: 3);
        Assert.Equal(InGameNextSceneType.Boot, stage.Next);
    }

    [Fact]
    public void Whoever_gets_no_party_is_told_and_need_not_wait()
    {
        var line = new Line();
        using var stage = new RunStage([typeof(ScenePopups), typeof(IdleRewardRunner)], line: line);
        line.Answer("users/me/adventurers", 400);
        stage.Begin();
        stage.PlayUntil(() => stage.Screen.Shows("OK"), seconds: 3);
        stage.Screen.Tap("OK");
        stage.PlayUntil(() => stage.Next == InGameNextSceneType.Boot, seconds: 3);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(99)] // the boss
    public void Behind_the_curtain_nobody_waits_for_an_enemy_to_come_in(int enemy)
    {
        using var stage = new RunStage();
        stage.Save($"current_enemy_num = {enemy}");
        stage.Begin();
        for (var frame = 0; frame < 200; frame++)
            stage.Frames.Step(0);
        Assert.True(stage.Look<InGameBattleRunner.State>().IsInProgress);
    }

    [Fact]
    public void Whoever_was_away_is_welcomed_back_while_the_fight_begins()
    {
        using var stage = new RunStage(
            [typeof(ScenePopups), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(PuppetBattle)]);
        stage.Save("active_at = '2026-12-24T08:15:00Z'");
        stage.Start();
        stage.Step(3);
        Assert.True(stage.Screen.Shows("You were away for 1 h 45 min.\nYour party kept going."));
        Assert.True(stage.Look<PlayerState>().Coin.Value > 0);
        stage.PlayUntil(ScreenManager.IsLoaded);
        stage.Screen.Tap("On we go");
        stage.Play(1);
        Assert.Empty(stage.Screen.Windows);
    }

    [Theory]
    [InlineData("09:55", true, false)]
    [InlineData("09:55", false, true)]
    [InlineData("09:30", true, true)]
    public void Whoever_only_looked_into_the_hall_reads_a_line_instead(string left, bool isFromHall, bool isWelcomed)
    {
        using var stage = new RunStage();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>()); // words take time
        stage.Save($"active_at = '2026-12-24T{left}:00Z'");
        if (isFromHall)
            CacheManager.Set(CacheKey.InGameStart, InGameStartCache.Default());
        stage.Start();
        stage.PlayUntil(ScreenManager.IsLoaded);
        stage.Play(1);
        Assert.Equal(isWelcomed, stage.Screen.Shows("On we go"));
        Assert.Equal(!isWelcomed, stage.Screen.Texts().Any(text => text.Contains("Gold: +")));
        Assert.True(stage.Look<PlayerState>().Coin.Value > 0);
    }
}
