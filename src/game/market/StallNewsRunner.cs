using OSTREL.Films;
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// Tells the player what his stall has sold: in town at once, in the dungeon when the fight leaves time.
/// </summary>
public sealed class StallNewsRunner(Screen screen) : IInGameRunner, IMintContentsRunner
{
    static readonly TimeSpan PauseInTown = TimeSpan.FromSeconds(10), PauseInFight = TimeSpan.FromSeconds(30),
        PauseWithNews = TimeSpan.FromSeconds(3);

    /// <summary>For a line that nobody expects, in seconds.</summary>
    const float TimeToRead = 5;

    readonly record struct AskedMessage : IMessage;
    readonly record struct TellMessage : IMessage;

    public InGameOrder Order => InGameOrder.ShopNotification;
    public MintContentsOrder MintOrder => MintContentsOrder.StallNews;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<MintContentsRunner.InitMessage>((_, _) => AskAfter(TimeSpan.Zero)),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => AskAfter(TimeSpan.Zero)),
        Updater.CaseOf<AskedMessage>(OnAsked), Updater.CaseOf<TellMessage>(OnTell));

    static Command AskAfter(TimeSpan pause) => Dispatch.FromLoopTask(async cancel =>
    {
        await Frames.Current.RealDelay(pause, cancel);
        await PlayerData.UserSoldProductLogs.SyncFromServer(cancel);
        await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
        return new AskedMessage();
    });

    Command OnAsked(World world, AskedMessage _)
    {
        var isFighting = Run.IdOf(world) != 0;
        var isMoment = !AttentionRunner.IsCovered(screen) && (!isFighting || AttentionRunner.IsCalm(world));
        // A turn among all that waits may never come to a party that is stuck, so this one looks again soon.
        return StallNews.IsThere && !isMoment
            ? AskAfter(PauseWithNews)
            : Command.Batch(
                AskAfter(isFighting ? PauseInFight : PauseInTown),
                StallNews.IsThere ? Dispatch.Just<TellMessage>() : Command.None);
    }

    Command OnTell(World world, TellMessage _)
    {
        if (StallNews.Take() is not { } sales)
            return Command.None;
        var farewell = Command.None;
        // Whoever goes to another guild is seen off, wherever the player is.
        if (sales.People.Count > 0)
            farewell = Command.FromTask(cancel => FilmPlayer.Play(new GainFilm(MarketLooks.FarewellOf(sales)), cancel));
        else if (screen.Speaker is { } speak)
            speak(sales.Icon, Localizer.GetString("MARKET_SALES"), sales.InShort);
        else
            Frames.Current.Forget(() => screen.ShowToast(
                new SalesLine(sales)
                {
                    Width = 1180, Padding = (24, 18, 36, 28),
                },
                TimeToRead));
        ShopNotificationRunner.TellOfChange(world); // the way to the market tells it too
        return Command.Batch(
            farewell, Command.FromTask(MyPageTabInfoRunner.SyncStall),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)));
    }
}
