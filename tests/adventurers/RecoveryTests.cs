using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

public class RecoveryTests
{
    [Fact]
    public void Buying_a_level_neither_heals_nor_renames_anybody()
    {
        using var stage = new PartyStage(gold: 1e6);
        var member = PlayerData.UserDungeonAdventurer.FirstData;
        stage.Run.Do(world => InGameBattleRunner.CreateStatusEffect(
            world, StatusEffect.Kind.Incapacitate, statusId: 1, [member.Id]));
        PlayerData.UserAdventurer.Replace(PlayerData.UserAdventurer.GetData(member.UserAdventurerId) with
        {
            Name = "Ida",
        });
        stage.Buy(1);
        stage.Run.Play(1);

        Assert.NotEqual(1, stage.Slot(1).Level);
        member = PlayerData.UserDungeonAdventurer.GetData(member.Id);
        Assert.Equal((1u, "Ida"), (member.StatusId, PlayerData.UserAdventurer.GetData(member.UserAdventurerId).Name));
    }
}
