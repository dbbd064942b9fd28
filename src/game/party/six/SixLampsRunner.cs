using OSTREL.Films;

namespace OSTREL.InGame;

/// <summary>
/// The sixth adventurer makes the guild what it is called. He joins the main party only once, so the film comes only
/// once, and not over a boss: nobody shall look up from it into a fight that is half lost.
/// </summary>
public sealed class SixLampsRunner : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PartyInfo;

    /// <summary>All six are there.</summary>
    readonly record struct SixMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked),
        Updater.CaseOf<SixMessage>(OnSix));

    static Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (message is not { IsSuccessful: true, SelectSlotOrder: InGameContents.MAX_PARTY_ADVENTURER_NUM }
            || Run.DungeonOf(world.AsReadOnly()) != MasterData.Dungeon.GetMain().Id)
            return Command.None;
        return OnSix(world, default);
    }

    static Command OnSix(World world, SixMessage message)
    {
        if (!ReadingRunner.IsCalm(world))
            return ReadingRunner.Soon(message);
        var film = new SixLampsFilm(PlayerData.UserDungeonPartySlots.GetAll()
            .Take(InGameContents.MAX_PARTY_ADVENTURER_NUM)
            .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer).OfType<AdventurerData>());
        return Command.Batch(
            Command.FromLoopTask(cancel => FilmPlayer.Play(film, cancel)), Dispatch.Just<ReadingRunner.NewsMessage>());
    }
}
