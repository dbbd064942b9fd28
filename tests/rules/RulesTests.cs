using OSTREL.Database;

namespace Tests;

/// <summary>The game takes changes over one by one, the server reads a run at once. Both must count the same.</summary>
public class RulesTests
{
    [Fact]
    public void What_is_read_at_once_counts_like_what_came_one_by_one()
    {
        new SmallGame().Damage("all_damage", 4, 0.3, 1.2).Relic("all_legacy_damage_effect", 3, 0.225, bonus: 3)
            .Gold("mimic_gold", 2, 0.3, 1.4).Relic("all_legacy_gold_effect", 5, 0.225, bonus: 0.7f)
            .Cell("mimic_gold", 2.4, "bash_chance", 0.01).Cell("mimic_gold", 3.2).Cell("mimic_gold", 1.1)
            .Training(0.0105, 0.065).Skill("mimic_gold")
            .Adventurer(2, 0.0209f, 1.01f, (3.3, 0.03)).Adventurer(5, 0.0214f, 1.02f, (2.1, 0), (1.7, 0)).TakeEffect();
        var cell = PlayerData.UserDungeonSkillBoards.FirstData;
        SkillBoardEffect.UpdateSkill(cell.SkillboardId, cell.Level); // once more, though others have come since
        var game = LogicCalculations.Now;

        var server = new Rules()
            .WithBoard([.. PlayerData.UserDungeonSkillBoards
                .Select(own => MasterData.SkillBoardLevels.GetLevelData(own.SkillboardId, own.Level))])
            .WithParty(Party(), 0).WithRelics(0, PlayerData.UserLegacyItems.GetAll());

        Assert.Equal(ValuesOf(game), ValuesOf(server));
        Assert.True(server.MimicGold() > 100 && server.AllDamage() > 10);
    }

    [Fact]
    public void Another_party_changes_nothing_for_the_first_and_inherits_nothing()
    {
        new SmallGame().Skill("all_gold").Adventurer(1, (2, 0)).Adventurer(1, (3, 0));
        var both = new Rules().WithParty(Party(), 0);
        var second = both.WithParty(Party()[1..], 0);

        Assert.Equal((6, 3, 1), (both.AllGold(), second.AllGold(), second.WithParty([], 0).AllGold()));
    }

    static UserDungeonPartySlotData[] Party() =>
    [
        .. PlayerData.UserDungeonPartySlots.Select(slot => slot with
        {
            Enable = true,
            UserDungeonAdventurer = new()
            {
                Id = slot.Id, UserAdventurerData = PlayerData.UserAdventurer.GetData(slot.Id),
            },
        }),
    ];

    /// <summary>To the last digit: what is rounded up later would make much of it.</summary>
    static IEnumerable<(SkillEffectType, LargeNumber, LargeNumber, LargeNumber)> ValuesOf(Rules rules) =>
    [
        (SkillEffectType.all_legacy_item_damage, rules.AllLegacyItemBonus, 0, 0),
        .. Enum.GetValues<SkillEffectType>().Select(type => (
            type, rules.RelicValue(type, isTeleportBoost: true), rules.BoardValues.Get(type, 0),
            rules.SkillValues.Get(type, 0))),
    ];
}
