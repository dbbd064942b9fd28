/*
 * Takes twelve words and a mailed code through to a wallet registered under a new passcode. OnCode
 * checks the words on the device and the code on the server, then the confirm window shows the
 * address that the words yield. Its state keeps the phrase and the code while NewPasscodeRunner
 * asks for a passcode, and OnRegister joins the three for WalletCodeRunner.Register. OnClose
 * finally closes the windows that may have led here, those of other runners included, and requests
 * the histories.
 */
using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>Brings a wallet back from its twelve words, under a new passcode.</summary>
public sealed class RestoreWalletRunner(PopUpUI ui) : IWalletRunner
{
    public record struct RestoreWalletUIState : IState;
    /// <summary>
    /// OnRegister reads the phrase and the code from here, so this window has to stay open while
    /// the passcode is chosen.
    /// </summary>
    public record struct WalletImportConfirmUIState(string Addressa, Secret Phrase, string Code) : IState;
    public record struct WalletImportCompleteUIState(string Addressa) : IState;

    /// <param name="IsShowPasswordWindow">Whether the wallet is asked for when the form closes.</param>
    public readonly record struct OpenRestoreWalletUIMessage(bool IsImport, bool IsShowPasswordWindow) : IMessage;

    /// <summary>
    /// Carries the form as filled in, with the code already typed; it doesn't ask for a letter.
    /// </summary>
    public readonly record struct RequestSendCodeMessage(Secret Phrase, string Code) : IMessage;
    public readonly record struct OpenWalletImportConfirmUIMessage(Secret Phrase, string Code) : IMessage;
    /// <summary>
    /// Brings the passcode alone, since the rest waits in WalletImportConfirmUIState.
    /// </summary>
    public readonly record struct RequestRegisterMessage(Secret Passcode) : IMessage;
    public readonly record struct OpenWalletImportCompleteUIMessage(string Address) : IMessage;
    public readonly record struct CloseRestoreWalletUIMessage : IMessage;

