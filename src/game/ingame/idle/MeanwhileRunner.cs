namespace OSTREL.InGame;

/// <summary>
/// Tells whoever was out for a moment how far his party has come without him, and whoever comes to another dungeon for
/// the first time why it does not begin there. A longer absence has a window of its own.
/// </summary>
public sealed class MeanwhileRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>A run that is younger has begun with this visit.</summary>
    static readonly TimeSpan FirstMoments = TimeSpan.FromMinutes(1);

    /// <summary>There when the window tells it.</summary>
    record struct ToldState : IState;

    public InGameOrder Order => InGameOrder.IdleReward;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<IdleRewardRunner.OpenWelcomeBackPopupMessage>((world, _) =>
        {
            world.CreateEntity(new ToldState());
            return Command.None;
        }),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnBegun));

    Command OnBegun(World world, InGameRunner.SpawnLoadedMessage _)
    {
        var (left, here) = (world.Entities.First<FightBookmark>().WithDefault(default).Room, Run.Of(world));
        var rooms = (int)here.RoomTotal - left;
        if (here.RoomTotal > 1 && MasterData.Dungeon.GetData(here.DungeonId).IsEvent
            && GameTimer.Now - PlayerData.UserDungeon.GetData(here.Id).CreatedAt < FirstMoments)
            return Say("event_treasure", "INGAME_HEAD_START", (int)here.RoomTotal - 1);
        return left == 0 || rooms <= 0 || world.Entities.Count<ToldState>() > 0
            ? Command.None
            : Say("hourglass", "INGAME_MEANWHILE", rooms);
    }

    Command Say(string icon, string label, int rooms) => Command.FromTask(async cancel =>
    {
        await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
        layout.Speech.Say(new(icon, Localizer.GetStringFormat(label, rooms)));
    });
}
