namespace OSTREL.InGame;

/// <summary>Whoever keeps losing to the same boss is told what else there is to do.</summary>
public sealed partial class InGameStageRunner
{
    /// <summary>Advice waits so long after a lost boss: the player reads how close it was, and may call him.</summary>
    static readonly TimeSpan SecondThought = TimeSpan.FromSeconds(3);

    /// <summary>How many lost fights at one place lead to advice.</summary>
    public static int GetTotalFailCount(LargeNumber floor)
    {
        int Setting(string name) => MasterData.GameIntSetting.GetDataByLabel($"BOSS_BATTLE_LOSE_TIP_{name}");
        return floor < Setting("FLOOR_A") ? Setting("COUNT_A")
            : floor < Setting("FLOOR_B") ? Setting("COUNT_B")
            : Setting("COUNT_C");
    }

    static Command OnBossFailed(World world, BossFailedCountMessage message)
    {
        if (!TutorialRunner.TutorialProgressState.Of(world).IsCompleted)
            return Command.None;
        var isEnough = false;
        world.Entities.InspectFirst<BossFailedCountState>((ref record) =>
        {
            var isSamePlace = (record.Floor, record.Room) == (message.Floor, message.Room);
            record.Count = isSamePlace ? record.Count + 1 : 1;
            isEnough = isSamePlace && record.Count >= GetTotalFailCount(message.Floor);
            if (isEnough)
                record.Count = 0;
            (record.Floor, record.Room) = (message.Floor, message.Room);
            record.Save();
        });
        return isEnough
            ? Dispatch.Delay(SecondThought, _ => new ReadingRunner.ReadMessage(new(
                "Advice", Dispatch.Just(_ => new HeldUpMessage(message.Floor, message.Room)))))
            : Command.None;
    }

    /// <summary>Whoever has gone home or on in the meantime needs no advice about that boss.</summary>
    static Command OnHeldUp(World world, HeldUpMessage message)
    {
        var run = Run.Of(world);
        return (run.Floor.Floor, run.Room.RoomIndexInFloor) == (message.Floor, message.Room)
            ? Dispatch.Just(_ => new AdviceRunner.OpenMessage("INGAME_BossFailed_TIP_TITLE"))
            : Command.None;
    }
}
