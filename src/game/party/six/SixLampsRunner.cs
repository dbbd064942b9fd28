using OSTREL.Films;

namespace OSTREL.InGame;

/// <summary>
/// The sixth adventurer makes the guild what it is called. He joins the main party only once, so the film comes only
/// once.
/// </summary>
public sealed class SixLampsRunner : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PartyInfo;

    public Updater GetUpdater() => Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked);

    static Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (message is not { IsSuccessful: true, SelectSlotOrder: InGameContents.MAX_PARTY_ADVENTURER_NUM }
            || Run.DungeonOf(world.AsReadOnly()) != MasterData.Dungeon.GetMain().Id)
            return Command.None;
        var film = new SixLampsFilm(PlayerData.UserDungeonPartySlots.GetAll()
            .Take(InGameContents.MAX_PARTY_ADVENTURER_NUM)
            .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer).OfType<AdventurerData>());
        return Command.Batch(
            Command.FromLoopTask(cancel => FilmPlayer.Play(film, cancel)), Dispatch.Just<ReadingRunner.NewsMessage>());
    }
}
