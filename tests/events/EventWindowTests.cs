using Dapper;
using OSTREL.Cache;
using OSTREL.InGame;
using OSTREL.Localization;
using static OSTREL.Database.Master.BeginnerMissionData;

namespace Tests;

/// <summary>The events' buttons and windows as a player uses them, with the real server behind them.</summary>
public sealed class EventWindowTests
{
    internal const string Progress =
        """
        INSERT INTO user_event_mission_group (user_id, event_mission_group_id, began_at, current_progress)
        VALUES (1, 2, '2026-12-23T19:00:00Z', 15), (1, 1, '2026-12-16T00:00:00Z', 272)
        """;

    [Fact]
    public void Each_reward_is_one_tap_away()
    {
        using var stage = new TownStage(write: db => db.Execute(Progress.Replace("15", "80")));
        Open(stage, "EVENT_003_NAME");
        Assert.True(stage.Run.Screen.Shows("80 / 150"));

        stage.Run.Screen.Tap("Defeat 5 bosses");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Open")); // the chest
        Assert.Equal(1, stage.Run.Saved<int>("count(*)", "user_item_box WHERE item_box_id = 1"));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Tap to go on"));
        stage.Run.Screen.Tap("Tap to go on");
        stage.Run.PlayUntil(() => !stage.Run.Screen.Shows("Tap to go on"));
        Assert.True(stage.Run.Screen.Shows("Collected"));

        stage.Run.Screen.Tap("Collect all");
        stage.Run.PlayUntil(() => stage.Run.Saved<int>("count(*)", "user_item_box WHERE item_box_id = 3") == 1);
        stage.Run.Play(0.3f);
        Assert.Equal(1, stage.Run.Saved<int>("count(*)", "user_item_box WHERE item_box_id = 1"));
    }

    /// <summary>The week ends on Monday.</summary>
    [Theory]
    [InlineData("2026-12-24", false, false)]
    [InlineData("2026-12-26", false, true)]
    [InlineData("2026-12-26", true, false)]
    public void No_newcomer_is_asked_for_a_whole_week_in_its_last_days(string day, bool isOldHand, bool isForLater)
    {
        using var stage = new TownStage();
        if (!isOldHand)
            Preferences.SetInt("EVENTS_MET", 2);
        stage.Run.Frames.Step((int)(DateTime.Parse($"{day}T12:00:00Z").ToUniversalTime() - GameTimer.Now).TotalSeconds);
        Open(stage, "EVENT_004_NAME");
        Assert.Equal(isForLater, stage.Run.Screen.Shows("Defeat 600 bosses (from next week on)"));
        Assert.Equal(!isForLater, stage.Run.Screen.Shows("Defeat 600 bosses"));
    }

    [Fact]
    public void The_guide_line_leads_from_one_first_step_to_the_next()
    {
        using var stage = new TownStage();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take a present from the box"));
        stage.Run.Send(new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
            CompletionEnum.OpenPresentBox));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Invite somebody through “Recruits”"));
        // He has no wish. By then the strip has better advice.
        stage.Run.PlayUntil(
            () => stage.Run.Get<BeginnerMissionGuideUI>().All().OfType<Label>().Any(
                label => label.Text == "Open a chest from your shelf"),
            seconds: 200);

