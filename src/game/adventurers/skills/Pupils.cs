namespace OSTREL.InGame;

/// <summary>Who of the party can learn a skill now, and of whom the player has heard it.</summary>
static class Pupils
{
    const string HeardKey = "PUPILS_HEARD";

    /// <summary>The adventurer's first free place that is awake and for which there is a shard; 0 for none.</summary>
    /// <param name="open">How many of his skills work where he stands.</param>
    public static uint PlaceOf(UserAdventurerData hero, int open, UserItemData[] items) =>
        Enumerable.Range(1, open).Select(place => (uint)place).FirstOrDefault(place =>
            hero.Adventurer!.CanChangeSkill(place)
            && hero.Adventurer.GetMaybePassiveSkill(place).Unwrap(skill => skill.SkillId, 0u) == 0
            && SkillReplaceLooks.ShardsFor(hero.Id, place, items).Owned.Length > 0);

    /// <summary>Who can learn next. Somebody of whom the player has not heard comes first.</summary>
    public static Pupil? Next(ReadOnlyWorld world)
    {
        var heard = Preferences.GetString(HeardKey);
        return In(world).Select(one => new Pupil(one.Slot, one.Name, IsNews: !heard.Contains(one.Mark)))
            .OrderByDescending(pupil => pupil.IsNews).Cast<Pupil?>().FirstOrDefault();
    }

    /// <summary>Whoever has heard of one knows how it goes. He may want to keep his shards.</summary>
    public static void Hear(ReadOnlyWorld world)
    {
        var heard = Preferences.GetString(HeardKey);
        Preferences.SetString(HeardKey, string.Concat(
            In(world).Select(one => one.Mark).Where(mark => !heard.Contains(mark)).Prepend(heard)));
    }

    static IEnumerable<(int Slot, string Name, string Mark)> In(ReadOnlyWorld world)
    {
        var items = Purse.Of(world).Items;
        foreach (var slot in world.Entities.ToList<InGamePartyRunner.SlotState>().OrderBy(slot => slot.Order))
            if (InGameCharacterRunner.FindAdventurer(slot.UserDungeonAdventurerId, out _, out var hero)
                && PlaceOf(hero, SlotSkills.CountAt(slot.Level), items) is > 0 and var place)
                yield return (slot.Order, hero.Name, $"[{hero.Id}.{place}]");
    }
}
