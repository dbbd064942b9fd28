/*
 * Turns failed server calls and forced updates into popups and decides where their OK leads.
 * ErrorEvents translates the events of ApiList into messages, and ErrorUpdater routes these to the
 * handlers; the runner takes in both, one in OnStart, the other in its constructor. An error popup
 * carries a command that runs once the popup has closed: ToStart, or what was registered under the
 * guid of the call. ToStart sends ErrorHandleMessage, whose handler forgets the remembered sign-in
 * and leaves the game loop. A forced update has a popup of its own, and its OK opens the store
 * page.
 */
using System.Globalization;
using OSTREL.InGame;

namespace OSTREL.Common;

/// <summary>What the server client reports becomes a popup, and its OK the way on.</summary>
public sealed partial class PopupRunner
{
    public readonly record struct OnErrorMessage(
        ApiList.ErrorHandleData ErrorHandleData, string CommnadGuid) : IMessage;

    /// <summary>Back to the start. In the boot scene itself there is nowhere to go back to.</summary>
    public readonly record struct ErrorHandleMessage(string SceneName = "") : IMessage;

    public readonly record struct OnForcedUpdateMessage : IMessage;
    public readonly record struct ForcedUpdateHandleMessage : IMessage;

    Updater ErrorUpdater() => Updater.Batch(
        Updater.CaseOf<OnErrorMessage>(OnError),
        Updater.CaseOf<ErrorHandleMessage>(OnErrorHandle),
        Updater.CaseOf<OnForcedUpdateMessage>(OnForcedUpdate),
        Updater.CaseOf<ForcedUpdateHandleMessage>(OnForcedUpdateHandle));

    static Command ErrorEvents() => Command.Batch(
        Dispatch.OnEvent(ApiList.OnErrorEvent, (error, _) => new OnErrorMessage(error.Item1, error.Item2)),
        Dispatch.OnEvent(ApiList.OnForcedUpdateEvent, _ => new OnForcedUpdateMessage()));

    public static void OpenErrorPopup(World world, ApiList.ErrorHandleData error, string guid)
    {
        // Taken out before the check below, so that an error which gets no popup does not leave
        // its command behind under the guid.
        var registered = ApiList.GetAndRemoveErrorCommand(guid, (ApiList.ClientErrorCode)error.ClientErrorCode);
        // A lost connection makes many calls fail at once, and the first message leads away from all of them.
        if (world.Entities.First<MessageState>((_, popup) => popup.OkCommand == ToStart).TryGet(out _))
            return;
        // Going back to the start wins over the registered command, which is then dropped.
        OpenErrorMessage(world, error, ErrorMessageHandle(error), error.IsReturnBoot ? ToStart : registered);
    }

    /// <summary>OK tries again.</summary>
    public static void OpenRetryErrorPopup(World world, ApiList.ErrorHandleData error, Command command) =>
        OpenErrorMessage(world, error, ErrorMessageHandle(error), command);

    public static void OpenNotAvailableErrorPopup(World world, ApiList.ErrorHandleData error) =>
        OpenErrorMessage(world, error, ("", LocalLocalizer.Localize("ERORR_Message_NOTAVAILABLE")), ToStart);

    /// <summary>Title and text for an error: its own, those of its code, or at last the code itself.</summary>
    public static (string Title, string Body) ErrorMessageHandle(ApiList.ErrorHandleData error)
    {
        // The first match wins: the marker for no title, the error's own title, the uniform title,
        // the title of its code, the general one. So a SignIn error without a title of its own
        // gets the general title even if its code has a text.
        var title = error.ErrorTitle switch
        {
            ApiList.POPUP_EMPTY_TITLE => "",
            { Length: > 0 } own => own,
            _ => UniformTitleLabel(error.ClientErrorCode) is { Length: > 0 } label
                ? LocalLocalizer.Localize(label)
                : TextOf("ERROR_Title_", error) ?? LocalLocalizer.Localize("COMMON_Common_ERROR"),
        };
        var body = error.ErrorText.Length > 0 ? error.ErrorText : TextOf("ERORR_Message_", error) ?? CodeOf(error);
        return (title, body);
    }

    /// <summary>
    /// Keep this one shared instance: OpenErrorPopup recognises an open popup that leads to the
    /// start by comparing its OkCommand with this field.
    /// </summary>
    static readonly Command ToStart = Dispatch.Just(_ => new ErrorHandleMessage());

