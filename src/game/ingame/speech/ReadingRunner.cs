using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>
/// All that is new waits here for its turn, so that it comes one by one: no boss is there, no chest to be caught,
/// nothing else to read, and the last of it was a while ago. A window that opens by itself also waits for a hand that
/// rests.
/// </summary>
public sealed class ReadingRunner(Screen screen) : IInGameRunner
{
    /// <summary>Seconds until something may open after a window that came by itself, and after any other.</summary>
    const float Pause = 60, Breath = 2;

    /// <summary>Seconds after which a hand is not tapping any more, and for which it can hold a window up.</summary>
    const float RestingHand = 2, Patience = 45;

    /// <summary>Seconds after the last press until a player is done with buying. He may hold it up for ever.</summary>
    const float BusyHand = 5;

    static readonly TimeSpan Moment = TimeSpan.FromSeconds(0.5);

    /// <param name="Rest">In seconds, until the next may open.</param>
    /// <param name="HeldUp">So long only a tapping hand has kept the next one from opening, in seconds.</param>
    /// <param name="IsArriving">The player has not played yet: what he sees now has opened by itself.</param>
    public record struct State(Page[] Waiting, float Rest, float HeldUp, bool IsArriving) : IState;

    public enum PageKind
    {
        Window,

        /// <summary>It stops the time, and wants to be read while a boss stands there.</summary>
        AboutBoss,

        /// <summary>A word or a badge. Nothing opens, so no hand has to rest for it.</summary>
        Word,
    }

    /// <param name="Key">Nobody waits twice with the same one, or loses his place.</param>
    public readonly record struct Page(string Key, Command Open, PageKind Kind = PageKind.Window);

    /// <summary>Somebody has something for the player to read.</summary>
    public readonly record struct ReadMessage(Page Page) : IMessage;

    /// <summary>Something new has come out of turn. The next page waits as it does after one of its own.</summary>
    public readonly record struct NewsMessage : IMessage;

    public InGameOrder Order => InGameOrder.Reading;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<ReadMessage>(OnRead),
        Updater.CaseOf<NewsMessage>((world, _) => OnNews(world)),
        Updater.CaseOf<InGamePrestigeRunner.ReturnStageTransitionMessage>((world, _) => OnNews(world)),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    public static Command WhenQuiet(string key, Command open) => Dispatch.Just(_ => new ReadMessage(new(key, open)));

    /// <summary>For a word or a badge, which needs no resting hand.</summary>
    public static Command InTurn(string key, Command say) =>
        Dispatch.Just(_ => new ReadMessage(new(key, say, PageKind.Word)));

    /// <summary>Comes again in a moment, for what waits until the fight <see cref="AttentionRunner.IsCalm"/>.</summary>
    public static Command Soon<M>(M message) where M : struct, IMessage => Dispatch.FromLoopTask(async cancel =>
    {
        await Frames.Current.Delay(Moment, cancel);
        return message;
    });

    static Command OnStart(World world)
    {
        world.CreateEntity(new State([], Breath, HeldUp: 0, IsArriving: true));
        return Command.None;
    }

    static Command OnRead(World world, ReadMessage message)
    {
        var page = message.Page;
        world.Entities.InspectFirst<State>((ref state) =>
        {
            var place = Array.FindIndex(state.Waiting, other => other.Key == page.Key);
            state.Waiting = place < 0 ? [.. state.Waiting, page]
                : [.. state.Waiting[..place], page, .. state.Waiting[(place + 1)..]];
        });
        return Command.None;
    }

    static Command OnNews(World world)
    {
        world.Entities.InspectFirst<State>((ref state) => state.Rest = Pause);
        return Command.None;
    }

    Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        if (!Run.IsInProgress(world) || SpendingWalletPresenter.IsOpen)
            return Command.None;
        return AttentionRunner.HasWindow(world, screen) ? OnReading(world) : OpenNext(world, message.Dt);
    }

    Command OnReading(World world)
    {
        var isLesson = world.Entities.Count<TutorialPopupRunner.TutorialWindowDetailUIState>() > 0;
        world.Entities.InspectFirst<State>((ref state) =>
        {
            var hasOpenedByItself = isLesson || (state.IsArriving && !screen.HasMenu);
            state.Rest = Math.Max(state.Rest, hasOpenedByItself ? Pause : Breath);
        });
        return Command.None;
    }

    Command OpenNext(World world, float seconds)
    {
        var (isCalm, isQuiet, isBossThere) = (
            AttentionRunner.IsCalm(world), AttentionRunner.IsQuiet(world), IsBossThere(world));
        Page? next = null;
        world.Entities.InspectFirst<State>((ref state) =>
        {
            state.Rest = Math.Max(state.Rest - seconds, 0);
            state.IsArriving &= state.Rest > 0;
            var (isTime, hasWindow) = (
                state.Rest == 0, state.Waiting.Any(static page => page.Kind == PageKind.Window));
            if (isTime && isQuiet && hasWindow)
                state.HeldUp += seconds;
            var isBusy = IsHandBusy(state.HeldUp);
            var place = Array.FindIndex(state.Waiting, page => page.Kind switch
            {
                PageKind.AboutBoss => isBossThere,
                // A window that needs a quieter moment would never get its turn.
                PageKind.Word => isTime && (isQuiet || (isCalm && !hasWindow)),
                _ => isTime && isQuiet && !isBusy,
            });
            if (place < 0)
                return;
            next = state.Waiting[place];
            (state.Waiting, state.Rest, state.HeldUp) = (
                [.. state.Waiting.Where((_, other) => other != place)], Pause, 0);
        });
        return next is not { } page ? Command.None
            : page.Kind == PageKind.Word ? page.Open
            : Command.Batch(Render.Just(_ => screen.Covers.Add(new TapGuard())), page.Open);
    }

    bool IsBuying => screen.Time - screen.LastPress < BusyHand;

    bool IsTapping => screen.Time - screen.LastInput <= RestingHand;

    bool IsHandBusy(float heldUp) => IsBuying || (IsTapping && heldUp < Patience);

    static bool IsBossThere(World world) =>
        Run.Of(world).Enemy is { IsBoss: true, Spawned: true } boss && boss.Hp > 0
        && !AttentionRunner.IsChestThere(world);
}
