using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

public sealed class SpeechTests : IDisposable
{
    readonly FightStudio studio = new(scale: 0.1f);

    public void Dispose() => studio.Dispose();

    SpeechStrip Strip => studio.Layout.Speech;

    /// <summary>Only what can be seen.</summary>
    string Said => string.Join(" | ", studio.Screen.Texts().Where(text => Strip.All().OfType<Label>().Any(
        label => label.Text == text)));

    [Fact]
    public void One_speaks_at_a_time_and_finishes()
    {
        var task = new SpeechLine("menu_reward");
        task.Show("Ten more taps.");
        Strip.Rest(task);
        Strip.Say(new("portal_town", "The way home is open."));
        studio.Play(0.5f);
        Strip.Say(new("tab_party", "We all dodged it!") { Turn = Saying.Rank.Remark });
        Strip.Say(new("mimic", "It had been saving up."));
        Strip.Say(new("gold", "For ten good taps.") { Patience = 1 });
        Strip.Say(new("finger", "Tap it!") { Turn = Saying.Rank.Urgent });
        Strip.Say(new("finger", "Tap the other!") { Turn = Saying.Rank.Urgent, IsOver = () => true });

        var order = new List<string>();
        for (var second = 0; second < 14; second++, studio.Play(1))
            if (order.LastOrDefault() != Said)
                order.Add(Said);
        Assert.Equal(["The way home is open.", "Tap it!", "It had been saving up.", "Ten more taps."], order);
    }

