/*
 * Asks for the wallet's passcode in a popup and runs the caller's command once it is right. An
 * open message creates one entity that carries both the popup's state and the gate's own, and Bind
 * turns the view's button into a check message. OnCheck tries the passcode: a wrong one raises
 * FailEvent, which Bind's render shows as a refusal, and a right one closes the popup and hands
 * the passcode to SuccessCommand.
 */
using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>Lets nobody pass who does not know the passcode.</summary>
public sealed class PasscodeRunner(PopUpUI ui) : IWalletRunner
{
    /// <param name="FailEvent">How often it was wrong.</param>
    public record struct InputPasscodeUIState(int FailEvent, Func<Secret, Command> SuccessCommand) : IState;

    /// <param name="SuccessCommand">Gets the passcode, which nobody else keeps.</param>
    /// <param name="CloseCommand">For whoever gives up.</param>
    public readonly record struct OpenInputPasscodeUIMessage(
        Func<Secret, Command> SuccessCommand, Command? CloseCommand = null) : IMessage;

    public readonly record struct CheckWalletPasscodeMessage(Secret Passcode) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<InputPasscodeUIState, InputPassCodeUI>(
            ui, () => new InputPassCodeUI(), Bind, width: 1160)),
        Updater.CaseOf<OpenInputPasscodeUIMessage>(OnOpen),
        Updater.CaseOf<CheckWalletPasscodeMessage>(OnCheck));

    static Command OnOpen(World world, OpenInputPasscodeUIMessage message)
    {
        // One gate at a time, since OnCheck takes the first it finds. A second request is dropped
        // together with its SuccessCommand.
        if (world.Entities.Count<InputPasscodeUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State
                {
                    TitleName = LocalLocalizer.Localize("WALLET_PASSCODE_TITLE"), OkCommand = message.CloseCommand,
                    IsGate = message.CloseCommand is not null,
                },
                new InputPasscodeUIState(0, message.SuccessCommand));
        return Command.None;
    }

    static Command Bind(
        InputPasscodeUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, InputPassCodeUI view)
    {
        view.Show(new("WALLET_PASSCODE_TIP", "WALLET_INPUT_PASSWORD_BUTTON", "", CanForget: true));
        return Command.Batch(
            Dispatch.OnEvent(view.OnButton, (passcode, _) => new CheckWalletPasscodeMessage(passcode)),
            Dispatch.OnEvent(view.OnForgetButton, _ => new AccountSettingRunner.OpenResetPasscodeUIMessage(
                ShowSeedPhraseButton: false)),
            Render.WithEntity<InputPasscodeUIState>(entity.Id).OnChanged((now, _) => now.FailEvent, (count, _, _) =>
            {
                if (count > 0)
                    view.Refuse("WALLET_INPUT_PASSWORD_FAIL");
            }));
    }

    Command OnCheck(World world, CheckWalletPasscodeMessage message)
    {
        // A check that arrives when no gate is left is ignored, and its passcode is not tried.
        if (!world.Entities.FirstEntity<InputPasscodeUIState>().TryGet(out var gate))
            return Command.None;
        if (!IsRight(message.Passcode))
        {
            // A count and not a flag: two wrong tries go 0, 1, 2, so each is a change that Bind's
            // render can see.
            gate.Inspect<InputPasscodeUIState>((ref state) => state.FailEvent++);
            return Command.None;
        }
        var id = gate.Id;
        // OkCommand holds the CloseCommand for giving up. It is cleared before the popup closes
        // with OK, or success could also run it and shut the wallet.
        gate.Inspect<PopupRunner.State>((ref popup) => popup.OkCommand = null);
        return Command.Batch(
            Render.Just(_ => ui.Close(id, PopUpUI.CloseType.OK)),
            gate.Get<InputPasscodeUIState>().Unwrap(state => state.SuccessCommand(message.Passcode), Command.None));
    }

    /// <summary>As long as nobody knows which of two wallets the server has taken, the passcode chooses.</summary>
    static bool IsRight(Secret passcode)
    {
        if (Opens(passcode))
            return true;
        if (!Wallet.SwapNextWallet())
            return false;
        if (Opens(passcode))
            return true;
        // Neither wallet opened, so the second swap undoes the first and a wrong passcode does not
        // change which wallet is current.
        Wallet.SwapNextWallet();
        return false;
    }

    /// <summary>A damaged wallet looks the same: only the recovery words help with either.</summary>
    static bool Opens(Secret passcode)
    {
        try
        {
            // The test is the activation itself, so a right passcode leaves the wallet active for
            // SuccessCommand. An empty result counts as wrong, as do the two exceptions caught
            // below; others reach the caller.
            return Wallet.ActivateWallet(passcode.Read(), null, Wallet.ITERATION_COUNT_LOWER_LIMIT) != "";
        }
        catch (Exception fault) when (fault is ArgumentException or FormatException)
        {
            return false;
        }
    }
}
