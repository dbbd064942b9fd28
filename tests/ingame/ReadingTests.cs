using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>Windows that open by themselves, and what goes on behind them.</summary>
public sealed class ReadingTests
{
    [Fact]
    public void A_window_waits_for_boss_and_chest_to_be_gone()
    {
        using var run = new RunStage();
        run.Start();
        run.Play(3);
        run.PlayUntil(() => run.Look<EnemyState>() is { Spawned: true } enemy && enemy.Hp > 0);
        run.Change((ref EnemyState enemy) => (enemy.IsBoss, enemy.Hp) = (true, 1e30)); // the next one would be no boss
        run.Send(new ReadingRunner.ReadMessage(new("", Dispatch.Just(_ => new AdviceRunner.OpenMessage("")))));
        run.Play(1);
        Assert.Empty(run.Screen.Windows);
        run.Do(world => world.CreateEntity(new MimicRunner.MimicState
        {
            SelectedSkillIds = [], ModelName = "", ImageName = "", GemAmount = "", EndAt = DateTime.MaxValue,
        }));
        run.Change((ref EnemyState enemy) => enemy.IsBoss = false);
        run.Play(1);
        Assert.Empty(run.Screen.Windows);
        var prize = new Window();
        run.Act(() => _ = run.Screen.Open(prize));
        run.Play(4);
        Assert.Single(run.Screen.Windows);
        run.Act(() => _ = prize.Close());
        run.Change((ref MimicRunner.MimicState chest) => chest.Despawn = true);
        run.Step(2);
        run.Change((ref RoomInfoState room) => room.NowEnemyCount = 2);
        run.Play(3);
        Assert.Empty(run.Screen.Windows);
        run.Change((ref RoomInfoState room) => room.NowEnemyCount = 1);
        run.PlayUntil(() => run.Screen.Windows.Count == 1, seconds: 4);
    }

    [Fact]
    public void A_look_into_the_menu_is_no_reading()
    {
        using var run = new RunStage();
        run.Start();
        run.Screen.Content = run.Get<InGameLayout>();
        run.Act(() => run.Screen.ShowMenu(run.Screen.Content, new Overlay()));
        run.Play(1);
        run.Act(run.Screen.CloseTip);
        run.Play(1);
        Assert.InRange(run.Look<ReadingRunner.State>().Rest, 0, 2);
    }

    [Fact]
    public void A_window_waits_for_the_hand_to_rest_and_is_not_closed_by_late_taps()
    {
        using var run = new RunStage();
        run.Screen.HasMotion = true;
        run.Start();
        run.Play(3);
        run.Send(new ReadingRunner.ReadMessage(new("", Dispatch.Just(_ => new AdviceRunner.OpenMessage("")))));
        var room = run.Look<RoomInfoState>() with { NowEnemyCount = 1 }; // a lucky blow may have felled one
        void Tap(float seconds)
        {
            foreach (var isDown in (bool[])[true, false])
                run.Act(() => run.Screen.Point(new(20, 20), isDown)); // beside the window
            run.Change((ref RoomInfoState now) => now = room);
            run.Play(seconds);
        }

        for (var taps = 0; taps < 60; taps++, Tap(0.5f))
            Assert.Empty(run.Screen.Windows);
        run.PlayUntil(() =>
        {
            run.Change((ref RoomInfoState now) => now = room);
            return run.Screen.Windows.Count == 1;
        }, seconds: 7);
        Assert.Equal(0, run.Look<ReadingRunner.State>().HeldUp); // the next one waits as long
        for (var taps = 0; taps < 4; taps++)
            Tap(0.5f);
        Assert.Single(run.Screen.Windows);
        Tap(0.5f); // whoever never rests is not locked in
        run.Act(() => run.Screen.Tap(run.Screen.Windows[^1].CloseButton.Name));
        run.PlayUntil(() => run.Screen.Windows.Count == 0, seconds: 2);
    }

    [Theory]
    [InlineData(40, true)]
    [InlineData(10, false)] // nobody calls that an absence
    public void Rooms_that_went_by_behind_a_window_are_told_when_it_closes(int seconds, bool areTold)
    {
        using var run = new RunStage();
        (run.Screen.HasMotion, run.Screen.Content) = (true, run.Get<InGameLayout>()); // words take time
        run.Start();
        var window = new Window();
        run.Act(() => _ = run.Screen.Open(window));
        run.Play(1);
        run.Change((ref RoomInfoState room) => room.RoomIndexInFloor += 4);
        run.Play(seconds);
        run.Act(() =>
        {
            run.Get<InGameLayout>().Speech.Say(new("gold", "All gold ×1.4") { IsImportant = true });
            _ = window.Close();
        });
        run.Play(2);
        Assert.Equal(areTold, run.Screen.Texts().Any(text => text.StartsWith("Rooms explored meanwhile: 4. Gold: +")));
    }
}
