using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.InGame;

namespace Tests;

/// <summary>The way through the dungeon, with a fight that the test decides.</summary>
public sealed class StageRunnerTests : IDisposable
{
    readonly RunStage stage = new(
    [
        typeof(ScenePopups), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(StallRunner),
        typeof(EmptyRoomRunner), typeof(PuppetBattle), typeof(TutorialRunner), typeof(ReadingRunner),
        typeof(AdviceRunner),
    ]);

    public void Dispose() => stage.Dispose();

    RoomInfoState Room => stage.Look<RoomInfoState>();
    FloorInfoState Floor => stage.Look<FloorInfoState>();
    EnemyState Enemy => stage.Look<EnemyState>();
    LargeNumber Gold => stage.Look<PlayerState>().Coin.Value;

    void Kill(int count = 1)
    {
        for (; count > 0; count--)
            End(new InGameEnemyRunner.DeadMessage());
    }

    /// <summary>The enemy goes, and the next one comes.</summary>
    void End<M>(M message) where M : struct, IMessage
    {
        stage.Send(message);
        stage.PlayUntil(() => !Enemy.Spawned);
        stage.PlayUntil(() => Enemy.Spawned);
    }

    [Fact]
    public void Enemies_are_counted_up_to_the_boss_and_his_fall_opens_the_next_room()
    {
        stage.Start();
        var quota = Room.MaxEnemyCount;
        Kill(quota - 1);
        Assert.Equal((quota, false), (Room.NowEnemyCount, Enemy.IsBoss));
        Kill();
        Assert.Equal((quota + 1, true), (Room.NowEnemyCount, Enemy.IsBoss));

        var before = Gold;
        Kill();
        Assert.Equal((2, 1, false), (Room.RoomIndexInFloor, Room.NowEnemyCount, Enemy.IsBoss));
        Assert.Equal(before + PuppetBattle.BossGold, Gold);
    }

    [Fact]
    public void Behind_the_last_room_of_a_floor_lies_the_next_floor()
    {
        stage.Save("current_room = 49");
        stage.Start();
        var garden = Floor.FloorId;
        Kill(Room.MaxEnemyCount + 1);
        Assert.Equal((2, 1), (Floor.Floor, Room.RoomIndexInFloor));
        Assert.NotEqual(garden, Floor.FloorId);
    }

    [Fact]
    public void A_short_cut_ends_in_the_room_that_it_leads_to()
    {
        var rooms = new Rooms();
        using var run = new RunStage(
            [typeof(ScenePopups), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(PuppetBattle)],
            services => services.AddSingleton<IStageTransition>(rooms));
        run.Start();
        run.Send(new InGameStageRunner.RoomChangeMessage(NowRoom: 22, IsFloorChange: false));
        run.PlayUntil(() => rooms.Entered is not null, seconds: 1);
        Assert.Equal((22u, 23u), rooms.Entered);
    }

    sealed class Rooms : IStageTransition
    {
        public (uint? Now, uint? Next)? Entered { get; private set; }

        public Task AnimPlay(RoomsData? now, RoomsData? next)
        {
            Entered = (now?.RoomNum, next?.RoomNum);
            return Task.CompletedTask;
        }

        public Task SetStages(RoomsData? now, RoomsData? next) => Task.CompletedTask;
        public void Foresee(RoomsData? room) { }
        public Task MoveToPosition(bool isReturnPos) => Task.CompletedTask;
    }

    [Fact]
    public void The_last_room_of_the_dungeon_pays_and_begins_anew()
    {
        stage.Start();
        stage.Change((ref FloorInfoState floor) => floor.EndRoomTotal = 1);
        Kill(Room.MaxEnemyCount + 1);
        Assert.Equal((1, 1), (Room.RoomIndexInFloor, Room.NowEnemyCount));
        Assert.True(Gold >= PuppetBattle.BossGold);
        Assert.Equal(1, stage.Saved<int>("current_room"));
    }

    [Fact]
    public void After_a_lost_boss_the_party_practises_until_the_player_wants_him_back()
    {
        stage.Start();
        var quota = Room.MaxEnemyCount;
        Kill(quota);
        stage.Change((ref InGameEnemyRunner.TimerState timer) => timer.TimeOver = true);
        End(new InGameEnemyRunner.DeathCompulsoryMessage());
        Assert.Equal((true, false), (Room.IsSwitchEnemy, Enemy.IsBoss));
        Assert.Equal(1, stage.Look<InGameStageRunner.BossFailedCountState>().Count);

        Kill(2);
        Assert.Equal((quota + 1, quota + 3, false), (Room.NowEnemyCount, Room.AllNowEnemyCount, Enemy.IsBoss));
        End(new InGameStageRunner.OnSwitchEnemyClickMessage(IsOn: true));
        Assert.True(Enemy.IsBoss);
        Assert.Equal(1, stage.Look<InGameStageRunner.BossFailedCountState>().Count);

        stage.Change((ref InGameEnemyRunner.TimerState timer) => timer.TimeOver = true);
        End(new InGameEnemyRunner.DeathCompulsoryMessage());
        stage.PlayUntil(() => stage.Screen.Windows.Count == 1, seconds: 5); // with advice
    }

