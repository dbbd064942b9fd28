using OSTREL.InGame;
using OSTREL.Title;

namespace OSTREL.Story;

/// <summary>Tells a newcomer whose house this is, and asks for his name.</summary>
public sealed class StoryRunner
{
    public record struct InputPlayerNameState : IState;
    public record struct NextSceneState(NextScene Type) : IState;

    public enum NextScene { InGame, Boot }

    public readonly record struct InputPlayerNameShowMessage : IMessage;
    public readonly record struct UpdateUserNameMessage(string UserName) : IMessage;
    public readonly record struct CheckUpdateUserNameCompletedMessage(bool IsSuccessful, string UserName) : IMessage;
    public readonly record struct InputPlayerNameDeleteMessage(string UserName) : IMessage;
    public readonly record struct NextSceneMessage : IMessage;

    static readonly TimeSpan LogoTime = TimeSpan.FromSeconds(8);

    readonly StoryUI view;
    readonly Updater updater;

    public StoryRunner(StoryUI view, PopUpUI ui, PopupRunner popups)
    {
        this.view = view;
        updater = Updater.Batch(
            Updater.FromCommand(Command.Batch(
                Render.Just(_ =>
                {
                    Frames.Current.Forget(ScreenManager.FadePanelClose);
                    view.Fade();
                }),
                Dispatch.OnEvent(view.OnNext, _ => new InputPlayerNameShowMessage()),
                PopupRunner.SpawnContent<InputPlayerNameState, StoryPlayerUI>(
                    ui, () => new StoryPlayerUI(),
                    (_, _, _, name) =>
                        Dispatch.OnEvent(name.OnChangeName, (text, _) => new UpdateUserNameMessage(text)),
                    _ => false, width: 1040))),
            Updater.CaseOf<InputPlayerNameShowMessage>(OnShow),
            Updater.CaseOf<UpdateUserNameMessage>(OnName),
            Updater.CaseOf<CheckUpdateUserNameCompletedMessage>(OnNamed),
            Updater.CaseOf<InputPlayerNameDeleteMessage>(OnDelete),
            Updater.CaseOf<NextSceneMessage>(OnNextScene),
            popups.GetUpdater());
    }

    public Updater GetUpdater() => updater;

    public async Task<NextScene> Run(CancellationToken cancel)
    {
        var world = await GameLoop.Run(updater, cancel);
        return world.Entities.First<NextSceneState>().WithDefault(default).Type;
    }

    static Command OnShow(World world, InputPlayerNameShowMessage _)
    {
        if (world.Entities.Count<InputPlayerNameState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = LocalLocalizer.Localize("STORY_NAME_TITLE") },
                new InputPlayerNameState());
        return Command.None;
    }

    static Command OnName(World world, UpdateUserNameMessage message)
    {
        if (!string.IsNullOrWhiteSpace(message.UserName))
            return Dispatch.FromTask(async (_, cancel) =>
            {
                using var mask = ApiMask.On();
                var result = await ApiList.UpdateUserName(message.UserName, cancel);
                return new CheckUpdateUserNameCompletedMessage(result.IsSuccessful, message.UserName);
            });
        PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("ERORR_Title_SORRY"), Localizer.GetString("ERROR_Message_0003"), "OK");
        return Command.None;
    }

    static Command OnNamed(World world, CheckUpdateUserNameCompletedMessage message)
    {
        if (message.IsSuccessful)
            return Dispatch.Just(_ => new InputPlayerNameDeleteMessage(message.UserName));
        // In case the message about it leads out of here. Otherwise the player tries again.
        Decide(world, NextScene.Boot);
        return Command.None;
    }

    Command OnDelete(World world, InputPlayerNameDeleteMessage message)
    {
        world.Entities.WithAll<InputPlayerNameState>().ForEachEntity(popup => popup.Destroy());
        view.ChangePhase(message.UserName);
        Frames.Current.Forget(TutorialRunner.PaintFirstLesson);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            await Frames.Current.Delay(LogoTime, cancel);
            await GateCurtain.Close(StoryUI.Lamps);
            return new NextSceneMessage();
        });
    }

    static Command OnNextScene(World world, NextSceneMessage _)
    {
        Decide(world, NextScene.InGame);
        world.ExitGameLoop();
        return Command.None;
    }

    /// <summary>A later decision takes the place of an earlier one.</summary>
    static void Decide(World world, NextScene next)
    {
        if (world.Entities.Count<NextSceneState>() == 0)
            world.CreateEntity(new NextSceneState(next));
        else
            world.Entities.InspectFirst<NextSceneState>((ref state) => state.Type = next);
    }
}
