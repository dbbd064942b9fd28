namespace Tests;

/// <summary>Rules are a value: whoever changes the party or the relics gets new ones.</summary>
public class RulesTests
{
    [Fact]
    public void Another_party_changes_nothing_for_the_first_and_inherits_nothing()
    {
        new SmallGame().Skill("all_gold").Adventurer(1, (2, 0)).Adventurer(1, (3, 0));
        var both = new Rules().WithParty(SmallGame.Party, dungeon: 0);
        var second = both.WithParty(SmallGame.Party.Skip(1), dungeon: 0);

        Assert.Equal((6, 3, 1), (both.AllGold(), second.AllGold(), second.WithParty([], dungeon: 0).AllGold()));
    }

    [Fact]
    public void What_a_dungeon_adds_for_its_favourites_helps_the_whole_party()
    {
        new SmallGame().Skill("all_gold").Adventurer(1, (2, 0)).Adventurer(1, (3, 0));
        MasterData.AdventurerDungeonEffectData.AddData(
            new() { ConditionType = "rarity", ConditionValue = "rare", DpsMultiplierIncrement = 0.5f });

        Assert.Equal(1, new Rules().WithParty(SmallGame.Party, dungeon: 0).DungeonDps);
    }
}
