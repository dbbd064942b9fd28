using OSTREL.InGame;

namespace Tests;

/// <summary>Players who have their own plans, or bad luck. No lesson may hold them up.</summary>
public sealed class GivingWayTests
{
    const string Deep = "gold = '1e9', player_level = '9', current_floor = 2, current_room = 2, "
        + "deepest_reach_floor = 2, deepest_reach_room = 2";

    /// <summary>The last numbers are of a guild from the days when there were more lessons.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    [InlineData(14)]
    [InlineData(19)]
    public void Whoever_has_found_the_way_home_has_learned_enough(int task)
    {
        using var stage = Start(task, Deep);
        stage.PlayUntil(() => stage.Look<TutorialRunner.TutorialProgressState>().IsCompleted, seconds: 120);
        stage.Screen.Content = stage.Get<InGameLayout>();
        stage.Step();
        Assert.False(stage.Screen.Shows("From floor 2, room 1"));
    }

    [Fact]
    public void The_way_home_has_a_minute_for_itself()
    {
        using var stage = Start(14, Deep);
        TutorialRunner.UnlockType Opened() =>
            (TutorialRunner.UnlockType)stage.Look<TutorialRunner.TutorialProgressState>().CurrentUnlockTypeIndex;
        stage.PlayUntil(() => Opened() == TutorialRunner.UnlockType.Prestige);
        stage.Play(50);
        Assert.Equal(TutorialRunner.UnlockType.Prestige, Opened());
    }

    [Theory]
    [InlineData("users/advance_tutorial", 0)]
    [InlineData("users/advance_tutorial", Line.Unheard)]
    [InlineData("users/me/dungeons/1/update_dungeon", 0)]
    [InlineData("users/me/dungeons/1/update_dungeon", Line.Unheard)]
    public void A_lost_connection_costs_no_lesson(string path, int status)
    {
        var line = new Line();
        using var stage = Start(11, "gold = '1000', player_level = '9'", line);
        line.Answer(path, status);
        stage.PlayUntil(() => TaskOf(stage) == 11);
        stage.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        stage.Play(5);
        line.Mend();
        stage.PlayUntil(() => TaskOf(stage) == 12, seconds: 25);
    }

    /// <summary>Also when the server has heard of the gold and not yet of the lesson.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("users/advance_tutorial")]
    public void A_killed_game_goes_on_with_the_next_lesson_and_pays_once(string silent)
    {
        var line = new Line();
        var first = Start(11, "gold = '1000', player_level = '9'", line);
        first.PlayUntil(() => TaskOf(first) == 11);
        if (silent != "")
            line.Answer(silent, Line.Silence);
        first.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        first.PlayUntil(() => silent == "" ? TaskOf(first) == 12 : line.Asked.Contains(silent));
        using var second = new RunStage(isNewcomer: true, killed: first);
        second.Start();
        second.PlayUntil(() => TaskOf(second) == 12);
        Assert.InRange((double)second.Look<PlayerState>().Coin.Value, 1035, 1080);
    }

    [Fact]
    public void Whoever_gets_on_without_the_skill_is_not_asked_to_save_for_ever()
    {
        using var stage = Start(12, "current_room = 5");
        stage.PlayUntil(() => TaskOf(stage) == 12);
        stage.Change((ref RoomInfoState room) => room.RoomIndexInFloor = 9);
        stage.Send(new InGameStageRunner.NextLoadedStageMessage());
        stage.Play(2);
        Assert.Equal(12u, TaskOf(stage));
        stage.Change((ref RoomInfoState room) => room.RoomIndexInFloor = 10);
        stage.Send(new InGameStageRunner.NextLoadedStageMessage());
        stage.PlayUntil(() => TaskOf(stage) == 14);
    }

