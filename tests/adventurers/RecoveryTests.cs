using Dapper;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

public class RecoveryTests
{
    /// <summary>The server takes no less, so the price of one would buy nothing.</summary>
    [Fact]
    public void A_party_rests_for_what_all_of_them_cost()
    {
        using var stage = new PartyStage(slots: 2);
        stage.Run.Write(db => db.Execute(
            """
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '100');
            UPDATE user_adventurer SET mining_power = 40, adventurer = json_set(adventurer, '$.rarity', 'rare')
            """));
        stage.Run.Send(new InGameRunner.GetBCGPointMessage(OSTREL.DEBUG.ChangeUtType.None));
        stage.Run.Send(new AdventurerRecoveryRunner.ClickAllMiningPowerMsg());
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Pay 1");
        stage.Run.PlayUntil(
            () => stage.Run.Saved<int>("count(*)", "user_adventurer WHERE mining_power = 100") == 2, seconds: 5);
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
