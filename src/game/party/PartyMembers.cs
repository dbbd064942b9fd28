namespace OSTREL.InGame;

/// <summary>Who is in the party.</summary>
static class PartyMembers
{
    /// <summary>
    /// All who fight, rested or not. Not every picture has room for all, so the oldest friend comes first, and then
    /// whoever is rarest.
    /// </summary>
    public static IEnumerable<UserAdventurerData> Fighters()
    {
        var fighters = PlayerData.UserDungeonPartySlots.GetAll()
            .Where(slot => slot is { Enable: true, UserDungeonAdventurer: not null })
            .Select(slot => InGameCharacterRunner.FindAdventurer(slot.UserDungeonAdventurer!.Id, out _, out var person)
                ? person
                : null)
            .OfType<UserAdventurerData>().OrderBy(person => person.Id).ToArray();
        return fighters.Take(1).Concat(
            fighters.Skip(1).OrderByDescending(person => person.Adventurer!.GetRarityIndex));
    }
}
