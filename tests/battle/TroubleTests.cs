using Loomwork;
using OSTREL.InGame;

namespace Tests;

/// <summary>
/// Everything that asks the server in a run, with every answer. Whatever was locked for it is free afterwards, and the
/// fight goes on: here, or where the message about the trouble leads.
/// </summary>
public sealed class TroubleTests
{
    public enum Answer { Yes, No, NobodyThere, Silence }

    static readonly Dictionary<string, Action<PartyStage>> Deeds = new()
    {
        ["a boss falls"] = stage => Fell(stage, isBoss: true),
        ["practice goes on"] = stage =>
        {
            stage.Run.Change((ref RoomInfoState room) =>
                (room.NowEnemyCount, room.LoopEnemyCount, room.IsSwitchEnemy) = (room.MaxEnemyCount + 1, 9, true));
            Fell(stage, isBoss: false);
        },
        ["a slot's next level"] = stage => stage.View.Slots[0].OnConsume!(),
        ["a new slot"] = stage => stage.View.Slots[2].OnConsume!(),
        ["the guild master's next level"] = stage => stage.Run.Send(
            new InGamePlayerRunner.OnGuildMasterLevelUpMessage()),
        ["a skill"] = stage => stage.Run.Send(
            new PlayerInfoUIRunner.OnActiveSkillUpClickMessage(1)),
        ["two change places"] = stage =>
        {
            var (first, second) = (stage.Adventurer(1), stage.Adventurer(2));
            stage.Run.Send(new InGamePartyRunner.SwapPartySlotMessage(first, 1, second, default));
        },
        ["a party by itself"] = stage => stage.Run.Send(new AutoPartyRunner.OnClickAutoPartyMessage()),
        ["a chest"] = stage => stage.Run.Send(new MimicInfoRunner.MimicOpenMessage(EntityId.None, 8, [0])),
        ["the way home"] = stage =>
        {
            stage.Run.Save("current_floor = 2, current_room = 10");
            stage.Run.Send(new InGamePrestigeRunner.OnReturnToTownMessage());
        },
        ["another dungeon"] = stage => stage.Run.Send(new InGameDungeonSwitchRunner.OnSwitchClickedMessage(2)),
    };

    public static IEnumerable<object[]> Cases =>
        from deed in Deeds.Keys
        from answer in Enum.GetValues<Answer>()
        select new object[] { deed, answer };

    [Theory, MemberData(nameof(Cases))]
    public void Nothing_stays_locked(string deed, Answer answer)
    {
        var line = new Line();
        using var stage = new PartyStage(gold: 1e6, slots: 2, line: line);
        var run = stage.Run;
        run.Change((ref PlayerState player) => player.Level = 50);
        switch (answer)
        {
            // A refusal that leaves the player where he is.
            case Answer.No: line.Answer("", 400, """{"error_code":"0102","error":"No","message":"No."}"""); break;
            case Answer.NobodyThere: line.Answer("", 0); break;
            case Answer.Silence: line.Answer("", Line.Silence); break;
        }

        Deeds[deed](stage);
        for (var second = 0; second < 90 && run.Next is null; second++)
        {
            run.Play(1);
            if (run.Screen.Shows("OK") || second == 80)
                line.Mend();
            foreach (var button in new[] { "OK", "Down again" })
                if (run.Next is null && run.Screen.Shows(button))
                    run.Screen.Tap(button);
        }

        // There everything begins anew.
        if (answer != Answer.Yes && run.Next == InGameNextSceneType.Boot)
            return;
        AssertNothingIsHeld(run);
        if (run.Next != InGameNextSceneType.Reload)
            AssertPressesCount(stage);
    }

    /// <summary>The fight goes on, so something may be on its way just now.</summary>
    static void AssertNothingIsHeld(RunStage run)
    {
        string Held() =>
            string.Concat(WebRequest.Instance.GetRequestApiNames()) + (run.Next is null ? Taken(run) : "");
        var held = Held();
        for (var step = 0; step < 150 && held != ""; step++)
        {
            run.Step();
            held = Held();
        }
        Assert.Equal("", held);
    }

    /// <summary>A press gets through, and so does what it asks for.</summary>
    static void AssertPressesCount(PartyStage stage)
    {
        var run = stage.Run;
        var level = stage.Slot(1).Level;
        stage.Gold = 1e9;
        if (run.Get<InGameLayout>().IsPanelLow)
            run.Screen.Tap("Handle");
        run.Play(0.2f);
        stage.Buy(1);
        run.PlayUntil(() => run.Saved<string>("level", "user_dungeon_party_slot") != $"{level}", seconds: 5);
        Fell(stage, isBoss: false);
        run.PlayUntil(() => run.Look<EnemyState>().Spawned, seconds: 5);
    }

    static void Fell(PartyStage stage, bool isBoss)
    {
        var run = stage.Run;
        if (isBoss)
        {
            run.Change((ref RoomInfoState room) => room.NowEnemyCount = room.MaxEnemyCount);
            Fell(stage, isBoss: false);
            run.PlayUntil(() => run.Look<EnemyState>() is { IsBoss: true, Spawned: true });
        }
        run.Send(new InGameTapRunner.AttackMessage(
            run.Look<EnemyState>().Hp, IsCrit: false, IsMirrorBladeDamage: false));
        run.PlayUntil(() => !run.Look<EnemyState>().Spawned);
    }

    /// <summary>What is still held though nobody waits for anything.</summary>
    static string Taken(Testing.RunStage run)
    {
        var battle = run.Look<InGameBattleRunner.State>();
        var all = new (string Name, bool IsTaken)[]
        {
            ("fight", !battle.IsInProgress),
            ("return", battle.PrestigeProgress != InGameBattleRunner.PrestigeProgress.None),
            ("reports", run.Get<InGameApplication>().IsUpdateDungeonLocked),
            ("way home", run.Look<InGamePrestigeRunner.PrestigeReturningState>() != default),
            ("rewards", run.Look<InGamePrestigeRunner.PrestigeRewardState>() != default),
            ("way to another dungeon", Has<InGameDungeonSwitchRunner.SwitchingState>()),
            ("change of the party", Has<InGameStageRunner.PartyChangeState>()),
            ("automatic party", run.Look<AutoPartyRunner.State>().InProgress),
            ("gold", run.Look<GoldPurchase.State>().IsBuying),
            ("a new slot", run.Look<InGamePartyRunner.UnlockState>().IsOnItsWay),
            ("tab", !run.Get<FooterUI>().Loaded),
            ("time over", run.Look<InGameEnemyRunner.TimerState>().TimeOver),
        };
        return string.Join(", ", all.Where(thing => thing.IsTaken).Select(thing => thing.Name));

        bool Has<S>() where S : struct, IState => run.Read(world => world.Entities.Any<S>(_ => true));
    }
}
