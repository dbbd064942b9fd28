namespace OSTREL.InGame;

/// <summary>The window behind the light bulb.</summary>
public sealed partial class AdviceRunner
{
    /// <summary>The picture beside the way to the help pages.</summary>
    const string HelpPicture = "tutorial_detail_reward1";

    static Command OnOpen(World world, OpenMessage message)
    {
        var state = Weigh(world, State.Of(world) with { Chosen = default });
        Say(world, state);
        Hear(world, [.. state.Counsel.Best.Select(advice => advice.Kind)]);
        return world.Entities.Any<WindowState>(_ => true)
            ? Command.None
            : PopupRunner.Open(world, message.Title, new WindowState(message.Read ?? state.Counsel));
    }

    Command BindWindow(WindowState state, ReadOnlyEntity entity, ReadOnlyWorld world, AdviceUI view)
    {
        var (id, counsel) = (entity.Id, state.Counsel);
        view.Show(AdviceLooks.Of(counsel));
        Frames.Current.Forget(async () => view.HelpPicture = await ScenePictures.Get(HelpPicture));
        return Command.Batch(
            Render.OnEvent(view.OnHelp, _ => popups.Close(id, PopUpUI.CloseType.OK)),
            Dispatch.OnEvent(view.OnHelp, now => new TutorialPopupRunner.OpenTutorialRewardTipUIMessage(
                TutorialRunner.TutorialProgressState.Of(now).IsCompleted,
                Then: Dispatch.Just(_ => new OpenMessage("ADVICE_TITLE", counsel)))),
            Dispatch.OnEvent(view.OnFollow, (place, _) => new PopupRunner.AsyncCloseMessage(
                id, Dispatch.Just(_ => new FollowMessage(counsel.Best[place])))));
    }

    Command OnFollow(World world, FollowMessage message)
    {
        Say(world, Weigh(world, State.Of(world) with { Chosen = message.Advice }));
        return WayOf(world, message.Advice);
    }
}
