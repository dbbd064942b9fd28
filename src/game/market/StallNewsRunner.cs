using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// Tells the player what his stall has sold: in town at once, in the dungeon when the fight leaves time.
/// </summary>
public sealed class StallNewsRunner(Screen screen) : IInGameRunner, IMintContentsRunner
{
    static readonly TimeSpan PauseInTown = TimeSpan.FromSeconds(10), PauseInFight = TimeSpan.FromMinutes(1);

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

    static Command OnAsked(World world, AskedMessage _)
    {
        var isFighting = Run.IdOf(world.AsReadOnly()) != 0;
        return Command.Batch(
            AskAfter(isFighting ? PauseInFight : PauseInTown),
            !StallNews.IsThere ? Command.None
                : isFighting ? ReadingRunner.InTurn("Stall", Dispatch.Just<TellMessage>())
                : Dispatch.Just<TellMessage>());
    }

    Command OnTell(World world, TellMessage _)
    {
        if (StallNews.Take() is not { } sales)
            return Command.None;
        if (screen.Speaker is { } speak)
            speak(sales.Icon, Localizer.GetString("MARKET_SALES"), sales.InShort);
        else
            Frames.Current.Forget(() => screen.ShowToast(new SalesLine(sales)
            {
                Width = 1180, Padding = (24, 18, 36, 28),
            }));
        ShopNotificationRunner.TellOfChange(world); // the way to the market tells it too
        return Command.Batch(
            Command.FromTask(MyPageTabInfoRunner.SyncStall),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)));
    }
}