    [Fact]
    public void Nobody_is_paid_for_ten_taps_that_he_has_not_made()
    {
        using var stage = Start(5, "current_room = 2");
        stage.PlayUntil(() => TaskOf(stage) == 5);
        foreach (var (room, task) in ((uint, uint)[])[(3, 5), (4, 6)])
        {
            stage.Change((ref RoomInfoState now) => now.RoomIndexInFloor = room);
            stage.Send(new InGameStageRunner.NextLoadedStageMessage());
            stage.PlayUntil(() => TaskOf(stage) == task);
            stage.Play(1);
            Assert.Equal(task, TaskOf(stage));
        }
        Assert.True(stage.Look<PlayerState>().Coin.Value < 50);
    }

    /// <summary>A player may like to watch, or know better than the machine who stands where.</summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(7, 10)]
    public void Nobody_is_kept_by_what_he_gets_along_without(int task, int room)
    {
        using var stage = Start(task, $"current_room = {room}");
        stage.PlayUntil(() => TaskOf(stage) > task);
    }

    [Fact]
    public void Blows_and_purchases_close_no_lesson()
    {
        using var stage = Start(9, "current_room = 8");
        stage.Screen.HasMotion = true;
        void Tap(SKPoint place)
        {
            foreach (var isDown in (bool[])[true, false])
                stage.Act(() => stage.Screen.Point(place, isDown));
            stage.Play(0.3f);
        }

        stage.PlayUntil(() => stage.Screen.Shows("Thirty seconds"));
        var picture = stage.Screen.Top.All().OfType<ScenePictureUI>().First();
        var middle = picture.ToCanvas(new(picture.Size.Width / 2, picture.Size.Height / 2));
        var button = stage.Screen.Find("OK")!.ToCanvas(new(5, 5));
        foreach (var place in new[] { new(20, 20), middle, middle, button, button, middle })
            Tap(place);
        stage.Play(1);
        Tap(middle);
        Assert.True(stage.Screen.Shows("Thirty seconds"));
        Tap(button);
        stage.PlayUntil(() => stage.Screen.Windows.Count == 0);
    }

    [Fact]
    public void Whoever_practises_for_long_reads_about_bosses_only_once()
    {
        using var stage = Start(14, "current_room = 9");
        stage.PlayUntil(() => TaskOf(stage) == 14);
        Practise(stage);
        stage.PlayUntil(() => stage.Screen.Windows.Count > 0);
        stage.Act(() => stage.Screen.Tap("OK"));
        stage.Play(0.5f);
        Practise(stage);
        stage.Play(1);
        Assert.Empty(stage.Screen.Windows);
    }

    [Fact]
    public void The_lesson_on_bosses_does_not_open_over_a_prize()
    {
        using var stage = Start(14, "current_room = 9");
        stage.PlayUntil(() => TaskOf(stage) == 14);
        var prize = new Window();
        stage.Act(() => _ = stage.Screen.Open(prize));
        stage.Change((ref EnemyState enemy) => (enemy.IsBoss, enemy.Hp) = (true, 1e9));
        stage.Send(new InGameEnemyRunner.SpawnedMessage(IsBoss: true, IsMiniBoss: false));
        stage.Play(1);
        Assert.Single(stage.Screen.Windows);
        stage.Act(() => _ = prize.Close());
        stage.PlayUntil(() => stage.Screen.Shows("Thirty seconds"));
    }

    static void Practise(RunStage stage)
    {
        for (var enemies = 0; enemies < 22; enemies++)
        {
            stage.Change((ref RoomInfoState room) =>
                (room.IsSwitchEnemy, room.NowEnemyCount) = (true, room.MaxEnemyCount + 1));
            stage.Send(new InGameEnemyRunner.DiedMessage());
        }
    }

    static uint TaskOf(RunStage stage) => stage.Look<TutorialRunner.TaskState>().Data?.Id ?? 0;

    static RunStage Start(int task, string run, Line? line = null)
    {
        var stage = new RunStage(line: line, isNewcomer: true);
        stage.Write(db => Dapper.SqlMapper.Execute(db, $"UPDATE user SET current_tutorial_id = {task}"));
        stage.Save(run);
        return stage.Start();
    }
}
