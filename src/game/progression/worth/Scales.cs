namespace OSTREL.InGame;

/// <summary>On which skills are weighed: the party that is in the dungeon, or that goes there next.</summary>
static class Scales
{
    /// <returns>Nothing while nobody fights.</returns>
    public static SkillScales? Of(ReadOnlyWorld world) => With(Companions.Of(world), world);

    /// <summary>Whoever does not fight counts as if he had joined where he helps most.</summary>
    public static SkillScales? For(UserAdventurerData person, ReadOnlyWorld world)
    {
        var party = Companions.Of(world);
        return With(party?.BestRoomFor(person) is { } room ? party.With(person, room.Place) : party, world);
    }

    static SkillScales? With(Companions? party, ReadOnlyWorld world) => party is { Party.Length: > 0 }
        ? new(party.Rules, party.Dungeon, party.Party, LevelOfMaster(party.Run, world))
        : null;

    static LargeNumber LevelOfMaster(uint run, ReadOnlyWorld world) => InGame.Run.Find(world).TryGet(out var played)
        ? played.Player.Level
        : LargeNumberExtra.Parse(PlayerData.UserDungeon.GetAll().First(row => row.Id == run).PlayerLevel);
}
