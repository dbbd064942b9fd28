/*
 * Lets the player choose a passcode in one window that serves two steps. OnOpen stores an offered
 * passcode and the caller's callback in CreatePasscodeUIState, Bind redraws the window whenever
 * the step or the count of mismatches changes, and OnTyped compares each entry and moves the state
 * on. When an entry matches, OnChosen shows a notice whose button runs the caller's command.
 */
using OSTREL.Title;

namespace OSTREL.SpendingWallet;

/// <summary>Offers the player a passcode. Whoever wants his own types it twice.</summary>
public sealed class NewPasscodeRunner(PopUpUI ui) : IWalletRunner
{
    /// <param name="Offer">It stands there to be read, so nobody has to type it.</param>
    /// <param name="First">What was typed the first time; nothing before.</param>
    /// <param name="ResetEvent">How often the two have differed.</param>
    public record struct CreatePasscodeUIState(
        Secret Offer, Secret? First, int ResetEvent, Func<Secret, Command> SuccessCommand) : IState;

    /// <param name="SuccessCommand">Gets the passcode, which nobody else keeps.</param>
    public readonly record struct OpenCreatePasscodeUIMessage(Func<Secret, Command> SuccessCommand) : IMessage;

    public readonly record struct TypedMessage(Secret Passcode) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<CreatePasscodeUIState, InputPassCodeUI>(
            ui, () => new InputPassCodeUI(), Bind, width: 1160)),
        Updater.CaseOf<OpenCreatePasscodeUIMessage>(OnOpen),
        Updater.CaseOf<TypedMessage>(OnTyped));

    /// <summary>
    /// While a window is open a second request is ignored along with its callback, so the passcode
    /// goes to whoever asked first.
    /// </summary>
    static Command OnOpen(World world, OpenCreatePasscodeUIMessage message)
    {
        if (world.Entities.Count<CreatePasscodeUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = LocalLocalizer.Localize("WALLET_CreatePasscodeUI_TITLE") },
                new CreatePasscodeUIState(new(PlainPassword.Make(words: 4)), null, 0, message.SuccessCommand));
        return Command.None;
    }

    /// <summary>
    /// Watches a pair instead of the whole state. First alone tells the step, and ResetEvent tells
    /// whether the first step is a fresh start or a return after a mismatch.
    /// </summary>
    Command Bind(
        CreatePasscodeUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, InputPassCodeUI view)
    {
        var id = entity.Id;
        return Command.Batch(
            Dispatch.OnEvent(view.OnButton, (passcode, _) => new TypedMessage(passcode)),
            Render.WithEntity<CreatePasscodeUIState>(id).OnChanged(
            (now, _) => (IsSecond: now.First is not null, now.ResetEvent),
            (step, _, _) =>
            {
                // The entity can outlive or precede its window in the map, so the title is set
                // only if the window is found.
                if (ui.FindPopupWindowMap(id).TryGet(out var window))
                    window.TitleText = LocalLocalizer.Localize(
                        step.IsSecond ? "WALLET_ConfirmPasscodeUI_TITLE" : "WALLET_CreatePasscodeUI_TITLE");
                view.Show(step.IsSecond
                    ? new(
                        "WALLET_CREATE_CONFIRM_PASSCODE_TIP", "COMMON_Common_CONFIRM", "WALLET_PASSCODE_AGAIN",
                        CanForget: false)
                    : new(
                        "WALLET_INPUT_PASSWORD_TIP", "WALLET_INPUT_PASSWORD_ENTER_BUTTON", "WALLET_PASSCODE_ADVICE",
                        CanForget: false, state.Offer));
                // After a mismatch the state is (First null, ResetEvent 1), so the refusal shows
                // on the first step. On the second step it stays away, although ResetEvent is
                // still 1.
                if (step is { IsSecond: false, ResetEvent: > 0 })
                    view.Refuse("WALLET_CRAETE_INPUT_PASSCODE_FAIL");
            }));
    }

    /// <summary>
    /// Typing the offer is accepted at once. Another entry "A" becomes First; a second "A" is
    /// accepted, while "B" clears First, raises ResetEvent from 0 to 1 and starts over. On the
    /// second step the offer no longer counts, as the entry is compared with First.
    /// </summary>
    Command OnTyped(World world, TypedMessage message)
    {
        if (!world.Entities.FirstEntity<CreatePasscodeUIState>().TryGet(out var entity)
            || !entity.Get<CreatePasscodeUIState>().TryGet(out var state))
            return Command.None;
        if ((state.First ?? state.Offer).Read() == message.Passcode.Read())
            return OnChosen(world, entity.Id, state.SuccessCommand(message.Passcode));
        if (state.First is null)
            state.First = message.Passcode;
        else
            (state.First, state.ResetEvent) = (null, state.ResetEvent + 1);
        // The state taken out above is a copy of a struct, so the change is lost unless it is
        // written back here.
        entity.Inspect<CreatePasscodeUIState>((ref old) => old = state);
        return Command.None;
    }

    /// <summary>
    /// The caller's command is built already but waits for the notice's button. The notice is
    /// opened before the passcode window is closed.
    /// </summary>
    Command OnChosen(World world, EntityId popup, Command next)
    {
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("WALLET_PopupMessage_PASSCODECREATE"),
            LocalLocalizer.Localize("WALLET_CRAETE_PASSCODE_CREATED_TIP"),
            LocalLocalizer.Localize("COMMON_Common_NEXT"), OkCommand: next);
        return Render.Just(_ => ui.Close(popup, PopUpUI.CloseType.OK));
    }
}
