using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>Whoever is in town hears within a minute what his stall has sold.</summary>
public sealed class StallNewsRunner(Screen screen) : IMintContentsRunner
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(1);

    readonly record struct AskedMessage : IMessage;

    public MintContentsOrder MintOrder => MintContentsOrder.StallNews;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<MintContentsRunner.InitMessage>((_, _) => AskAfter(TimeSpan.Zero)),
        Updater.CaseOf<AskedMessage>(OnAsked));

    static Command AskAfter(TimeSpan pause) => Dispatch.FromLoopTask(async cancel =>
    {
        await Frames.Current.RealDelay(pause, cancel);
        await PlayerData.UserSoldProductLogs.SyncFromServer(cancel);
        await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
        return new AskedMessage();
    });

    Command OnAsked(World world, AskedMessage _)
    {
        if (StallNews.Take() is not { } sales)
            return AskAfter(Pause);
        Frames.Current.Forget(() => screen.ShowToast(new SalesLine(sales)
        {
            Width = 1180, Padding = (24, 18, 36, 28),
        }));
        ShopNotificationRunner.TellOfChange(world); // the door to the market tells it too
        return Command.Batch(
            AskAfter(Pause), Command.FromTask(MyPageTabInfoRunner.SyncStall), Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)));
    }
}
