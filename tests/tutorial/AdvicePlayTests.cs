using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The light bulb in a real run.</summary>
public sealed class AdvicePlayTests : IDisposable
{
    readonly RunStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void The_bulb_calls_once_and_leads_to_the_button()
    {
        stage.Save("gold = '5000'");
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        CoverSentence();
        stage.PlayUntil(() => Badge != 0 && stage.Screen.FindFree("Advice") is not null);

        stage.Screen.Tap("Advice");
        stage.Play(0.5f);
        Assert.Equal(0, Badge);
        stage.Screen.Tap("Follow 1");
        PlayUntilPointedAt("Buy 2");
        stage.Play(6);
        Assert.Equal(0, Badge); // he has heard it

        foreach (var again in (bool[])[false, true])
        {
            stage.Screen.Tap("Advice");
            stage.PlayUntil(() => stage.Screen.FindFree("Help pages") is not null, seconds: 3);
            stage.Screen.Tap("Help pages");
            stage.PlayUntil(() => stage.Screen.FindFree("On") is not null, seconds: 5);
            stage.Act(() => stage.Screen.Tap(stage.Screen.Windows[^1].CloseButton.Name));
            stage.PlayUntil(() => stage.Screen.Windows.Count == 0, seconds: 3);
        }
    }

    [Fact]
    public void The_sentence_over_the_fight_leads_to_the_button()
    {
        stage.Save("gold = '5000'");
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        stage.PlayUntil(() => stage.Screen.FindFree("Aim") is not null
            && stage.Look<AdviceRunner.State>().Counsel.Due.Kind != AdviceKind.None);
        Assert.Equal(0, Badge); // one call is enough
        stage.Act(() => stage.Get<InGameLayout>().Speech.All().Single(node => node.Name == "Aim").OnClick!());
        PlayUntilPointedAt("Buy 2");
    }

    [Fact]
    public void What_stood_behind_other_words_has_not_been_read()
    {
        stage.Save("gold = '5000'");
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        var isOver = false;
        stage.Get<InGameLayout>().Speech.Say(new("boss", "Listen!") { IsLasting = true, IsOver = () => isOver });
        stage.PlayUntil(() => stage.Look<AdviceRunner.State>().Counsel.Due.Kind != AdviceKind.None);
        stage.Play(2);
        CoverSentence();
        isOver = true;
        stage.PlayUntil(() => Badge != 0, seconds: 5);
    }

    [Fact]
    public void What_the_gold_was_spent_on_is_advised_no_longer()
    {
        stage.Save("gold = '5000'");
        stage.Start();
        CoverSentence();
        stage.PlayUntil(() => Badge != 0);
        stage.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        stage.Change<PlayerState>((ref player) => player.Coin = new(6)); // for one level

        stage.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        stage.Step(3);
        Assert.Equal(0, Badge);
    }

    /// <summary>Chests bring points for the house again and again.</summary>
    [Fact]
    public void The_house_is_spoken_of_at_most_once_in_some_minutes()
    {
        AdviceKind After(int points)
        {
            stage.Change((ref PlayerState player) => (player.Coin, player.SkillPoint) = (new(0), points));
            stage.Play(25); // he stands by his word for a while
            return stage.Look<AdviceRunner.State>().Counsel.Due.Kind;
        }

        stage.Start();
        stage.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        Assert.Equal(AdviceKind.FurnishRoom, After(points: 2));
        stage.Send(new InGameSkillBoardRunner.UpdateSkillBoardEffectMessage([]));
        Assert.Equal(AdviceKind.None, After(points: 4));
        stage.Change((ref AdviceRunner.State adviser) => adviser.HouseFrom = default);
        Assert.Equal(AdviceKind.FurnishRoom, After(points: 4));
    }

    [Fact]
    public void What_has_come_right_by_itself_is_advised_no_longer()
    {
        stage.Start();
        stage.Change((ref AdviceRunner.State adviser) => (adviser.Counsel, adviser.Until) = (
            new([new(AdviceKind.Cure, Gain: 37)], IsDue: true, null, 0), TimeSpan.MaxValue));
        stage.Play(2);
        Assert.NotEqual(AdviceKind.Cure, stage.Look<AdviceRunner.State>().Counsel.Due.Kind);
    }

    [Fact]
    public void A_button_sells_what_it_was_advised_for_until_it_is_used()
    {
        stage.Save("gold = '45'");
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        stage.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        stage.Do(world => PopupRunner.Open(world, "ADVICE_TITLE", new AdviceRunner.WindowState(
            new([new(AdviceKind.RaiseLevels, Gain: 2, Count: 7, Slot: 1)], false, null, 0))));
        stage.PlayUntil(() => stage.Screen.FindFree("Follow 1") is not null, seconds: 3);
        stage.Screen.Tap("Follow 1");
        stage.Play(1);
        stage.Change<PlayerState>((ref player) => player.Coin = new(1e5)); // everything else does much more
        stage.Play(20);
        Assert.Equal(7, stage.Read(world => AdviceRunner.LevelsForSlot(world.Entities, slot: 1, usual: 1)));
        var said = stage.Look<AdviceRunner.State>().Counsel.Due;
        Assert.Equal((AdviceKind.RaiseLevels, 1), (said.Kind, said.Slot));

        stage.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
        stage.Step(3);
        Assert.Equal(1, stage.Read(world => AdviceRunner.LevelsForSlot(world.Entities, slot: 1, usual: 1)));
    }