    [Fact]
    public void Advice_about_a_boss_stays_with_him()
    {
        stage.Start();
        var place = (stage.Look<FloorInfoState>().Floor, Room: stage.Look<RoomInfoState>().RoomIndexInFloor);
        foreach (var _ in Enumerable.Range(0, InGameStageRunner.GetTotalFailCount(place.Floor)))
            stage.Send(new InGameStageRunner.BossFailedCountMessage(place.Floor, place.Room));
        stage.Change((ref RoomInfoState room) => room.RoomIndexInFloor = place.Room + 1);
        stage.Play(10);
        Assert.Empty(stage.Screen.Windows);
    }

    [Fact]
    public void A_room_practised_in_for_too_long_has_no_gold_left_and_says_so()
    {
        stage.Start();
        Kill(Room.MaxEnemyCount);
        stage.Change((ref InGameEnemyRunner.TimerState timer) => timer.TimeOver = true);
        End(new InGameEnemyRunner.DeathCompulsoryMessage());
        stage.Change((ref RoomInfoState room) => room.LoopEnemyCount = room.LimitEnemyCount - room.NowEnemyCount);
        var line = stage.Get<InGameLayout>().Speech.All().Single(node => node.Name == "EmptyRoom");
        Assert.False(line.IsVisible);
        Kill();
        Assert.True(line.IsVisible);

        var before = Gold;
        Kill(2);
        Assert.Equal(before, Gold);
    }

    [Fact]
    public void Fewer_enemies_in_the_room_call_the_boss_at_once_and_more_send_him_away()
    {
        stage.Start();
        Kill(3);
        foreach (var (enemies, isBoss) in new[] { (2, true), (9, false) })
        {
            stage.Change((ref RoomInfoState room) => room.MaxEnemyCount = enemies);
            End(new InGameStageRunner.FloorMaxCheckMessage(false, false, IsCheckEnemyCount: true, RoomTotal: 1));
            Assert.Equal(isBoss, Enemy.IsBoss);
        }
    }

    [Fact]
    public void Who_asks_for_the_boss_between_two_enemies_gets_him()
    {
        stage.Start();
        Kill(Room.MaxEnemyCount);
        End(new InGameEnemyRunner.DeathCompulsoryMessage());
        Assert.False(Enemy.IsBoss);

        stage.Change((ref EnemyState enemy) => enemy.Spawned = false);
        stage.Send(new InGameStageRunner.OnSwitchEnemyClickMessage(IsOn: true));
        stage.Step(5);
        Assert.False(Enemy.IsBoss);
        stage.Change((ref EnemyState enemy) => enemy.Spawned = true);
        End(new InGameEnemyRunner.SpawnedMessage(IsBoss: false, IsMiniBoss: false));
        Assert.True(Enemy.IsBoss);
    }

    [Fact]
    public void A_refused_advance_pays_nothing_and_leads_back_to_the_start()
    {
        stage.Start();
        Kill(Room.MaxEnemyCount);
        var before = Gold;
        stage.Save("awaits_entry = 1");
        stage.Send(new InGameEnemyRunner.DeadMessage());
        stage.PlayUntil(() => stage.Screen.Shows("OK"));
        Assert.Equal(before, Gold);

        stage.Screen.Tap("OK");
        stage.PlayUntil(() => stage.Next is not null);
        Assert.Equal(InGameNextSceneType.Boot, stage.Next);
    }

    /// <summary>A great boss waits until he is seen, however long the player is busy elsewhere.</summary>
    [Fact]
    public void A_fight_that_waits_behind_a_window_is_no_fault()
    {
        stage.Start();
        stage.PlayUntil(ScreenManager.IsLoaded);
        stage.Change<EnemyState>((ref enemy) => enemy.Spawned = false);
        var page = new Window("Wallet");
        _ = stage.Screen.Open(page);
        stage.Play(25);
        Assert.Equal([page], stage.Screen.Windows);
        _ = page.Close();
        stage.PlayUntil(() => stage.Screen.Windows.Count > 0, seconds: 25);
    }

    [Fact]
    public void Gold_is_reported_within_ten_seconds_and_when_the_window_closes()
    {
        stage.Start();
        Kill();
        stage.Play(10);
        Assert.Equal(("1", 2), (stage.Saved<string>("gold"), stage.Saved<int>("current_enemy_num")));
        stage.Change((ref MpState mp) => (mp.MaxMp, mp.Mp) = (35, 12));
        stage.Play(10);
        Assert.Equal(12, stage.Saved<int>("mp"));

        Kill();
        var saving = Task.CompletedTask;
        stage.Frames.Forget(() => saving = stage.Get<InGameApplication>().OnAppQuit());
        stage.PlayUntil(() => saving.IsCompleted, seconds: 1);
        Assert.Equal("2", stage.Saved<string>("gold"));
    }

    [Fact]
    public void A_machine_that_has_slept_enters_the_dungeon_anew_without_a_report()
    {
        stage.Start();
        Kill();
        GameContext.Current.Get<Waking>().Tell();
        stage.PlayUntil(() => stage.Next is not null, seconds: 1);
        // What was on its way ends here too: the next scene may have gone on by now.
        stage.Send(new InGameStageRunner.RoomUpdateMessage { DropCoin = PuppetBattle.BossGold });
        stage.Play(1);
        Assert.Equal(
            (InGameNextSceneType.Reload, "0", 1),
            (stage.Next, stage.Saved<string>("gold"), stage.Saved<int>("current_room")));
    }
}
