using Dapper;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

public class RecoveryTests
{
    /// <summary>The server takes no less UT than for all. A tonic that does not last for all helps one.</summary>
    [Theory]
    [InlineData("Pay 1", 100, 2)]
    [InlineData("Pay 2", 60, 1)]
    public void A_party_rests_as_far_as_its_means_go(string way, int power, int people)
    {
        using var stage = new PartyStage(slots: 2);
        stage.Run.Write(db => db.Execute(
            """
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '100');
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, 301, 1);
            UPDATE user_adventurer SET mining_power = 40, adventurer = json_set(adventurer, '$.rarity', 'rare')
            """));
        stage.Run.Send(new InGameRunner.GetBCGPointMessage(OSTREL.DEBUG.ChangeUtType.None));
        stage.Run.Send(new InGameInventoryItemRunner.RefreshItemStateMessage());
        stage.Run.Send(new AdventurerRecoveryRunner.ClickAllMiningPowerMsg());
        stage.Run.Play(1);
        stage.Run.Screen.Tap(way);
        stage.Run.PlayUntil(
            () => stage.Run.Saved<int>("count(*)", $"user_adventurer WHERE mining_power = {power}") == people,
            seconds: 5);
    }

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
