using OSTREL.Films;
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// The sixth adventurer makes the guild what it is called. He joins the main party only once, so the film comes only
/// once, and at once: a boss waits meanwhile. It stays due until the player has seen it, whatever ends the game before.
/// </summary>
public sealed class SixLampsRunner(Screen screen) : IInGameRunner
{
    const string Due = "InGame/SixLampsDue";

    /// <summary>How long the film waits for the promised guest, who may never come.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(6);

    public InGameOrder Order => InGameOrder.PartyInfo;

    /// <summary>The film waits for its moment, or plays.</summary>
    /// <param name="Guest">For whom the last lamp was lit; 0 for whoever came with it.</param>
    readonly record struct State(uint Guest, TimeSpan Since) : IState;

    /// <summary>All six are there.</summary>
    readonly record struct SixMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>((world, message) =>
            Command.Batch(Await(world), TellOfShop(world, message))),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((world, _) => Await(world)),
        Updater.CaseOf<SixMessage>(OnSix));

    internal static bool IsDue => Preferences.HasKey(Due)
        && PlayerData.UserDungeonPartySlots.GetCount >= InGameContents.MAX_PARTY_ADVENTURER_NUM;

    /// <summary>Call it before the server lights a lamp at home: the game may end before the answer is there.</summary>
    internal static void ShowOnceLit(int place)
    {
        if (place == InGameContents.MAX_PARTY_ADVENTURER_NUM)
            Preferences.SetInt(Due, 1);
    }

    internal static bool IsAtHome(World world) => Run.DungeonOf(world) == MasterData.Dungeon.GetMain().Id;

    static Command Await(World world)
    {
        if (!IsDue || !IsAtHome(world) || world.Entities.Count<State>() > 0)
            return Command.None;
        world.CreateEntity(new State(NextGuest.Promised?.Id ?? 0, Frames.Current.RealTime));
        return Dispatch.Just<SixMessage>();
    }

    /// <summary>Some of the lamps before open a door, too.</summary>
    Command TellOfShop(World world, InGamePartyRunner.RequestedUnlockSlotMessage message) =>
        message.IsSuccessful && TownDoors.IsNewcomer(world)
        && message.SelectSlotOrder == TownDoors.LampsOf(MintContentsRunner.ContentsType.Shop)
            ? Render.Just(_ => screen.Tell(Localizer.GetString("TOWN_SHOP_OPEN"), "tab_shop"))
            : Command.None;

    Command OnSix(World world, SixMessage message)
    {
        if (!ScreenManager.IsLoaded() || AttentionRunner.IsCovered(screen) || IsGuestComing(world)
            || IsPrizeShown(world))
            return ReadingRunner.Soon(message);
        var film = new SixLampsFilm(PlayerData.UserDungeonPartySlots.GetAll()
            .Take(InGameContents.MAX_PARTY_ADVENTURER_NUM)
            .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer).OfType<AdventurerData>());
        var opensDoors = TownDoors.IsNewcomer(world); // all others have found them open
        return Command.Batch(
            Command.FromLoopTask(async cancel =>
            {
                await FilmPlayer.Play(film, cancel);
                Preferences.DeleteKey(Due);
                if (opensDoors)
                    screen.Tell(Localizer.GetString("TOWN_DOORS_OPEN"), "home");
            }),
            Dispatch.Just<ReadingRunner.NewsMessage>());
    }

    /// <summary>The player has just opened a chest, and wants to know what it held.</summary>
    static bool IsPrizeShown(World world) => world.Entities.Any<MimicRunner.MimicState>(static mimic => mimic.IsOpened);

    static bool IsGuestComing(World world) => world.Entities.First<State>().Unwrap(
        state => state.Guest > 0 && state.Guest == NextGuest.Promised?.Id
            && Frames.Current.RealTime - state.Since < Patience, false);
}
