using OSTREL.Common;
using OSTREL.InGame;
using OSTREL.Town;

namespace Tests;

/// <summary>The town as a player walks through it, with the real server behind it.</summary>
public sealed class HallTests
{
    [Fact]
    public void Who_goes_to_town_and_back_finds_his_run_as_he_left_it()
    {
        using var run = new RunStage();
        run.Save("gold = '12345', player_level = '7', current_room = 3");
        run.Start().Play(20);
        run.Send(new InGameFooterRunner.MintContentsButtonMessage());
        run.PlayUntil(() => run.Next == InGameNextSceneType.MintContents);
        var left = Run(run);

        using var hall = new HallStage(killed: run).Start();
        hall.Play(60);
        hall.Screen.Tap("Back to the dungeon");
        hall.PlayUntil(() => hall.Next == "InGame");

        using var back = new RunStage(killed: hall).Start();
        Assert.Equal(left, Run(back));
    }

    static string Run(SceneStage stage)
    {
        var player = stage.Look<PlayerState>();
        var room = stage.Look<RoomInfoState>();
        return $"{player.Coin.Value} {player.Level} {stage.Look<MpState>().Mp} {room.RoomIndexInFloor}";
    }
}
