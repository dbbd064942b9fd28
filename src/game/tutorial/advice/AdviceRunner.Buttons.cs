namespace OSTREL.InGame;

/// <summary>How the player is led to a button in one of the tabs.</summary>
public sealed partial class AdviceRunner
{
    const float PatienceWithTabs = 1.5f;

    /// <summary>After so many returns the player knows where his friends are called back.</summary>
    const int Journeys = 3;

    /// <summary>Nobody wants to hear of home who has just come from there.</summary>
    static readonly TimeSpan ShortestJourney = TimeSpan.FromMinutes(7);

    /// <summary>Opens the tab before the player can see it, for it must not change under his finger.</summary>
    static Command OnWayBack(World world, InGamePrestigeRunner.ReturnToDungeonMessage _) =>
        PlaceAfterHome(world) is { } place ? Open(place.Tab) : Command.None;

    /// <summary>
    /// Back from home the player stands there almost alone, and is led to the press that mends it. Whoever has opened
    /// another tab by now stays there.
    /// </summary>
    Command OnBackFromHome(World world, InGamePrestigeRunner.ReturnStageTransitionMessage _)
    {
        world.Entities.InspectFirst<State>(static (ref state) =>
            state.HomeFrom = Frames.Current.RealTime + ShortestJourney);
        return PlaceAfterHome(world) is { } place ? PointAt(place.Tab, place.Button) : Command.None;
    }

    static (FooterType Tab, string Button)? PlaceAfterHome(World world) =>
        Run.Of(world).Floor.PrestigeNum <= Journeys ? PlaceOf(new(AdviceKind.CallFriends, Gain: 0)) : null;

    static Command Open(FooterType tab) => Dispatch.Just(_ => new InGameFooterRunner.CheckSliderWindowLoadMessage(
        ShouldGetState: false, IsUseButton: false, IsLockScaling: false, HalfSize: false, (int)tab));

    /// <summary>Opens the tab and shows the button there, which may lie far down in a list.</summary>
    /// <param name="isAsked">The player has pressed for it, and must see something.</param>
    Command Show(FooterType tab, string button, bool isAsked = false) =>
        Command.Batch(Open(tab), PointAt(tab, button, isAsked));

    Command PointAt(FooterType tab, string button, bool isAsked = false) => Dispatch.FromLoopTask(async cancel =>
    {
        var end = Frames.Current.RealTime + TimeSpan.FromSeconds(PatienceWithTabs);
        await Frames.Current.WaitUntil(
            () => layout.FindInPanel(button) is not null || Frames.Current.RealTime > end, cancel);
        if (layout.FindInPanel(button) is not { } found)
            return new ArrivedMessage(tab, button, IsInVain: isAsked);
        var row = found;
        while (row.Parent is { Parent: not (null or ScrollView) })
            row = row.Parent;
        if (row.Parent?.Parent is ScrollView list)
            list.Reveal(row);
        found.Sparkle();
        _ = found.Pop();
        return new ArrivedMessage(tab, button, IsInVain: false);
    });

    /// <summary>Where the button has gone with the gold for it, the player hears what pays instead.</summary>
    static Command OnArrived(World world, ArrivedMessage message) => message.IsInVain
        ? OnOpen(world, new("ADVICE_TITLE"))
        : Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(new(message.Tab, message.Button)));
}
