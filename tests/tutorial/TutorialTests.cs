using OSTREL.InGame;

namespace Tests;

/// <summary>The first evening of somebody who does what he is asked.</summary>
public sealed class TutorialTests : IDisposable
{
    const double PriceOfLevel = 10;

    readonly RunStage stage = new(isNewcomer: true);

    public void Dispose() => stage.Dispose();

    uint Task => stage.Look<TutorialRunner.TaskState>().Data?.Id ?? 0;
    double Gold => (double)stage.Look<PlayerState>().Coin.Value;

    [Fact]
    public void A_newcomer_is_led_from_the_first_blow_to_the_first_skill()
    {
        Start();
        Assert.True(stage.Get<InGameLayout>().IsPanelLow, "The first fight fills the screen.");
        Strike(until: 4);
        stage.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        Await(5);
        Strike(until: 6);
        Assert.True(Gold >= 50, "He was promised the next adventurer.");

        stage.PlayUntil(() => stage.Screen.Shows("Thirty seconds"));
        ReadAboutBosses();
        Tap("Party");
        Tap("Buy 2");
        Await(10); // nobody has to change places, the present box opens by itself, and he has read about bosses
        Assert.True(Gold >= 250, "He was promised help with somebody else.");
        Assert.True(Gold < 500, "Two friends at once, and neither is met.");
        stage.Change((ref PlayerState player) => player.Coin = new(600));
        // The panel stays low while there is a chest to catch. A tab brings it back at once.
        Tap("Master");
        Tap("Party");
        Tap("Buy 3");
        Await(11);

        var before = Gold;
        stage.Change((ref PlayerState player) => player.Level = 9);
        stage.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        Await(12);
        Assert.True(Gold >= before + 50 - PriceOfLevel, "He was promised the skill.");
        Tap("Master");
        Tap("Buy Fatal Assault");
        Await(13);
        Tap("Fatal Assault");
        Await(14);
        Assert.Equal(14, stage.Saved<int>("current_tutorial_id", "user"));
        Assert.True(stage.Screen.Shows("From floor 2, room 1")); // the way home is far below
    }