    /// <summary>
    /// Without a cancel text and a close button, OK is the one answer, so the command cannot be
    /// passed by.
    /// </summary>
    static void OpenErrorMessage(
        World world, ApiList.ErrorHandleData error, (string Title, string Body) texts, Command command) =>
        world.CreateEntity(
            new State { TitleName = texts.Title },
            new MessageState(texts.Body, "OK", "", IsClose: false, IsConact(error.ClientErrorCode), command, null));

    /// <summary>Where money may hang in the air, the player can reach somebody.</summary>
    static bool IsConact(int code) => (ApiList.ClientErrorCode)code is ApiList.ClientErrorCode.MarketProductPurchase
        or ApiList.ClientErrorCode.ShopProductPurchase or ApiList.ClientErrorCode.BCGTransactionResolve;

    /// <summary>Some questions have one title for all that can go wrong.</summary>
    static string UniformTitleLabel(int code) => (ApiList.ClientErrorCode)code is ApiList.ClientErrorCode.SignIn
        or ApiList.ClientErrorCode.Auth or ApiList.ClientErrorCode.UpdateUserName
            ? "COMMON_Common_ERROR"
            : "";

    static string? TextOf(string prefix, ApiList.ErrorHandleData error)
    {
        // The prefixes are spelt as the keys are, ERORR included. Code 1234 gives
        // "ERORR_Message_1234".
        var label = prefix + error.ErrorResult.ErrorCode;
        var text = Localizer.GetString(label);
        // A label that comes back unchanged has no text; null sends the caller on to its next
        // choice. A text that is found is a format string, so a literal brace in it must be
        // doubled.
        return text == label ? null : string.Format(CultureInfo.InvariantCulture, text, error.Parameter);
    }

    /// <summary>
    /// The last resort. Error code 1234 with client code 7 shows as "ErrorCode:1234:007", followed
    /// by the message on its own line.
    /// </summary>
    static string CodeOf(ApiList.ErrorHandleData error) => string.Create(
        CultureInfo.InvariantCulture,
        $"{LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT")}\n\nErrorCode:{error.ErrorResult.ErrorCode}:"
        + $"{error.ClientErrorCode:D3}\n{error.ErrorResult.Message}");

    static Command OnError(World world, OnErrorMessage message)
    {
        OpenErrorPopup(world, message.ErrorHandleData, message.CommnadGuid);
        return Command.None;
    }

    static Command OnErrorHandle(World world, ErrorHandleMessage message)
    {
        RememberedSignIn.Forget();
        // ToStart leaves the name empty, so the loop ends. With "Boot" the sign-in is still
        // forgotten, but the loop goes on.
        if (message.SceneName != "Boot")
            world.ExitGameLoop();
        return Command.None;
    }

    static Command OnForcedUpdate(World world, OnForcedUpdateMessage message)
    {
        OpenForcedUpdatePopup(world);
        return Command.None;
    }

    static Command OnForcedUpdateHandle(World world, ForcedUpdateHandleMessage message)
    {
        RememberedSignIn.Forget();
        // The popup stays open, so each press of OK comes here again; OpenURL drops those within
        // its cooldown.
        JavaScriptLib.OpenURL(GameStatus.PlayStoreURL);
        return Command.None;
    }

    static Command OnContactClicked(World world, OnContactClickedMessage message)
    {
        // A second tap finds the popup with the same text and opens no other. The address is put
        // together when the OK command runs, not now: a user hash "a b" adds "?user_id=a%20b", and
        // without a UserState nothing is added.
        OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_PopupMessage_SUPPORTTITLE"),
            LocalLocalizer.Localize("COMMON_PopupMessage_CONTACTMESSAGE"),
            LocalLocalizer.Localize("COMMON_PopupMessage_CONTACT"), isClose: true,
            OkCommand: Render.Just(now => JavaScriptLib.OpenURL(
                InGameContents.GetContactUrl + now.Entities.First<UserState>().Unwrap(
                    user => "?user_id=" + Uri.EscapeDataString(user.Hash), ""))));
        return Command.None;
    }

    /// <summary>The message of a forced update never closes: an old program cannot play.</summary>
    Command BindForcedUpdate(ForcedUpdateState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupMessage view)
    {
        view.Show(new(state.BodyText, state.okButtonText, ""));
        // Unlike BindMessage, nothing here calls ui.Close on OK.
        return Dispatch.OnEvent(view.OnOkClick, _ => new ForcedUpdateHandleMessage());
    }
}
