namespace OSTREL.InGame;

/// <summary>
/// Tells whoever was out for a moment how far his party has come without him. A longer absence has a window of its own.
/// </summary>
public sealed class MeanwhileRunner(InGameLayout layout) : IInGameRunner
{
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
        var left = world.Entities.First<FightBookmark>().WithDefault(default).Room;
        var rooms = (int)Run.Of(world).RoomTotal - left;
        if (left == 0 || rooms <= 0 || world.Entities.Count<ToldState>() > 0)
            return Command.None;
        return Command.FromTask(async cancel =>
        {
            await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
            layout.Speech.Say(new("hourglass", Localizer.GetStringFormat("INGAME_MEANWHILE", rooms)));
        });
    }
}
