/*
 * Leads from the account window through a passcode, the new words, their check and a mailed code
 * to a registered wallet. Each step is a popup entity with its own state record, and its button
 * sends the message that opens the next. The passcode and the phrase live in NewWalletUIState,
 * which OnPhrase and OnCode read back through StateOf, so that window has to stay open until the
 * wallet is registered. NewPasscodeRunner supplies the passcode, and WalletCodeRunner checks the
 * code and registers. OnClose then clears the windows away and asks for the histories.
 */
using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>
/// Makes a player his first wallet: a passcode, twelve words that he writes down and proves to have, and a code from a
/// letter. Nothing is stored before the words are his.
/// </summary>
public sealed class CreateWalletRunner(PopUpUI ui) : IWalletRunner
{
    public record struct WalletAccountUIState : IState;
    /// <summary>
    /// Holds the secrets for the whole flow, not just for its own window: the later steps read them
    /// from here instead of carrying them in messages.
    /// </summary>
    public record struct NewWalletUIState(Secret Passcode, Secret Phrase) : IState;
    public record struct NewWalletSeedPhraseUIState(Secret Phrase) : IState;
    public record struct TwoFactorAuthenticationUIState : IState;
    public record struct WalletCreatedUIState(string Address) : IState;

    /// <param name="IsInside">The player has looked around, and wants something that takes a wallet.</param>
    public readonly record struct OpenWalletAccountUIMessage(bool IsInside) : IMessage;
    /// <summary>
    /// Sent when the account window closes. With a wallet there is nothing to do; without one, a
    /// player who was inside is shown the safe, and anyone else has the whole wallet canvas closed.
    /// </summary>
    public readonly record struct CloseAccountCheckMessage(bool IsInside) : IMessage;

    /// <summary>The player wants no wallet, but a look into the guild safe.</summary>
    public readonly record struct StayAtSafeMessage(EntityId Popup) : IMessage;

    public readonly record struct OpenNewWalletUIMessage(Secret Passcode) : IMessage;
    public readonly record struct OpenNewWalletSeedPhraseUIMessage : IMessage;
    public readonly record struct NewWalletConfirmSeedPhraseMessage(Secret Phrase) : IMessage;
    /// <summary>
    /// Despite its name this carries the code the player has typed. The letter itself is asked for
    /// by the field that WalletCodeRunner.Bind serves.
    /// </summary>
    public readonly record struct RequestSendCodeMessage(string Code) : IMessage;
    public readonly record struct OpenWalletCreatedUIMessage(string Address) : IMessage;
    public readonly record struct CloseMessage : IMessage;

