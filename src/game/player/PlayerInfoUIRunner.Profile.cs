using OSTREL.Story;

namespace OSTREL.InGame;

/// <summary>The guild master's name and number, and another name if he likes.</summary>
public sealed partial class PlayerInfoUIRunner
{
    Updater ProfileUpdater() => Updater.Batch(
        Updater.CaseOf<OnOpenProfileMessage>(
            (world, _) => Open(world, new ProfileState(), "INGAME_PlayerProfileUI_TITLE")),
        Updater.CaseOf<OnOpenNameEditMessage>(
            (world, _) => Open(world, new ProfileEditState(IsCanButton: true), "INGAME_PlayerProfileUI_NAME")),
        Updater.CaseOf<OpenCopySuccessWindowMessage>(OnCopied),
        Updater.CaseOf<OnNameEditMessage>(OnNameEdit),
        Updater.CaseOf<RequestedUpdateUserNameMessage>(OnRequestedUpdateUserName));

    static Command Open<S>(World world, S content, string title) where S : struct, IState
    {
        world.CreateEntity(new PopupRunner.State { TitleName = Localizer.GetString(title) }, content);
        return Command.None;
    }

    Command PlayerProfilePopup() => PopupRunner.SpawnContent<ProfileState, PlayerProfileUI>(
        popups, () => new(), (_, _, _, view) => Command.Batch(
            Render.OnChanged(
                world => (Name: NameOf(world), Hash: HashOf(world)), (user, _, _) => view.Show(user.Name, user.Hash)),
            Dispatch.OnEvent(view.OnEditClick, _ => new OnOpenNameEditMessage()),
            Dispatch.OnEvent(view.OnCopyButtonClick, world =>
            {
                view.Screen!.Clipboard.Write(HashOf(world));
                return new OpenCopySuccessWindowMessage();
            })),
        width: 1040);

    Command NameEditPopup() => PopupRunner.SpawnContent<ProfileEditState, StoryPlayerUI>(
        popups, () => new(), (_, entity, world, view) =>
        {
            view.SetDefaultName(NameOf(world));
            return Command.Batch(
                Dispatch.OnEvent(view.OnChangeName, (name, _) => new OnNameEditMessage(name)),
                Render.WithEntity<ProfileEditState>(entity.Id).OnChanged(
                    (state, _) => state.IsCanButton, (canSend, _, _) => view.SetButtonInteractable(canSend)));
        },
        width: 1040);

    static string HashOf(ReadOnlyWorld world) => world.Entities.First<UserState>().Unwrap(user => user.Hash, "0000");

    static Command OnCopied(World world, OpenCopySuccessWindowMessage _)
    {
        PopupRunner.OpenMessagePopup(
            world, "", LocalLocalizer.Localize("COMMON_Common_COPIED"), LocalLocalizer.Localize("COMMON_Common_OK"));
        return Command.None;
    }

    Command OnNameEdit(World world, OnNameEditMessage message)
    {
        if (string.IsNullOrWhiteSpace(message.Name))
            return CloseNameEdit();
        SetCanSend(world, false);
        return Dispatch.FromTask(async (_, cancel) =>
            new RequestedUpdateUserNameMessage(
                (await ApiList.UpdateUserName(message.Name, cancel)).Response is UpdateUserResponse reply
                    ? reply.UserTokenData.UserName
                    : Maybe<string>.Nothing));
    }

    Command OnRequestedUpdateUserName(World world, RequestedUpdateUserNameMessage message)
    {
        SetCanSend(world, true);
        if (!message.Name.TryGet(out var name))
            return Command.None;
        world.Entities.InspectFirst<UserState>((ref user) => user.Name = name);
        return CloseNameEdit();
    }

    static void SetCanSend(World world, bool canSend) =>
        world.Entities.InspectFirst<ProfileEditState>((ref state) => state.IsCanButton = canSend);

    Command CloseNameEdit() =>
        Render.Just(world => PopupRunner.ClosePopupWindow<ProfileEditState>(world, popups));
}
