namespace OSTREL.Api;

/// <summary>
/// Decides what a failure means for the player: a message or none, a new version of the game, or the way back to the
/// start. The popups and the wallet listen to the events.
/// </summary>
public abstract partial class ApiList
{
    /// <summary>As a title: the message has none.</summary>
    public const string POPUP_EMPTY_TITLE = "EMPTY";
    public const string COMMON_ERROR_TEXT = "COMMON_Common_ERROR_TEXT";

    /// <param name="IsReturnBoot">Closing the message starts the game over.</param>
    /// <param name="Parameter">Which report failed, where that matters.</param>
    /// <param name="ErrorTitle">Empty leaves the choice to the popup.</param>
    /// <param name="ErrorText">Empty leaves the choice to the popup.</param>
    public readonly record struct ErrorHandleData(
        ErrorResult ErrorResult, int ClientErrorCode, bool IsReturnBoot,
        string Parameter = "", string ErrorTitle = "", string ErrorText = "");

    /// <param name="IsErrorHandle">Closing the message also takes up the wallet again.</param>
    public readonly record struct WalletErrorHandleData(
        ErrorResult ErrorResult, int ClientErrorCode, bool IsErrorHandle);

    sealed class ErrorEvents
    {
        public Emitter<Unit> ForcedUpdate = new();
        public Emitter<(ErrorHandleData, string)> Error = new();
        public readonly Emitter<WalletErrorHandleData> WalletError = new();
        public readonly Dictionary<string, (ClientErrorCode Code, Command Command)> OkCommands = [];
    }

    static ErrorEvents Events => GameContext.Current.GetOrAdd<ErrorEvents>();

    public static Listenable<Unit> OnForcedUpdateEvent => Events.ForcedUpdate;

    /// <summary>An error for the player to read, with the key for <see cref="GetAndRemoveErrorCommand"/>.</summary>
    public static Listenable<(ErrorHandleData, string)> OnErrorEvent => Events.Error;

    public static Listenable<WalletErrorHandleData> OnWalletErrorEvent => Events.WalletError;

    /// <summary>Subscriptions outlive their scene. Each scene begins with this, so only its own runners hear.</summary>
    public static void ForgetListeners()
    {
        (Events.Error, Events.ForcedUpdate) = (new(), new());
        WebRequest.Instance.ForgetListeners();
    }

    /// <summary>
    /// For a scene on top of another: only its own popups tell of errors, until the result is disposed. All else that
    /// the lower scene listens to goes on.
    /// </summary>
    public static IDisposable ListenAlone()
    {
        var (events, error, forcedUpdate) = (Events, Events.Error, Events.ForcedUpdate);
        var own = events.Error = new();
        events.ForcedUpdate = new();
        return Disposable.Create(() =>
        {
            // The lower scene may have begun anew meanwhile, and listens already.
            if (events.Error == own)
                (events.Error, events.ForcedUpdate) = (error, forcedUpdate);
        });
    }

    public static ApiResult ErrorHandle(
        ApiResult apiResult, ClientErrorCode clientErrorCode, bool shouldRequestCancel, string parameter = "",
        string commnadGuid = "")
    {
        if (apiResult.IsSuccessful || clientErrorCode == ClientErrorCode.NotPopup
            || apiResult.Response is not ErrorResult error)
            GetAndRemoveErrorCommand(commnadGuid, clientErrorCode);
        else if (error.ErrorCode == APP_VENSION)
        {
            GetAndRemoveErrorCommand(commnadGuid, clientErrorCode);
            Events.ForcedUpdate.Emit();
        }
        else if (MessageFor(error, clientErrorCode, shouldRequestCancel, parameter) is { } message)
            Events.Error.Emit((message, commnadGuid));
        else
            GetAndRemoveErrorCommand(commnadGuid, clientErrorCode);
        return apiResult with { ClientErrorCode = clientErrorCode };
    }

    /// <summary>As <see cref="ErrorHandle"/>, with a command that runs when the player closes the message.</summary>
    public static ApiResult ErrorTryAddCommandAndHandle(
        ApiResult apiResult, ClientErrorCode code, Command command, bool shouldRequestCancel, string parameter = "")
    {
        var guid = apiResult.IsSuccessful ? "" : $"{Guid.NewGuid()}";
        if (guid != "")
            Events.OkCommands.Add(guid, (code, command));
        ErrorHandle(apiResult, code, shouldRequestCancel, parameter, guid);
        return apiResult;
    }

    public static ApiResult MaintenanceErrorHandle(ApiResult apiResult)
    {
        if (apiResult.Response is ErrorResult { ErrorCode: ALL_MAINTENANCE } error)
            Events.Error.Emit((new(error, (int)ClientErrorCode.AllMaintenance, IsReturnBoot: true), ""));
        return apiResult;
    }

    public static ApiResult WalletErrorHandle(ApiResult apiResult, ClientErrorCode clientErrorCode, bool isErrorHandle)
    {
        if (apiResult.Response is ErrorResult error)
            Events.WalletError.Emit(new(error, (int)clientErrorCode, isErrorHandle));
        return apiResult;
    }

    /// <summary>What to run when the message with this key is closed. It can be asked for once.</summary>
    public static Command GetAndRemoveErrorCommand(string guid, ClientErrorCode code) =>
        Events.OkCommands.Remove(guid, out var known) && known.Code == code ? known.Command : Command.None;

