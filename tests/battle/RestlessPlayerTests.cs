using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>A player who presses everything. Whatever he does, the fight goes on and nothing stays locked.</summary>
public sealed class RestlessPlayerTests
{
    const int Seconds = 300, LongestWait = 10;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_next_enemy_always_comes(int seed)
    {
        using var stage = new PartyStage(slots: 8);
        var run = stage.Run;
        var dice = GameContext.Current.Set(new Random(seed));
        var parties = run.Read(world => world.Entities.ToList<InGamePartyRunner.SlotState, Loomwork.EntityId>(
            slot => slot.PartyEntityId).Distinct().Take(2).ToArray());
        var (waiting, before) = (0, run.Look<RoomInfoState>());
        for (var second = 0; second < Seconds; second++)
        {
            PressSomething(stage, parties, dice);
            run.Play(dice.NextSingle() * 2);
            // A strong party may have felled it already, so what counts is how many have come.
            var now = run.Look<RoomInfoState>();
            waiting = run.Look<EnemyState>().Spawned || now != before ? 0 : waiting + 1;
            before = now;
            Assert.True(waiting < LongestWait, $"No enemy comes after {second} seconds.");
        }

        run.Play(15);
        // The run reports every few seconds, perhaps just now.
        run.PlayUntil(() => !WebRequest.Instance.GetRequestApiNames().Any(), seconds: 1);
        Assert.True(run.Look<InGameBattleRunner.State>().IsInProgress);
        // One fighter for each slot, and each in his own.
        var fighters = run.Read(world => world.Entities
            .ToList<InGameCharacterRunner.CharacterState, (uint, Loomwork.EntityId)>(
                fighter => (fighter.Id, fighter.SlotEntityId)));
        Assert.Equal((8, 8, 8), (
            fighters.Count, fighters.DistinctBy(fighter => fighter.Item1).Count(),
            fighters.DistinctBy(fighter => fighter.Item2).Count()));
    }

    static void PressSomething(PartyStage stage, Loomwork.EntityId[] parties, Random dice)
    {
        switch (dice.Next(8))
        {
            case 0:
                stage.Run.Send(new InGameStageRunner.OnSwitchEnemyClickMessage(dice.Next(2) == 0));
                break;
            case 1:
                stage.Run.Send(new InGameStageRunner.OnPartyChangeMessage(ChangeParty: true, parties[dice.Next(2)]));
                break;
            case 2:
                stage.Run.Send(new AutoPartyRunner.OnClickAutoPartyMessage());
                break;
            case 3:
                var slots = PlayerData.UserDungeonPartySlots.GetAll();
                var (here, there) = (slots[dice.Next(slots.Count)], slots[dice.Next(slots.Count)]);
                stage.Run.Send(new InGamePartyRunner.SwapPartySlotMessage(
                    here.UserDungeonAdventurer!.UserAdventurerId, here.SlotId,
                    there.UserDungeonAdventurer!.UserAdventurerId, default));
                break;
            case 4:
                stage.Gold = 1e9;
                stage.Run.Send(new InGamePlayerRunner.OnGuildMasterLevelUpMessage());
                stage.View.Slots[dice.Next(8)].OnConsume?.Invoke();
                break;
            default:
                stage.Run.Send(new InGameTapRunner.TapMessage());
                break;
        }
    }
}