        Open(stage, "EVENT_002_NAME");
        var ut = stage.Run.Look<UserState>().Ut;
        stage.Run.Screen.Tap("Take a present from the box");
        stage.Run.PlayUntil(() => stage.Run.Look<UserState>().Ut == ut + 4);
    }

    [Fact]
    public void What_is_done_before_the_list_comes_is_paid_with_one_press()
    {
        using var run = new RunStage();
        Preferences.SetInt("EVENTS_MET", 0); // he has just learned the last lesson
        run.Write(db => db.Execute("UPDATE user SET created_at = '2026-01-01T00:00:00Z'")); // notices are news to him
        run.Start();
        foreach (var done in (CompletionEnum[])[CompletionEnum.OpenPresentBox, CompletionEnum.OpenItemBox])
            run.Send(new InGameEventRunner.CompletedBeginnerMissionConditionMessage(done));
        run.PlayUntil(() => DebutRunner.Met == 1, seconds: 90);
        run.Play(1);
        Assert.Empty(run.Screen.Windows); // nobody has asked for it
        run.Send(new InGameEventRunner.EmitCreateWindowMessage(DebutRunner.Known(isBeginnerEnd: false).First().Id));
        run.PlayUntil(() => run.Screen.Shows("Collect all"));
        run.Play(3);
        run.Screen.Tap("Collect all");
        run.PlayUntil(() => run.Screen.Shows("Well earned") && run.Screen.Shows("UT ×9")); // 4 and 5
        // Notices of events that he has not met would lead nowhere.
        var notices = run.Look<InformationRunner.State>().Notices;
        Assert.InRange(run.Read(world => InformationRunner.Told(notices, world).Count()), 1, notices.Length - 1);
    }

    [Fact]
    public void Whoever_has_brought_back_enough_lights_hears_of_it_once()
    {
        using var run = new RunStage();
        run.Write(db => db.Execute(Progress.Replace("272", "23")));
        run.Start();
        run.PlayUntil(() => run.Look<InGameEventRunner.UserEventState>().IsLoaded);
        run.Write(db => db.Execute("UPDATE user_event_mission_group SET current_progress = 30"));
        List<string> told = [];
        run.Screen.Speaker = (_, _, words) => told.Add(words);
        foreach (var _ in (int[])[1, 2])
        {
            run.Send(new InGameEventRunner.GetUserEventGroupsMessage(true, IsDailyLogin: false));
            run.Play(2);
        }
        Assert.Single(told, "24 lights are back! Your thank-you waits at the flag.");
    }

    [Fact]
    public void Notices_open_once_by_themselves_and_can_be_read_again()
    {
        using var stage = Arrive();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("The lights are gone"));
        stage.Run.Screen.Tap("Close");
        stage.Run.Play(1);
        Assert.Empty(stage.Run.Screen.Windows);

        stage.StartGameAgain();
        stage.Run.Play(2);
        Assert.Empty(stage.Run.Screen.Windows);
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("News");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("The lights are gone"));
    }

    [Fact]
    public void No_notice_sends_anybody_where_he_is()
    {
        using var stage = Arrive(dungeon: 2);
        stage.Run.PlayUntil(() => stage.Run.Look<InformationRunner.State>().Notices.Length > 0);
        stage.Run.Play(0.5f);
        Assert.DoesNotContain(stage.Run.Look<ReadingRunner.State>().Waiting, page => page.Key == "Notice 6");
    }

    [Fact]
    public void A_ranking_leads_to_one_s_own_neighbours_and_survives_a_lost_answer()
    {
        var line = new Line();
        using var stage = new TownStage(line: line, dungeon: 2);
        Open(stage, "EVENT_005_NAME");
        stage.Run.PlayUntil(SeesHimself);
        Assert.Contains(stage.Run.Screen.Texts(), text => text.StartsWith("Next to overtake: "));
        line.Answer("event_ranking_results", 400);
        stage.Run.Screen.Tap("Last page");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"));
        line.Mend();
        Assert.True(SeesHimself());
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(0.5f);

        stage.Run.Screen.Tap("Last page");
        stage.Run.PlayUntil(() => !SeesHimself());
        stage.Run.Screen.Tap("Mine");
        stage.Run.PlayUntil(SeesHimself);

        // In the list, and above it.
        bool SeesHimself() =>
            stage.Run.Screen.Texts().Count(text => text.StartsWith("Guild ") && text.Length == 10) == 2;
    }

    /// <summary>Whatever waits where, nobody shall press what has just changed.</summary>
    [Fact]
    public void The_button_leads_to_the_same_list_whatever_is_new()
    {
        using var studio = new FightStudio(scale: 0.1f);
        var buttons = new EventSideButtonUI();
        _ = new DungeonEvents(studio.Layout, buttons, new());
        foreach (var news in (int[][])[[0, 0, 0], [0, -1, 2]])
        {
            buttons.Show([.. news.Select((count, place) =>
                new EventSideButtonUI.Look((uint)place + 1, "menu_news", $"Event {place + 1}", "", count))]);
            studio.Play(0.1f);
            studio.Screen.Tap("Events");
            studio.Play(0.5f);
            Assert.Equal(
                ["Event 1", "Event 2", "Event 3"], studio.Screen.Texts().Where(text => text.StartsWith("Event ")));
            studio.Screen.Tap("Close");
            studio.Play(0.5f);
        }
    }

    [Fact]
    public void The_button_stays_where_it_is_while_a_great_boss_is_there()
    {
        using var stage = Arrive();
        stage.Run.Change((ref EnemyState enemy) => (enemy.IsBoss, enemy.IsMiniBoss) = (true, false));
        Open(stage, "EVENT_003_NAME");
    }

    [Fact]
    public void Whoever_closes_an_event_sees_the_others_again()
    {
        using var stage = Arrive();
        Open(stage, "EVENT_003_NAME");
        stage.Run.Screen.Tap("Close");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(Localizer.GetString("EVENTS_TITLE")));
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("Close");
        stage.Run.Play(1);
        Assert.Empty(stage.Run.Screen.Windows);
    }

    [Theory]
    [InlineData("Take a present from the box", "INGAME_InboxListUI_TITLE", false)]
    [InlineData("Look at the house plan", "INGAME_SkillBoardUI_TITLE", true)]
    [InlineData("Finish all of these", null, false)]
    public void An_open_job_leads_to_where_it_is_done_and_back_to_its_reward(string job, string? place, bool isDone)
    {
        using var stage = Arrive();
        Open(stage, "EVENT_002_NAME");
        var go = GoTo(stage, job);
        if (place is null)
        {
            Assert.NotEqual(true, go?.IsVisible);
            return;
        }
        stage.Run.Act(() => go!.OnClick!());
        stage.Run.PlayUntil(() =>
            stage.Run.Screen.Windows is [var window] && window.TitleText == Localizer.GetString(place));
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Close");
        stage.Run.Play(3);
        Assert.Equal(isDone ? ["First steps"] : [], stage.Run.Screen.Windows.Select(window => window.TitleText));
    }

    [Fact]
    public void A_job_done_in_the_fight_brings_no_list_after_a_later_window()
    {
        using var stage = Arrive();
        Open(stage, "EVENT_002_NAME");
        stage.Run.Act(() => GoTo(stage, "Raise yourself several levels at once")!.OnClick!());
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count == 0);
        stage.Run.Send(new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
            CompletionEnum.TogglePurchaseButtonForGm));
        stage.Run.Play(1);
        stage.Run.Send(new InGameInboxRunner.ActiveInboxListMessage());
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count == 1);
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Close");
        stage.Run.Play(3);
        Assert.Empty(stage.Run.Screen.Windows);
    }

    [Fact]
    public void Whoever_has_read_how_a_job_is_done_is_led_there_and_back()
    {
        using var stage = Arrive();
        Open(stage, "EVENT_002_NAME");
        stage.Run.Send(new InGameEventRunner.OpenBeginnerMissionHintMessage(
            MasterData.BeginnerMissionDatas.GetAll().First(
                job => job.GetCompletionEnum == CompletionEnum.TransitionToSkillBoard).Id));
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count == 2);
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Let’s go");
        PlayUntilOnly(Localizer.GetString("INGAME_SkillBoardUI_TITLE"));
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Close");
        PlayUntilOnly("First steps");

        void PlayUntilOnly(string title) => stage.Run.PlayUntil(
            () => stage.Run.Screen.Windows is [var window] && window.TitleText == title);
    }

    [Fact]
    public void A_job_chosen_in_town_is_led_to_in_the_dungeon()
    {
        var hall = new HallStage().Start();
        hall.Play(1);
        hall.Screen.Tap("Events");
        hall.Screen.Tap("First steps");
        hall.PlayUntil(() => hall.Screen.Windows.Count > 0);
        hall.Play(0.5f);
        var go = hall.Screen.Windows[^1].All().OfType<EventMissionCellUI>()
            .Single(row => row.All().OfType<Label>().First().Text == "Look at the house plan")
            .All().Single(node => node.Name == "Go");
        hall.Act(() => go.OnClick!());
        hall.PlayUntil(() => hall.Next == "InGame");
        var job = CacheManager.Get<object>(CacheKey.Job)!;

        using var run = new RunStage(killed: hall);
        CacheManager.Set(CacheKey.Job, job);
        run.Start();
        run.PlayUntil(() => run.Screen.Windows.Any(
            window => window.TitleText == Localizer.GetString("INGAME_SkillBoardUI_TITLE")));
    }

    [Fact]
    public void What_waits_to_be_taken_stands_first_and_what_cannot_be_done_yet_last()
    {
        using var stage = Arrive();
        Preferences.SetInt("EVENTS_MET", 1);
        stage.Run.Send(new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
            CompletionEnum.TogglePurchaseButtonForGm));
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Events"); // he knows only one
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count > 0);
        string[] rows =
        [
            .. stage.Run.Screen.Windows[^1].All().OfType<EventMissionCellUI>()
                .Select(row => row.All().OfType<Label>().First().Text),
        ];
        Assert.Equal("Raise yourself several levels at once", rows[0]);
        Assert.Equal("See what your UT can buy (with 4 lamps)", rows[^1]);
    }

    static Node? GoTo(TownStage stage, string job) => stage.Run.Screen.Windows[^1].All().OfType<EventMissionCellUI>()
        .Where(row => row.All().OfType<Label>().Any(label => label.Text == job))
        .Select(row => row.All().Single(node => node.Name == "Go")).FirstOrDefault();

    /// <summary>Somebody who has learned all, and read nothing.</summary>
    internal static TownStage Arrive(int dungeon = 1)
    {
        var run = new RunStage(isNewcomer: true);
        run.Save("gold = '0'", dungeon);
        run.Write(db => db.Execute("UPDATE user SET tutorial_end = 1"));
        return new(run.Start());
    }

    internal static void Open(TownStage stage, string label)
    {
        var name = Localizer.GetString(label);
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("Events");
        stage.Run.Screen.Tap(name);
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count > 0);
        stage.Run.Play(0.5f);
    }
}