    /// <summary>
    /// The order is form, code check, address to confirm, passcode, registration, result. The
    /// address is worked out from the phrase, so the player sees which wallet he gets before
    /// anything is registered.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<RestoreWalletUIState, RestoreWalletUI>(
                ui, () => new RestoreWalletUI(), (_, _, _, view) => Command.Batch(
                    WalletCodeRunner.Bind(view.Code),
                    Dispatch.OnEvent(view.OnImportButton, (form, _) =>
                        new RequestSendCodeMessage(form.Phrase, form.Code)))),
            PopupRunner.SpawnContent<WalletImportConfirmUIState, WalletAddressUI>(
                ui, () => new WalletAddressUI(), BindConfirm, width: 1160),
            PopupRunner.SpawnContent<WalletImportCompleteUIState, WalletAddressUI>(
                ui, () => new WalletAddressUI(), (state, _, _, view) =>
                {
                    view.Show(new(state.Addressa, Text("WALLET_IMPORTED_NOTE"), Text("COMMON_Common_OK"), ""));
                    return Dispatch.OnEvent(view.OnConfirmButton, _ => new CloseRestoreWalletUIMessage());
                },
                _ => false, width: 1160))),
        Updater.CaseOf<OpenRestoreWalletUIMessage>(OnOpen),
        Updater.CaseOf<RequestSendCodeMessage>(OnCode),
        Updater.CaseOf<OpenWalletImportConfirmUIMessage>((world, message) => Open(
            world, "WALLET_PopupMessage_CONFIRMWALLETINPORT",
            new WalletImportConfirmUIState(
                Wallet.GetAddressByPhrase(message.Phrase.Read()), message.Phrase, message.Code))),
        Updater.CaseOf<RequestRegisterMessage>(OnRegister),
        Updater.CaseOf<OpenWalletImportCompleteUIMessage>((world, message) => Open(
            world, "WALLET_PopupMessage_SUCCESSWALLETINPORT", new WalletImportCompleteUIState(message.Address))),
        Updater.CaseOf<CloseRestoreWalletUIMessage>(OnClose));

    /// <summary>
    /// IsImport changes the title and nothing else: import and restore share the form and all that
    /// follows. If the form is open already, both flags of the new message are ignored.
    /// </summary>
    static Command OnOpen(World world, OpenRestoreWalletUIMessage message)
    {
        if (world.Entities.Count<RestoreWalletUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State
                {
                    TitleName = Text(message.IsImport
                        ? "WALLET_PopupMessage_IMPORTWALLET"
                        : "WALLET_PopupMessage_RESTOREWALLET"),
                    OkCommand = message.IsShowPasswordWindow
                        ? Dispatch.Just<SpendingWalletRunner.CheckWalletAddressMessage>()
                        : null,
                },
                new RestoreWalletUIState());
        return Command.None;
    }

    /// <summary>The words are judged here: they never leave this device.</summary>
    static Command OnCode(World world, RequestSendCodeMessage message)
    {
        // The words come first, so a mistyped phrase costs no request and doesn't use up the code.
        // When the code is right too, the next window opens, but nothing has been registered yet.
        if (Wallet.IsExistByPhrase(message.Phrase.Read()))
            return WalletCodeRunner.Confirm(message.Code, _ => Task.FromResult(
                Dispatch.Just(_ => new OpenWalletImportConfirmUIMessage(message.Phrase, message.Code))));
        PopupRunner.OpenMessagePopup(
            world, Text("WALLET_PopupMessage_WALLETIMPORTERROR"), Text("WALLET_RestoreWalletUI_INVALIDMEMORYPHRASE"),
            Text("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }

    /// <summary>
    /// Confirming leads to NewPasscodeRunner, whose callback sends the chosen passcode on to
    /// OnRegister. Cancelling closes this window alone, and the form beneath keeps its place.
    /// </summary>
    Command BindConfirm(
        WalletImportConfirmUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, WalletAddressUI view)
    {
        var id = entity.Id;
        view.Show(new(
            state.Addressa, Text("WALLET_IMPORT_NOTE"), Text("COMMON_Common_CONFIRM"), Text("COMMON_Common_CANCEL")));
        return Command.Batch(
            Dispatch.OnEvent(view.OnConfirmButton, _ => new NewPasscodeRunner.OpenCreatePasscodeUIMessage(
                passcode => Dispatch.Just(_ => new RequestRegisterMessage(passcode)))),
            Render.OnEvent(view.OnCancelButton, _ => ui.Close(id, PopUpUI.CloseType.CANCEL)));
    }

    /// <summary>
    /// Does nothing if the confirm window has gone in the meantime, as the phrase and the code went
    /// with it. The code was checked once in OnCode and now goes into the signature. The address
    /// shown at the end is the one the player confirmed, taken from the state and not read from the
    /// wallet again.
    /// </summary>
    static Command OnRegister(World world, RequestRegisterMessage message) =>
        !world.Entities.First<WalletImportConfirmUIState>().TryGet(out var wanted)
            ? Command.None
            : SpendingWalletRunner.Ask(cancel => WalletCodeRunner.Register(
                message.Passcode, wanted.Phrase, wanted.Code,
                Dispatch.Just(_ => new OpenWalletImportCompleteUIMessage(wanted.Addressa)), cancel));

    /// <summary>The wallet is open already, for the player has just chosen its passcode.</summary>
    Command OnClose(World world, CloseRestoreWalletUIMessage _)
    {
        // So closing the form need not ask for the passcode.
        world.Entities.ForEach<PopupRunner.State, RestoreWalletUIState>((ref popup, ref _) => popup.OkCommand = null);
        // Drops what was loaded for the wallet that was here before. It happens ahead of the
        // histories request below, so that the answer meets a state without the old wallet.
        world.Entities.InspectFirst<SpendingWalletRunner.UserDataState>((ref data) => data = data.WithoutWallet);
        return Dispatch.FromTask(async (now, cancel) =>
        {
            // The form can be reached from the account window and from the settings, so those are
            // closed as well. If the account window was open, its closing check finds the new
            // wallet and does nothing. The request goes out once all the closings are done.
            await Task.WhenAll(
                PopupRunner.AsyncClosePopupWindow<RestoreWalletUIState>(now, ui, cancel),
                PopupRunner.AsyncClosePopupWindow<WalletImportConfirmUIState>(now, ui, cancel),
                PopupRunner.AsyncClosePopupWindow<CreateWalletRunner.WalletAccountUIState>(now, ui, cancel),
                PopupRunner.AsyncClosePopupWindow<AccountSettingRunner.AccountSettingUIState>(now, ui, cancel),
                PopupRunner.AsyncClosePopupWindow<WalletImportCompleteUIState>(now, ui, cancel));
            return new SpendingWalletRunner.GetBCGHistoriesRequest();
        });
    }

    /// <summary>
    /// Opens one window for each state type and ignores repeats. Unlike the settings' method of the
    /// same name it doesn't ask for a wallet, because an import may well start on a device that has
    /// none.
    /// </summary>
    static Command Open<S>(World world, string title, S state) where S : struct, IState
    {
        if (world.Entities.Count<S>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = Text(title) }, state);
        return Command.None;
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
