using OSTREL.Films;

namespace OSTREL.InGame;

/// <summary>
/// The sixth adventurer makes the guild what it is called. He joins the main party only once, so the film comes only
/// once, and not over a boss: nobody shall look up from it into a fight that is half lost. Whoever leaves before sees
/// it when he comes back.
/// </summary>
public sealed class SixLampsRunner : IInGameRunner
{
    const string Due = "InGame/SixLampsDue";

    public InGameOrder Order => InGameOrder.PartyInfo;

    /// <summary>All six are there.</summary>
    readonly record struct SixMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((world, _) =>
            Preferences.HasKey(Due) && IsAtHome(world) ? OnSix(world, default) : Command.None),
        Updater.CaseOf<SixMessage>(OnSix));

    /// <summary>The sixth lamp was lit from town, where nobody sees it burn.</summary>
    internal static void ShowLater() => Preferences.SetInt(Due, 1);

    static bool IsAtHome(World world) => Run.DungeonOf(world.AsReadOnly()) == MasterData.Dungeon.GetMain().Id;

    static Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (message is not { IsSuccessful: true, SelectSlotOrder: InGameContents.MAX_PARTY_ADVENTURER_NUM }
            || !IsAtHome(world))
            return Command.None;
        ShowLater();
        return OnSix(world, default);
    }

    static Command OnSix(World world, SixMessage message)
    {
        if (!Preferences.HasKey(Due))
            return Command.None;
        // A chest on legs waits behind the film, and the film for whom the last lamp was lit.
        if (Run.Of(world).Enemy.IsBoss || NextGuest.Promised is not null)
            return ReadingRunner.Soon(message);
        Preferences.DeleteKey(Due);
        var film = new SixLampsFilm(PlayerData.UserDungeonPartySlots.GetAll()
            .Take(InGameContents.MAX_PARTY_ADVENTURER_NUM)
            .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer).OfType<AdventurerData>());
        return Command.Batch(
            Command.FromLoopTask(cancel => FilmPlayer.Play(film, cancel)), Dispatch.Just<ReadingRunner.NewsMessage>());
    }
}
