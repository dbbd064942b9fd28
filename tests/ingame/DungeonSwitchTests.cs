using OSTREL.InGame;

namespace Tests;

/// <summary>An event is on: its dungeon lies one door further.</summary>
public sealed class DungeonSwitchTests : IDisposable
{
    const int Main = 1, Event = 2;

    readonly RunStage stage = new RunStage(
    [
        typeof(ScenePopups), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(InGameDungeonSwitchRunner),
        typeof(PuppetBattle), typeof(TutorialRunner), typeof(SubTutorialRunner),
    ]).Start();

    public void Dispose() => stage.Dispose();

    bool IsFighting => stage.Look<InGameBattleRunner.State>().IsInProgress;

    /// <summary>Nobody goes without being asked.</summary>
    void Go()
    {
        stage.Send(new InGameDungeonSwitchRunner.OnSwitchClickedMessage(Event));
        stage.PlayUntil(() => stage.Screen.Shows("OK"));
        Assert.Null(stage.Next);
        stage.Screen.Tap("OK");
        stage.PlayUntil(() => stage.Next is not null);
    }

    [Fact]
    public void The_party_saves_and_goes_to_the_dungeon_of_the_event()
    {
        stage.Play(1);
        var offer = stage.Look<InGameDungeonSwitchRunner.TimerState>().Offer!.Value;
        Assert.Equal((Event, "Lantern Lane"), ((int)offer.DungeonId, offer.Name));
        Assert.EndsWith(" d", offer.TimeLeft);

        stage.Change((ref PlayerState player) => player.Coin = new(77));
        Go();
        Assert.Equal((InGameNextSceneType.Reload, "77"), (stage.Next, stage.Saved<string>("gold")));
        Assert.Equal(Event, stage.Saved<int>("entered_dungeon_id", table: "user"));
    }

    [Fact]
    public void Who_does_not_know_the_other_dungeon_reads_about_it_and_may_stay()
    {
        stage.PlayUntil(ScreenManager.IsLoaded);
        SubTutorial.Clear();
        stage.Send(new InGameDungeonSwitchRunner.OnSwitchClickedMessage(Event));
        stage.PlayUntil(() => stage.Screen.Shows("To Lantern Lane"));
        stage.Screen.Tap("Close");
        stage.Play(1);
        Assert.True(IsFighting);

        SubTutorial.Clear();
        stage.Send(new InGameDungeonSwitchRunner.OnSwitchClickedMessage(Event));
        stage.PlayUntil(() => stage.Screen.Shows("To Lantern Lane"));
        stage.Screen.Tap("To Lantern Lane");
        stage.PlayUntil(() => stage.Next is not null);
    }

    [Picture("event-door")]
    static Screen Door()
    {
        var stage = new DungeonSwitchTests().stage;
        stage.PlayUntil(ScreenManager.IsLoaded);
        SubTutorial.Clear();
        stage.Send(new InGameDungeonSwitchRunner.OnSwitchClickedMessage(Event));
        stage.PlayUntil(() => stage.Screen.Shows("On"));
        stage.Play(0.5f);
        return stage.Screen;
    }

    [Fact]
    public void A_boss_who_falls_at_the_last_moment_still_pays()
    {
        stage.Change((ref EnemyState enemy) => enemy.IsBoss = true);
        stage.Send(new InGameEnemyRunner.DeadMessage());
        stage.Send(new InGameDungeonSwitchRunner.StartSwitchMessage(Event));
        stage.PlayUntil(() => stage.Next is not null);
        Assert.Equal((2, $"{PuppetBattle.BossGold}"), (stage.Saved<int>("current_room"), stage.Saved<string>("gold")));
    }

    [Fact]
    public void Who_has_said_yes_and_waits_for_the_next_monster_is_not_asked_again()
    {
        stage.Send(new InGameEnemyRunner.DeadMessage());
        stage.Send(new InGameDungeonSwitchRunner.StartSwitchMessage(Event));
        stage.Send(new InGameDungeonSwitchRunner.OnSwitchClickedMessage(Event));
        stage.PlayUntil(() => stage.Next is not null);
        Assert.Empty(stage.Screen.Windows);
    }

    [Fact]
    public void A_closed_door_sends_the_party_back_into_the_fight()
    {
        stage.Send(new InGameDungeonSwitchRunner.StartSwitchMessage(99));
        stage.PlayUntil(() => !IsFighting);
        stage.PlayUntil(() => IsFighting);
        Assert.Null(stage.Next);
    }

    [Fact]
    public void When_its_dungeon_closes_the_party_is_told_once_and_goes_home()
    {
        // On the way to the town, whose rewards have yet to be asked for.
        stage.Change((ref InGameBattleRunner.State battle) =>
            (battle.DungeonId, battle.PrestigeProgress) = (99, InGameBattleRunner.PrestigeProgress.InProgress));
        stage.Play(3);
        Assert.Empty(stage.Screen.Windows);

        stage.Change((ref InGameBattleRunner.State battle) =>
            battle.PrestigeProgress = InGameBattleRunner.PrestigeProgress.None);
        stage.Play(3);
        Assert.Single(stage.Screen.Windows);
        stage.Screen.Tap("OK");
        stage.PlayUntil(() => stage.Next is not null);
        Assert.Equal(Main, stage.Saved<int>("entered_dungeon_id", table: "user"));
    }

    [Fact]
    public void A_notice_that_goes_unanswered_still_takes_the_party_out_of_a_closed_dungeon()
    {
        stage.Change((ref InGameBattleRunner.State battle) => battle.DungeonId = 99);
        stage.PlayUntil(() => stage.Screen.Windows.Any());
        stage.Send(new PopupRunner.BGButtonCloseMessage(
            stage.Look<InGameDungeonSwitchRunner.EndedState>().Notice));
        stage.PlayUntil(() => stage.Next is not null);
    }
}
