using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>
/// Windows that would open by themselves wait here for a quiet moment: no boss, no chest to be caught, nothing else to
/// read, and a while since the last of them.
/// </summary>
public sealed class ReadingRunner(Screen screen) : IInGameRunner
{
    /// <summary>So long the player may play between two of them, and after a window that he has opened.</summary>
    const float Pause = 60, Breath = 2;

    /// <param name="Rest">In seconds, until the next may open.</param>
    /// <param name="IsArriving">The player has not played yet: what he sees now has opened by itself.</param>
    /// <param name="HiddenAt">Since then something covers the fight, in real time. Nothing while it can be seen.</param>
    public record struct State(Page[] Waiting, float Rest, bool IsArriving, TimeSpan? HiddenAt) : IState;

    /// <param name="Key">Nobody waits twice with the same one.</param>
    public readonly record struct Page(string Key, Command Open);

    /// <summary>Somebody has something for the player to read.</summary>
    public readonly record struct ReadMessage(Page Page) : IMessage;

    public InGameOrder Order => InGameOrder.Reading;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<ReadMessage>(OnRead),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    public static Command WhenQuiet(string key, Command open) => Dispatch.Just(_ => new ReadMessage(new(key, open)));

    /// <summary>So long the player has not seen his fight; zero while he does.</summary>
    public static TimeSpan TimeAway(ReadOnlyWorld world) =>
        world.Entities.First<State>().WithDefault(default).HiddenAt is { } since
            ? Frames.Current.RealTime - since
            : TimeSpan.Zero;

    static Command OnStart(World world)
    {
        world.CreateEntity(new State([], Breath, IsArriving: true, HiddenAt: null));
        return Command.None;
    }

    static Command OnRead(World world, ReadMessage message)
    {
        world.Entities.InspectFirst<State>((ref state) =>
        {
            if (state.Waiting.All(page => page.Key != message.Page.Key))
                state.Waiting = [.. state.Waiting, message.Page];
        });
        return Command.None;
    }

    Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        // A popup is there before its window, and a prize has a window that is no popup.
        var isReading = world.Entities.Count<PopupRunner.State>() + screen.Windows.Count > 0;
        var isHidden = isReading || SpendingWalletPresenter.IsOpen;
        world.Entities.InspectFirst<State>((ref state) =>
            state.HiddenAt = isHidden ? state.HiddenAt ?? Frames.Current.RealTime : null);
        if (!Run.IsInProgress(world) || SpendingWalletPresenter.IsOpen)
            return Command.None;
        var isQuiet = IsQuiet(world);
        var isLesson = world.Entities.Count<TutorialPopupRunner.TutorialWindowDetailUIState>() > 0;
        Command? next = null;
        world.Entities.InspectFirst<State>((ref state) =>
        {
            if (isReading)
            {
                state.Rest = Math.Max(state.Rest, state.IsArriving || isLesson ? Pause : Breath);
                return;
            }
            state.Rest = Math.Max(state.Rest - message.Dt, 0);
            state.IsArriving &= state.Rest > 0;
            if (!isQuiet || state.Rest > 0 || state.Waiting is not [var page, .. var others])
                return;
            (next, state.Waiting, state.Rest) = (page.Open, others, Pause);
        });
        return next ?? Command.None;
    }

    /// <summary>
    /// The room has only begun, too: a strong party is soon through, and its boss would come and go while the player
    /// reads.
    /// </summary>
    static bool IsQuiet(World world)
    {
        var room = Run.Of(world).Room;
        var isBossNear = room.NowEnemyCount > 1 && !room.IsSwitchEnemy;
        return !isBossNear && !Run.Of(world).Enemy.IsBoss
            && !world.Entities.Any<MimicRunner.MimicState>(static mimic => !mimic.IsOpened);
    }
}
