namespace OSTREL.InGame;

/// <summary>Whoever steps back from the party says a word, and beside it one sees who comes instead.</summary>
static class Handover
{
    /// <summary>More would speak until the next fight is over.</summary>
    const int Speakers = 3;

    public static async Task<Saying[]> Between(Lineup before, Lineup after, CancellationToken cancel)
    {
        var (old, now) = (PeopleIn(before), PeopleIn(after));
        var changes = old.ExceptBy(now.Select(one => one.Id), one => one.Id)
            .Zip(now.ExceptBy(old.Select(one => one.Id), one => one.Id));
        return await Task.WhenAll(
            changes.Take(Speakers).Select(change => WordsOf(change.First, change.Second, cancel)));
    }

    static UserAdventurerData[] PeopleIn(Lineup lineup) =>
    [
        .. lineup.Slots.OrderBy(slot => slot.SlotId).Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData)
            .OfType<UserAdventurerData>(),
    ];

    static async Task<Saying> WordsOf(
        UserAdventurerData leaving, UserAdventurerData coming, CancellationToken cancel) =>
        new("", PersonalWords.FarewellOf(leaving.Adventurer!), leaving.Name)
        {
            Face = await CharacterModelData.GetIcon(new(leaving.Adventurer!), cancel),
            Successor = await CharacterModelData.GetIcon(new(coming.Adventurer!), cancel),
            Turn = Saying.Rank.Urgent,
        };
}