    [Fact]
    public void One_press_brings_what_was_promised_whatever_else_pays_meanwhile()
    {
        stage.Save("gold = '45'"); // the next place costs 50
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        stage.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        stage.PlayUntil(() =>
            stage.Look<AdviceRunner.State>().Counsel.Best is { Length: > 0 }
            && stage.Screen.FindFree("Advice") is not null);
        stage.Screen.Tap("Advice");
        stage.PlayUntil(() => stage.Screen.FindFree("Follow 1") is not null, seconds: 3);
        stage.Screen.Tap("Follow 1");
        stage.PlayUntil(() => stage.Screen.FindFree("Buy 1") is not null, seconds: 3);
        stage.Change<PlayerState>((ref player) => player.Coin = new(60)); // now somebody new would do more
        stage.Play(6);
        var (promise, before) = (stage.Look<AdviceRunner.State>().Counsel.Best[0], Strength);
        Assert.Equal((AdviceKind.RaiseLevels, 1), (promise.Kind, promise.Slot));

        stage.Screen.Tap("Buy 1");
        stage.Step(3);

        Assert.Equal(promise.Gain, Strength / before, tolerance: 1e-6);
        Assert.Equal(default, stage.Look<AdviceRunner.State>().Chosen);
    }

    [Fact]
    public void Who_wants_to_learn_is_led_to_the_levels_and_then_to_the_skill()
    {
        stage.Save("gold = '400'");
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        stage.Do(world => PopupRunner.Open(world, "ADVICE_TITLE", new AdviceRunner.WindowState(
            new([new(AdviceKind.LearnSkill, 0, 10, Name: "Fatal Assault")], false, null, 0))));
        stage.PlayUntil(() => stage.Screen.FindFree("Follow 1") is not null, seconds: 3);
        stage.Screen.Tap("Follow 1");
        PlayUntilPointedAt("Buy levels");
        Assert.Null(stage.Screen.FindFree("Leap")); // the same ten levels for the same gold
        stage.Screen.Tap("Buy levels");
        PlayUntilPointedAt("Buy Fatal Assault");
        Assert.Equal(10u, stage.Look<PlayerState>().Level);
    }

    /// <summary>All the levels on the way to the last skill are one offer, and one button.</summary>
    [Fact]
    public void Who_wants_all_skills_back_is_led_to_a_button_that_is_there()
    {
        stage.Save("gold = '1e18'");
        stage.Start();
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>());
        stage.Change((ref FloorInfoState floor) => floor.PrestigeNum = 1);
        stage.Change((ref PlayerState player) => player.Level = 2);
        stage.Do(world => PopupRunner.Open(world, "ADVICE_TITLE", new AdviceRunner.WindowState(
            new([new(AdviceKind.LearnSkill, 0, 150)], false, null, 0))));
        stage.PlayUntil(() => stage.Screen.FindFree("Follow 1") is not null, seconds: 3);
        stage.Screen.Tap("Follow 1");
        PlayUntilPointedAt("Buy levels");
        Assert.Null(stage.Screen.FindFree("Leap"));
    }

    void PlayUntilPointedAt(string button) => stage.PlayUntil(
        () => stage.Screen.Find("Finger") is PointingFinger finger
            && stage.Screen.PressableAt(finger.Tip)?.Name == button,
        seconds: 5);

    /// <summary>The total that the party tab shows.</summary>
    double Strength => stage.Read(world => (double)Strikes.StrengthOfAll(world));

    [Theory]
    [InlineData(AdviceKind.Cure, "INGAME_AllStatusRecoveryUI_TITLE")]
    [InlineData(AdviceKind.FurnishRoom, "INGAME_SkillBoardUI_TITLE")]
    [InlineData(AdviceKind.OpenPresents, "INGAME_InboxListUI_TITLE")]
    [InlineData(AdviceKind.OpenChests, "INGAME_PlayerInfoUI_BOXES")]
    [InlineData(AdviceKind.GoHome, "INGAME_PopupPrestige_TITLE")]
    public void Each_advice_opens_what_it_is_about(AdviceKind kind, string title)
    {
        stage.Start();
        stage.Do(world => PopupRunner.Open(
            world, "ADVICE_TITLE", new AdviceRunner.WindowState(new([new(kind, 2, 1, Slot: 1)], false, null, 0))));
        stage.PlayUntil(() => stage.Screen.FindFree("Follow 1") is not null, seconds: 3);
        stage.Screen.Tap("Follow 1");
        stage.PlayUntil(
            () => stage.Screen.Windows is [var window] && window.TitleText == Localizer.GetString(title), seconds: 5);
    }

    /// <summary>A task lies where the advice could be read.</summary>
    void CoverSentence() => stage.Get<InGameLayout>().Speech.Rest(new SpeechLine("menu_reward"));

    int Badge => stage.Get<InGameLayout>().RightMenu.Children.OfType<RoundButton>()
        .Single(button => button.Name == "Advice").News;
}
