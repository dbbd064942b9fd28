using OSTREL.Films;
using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>Whether the player can see his fight, and whether it asks for his eyes and his hand.</summary>
public sealed class AttentionRunner(Screen screen) : IInGameRunner
{
    /// <param name="HiddenAt">
    /// Since then something covers the fight, in real time. Nothing while it can be seen.
    /// </param>
    /// <param name="HasFilm">It is a film, and the player can do nothing but watch.</param>
    public record struct State(TimeSpan? HiddenAt, bool HasFilm) : IState;

    public InGameOrder Order => InGameOrder.Reading;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart), Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    /// <summary>Whether something lies over the fight.</summary>
    public static bool IsCovered(Screen screen) =>
        screen.Windows.Count > 0 || FilmPlayer.IsPlaying(screen) || screen.HasMenu || SpendingWalletPresenter.IsOpen;

    /// <summary>The same in the loop, where a popup is there before its window.</summary>
    public static bool HasWindow(World world, Screen screen) =>
        world.Entities.Count<PopupRunner.State>() > 0 || IsCovered(screen);

    /// <summary>How long the player has not seen his fight; zero while he does.</summary>
    public static TimeSpan TimeAway(ReadOnlyWorld world) =>
        world.Entities.First<State>().WithDefault(default).HiddenAt is { } since
            ? Frames.Current.RealTime - since
            : TimeSpan.Zero;

    public static bool IsWatchingFilm(ReadOnlyWorld world) =>
        world.Entities.First<State>().WithDefault(default).HasFilm;

    /// <summary>Nothing is there that asks for the player's eyes or hand.</summary>
    public static bool IsCalm(World world) => !Run.Of(world).Enemy.IsBoss && !IsChestThere(world);

    /// <summary>
    /// The room has only begun, too: a strong party is soon through, and its boss would come and go while the player
    /// reads.
    /// </summary>
    public static bool IsQuiet(World world)
    {
        var room = Run.Of(world).Room;
        var isBossNear = room.NowEnemyCount > 1 && !room.IsSwitchEnemy;
        return !isBossNear && IsCalm(world);
    }

    /// <summary>It runs off soon, so nothing else may ask for the player's eyes.</summary>
    public static bool IsChestThere(World world) =>
        world.Entities.Any<MimicRunner.MimicState>(static mimic => !mimic.IsOpened);

    static Command OnStart(World world)
    {
        world.CreateEntity(new State(HiddenAt: null, HasFilm: false));
        return Command.None;
    }

    Command OnUpdate(World world, InGameRunner.UpdateMessage _)
    {
        var isHidden = HasWindow(world, screen) || !ScreenManager.IsLoaded();
        world.Entities.InspectFirst<State>((ref state) => state = new(
            isHidden ? state.HiddenAt ?? Frames.Current.RealTime : null, FilmPlayer.IsPlaying(screen)));
        return Command.None;
    }
}