    [Fact]
    public void Nobody_is_asked_for_what_he_has_already_done()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 4"));
        stage.Save("player_level = '9'");
        Start();
        Await(5);
    }

    /// <summary>With a red mark alone the present was left for eight minutes.</summary>
    [Fact]
    public void A_present_is_pointed_at_in_the_first_quiet_minutes()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 11"));
        Start();
        stage.PlayUntil(
            () =>
            {
                stage.Change((ref RoomInfoState room) => room.NowEnemyCount = 1); // no boss comes
                return stage.Get<InGameLayout>().All().OfType<PointingFinger>().Any(finger => finger.Target == "Menu");
            },
            seconds: 100);
    }

    [Fact]
    public void Nobody_hears_of_presents_that_he_has_taken()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 8"));
        stage.Screen.HasMotion = true; // words take time
        Start();
        const string words = "A present waits in the menu, top right.";
        stage.PlayUntil(() => stage.Screen.Shows(words));
        stage.Act(() => stage.Get<SideCommonUI>().SetInBoxReadMark(0));
        stage.Play(0.5f);
        Assert.False(stage.Screen.Shows(words));
    }

    [Fact]
    public void No_lesson_calls_whoever_has_lowered_the_panel_for_a_boss()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 11"));
        Start();
        stage.Send(new InGameFooterRunner.OnSliderWindowScalingMessage(HalfSize: true));
        const string words = "Tap the arrow. That is where you grow stronger.";
        stage.PlayUntil(() => stage.Screen.Shows(words));
        stage.Change((ref EnemyState enemy) => enemy.IsBoss = true);
        stage.Step(2);
        Assert.False(stage.Screen.Shows(words));
    }

    /// <summary>The player sees his gold jump. Whoever else talks can go on later.</summary>
    [Fact]
    public void Gold_for_a_lesson_is_explained_when_it_comes()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 11"));
        stage.Save("player_level = '9', gold = '1000'");
        stage.Screen.HasMotion = true;
        Start();
        Await(11);
        stage.Act(() => stage.Get<InGameLayout>().Speech.Say(new("gold", "Once upon a time…") { IsLasting = true }));
        stage.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        stage.PlayUntil(() => stage.Screen.Shows("from the old master’s jar, for your tenth level"), seconds: 5);
    }

    [Fact]
    public void The_last_task_opens_everything_and_leaves_a_present()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 15"));
        var presents = stage.Saved<int>("count(*)", "user_present_box");
        Start();
        stage.PlayUntil(() => stage.Look<TutorialRunner.TutorialProgressState>().IsCompleted);
        Assert.Equal((1, presents + 2), (
            stage.Saved<int>("tutorial_end", "user"), stage.Saved<int>("count(*)", "user_present_box")));
    }

    /// <summary>
    /// The first steps lead through the first hour, and all others wait until he has been home and caught his breath.
    /// The first way home brings only one of them.
    /// </summary>
    [Fact]
    public void Events_come_one_after_the_other()
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET current_tutorial_id = 15"));
        Start();
        stage.PlayUntil(() => stage.Look<TutorialRunner.TutorialProgressState>().IsCompleted);
        Assert.False(stage.Screen.Shows(EventSideButtonUI.ButtonName));
        stage.PlayUntil(() => DebutRunner.Met == 1, seconds: 200);
        stage.Play(2);
        Assert.True(stage.Screen.Shows(EventSideButtonUI.ButtonName));
        Assert.Equal(EventName.BeginnerMission, EventLooks.KindOf(DebutRunner.Known(isBeginnerEnd: false).Single()));
        stage.Play(900);
        Assert.Equal(1, DebutRunner.Met);

        stage.Change((ref FloorInfoState floor) => (floor.DeepestPrestigeFloor, floor.PrestigeNum) = (2, 1));
        stage.Send(new InGamePrestigeRunner.ReturnStageTransitionMessage());
        var all = EventLooks.Shown().Count();
        var met = new List<int>();
        for (var look = 0; look < 32; look++)
        {
            if (look == 5)
                stage.Change((ref FloorInfoState floor) => floor.PrestigeNum = 3);
            stage.Play(120);
            met.Add(DebutRunner.Known(isBeginnerEnd: false).Count());
            Assert.Empty(stage.Screen.Windows); // a word and a badge tell of them
        }
        Assert.Equal((1, 2, all), (met[0], met[4], met[^1]));
        Assert.All(met.Zip(met.Skip(2)), pair => Assert.InRange(pair.Second - pair.First, 0, 1));
    }

    /// <summary>Whoever is through with the first steps, too, has the door when he is told of it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_door_to_an_event_comes_together_with_the_event(bool isBeginnerEnd)
    {
        const int Lane = 2;
        var lights = MasterData.Dungeon.GetData(Lane).EventId;
        var order = EventLooks.Shown().ToList().FindIndex(happening => happening.Id == lights);
        stage.Write(db => Dapper.SqlMapper.Execute(
            db, $"UPDATE user SET tutorial_end = 1, beginner_mission_end = {isBeginnerEnd}"));
        Start();
        foreach (var met in (int[])[order, order + 1])
        {
            Preferences.SetInt("EVENTS_MET", met);
            stage.Play(1.5f);
            var isKnown = DebutRunner.Known(isBeginnerEnd).Any(happening => happening.Id == lights);
            Assert.Equal(met > order, isKnown);
            Assert.Equal(isKnown, stage.Look<InGameDungeonSwitchRunner.TimerState>().Offer is not null);
        }
    }

    void Start()
    {
        stage.Start();
        stage.Screen.Content = stage.Get<InGameLayout>();
        stage.Play(1.5f);
    }

    void Await(uint task) => stage.PlayUntil(() => Task == task, seconds: 10);

    void Strike(uint until)
    {
        for (var blows = 0; Task != until; blows++)
        {
            Assert.True(blows < 300, $"He has struck {blows} times and is still at task {Task}.");
            stage.Send(new InGameTapRunner.TapMessage());
            stage.Play(0.2f);
        }
    }

    /// <summary>The first one waits as long as it takes.</summary>
    void ReadAboutBosses()
    {
        Assert.True(stage.Look<EnemyState>().IsBoss);
        var time = stage.Look<InGameEnemyRunner.TimerState>().Timer;
        stage.Play(40);
        Assert.Equal(time, stage.Look<InGameEnemyRunner.TimerState>().Timer);
        Tap("OK");
    }

    /// <summary>The panel may just have made way for somebody.</summary>
    void Tap(string what)
    {
        stage.PlayUntil(() => stage.Screen.FindFree(what) is not null, seconds: 15);
        stage.Act(() => stage.Screen.Tap(what));
        stage.Play(0.6f);
    }
}
