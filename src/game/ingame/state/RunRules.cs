namespace OSTREL.InGame;

/// <summary>What counts in this world.</summary>
public record struct RulesState(Rules Rules) : IState;

/// <summary>
/// Where the game gets the <see cref="Rules"/> of the run that is played: a handler asks once and hands them on. Who
/// has no world, such as a view, a component or a sum, cannot ask and has to be told.
/// </summary>
static class RunRules
{
    extension(Rules)
    {
        public static Rules Of(ReadOnlyWorld world) => world.Entities.First<RulesState>().TryGet(out var state)
            ? state.Rules
            : throw new InvalidOperationException("Nobody has said what counts in this world.");
    }

    /// <summary>
    /// From here on the run goes by these, and so do the damage of its slots and the pace of its fighters. Views are
    /// told by <see cref="InGamePartyRunner.TellOfChange"/>.
    /// </summary>
    public static void Set(this World world, Rules rules)
    {
        if (world.Entities.Count<RulesState>() == 0)
            world.CreateEntity(new RulesState(rules));
        else
            world.Entities.InspectFirst<RulesState>((ref state) => state.Rules = rules);
        if (!Run.Find(world).TryGet(out _))
            return;
        InGamePartyRunner.UpdateSlotsDPS(world);
        InGameCharacterRunner.UpdateAdventurerInterval(world);
    }

    /// <summary>The rules with the player's relics and his skill board as they are now.</summary>
    public static Rules WithBelongings(this Rules rules, uint dungeon) => rules
        .WithBoard(PlayerData.UserDungeonSkillBoards.GetAll())
        .WithRelics(
            MasterData.Dungeon.GetData(dungeon).DungeonDetailData.LegacyItemGroupId,
            PlayerData.UserLegacyItems.GetAll());
}