    /// <summary>The boss has won because time was up, and a great one heals some of his wounds.</summary>
    [Theory]
    [InlineData(true, 0.19f, "Time is up! The boss rests, from 19% back to 35%.")]
    [InlineData(true, 0.82f, "Time is up! The boss rests, from 82% back to 86%.")]
    [InlineData(false, 0.19f, "Only 19% left! Tap on, use a skill, press “Boss”.")]
    public void After_a_lost_fight_the_player_hears_what_awaits_him(bool getsTired, float left, string expected)
    {
        studio.Enemy.Enter(new(24, IsBoss: true, IsMiniBoss: false) { GetsTired = getsTired });
        studio.Enemy.Show(new("", left, 100, IsBoss: true, HasTeleporter: false, SecondsLeft: 0));
        studio.Enemy.Remove();
        studio.Play(1);
        Assert.Contains(expected, Said);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_sore_finger_hears_that_it_may_stay(bool hasStayed)
    {
        studio.Play(0.1f);
        if (hasStayed)
            Press(seconds: 1);
        for (var press = 0; press < FightTaps.SoreFinger; press++)
            Press(seconds: 0.05f);
        studio.Play(0.5f);
        Assert.Equal(!hasStayed, Said.Contains("Hold the button down"));

        void Press(float seconds)
        {
            studio.Screen.Point(new(90, 60), isNowDown: true);
            studio.Play(seconds);
            studio.Screen.Point(new(90, 60), isNowDown: false);
            studio.Play(0.05f);
        }
    }

    [Fact]
    public void A_friend_who_is_let_in_speaks_at_once_and_nothing_is_lost()
    {
        Strip.Say(new("portal_town", "The way home is open."));
        Strip.Say(new("mimic", "It had been saving up."));
        studio.Play(0.5f);
        foreach (var name in (string[])["Selanei", "Vishiq"])
            Strip.Say(new("tab_party", $"{name} is here.") { Turn = Saying.Rank.Answer });

        var order = new List<string>();
        for (var second = 0; second < 20; second++)
        {
            studio.Play(1);
            if (order.LastOrDefault() != Said)
                order.Add(Said);
        }
        Assert.Equal(
            ["Selanei is here.", "Vishiq is here.", "The way home is open.", "It had been saving up.", ""], order);
    }

    [Theory]
    [InlineData(Saying.Rank.Answer, "Quitil stays.")]
    [InlineData(Saying.Rank.Find, "It had been saving up.")]
    public void Whoever_greets_waits_until_the_player_knows_what_his_press_has_done(Saying.Rank turn, string words)
    {
        using var face = SKImage.FromBitmap(new SKBitmap(8, 8));
        foreach (var name in (string[])["Selanei", "Vishiq"])
            Strip.Say(new("", "The soup smells good.", name) { Face = face, Turn = Saying.Rank.Answer });
        studio.Play(0.5f);
        Strip.Say(new("", words) { Turn = turn });
        studio.Play(0.5f);
        Assert.Equal(words, Said);
        studio.Play(8);
        Assert.Contains("The soup smells good.", Said);
    }

    /// <summary>A chest waits for longer than friends whom a blow has dazed.</summary>
    [Fact]
    public void What_stays_lets_pass_what_soon_is_too_late()
    {
        Strip.Say(new("finger", "A mimic!") { Turn = Saying.Rank.Answer, IsLasting = true });
        studio.Play(0.5f);
        Strip.Say(new("monster", "Tap your friends awake!") { Turn = Saying.Rank.Answer });
        var order = new List<string>();
        for (var second = 0; second < 12; second++, studio.Play(1))
            if (order.LastOrDefault() != Said)
                order.Add(Said);
        Assert.Equal(["A mimic!", "Tap your friends awake!", "A mimic!"], order);
    }

    [Fact]
    public void What_helps_against_a_boss_is_said_before_what_a_chest_has_held()
    {
        studio.Mimics.Tell(new("Chest", "It had been saving up.", "Gold", "", IsGold: false));
        studio.Play(1);
        new FirstSightRunner(studio.Layout).ExplainBlow();
        studio.Play(0.5f);
        Assert.Contains("Tap whoever is down", Said);
        studio.Play(9);
        Assert.Contains("It had been saving up.", Said);
    }

    [Fact]
    public void What_was_interrupted_is_not_said_again_when_it_has_grown_old()
    {
        Strip.Say(new("boss_great", "is relieved. The crows are booing.") { Patience = 3 });
        studio.Play(0.5f);
        Strip.Say(new("tab_party", "Quitil is here.") { Turn = Saying.Rank.Answer });
        studio.Play(5);
        Assert.Equal("", Said);
    }

    /// <param name="seconds">So long a window lies over the words.</param>
    [Theory]
    [InlineData(3, "Quitil fights now.")]
    [InlineData(40, "")]
    public void News_that_nobody_could_read_grow_old(float seconds, string said)
    {
        studio.Play(0.1f);
        var window = new Window("Well earned") { Body = [new Button("OK")] };
        _ = studio.Screen.Open(window);
        studio.Screen.Tell("Quitil fights now.", "tab_party");
        studio.Play(seconds);
        _ = studio.Screen.Close(window);
        studio.Play(0.5f);
        Assert.Equal(said, Said);
    }

    [Fact]
    public void What_a_chest_has_held_is_told_however_long_the_player_reads_elsewhere()
    {
        studio.Play(0.1f);
        var letter = new Window("A letter");
        _ = studio.Screen.Open(letter);
        studio.Mimics.Tell(new("Swallowed Star", "A house point.", "House points", "+1", IsGold: false));
        studio.Play(90);
        _ = studio.Screen.Close(letter);
        studio.Play(0.5f);
        Assert.Contains("A house point.", Said);
    }

    [Fact]
    public void What_a_boss_does_is_said_before_any_news()
    {
        var purse = new PlayerDataUI(studio.Layout);
        studio.Play(0.1f);
        studio.Screen.Tell("Quitil fights now.", "tab_party");
        studio.Play(0.5f);
        purse.Say("Folimar struck everybody.", isBad: true);
        studio.Play(0.5f);
        Assert.Equal("Folimar struck everybody.", Said);
    }

    /// <summary>He strikes at once, and the news are long.</summary>
    [Theory]
    [InlineData(false, "From the old master’s jar")]
    [InlineData(true, "Tap your friends awake!")]
    public void What_helps_against_a_great_boss_waits_for_no_news(bool isGreat, string said)
    {
        Strip.HasGreatBoss = isGreat;
        Strip.Say(new("gold", "From the old master’s jar") { IsImportant = true });
        studio.Play(0.5f);
        Strip.Say(new("boss", "Tap your friends awake!") { Turn = Saying.Rank.Urgent });
        studio.Play(0.5f);
        Assert.Equal(said, Said);
    }

    [Theory]
    [InlineData(Saying.Rank.Remark, "")]
    [InlineData(Saying.Rank.Urgent, "Still afraid of the dark.")]
    public void While_a_boss_calls_out_his_blow_only_urgent_words_stand_beside_it(Saying.Rank turn, string said)
    {
        Strip.Say(new("eye", "Still afraid of the dark.") { Turn = turn });
        studio.Play(0.5f);
        Strip.Hush(3);
        studio.Play(1);
        Assert.Equal(said, Said);
    }

    [Fact]
    public void News_that_a_boss_has_silenced_keep_nobody_waiting()
    {
        Strip.Say(new("portal_town", "The way home is open."));
        studio.Play(0.5f);
        Strip.Hush(3);
        studio.Play(0.5f);
        Strip.Say(new("monster", "Tap your friends awake!") { Turn = Saying.Rank.Urgent });
        studio.Play(0.5f);
        Assert.Equal("Tap your friends awake!", Said);
    }

    [Theory]
    [InlineData(Saying.Rank.Remark, "Oatric is relieved.")]
    [InlineData(Saying.Rank.News, "The way home is open.")]
    [InlineData(Saying.Rank.Answer, "The way home is open.")]
    public void A_story_stays_until_somebody_has_more_to_say(Saying.Rank turn, string said)
    {
        Strip.Say(new("boss_great", "is relieved.", "Oatric") { IsImportant = true });
        studio.Play(10);
        Strip.Say(new("portal_town", "The way home is open.") { Turn = turn });
        studio.Play(0.5f);
        Assert.Equal(said, Said.Replace(" | ", " "));
        studio.Play(8);
        Assert.Equal("", Said);
    }

    [Fact]
    public void The_old_masters_trail_is_read_to_its_end_and_told_once()
    {
        var find = Localizer.GetString("INGAME_StageInfoUI_TRAIL").Split('\n')[1];
        Strip.Say(TrailRunner.FindOn(3)!);
        studio.Play(4);
        Strip.Say(new("tab_party", "Vishiq is here.") { Turn = Saying.Rank.Answer });
        studio.Play(1);
        Assert.Equal("Vishiq is here.", Said);
        studio.Play(11);
        Assert.Contains(find, Said);
        studio.Play(8);
        Assert.Equal("", Said);
        Assert.Null(TrailRunner.FindOn(3));
    }

    [Fact]
    public void Whoever_was_away_when_his_party_found_the_trail_hears_of_it()
    {
        using var run = new RunStage();
        run.Save("current_floor = 2, deepest_reach_floor = 2");
        (run.Screen.HasMotion, run.Screen.Content) = (true, run.Get<InGameLayout>());
        run.Start();
        run.PlayUntil(
            () => run.Screen.Shows(Localizer.GetString("INGAME_StageInfoUI_TRAIL").Split('\n')[0]), seconds: 90);
    }

    [Fact]
    public void Tasks_take_turns()
    {
        foreach (var words in (string[])["Ten more taps.", "No gold here."])
        {
            var task = new SpeechLine("menu_reward");
            task.Show(words);
            Strip.Rest(task);
        }
        var read = new HashSet<string>();
        for (var second = 0; second < 17; second++, studio.Play(1))
            read.Add(Said);
        read.Remove(""); // before the first picture
        Assert.Equal(["No gold here.", "Ten more taps."], read.Order());
    }

    [Fact]
    public void A_proposal_has_its_moment_and_gives_way_to_what_nobody_should_miss()
    {
        var guide = new BeginnerMissionGuideUI();
        Strip.Propose(guide);
        void Hint(string words) => guide.Show(new(words, HasHint: false));
        string After(float seconds)
        {
            studio.Play(seconds);
            return Said.Split(" | ")[^1];
        }

        Strip.ShowAim("Floor 2 is near.", default);
        Hint("Open a chest.");
        Assert.Equal("Open a chest.", After(2));
        Strip.ShowAim("Call them back.", new(AdviceKind.CallFriends, Gain: 2));
        Assert.Equal("Call them back.", After(1));
        Strip.ShowAim("Floor 2 is near.", default);
        Assert.Equal("Open a chest.", After(1));
        Strip.HasBoss = true;
        Assert.Equal("Floor 2 is near.", After(1));
        Strip.HasBoss = false;
        Assert.Equal("Open a chest.", After(4));
        Strip.HasBoss = true;
        After(1);
        Strip.HasBoss = false;
        Assert.Equal("Floor 2 is near.", After(5)); // it has been read in parts
        Hint("Open a chest.");
        Assert.Equal("Floor 2 is near.", After(1));
        Hint("Look into the shop.");
        Assert.Equal("Look into the shop.", After(1));
    }

    [Fact]
    public void What_lies_ahead_can_be_read_before_it_changes()
    {
        Strip.ShowAim("A little more gold.", default);
        studio.Play(1);
        Strip.ShowAim("Floor 2 is near.", default);
        studio.Play(1);
        Assert.Equal("A little more gold.", Said);
        studio.Play(3);
        Assert.Equal("Floor 2 is near.", Said);
    }

    [Theory]
    [InlineData(AdviceKind.GoHome, false)]
    [InlineData(AdviceKind.RaiseLevels, true)]
    public void While_a_great_boss_can_win_only_what_helps_against_him_is_advised(AdviceKind kind, bool isSeen)
    {
        Strip.ShowAim("It pays now.", new(kind, Gain: 2));
        Strip.HasGreatBoss = true;
        studio.Play(1);
        Assert.Equal(isSeen ? "It pays now." : "", Said);
        Strip.HasGreatBoss = false;
        studio.Play(1);
        Assert.Equal("It pays now.", Said);
    }

    [Fact]
    public void A_finger_on_the_aim_means_what_was_read_there()
    {
        var meant = new List<AdviceKind>();
        Strip.OnAim.Listen(due => meant.Add(due.Kind));
        void Aim(AdviceKind kind) => Strip.ShowAim($"{kind}, quickly.", new(kind, Gain: 2));

        Aim(AdviceKind.CallFriends);
        studio.Play(0.3f);
        Assert.Equal("Fight", studio.Screen.PressableAt(new(720, 140))!.Name);
        studio.Play(2);
        var aim = Strip.All().Single(node => node.Name == "Aim");
        var arrow = aim.ToCanvas(new(aim.Size.Width - 40, aim.Size.Height / 2));
        void Tap(Action meanwhile)
        {
            studio.Screen.Point(new(arrow.X * 0.1f, arrow.Y * 0.1f), isNowDown: true);
            meanwhile();
            studio.Play(0.1f);
            studio.Screen.Point(new(arrow.X * 0.1f, arrow.Y * 0.1f), isNowDown: false);
            studio.Play(0.4f);
        }

        Tap(() => Aim(AdviceKind.GoHome));
        Tap(() => { }); // nobody reads so fast
        studio.Play(2);
        Tap(() => { });
        Strip.Say(new("mimic", "It had been saving up."));
        studio.Play(0.3f);
        Strip.Say(new("shield", "All are well.") { Turn = Saying.Rank.Answer });
        studio.Play(0.5f);
        Tap(() => { });
        studio.Play(9);
        Tap(() => { });
        Strip.Say(new("boss_great", "is relieved.", "Oatric"));
        studio.Play(0.5f);
        Aim(AdviceKind.OpenChests); // behind the story nobody can read it
        studio.Play(2.5f);
        Tap(() => { }); // a story asks for nothing else
        studio.Play(9);
        Aim(AdviceKind.TrainFriend);
        studio.Play(1);
        Strip.Say(new("mimic", "It had been saving up."));
        studio.Play(1);
        Tap(() => { }); // by now he has read what came last
        studio.Play(9);
        Strip.Hush(4); // the enemy calls out what it will do
        studio.Play(3);
        Tap(() => { });
        studio.Play(9);
        Strip.ShowAim("Floor 2 is near.", default); // that leads nowhere
        studio.Play(9);
        Aim(AdviceKind.RaiseLevels);
        studio.Play(0.5f);
        Tap(() => { });
        Assert.Equal(
            [
                AdviceKind.CallFriends, AdviceKind.CallFriends, .. Enumerable.Repeat(AdviceKind.GoHome, 4),
                AdviceKind.TrainFriend, AdviceKind.TrainFriend, AdviceKind.RaiseLevels,
            ],
            meant);
    }

    [Fact]
    public void News_leave_the_purse_in_sight_while_somebody_fights()
    {
        bool IsInStrip(string words)
        {
            studio.Screen.Tell(words, "shield");
            studio.Play(0.5f);
            Assert.True(studio.Screen.Shows(words));
            return Said == words;
        }

        studio.Play(0.1f);
        Assert.True(IsInStrip("Your account is ready."));
        studio.Screen.Content = new Overlay();
        Assert.False(IsInStrip("All are well."));
    }

    [Fact]
    public void Whoever_leaves_while_many_want_to_speak_leaves_in_peace()
    {
        for (var count = 0; count < 3; count++)
            Strip.Say(new("mimic", "It had been saving up."));
        studio.Play(0.5f);
        studio.Screen.Content = new Overlay();
        studio.Play(0.5f);
        Assert.Equal("", Said);
    }

    [Theory]
    [InlineData(1, "check")]
    [InlineData(0, TutorialUI.Sign)] // a window has opened, or he has other plans
    public void Only_who_has_learned_something_is_praised(uint lessons, string sign)
    {
        var view = new TutorialUI(studio.Layout);
        view.Show(new("Try it on something big.", CurrentCount: 0, TargetCount: 0));
        view.LastDone += lessons;
        view.Show(default);
        Assert.Equal(sign, Strip.All().OfType<SpeechLine>().Single(line => line.Name == "Task").Icon);
    }

    [Fact]
    public void The_next_lesson_outlasts_the_praise_for_the_last()
    {
        var lessons = new TutorialUI(studio.Layout);
        lessons.Show(new("Ten more taps.", CurrentCount: 10, TargetCount: 10));
        lessons.LastDone = 5;
        foreach (var count in (int[])[10, 0]) // the count goes after the words
            lessons.Show(default(TutorialPopupRunner.TutorialWindowUIState) with { CurrentCount = count });
        lessons.Show(new("Open a second slot.", CurrentCount: 0, TargetCount: 0));
        studio.Play(3);
        Assert.Equal("Open a second slot.", Said);
    }

    [Fact]
    public void A_monster_is_introduced_once_and_never_over_a_task()
    {
        var runner = new FirstSightRunner(studio.Layout);
        var monster = MasterData.Monster.GetAll()[0];
        var task = new SpeechLine("menu_reward");
        task.Show("Ten more taps.");
        Strip.Rest(task);
        string Meet()
        {
            studio.Play(12);
            runner.Introduce(monster);
            studio.Play(0.5f);
            return Said;
        }

        Assert.Equal("Ten more taps.", Meet());
        task.IsVisible = false;
        Assert.Contains(FirstSightRunner.WordsOf(monster), Meet());
        Assert.Equal("", Meet());
    }

    [Fact]
    public void What_helps_against_a_blow_is_said_at_the_first_one()
    {
        var runner = new FirstSightRunner(studio.Layout);
        string Call()
        {
            studio.Play(8);
            runner.ExplainBlow();
            studio.Play(0.5f);
            return Said;
        }

        Assert.Contains("Tap whoever is down", Call());
        Assert.Equal("", Call());
    }

    /// <summary>A strong party skips rooms at every other boss, and others have something to say, too.</summary>
    [Fact]
    public void Only_the_first_of_many_short_cuts_is_told_over_other_words()
    {
        var purse = new PlayerDataUI(studio.Layout);
        foreach (var (rooms, isTold) in new[] { (5, true), (4, false) })
        {
            Strip.Say(new("mimic", "It had been saving up."));
            purse.ShowSkip(rooms, isShortCut: true);
            studio.Play(5);
            Assert.Equal(isTold, Said.Contains($"{rooms} rooms further"));
        }
    }

    [Fact]
    public void Every_tap_beside_the_help_reaches_the_fight()
    {
        var guide = new BeginnerMissionGuideUI();
        guide.OnHintClick.Listen(_ => { });
        Strip.Propose(guide);
        guide.Show(new("Take a present from the box", HasHint: true));
        studio.Play(1);
        string Pressed(float x) => studio.Screen.PressableAt(new(x, 140))!.Name;
        var help = studio.Screen.Find("How")!;
        Assert.Equal("How", Pressed(help.ToCanvas(new(30, 30)).X));
        Assert.Equal("Fight", Pressed(help.ToCanvas(new(-60, 30)).X));
        guide.Show(new("Open a chest, whichever you like", HasHint: true));
        studio.Play(0.1f);
        Assert.Equal("Fight", Pressed(help.ToCanvas(new(30, 30)).X)); // it would help with something else
        Strip.Say(new("mimic", "It had been saving up."));
        studio.Play(0.5f);
        Assert.Equal("Fight", Pressed(720));
    }

    [Fact]
    public void What_helps_for_a_while_says_where_it_comes_from()
    {
        new PlayerDataUI(studio.Layout).ShowBuff("gold_up", 300, GameTimer.Now);
        studio.Play(1);
        studio.Screen.Tap(studio.Screen.Texts().Single(text => text.StartsWith("4:")));
        Assert.True(studio.Screen.Shows(Localizer.GetString("BUFF_gold_up")));
    }

    /// <summary>The name stands beside the rank and after it, on a card with a way to skip rooms.</summary>
    [Theory, InlineData(Locale.English), InlineData(Locale.Japanese)]
    public void No_boss_loses_a_part_of_his_name_or_rank(Locale language)
    {
        Localizer.SetLocale(language);
        var info = studio.Layout.Hud.Children.OfType<EnemyInfoUI>().Single();
        var rank = Localizer.GetString("INGAME_EnemyInfoCanvas_DREADNEMESIS");
        foreach (var name in MasterData.Monster.GetAll().Select(monster => Localizer.GetString(monster.Name)))
        {
            info.Announce(rank, seconds: 0.1f);
            foreach (var seconds in new[] { 0.04f, 0.2f })
            {
                info.Show(new(name, 1, 1, IsBoss: true, HasTeleporter: true, 30) { IsGreat = true });
                studio.Play(seconds);
                Assert.DoesNotContain(info.All().OfType<Label>(), label => label is { IsVisible: true, IsCut: true });
            }
        }
    }

    /// <summary>Above the fight there is one line for each sentence, also while two buffs run.</summary>
    [Theory, InlineData(Locale.English), InlineData(Locale.Japanese)]
    public void No_sentence_is_cut(Locale language)
    {
        Localizer.SetLocale(language);
        var line = new SpeechLine("menu_reward");
        Strip.Rest(line);
        var purse = new PlayerDataUI(studio.Layout);
        void Check(string words, string name = "", string count = "")
        {
            line.Show(words, name, count);
            studio.Play(0.04f);
            var isCut = line.All().OfType<Label>().Any(label => label is { IsVisible: true, IsCut: true });
            Assert.False(isCut, words);
        }

        foreach (var chest in MasterData.MimicData.GetAll())
            foreach (var words in Localizer.GetString(chest.Text).Split('\n'))
                Check(
                    words, Localizer.GetStringFormat("INGAME_Mimic_CAUGHT", Localizer.GetString(chest.Name)),
                    chest.Reward_type switch
                    {
                        "gold" => $"+{Numbers.Short(2.68e17)}",
                        "skill_point" => "+1",
                        "user_dungeon_ap" => "+12",
                        _ => "",
                    });
        foreach (var guest in MasterData.CommonAdventurer.GetAll().Skip(1)) // the first is there from the start
            Check(Localizer.GetString($"COMMON_ADVENTURER_{guest.Id:00}_HELLO"), Localizer.GetString(guest.Name));
        foreach (var monster in MasterData.Monster.GetAll())
            Check(FirstSightRunner.WordsOf(monster), Localizer.GetString(monster.Name));
        foreach (var boss in MasterData.Monster.GetAll().Where(FirstSightRunner.HasTrick))
            Check(FirstSightRunner.AdviceOn(boss), Localizer.GetString(boss.Name));
        Check(Localizer.GetStringFormat(
            "INGAME_AdventurerSpeechBalloon_CONTENT",
            Localizer.GetStringFormat("INGAME_AdventurerSpeechBalloon_AWAY", "Rosalindabella", 2),
            Localizer.GetString("ADVENTURER_STATUS_005_NAME"), Localizer.GetStringFormat("UNIT_SHORT_m", 10),
            Localizer.GetString("MONSTER_054_NAME")));
        foreach (var monster in MasterData.Monster.GetAll())
        foreach (var id in new[] { monster.AttackPattern1Id, monster.AttackPattern2Id })
            if (MasterData.MonsterAttack.TryGetData(id, out var blow) && blow is { Target: 2, Status2Id: > 0 })
                Check(Localizer.GetStringFormat(
                    "INGAME_AdventurerSpeechBalloon_CONTENT",
                    Localizer.GetStringFormat("INGAME_AdventurerSpeechBalloon_MOREAWAY", 5, 2),
                    Localizer.ListOf(new[] { blow.Status1Id, blow.Status2Id }.Select(status =>
                        Localizer.GetString(MasterData.AdventurerStatuses.GetData(status).Name))),
                    Localizer.GetStringFormat("UNIT_SHORT_m", 10), Localizer.GetString(monster.Name)));
        Check(Localizer.GetString("INGAME_AdventurerSpeechBalloon_HELP"));
        Check(Localizer.GetStringFormat(
            "PARTY_LAMP_JOINED", "Rosalindabella", Localizer.GetString("COMMON_ADVENTURER_06_NAME")));
        foreach (var happening in EventLooks.Shown())
            Check(Localizer.GetStringFormat("EVENT_HINT_DONE", 8), Localizer.GetString(happening.Label));
        purse.ShowBuff("gold_up", 300, GameTimer.Now);
        purse.ShowBuff("damage_up", 300, GameTimer.Now);
        foreach (var lesson in MasterData.TutorialDatas.GetAll())
            Check(Localizer.GetString(lesson.Text), count: "120/250");
        foreach (var reminder in (string[])["MP", "ITEMBOX", "ADVENTURERSTATUS"])
            Check(
                Localizer.GetString($"INGAME_LocalPushNotification_{reminder}"),
                Localizer.GetString($"INGAME_LocalPushNotification_{reminder}TITLE"));
        var sale = new SalesLine.Look(
            "", 0, "Rosalind", [new(AssetType.GT, "1,234.56"), new(AssetType.UT, "1,234.56")]);
        Check(sale.InShort, Localizer.GetString("MARKET_SALES"));
        foreach (var advice in (Advice[])
            [new(AdviceKind.FightBoss, double.PositiveInfinity), new(AdviceKind.DiscoverRelic, 888, 12),
             new(AdviceKind.LearnSkill, 0, 150, Name: Localizer.GetString("ACTIVE_SKILL_005_NAME")),
             new(AdviceKind.LearnSkill, 0, Name: Localizer.GetString("ACTIVE_SKILL_001_NAME"))])
            Check(AdviceWords.LineOf(new([advice], IsDue: true, Aim: null, BossNeeds: 0), isHelped: true));
        foreach (var aim in (Aim[])[new(12, 33, 540, 0), new(12, 1, 540, 10)])
            Check(AdviceWords.LineOf(new([], IsDue: false, aim, BossNeeds: 0), isHelped: true));
    }
}
