namespace OSTREL.InGame;

/// <summary>Who of the party can learn a skill now, and whether the player has ever heard of it.</summary>
static class Pupils
{
    internal const string HeardKey = "PUPILS_HEARD";

    /// <summary>The adventurer's first free place that is awake and for which there is a shard; 0 for none.</summary>
    /// <param name="open">How many of his skills work where he stands.</param>
    public static uint PlaceOf(UserAdventurerData hero, int open, UserItemData[] items) =>
        Enumerable.Range(1, open).Select(place => (uint)place).FirstOrDefault(place =>
            hero.Adventurer!.CanChangeSkill(place)
            && hero.Adventurer.GetMaybePassiveSkill(place).Unwrap(skill => skill.SkillId, 0u) == 0
            && SkillReplaceLooks.ShardsFor(hero.Id, place, items).Owned.Length > 0);

    /// <summary>Whoever has heard of one knows how it goes, and a badge marks the others.</summary>
    public static void Hear() => Preferences.SetInt(HeardKey, 1);

    /// <summary>Who can learn next: the rarest, whom a shard's own window names first as well.</summary>
    public static Pupil? Next(ReadOnlyWorld world)
    {
        var items = Purse.Of(world).Items;
        return (
            from slot in world.Entities.ToList<InGamePartyRunner.SlotState>()
            let hero = InGameCharacterRunner.FindAdventurer(slot.UserDungeonAdventurerId, out _, out var found)
                ? found
                : null
            where hero is not null && PlaceOf(hero, SlotSkills.CountAt(slot.Level), items) > 0
            orderby hero.Adventurer!.GetRarityIndex descending, hero.Id
            select (Pupil?)new Pupil(slot.Order, hero.Name, IsNews: !Preferences.HasKey(HeardKey))).FirstOrDefault();
    }
}