    /// <summary>
    /// NewPasscodeRunner's callback starts the chain with OpenNewWalletUIMessage, and that is where
    /// the phrase is made. It exists in memory alone until OnCode has it registered.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<WalletAccountUIState, WalletAccountUI>(
                ui, () => new WalletAccountUI(), BindAccount, width: 1160),
            PopupRunner.SpawnContent<NewWalletUIState, NewWalletUI>(
                ui, () => new NewWalletUI(), (state, _, _, view) =>
                {
                    view.Show(state.Phrase.Read().Split(' '), state.Passcode.Read());
                    return Dispatch.OnEvent(view.OnConfirmButton, _ => new OpenNewWalletSeedPhraseUIMessage());
                }),
            PopupRunner.SpawnContent<NewWalletSeedPhraseUIState, NewWalletSeedPhraseUI>(
                ui, () => new NewWalletSeedPhraseUI(), BindCheck),
            PopupRunner.SpawnContent<TwoFactorAuthenticationUIState, TwoFactorAuthenticationUI>(
                ui, () => new TwoFactorAuthenticationUI(GameStatus.GetEmail), (_, _, _, view) => Command.Batch(
                    WalletCodeRunner.Bind(view.Code),
                    Dispatch.OnEvent(view.OnConfirmButton, (code, _) => new RequestSendCodeMessage(code)))),
            PopupRunner.SpawnContent<WalletCreatedUIState, WalletAddressUI>(
                ui, () => new WalletAddressUI(), (state, _, _, view) =>
                {
                    view.Show(new(state.Address, Text("WALLET_CREATED_NOTE"), Text("COMMON_Common_OK"), ""));
                    return Dispatch.OnEvent(view.OnConfirmButton, _ => new CloseMessage());
                },
                _ => false, width: 1160))),
        Updater.CaseOf<OpenWalletAccountUIMessage>(OnOpen),
        Updater.CaseOf<CloseAccountCheckMessage>((_, message) => Wallet.HasWallet() ? Command.None
            : message.IsInside ? ShowSafe
            : Dispatch.Just<SpendingWalletRunner.CloseSpendingWalletCanvasUIMessage>()),
        Updater.CaseOf<StayAtSafeMessage>(OnStayAtSafe),
        Updater.CaseOf<OpenNewWalletUIMessage>((world, message) => Open(
            world, "WALLET_PopupMessage_NEWWALLET",
            new NewWalletUIState(message.Passcode, new(Wallet.CreatePhrase())))),
        Updater.CaseOf<OpenNewWalletSeedPhraseUIMessage>((world, _) => Open(
            world, "WALLET_PopupMessage_CONFIRMSEEDPHRASE", new NewWalletSeedPhraseUIState(StateOf(world).Phrase))),
        Updater.CaseOf<NewWalletConfirmSeedPhraseMessage>(OnPhrase),
        Updater.CaseOf<RequestSendCodeMessage>(OnCode),
        Updater.CaseOf<OpenWalletCreatedUIMessage>((world, message) => Open(
            world, "WALLET_PopupMessage_WALLETCREATED", new WalletCreatedUIState(message.Address))),
        Updater.CaseOf<CloseMessage>(OnClose));

    /// <summary>
    /// Shared by the check on closing and by OnStayAtSafe, so both end on the same tab.
    /// </summary>
    internal static Command ShowSafe { get; } = Dispatch.Just(_ =>
        new SpendingWalletRunner.SpendingWalletSelectWindowMessage(SpendingWalletRunner.Tab.Spending));

    /// <summary>Whoever closes it without a wallet leaves, or stays where he was.</summary>
    static Command OnOpen(World world, OpenWalletAccountUIMessage message)
    {
        // One account window at a time: a second message is dropped together with its IsInside,
        // and the first one's choice stands. IsInside decides both what closing leads to and
        // whether the popup is a gate.
        if (world.Entities.Count<WalletAccountUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State
                {
                    TitleName = Text("WALLET_PopupMessage_WALLETACCOUNT"),
                    OkCommand = Dispatch.Just(_ => new CloseAccountCheckMessage(message.IsInside)),
                    IsGate = !message.IsInside,
                },
                new WalletAccountUIState());
        return Command.None;
    }

    Command OnStayAtSafe(World world, StayAtSafeMessage message)
    {
        // Has to come before the close. Otherwise closing would send CloseAccountCheckMessage, and
        // for a player who came from outside (IsInside false, no wallet) that would shut the
        // canvas he is about to look at.
        world.Entities.Get(message.Popup).Inspect((ref PopupRunner.State popup) => popup.OkCommand = null);
        return Command.Batch(PopupRunner.ClosePopup(ui, message.Popup), ShowSafe);
    }

    /// <summary>
    /// Three ways out of the account window. Creating asks for a passcode first and makes the words
    /// afterwards; importing opens the restore form without a wallet check on its closing.
    /// </summary>
    static Command BindAccount(
        WalletAccountUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, WalletAccountUI view)
    {
        var id = entity.Id;
        return Command.Batch(
            Dispatch.OnEvent(view.OnCreateButton, _ => new NewPasscodeRunner.OpenCreatePasscodeUIMessage(
                passcode => Dispatch.Just(_ => new OpenNewWalletUIMessage(passcode)))),
            Dispatch.OnEvent(view.OnSafeButton, _ => new StayAtSafeMessage(id)),
            Dispatch.OnEvent(view.OnImportButton, _ => new RestoreWalletRunner.OpenRestoreWalletUIMessage(
                IsImport: true, IsShowPasswordWindow: false)));
    }

    /// <summary>
    /// Offers the same words in sorted order, for the player to put back. "river apple moon"
    /// becomes "apple moon river", and a word that occurs twice is offered twice. The check button
    /// closes this window alone, so the one with the words beneath it can be read again.
    /// </summary>
    Command BindCheck(
        NewWalletSeedPhraseUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, NewWalletSeedPhraseUI view)
    {
        var id = entity.Id;
        // In the order of the alphabet the words say nothing about their own.
        view.Set([.. state.Phrase.Read().Split(' ').Order(StringComparer.Ordinal)]);
        return Command.Batch(
            Dispatch.OnEvent(view.OnConfirmButton, (words, _) => new NewWalletConfirmSeedPhraseMessage(words)),
            Render.OnEvent(view.OnCheckButton, _ => ui.Close(id, PopUpUI.CloseType.CANCEL)));
    }

    /// <summary>
    /// Compares the whole strings, so order, case and spacing count: "apple river" doesn't pass for
    /// "river apple". A wrong answer leaves the window and the phrase as they are, and the player
    /// can try again.
    /// </summary>
    static Command OnPhrase(World world, NewWalletConfirmSeedPhraseMessage message)
    {
        if (message.Phrase.Read() == StateOf(world).Phrase.Read())
            return Open(world, "WALLET_PopupMessage_TWOFACTORAUTH", new TwoFactorAuthenticationUIState());
        PopupRunner.OpenMessagePopup(
            world, Text("WALLET_PopupMessage_CREATEWRONGERRORTITLE"), Text("WALLET_PopupMessage_CREATEWRONGERRORTEXT"),
            Text("COMMON_Common_RETRY"), isClose: true);
        return Command.None;
    }

    /// <summary>
    /// The same code is used twice: Confirm asks the server whether it is right, and only then does
    /// Register sign with it. GetAddress sits in the command that Register returns after activating
    /// the new wallet, so it gives the new address.
    /// </summary>
    static Command OnCode(World world, RequestSendCodeMessage message)
    {
        var (passcode, phrase) = StateOf(world);
        return WalletCodeRunner.Confirm(message.Code, cancel => WalletCodeRunner.Register(
            passcode, phrase, message.Code,
            Dispatch.Just(_ => new OpenWalletCreatedUIMessage(Wallet.GetAddress())), cancel));
    }

    /// <summary>
    /// What lies on top goes first, so that nobody sees the words again. The wallet is open already, for the player has
    /// just chosen its passcode.
    /// </summary>
    Command OnClose(World world, CloseMessage _) => Dispatch.FromTask(async (now, cancel) =>
    {
        // The account window still has its closing command, but CloseAccountCheckMessage finds a
        // wallet by now and does nothing. The histories are requested after all five windows are
        // gone.
        await Task.WhenAll(
            PopupRunner.AsyncClosePopupWindow<NewWalletUIState>(now, ui, cancel),
            PopupRunner.AsyncClosePopupWindow<NewWalletSeedPhraseUIState>(now, ui, cancel),
            PopupRunner.AsyncClosePopupWindow<TwoFactorAuthenticationUIState>(now, ui, cancel),
            PopupRunner.AsyncClosePopupWindow<WalletCreatedUIState>(now, ui, cancel),
            PopupRunner.AsyncClosePopupWindow<WalletAccountUIState>(now, ui, cancel));
        return new SpendingWalletRunner.GetBCGHistoriesRequest();
    });

    /// <summary>
    /// Falls back to a default state when the window with the words is not there.
    /// </summary>
    static NewWalletUIState StateOf(World world) => world.Entities.First<NewWalletUIState>().WithDefault(default);

    /// <summary>
    /// Keeps to one window for each state type and ignores a second request. The state is built
    /// before the call, so a repeated OpenNewWalletUIMessage makes a phrase that is thrown away,
    /// and the words on show stay valid.
    /// </summary>
    static Command Open<S>(World world, string title, S state) where S : struct, IState
    {
        if (world.Entities.Count<S>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = Text(title) }, state);
        return Command.None;
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
