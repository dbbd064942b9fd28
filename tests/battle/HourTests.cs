using OSTREL.InGame;

namespace Tests;

/// <summary>The whole game without pictures, at the speed of the processor.</summary>
public sealed class HourTests
{
    const int Hour = 3600, TenMinutes = 600;

    /// <summary>When a newcomer has done what the first tasks ask for, and is paid for it.</summary>
    static readonly int[] TaskSeconds = [60, 150, 240];

    [Fact]
    public void An_hour_leads_as_deep_as_the_balance_tool_says()
    {
        GameContext.Current = new();
        MasterContent.Load();
        var idle = Balance.Player.All.Single(player => player.Name == "idle");
        var journey = new Balance.Journey(idle with { GoesHome = false, Party = AdventurerType.Rarity.common });
        journey.PlayDay(1, firstSessionMinutes: 60);
        var expected = journey.Rooms.Last(entry => entry.Minute < 60).Room;

        var (room, _, _) = Play(Hour, seed: 1);

        Assert.InRange((double)room, expected * 0.9, expected * 1.1);
    }

    [Fact]
    public void The_same_chance_gives_the_same_run()
    {
        var run = Play(TenMinutes, seed: 1);
        Assert.Equal(run, Play(TenMinutes, seed: 1));
        Assert.NotEqual(run, Play(TenMinutes, seed: 2));
    }

    static (LargeNumber Room, LargeNumber Gold, LargeNumber Enemy) Play(int seconds, int seed)
    {
        using var stage = new RunStage();
        GameContext.Current.Set(new Random(seed));
        stage.Start();
        var player = new ThriftyPlayer(stage);
        var rewards = new Queue<int>(MasterData.TutorialDatas.GetAll()
            .Select(task => task.Reward).Where(reward => reward > 0));
        for (var second = 1; second <= seconds; second++)
        {
            stage.Play(1);
            if (TaskSeconds.Contains(second) && rewards.TryDequeue(out var reward))
                player.Earn(reward);
            player.Look();
        }
        return (player.Room, stage.Look<PlayerState>().Coin.Value, stage.Look<EnemyState>().Hp);
    }
}