    static ErrorHandleData? MessageFor(
        ErrorResult error, ClientErrorCode code, bool shouldRequestCancel, string parameter)
    {
        if (code == ClientErrorCode.HtmlError)
        {
            // The message must be seen and pressed.
            ScreenManager.SetFadePanel(false);
            ApiMask.Off();
            return new(error, (int)code, shouldRequestCancel, parameter);
        }

        // These end the session whatever the player was doing.
        ClientErrorCode? forced = error.ErrorCode switch
        {
            MASTER_VENSION => code,
            ALL_MAINTENANCE => ClientErrorCode.AllMaintenance,
            INO_MAINTENANCE => ClientErrorCode.INOMaintenance,
            LOGIN_LOCKED => ClientErrorCode.LoginLocked,
            _ => null,
        };
        if (forced is { } reason)
            return new(error, (int)reason, IsReturnBoot: true, "",
                GetErrorTitle(reason, error.ErrorCode), GetErrorText(reason, error.ErrorCode, ""));

        return error.ErrorCode is NOT_AVAILABLE_COLLECT or SHOP_MAINTENANCE or MARKET_MAINTENANCE ? null : new(
            error, (int)code, shouldRequestCancel && GetShouldRequestCancel(error.Error, error.ErrorCode), parameter,
            GetErrorTitle(code, error.ErrorCode),
            error.Error == NOT_FOUND_ERROR
                ? GetNotFoundErrorText(code)
                : GetErrorText(code, error.ErrorCode, parameter));
    }

    static string GetErrorTitle(ClientErrorCode code, string errorCode) => (errorCode, code) switch
    {
        (NOT_ENOUGH_UT or NOT_ENOUGH_ALLOWLIST or SHOP_NOT_ENOUGH_QUANTITY or MARKET_NOT_ENOUGH_QUANTITY
            or EXCEED_ITEM_LIMIT or EXCEED_ITEMBOX_LIMIT, _) => POPUP_EMPTY_TITLE,
        (_, ClientErrorCode.Login) => Text("COMMON_Common_RETRY"),
        (_, ClientErrorCode.AdventurerIntroduce) => Text("INGAME_AdventurerListGroupUI_TITLE"),
        (_, ClientErrorCode.PostResetPassword) => POPUP_EMPTY_TITLE,
        (_, ClientErrorCode.EditResetPassword) => Text("COMMON_Common_FAILED"),
        (_, ClientErrorCode.LoginLocked) => Text("COMMON_PopupMessage_LOGINLOCKED"),
        _ => "",
    };

    static string GetErrorText(ClientErrorCode code, string errorCode, string parameter) => (errorCode, code) switch
    {
        (CHECK_EMAIL_CORRECTLY, _) => Text("ERORR_Message_0113"),
        (MULTI_SEND_CODE, _) => Text("TITLE_Register_MULTISENDCODEERROR"),
        (NOT_ENOUGH_UT, _) => Text("ERORR_Message_0102"),
        (NOT_ENOUGH_BT, _) => Text("ERORR_Message_0108"),
        (MARKET_NOT_ENOUGH_QUANTITY or SHOP_NOT_ENOUGH_QUANTITY, _) => Text("SHOP_SOLD_OUT"),
        (EXCEED_ITEMBOX_LIMIT or EXCEED_ITEM_LIMIT, _) => Text("SHOP_EXCEED_THE_LIMIT"),
        (NOT_ENOUGH_ALLOWLIST or INCORRECT_PASSWORD or INCORRECT_CODE or CODE_EXPIRED or INCORRECT_PASSWORD_LIMIT, _) =>
            Text($"ERORR_Message_{errorCode}"),
        (DECIDE_MINTED_ADVENTURER, _) => Text("ERROR_Message_0307"),
        (_, ClientErrorCode.Login) => Text("TITLE_Login_LOGINERROR"),
        (_, ClientErrorCode.PlayerFloorAdvance) => Text("INGAME_PopuoMessage_UPDATEFLOORERROR"),
        (_, ClientErrorCode.UpdateDungeon) when parameter is "Room_Update" or "LoopEnemy_Update" =>
            Text("INGAME_PopuoMessage_UPDATEDUNGEONERROR"),
        // The same words as after a success: nobody learns here which addresses have an account.
        (_, ClientErrorCode.PostResetPassword) => Text("TITLE_ChangePassword_SENDCODESUCCESS"),
        (_, ClientErrorCode.EditResetPassword) => Text("TITLE_ChangePassword_CHANGEFAILEDERROR"),
        (_, ClientErrorCode.LoginLocked) => Text("COMMON_PopupMessage_LOGINLOCKEDDETAIL"),
        _ => "",
    };

    static string GetNotFoundErrorText(ClientErrorCode code) => code switch
    {
        ClientErrorCode.OpenPresentBox => Text("INGAME_InboxCollected_EXCEEDED"),
        ClientErrorCode.MarketProductPurchase or ClientErrorCode.CreateFavoriteMarketProduct
            or ClientErrorCode.DeleteFavoriteMarketProduct or ClientErrorCode.SuspendMarketProduct
            or ClientErrorCode.ShopProductPurchase => Text("MARKET_PRODUCT_NOTFOUND"),
        _ => "",
    };

    static string Text(string label) => Localizer.GetString(label);
}
