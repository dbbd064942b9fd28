using Newtonsoft.Json;

namespace OSTREL.Title;

/// <summary>The form for an address and a password, and what the device remembers of it.</summary>
public sealed partial class LoginRunner
{
    const string RememberKey = "remember";

    /// <summary>
    /// How long the server keeps a sign-in. No password is ever kept, so after that the player has to type again.
    /// </summary>
    static readonly TimeSpan TokenLife = TimeSpan.FromDays(30);

    public record struct LoginPopupState : IState
    {
        public bool IsLogining;
        public bool IsFailed;

        /// <summary>Whether the fields are shown. Other forms that lie over this one put them away.</summary>
        public bool InputActive;

        /// <summary>Whose account or password is new, so that nobody types the address again.</summary>
        public string? Email;
    }

    public readonly record struct RequestedTokenMsg(
        bool IsMaintenance, string Title, string MaintenanceText) : IMessage;

    /// <summary>It is as clear as it can be whether the last player is still here.</summary>
    readonly record struct AccountCheckedMsg(RequestedTokenMsg Request) : IMessage;

    public readonly record struct ButtonEventMsg(
        LoginUI.ButtonEventType Type, string Email, string Password) : IMessage;

    public readonly record struct LoginMsg(string Email, string Password) : IMessage;
    public readonly record struct LoginResultMsg(bool IsSuccess, string ErrorCode) : IMessage;
    public readonly record struct LoginFailedMessage : IMessage;
    public readonly record struct InputActiveMessage(bool IsActive) : IMessage;
    public readonly record struct KnownEmailMessage(string Email) : IMessage;

    Updater SignInUpdater() => Updater.Batch(
        Updater.CaseOf<RequestedTokenMsg>(OnRequestedToken),
        Updater.CaseOf<AccountCheckedMsg>((_, message) => UseToken(message.Request)),
        Updater.CaseOf<ButtonEventMsg>(OnButton),
        Updater.CaseOf<LoginMsg>(OnLogin),
        Updater.CaseOf<LoginResultMsg>(OnLoginResult),
        Updater.CaseOf<LoginFailedMessage>((world, _) =>
            Change(world, (ref state) => state.IsLogining = state.IsFailed = false)),
        Updater.CaseOf<InputActiveMessage>((world, message) =>
            Change(world, (ref state) => state.InputActive = message.IsActive)),
        Updater.CaseOf<KnownEmailMessage>((world, message) =>
            Change(world, (ref state) => state.Email = message.Email)),
        Updater.FromCommand(PopupRunner.SpawnContent<LoginPopupState, LoginUI>(
            ui, () => new LoginUI(IsKnown), BindLogin, _ => false, width: 1312)));

    Command OnRequestedToken(World world, RequestedTokenMsg message) =>
        LeavingAccount.IsUnfinished && !message.IsMaintenance && RestoreToken()
            ? Dispatch.FromTask(async (_, cancel) =>
            {
                await LeavingAccount.Finish(cancel);
                return new AccountCheckedMsg(message);
            })
            : UseToken(message);

    /// <summary>
    /// Whoever has signed in on this computer need not type anything again. Guests have a key of their own.
    /// </summary>
    Command UseToken(RequestedTokenMsg message)
    {
        if (message.IsMaintenance || !IsRemembered || IsGuest() || !RestoreToken())
            return Dispatch.Just(_ => new ActivateMsg(message.IsMaintenance, message.Title, message.MaintenanceText));
        return CloseForms(ui, SignedIn);
    }

    /// <summary>A guest's key may have had to make way for another player, and is looked for.</summary>
    static bool IsGuest()
    {
        if (!LastPlayer.HasAccount)
            GuestContents.FindKey();
        return GuestContents.IsGuestCache();
    }

    /// <summary>Somebody has signed in on this device before.</summary>
    static bool IsKnown => CryptoPrefs.GetString(InGameContents.LAST_EMAIL) != "";

    static bool IsRemembered => Preferences.GetInt(RememberKey, 1) == 1;

    static bool RestoreToken()
    {
        var token = CryptoPrefs.GetString(InGameContents.TOKEN_KEY);
        if (string.IsNullOrWhiteSpace(token))
            return false;
        var isOld = DateTime.TryParse(CryptoPrefs.GetString(InGameContents.TOKEN_DATE_KEY), out var date)
            && GameTimer.Now - date.ToUniversalTime() > TokenLife;
        try
        {
            if (!isOld && Json.ReadWire<Dictionary<string, string>?>(token) is { } headers)
            {
                headers.Remove("Master-Version"); // an update may have brought other tables since
                WebRequest.Instance.SetAuth(headers, isSavePrefs: true);
                GameStatus.SetEmail(CryptoPrefs.GetString(InGameContents.LAST_EMAIL));
                return true;
            }
        }
        catch (JsonException)
        {
            Log.Warning("The remembered sign-in cannot be read."); // and is a secret
        }
        RememberedSignIn.Forget();
        return false;
    }

    /// <summary>Closes what the player has signed in with, and goes on when it has gone.</summary>
    public static Command CloseForms<M>(PopUpUI ui, Func<M> next) where M : struct, IMessage =>
        Dispatch.FromTask(async (world, cancel) =>
        {
            using var mask = ApiMask.On();
            await Task.WhenAll(
                PopupRunner.AsyncClosePopupWindow<GuestRunner.GuestRegisterState>(world, ui, cancel),
                PopupRunner.AsyncClosePopupWindow<RegisterRunner.RegisterPopupState>(world, ui, cancel),
                PopupRunner.AsyncClosePopupWindow<LoginPopupState>(world, ui, cancel));
            return next();
        });

    static Command BindLogin(LoginPopupState state, ReadOnlyEntity entity, ReadOnlyWorld world, LoginUI view)
    {
        if (IsRemembered)
        {
            view.SetRemember(true);
            view.SetEmailText(CryptoPrefs.GetString(InGameContents.EMAIL_KEY));
        }
        return Command.Batch(
            Dispatch.OnEvent(view.ButtonEventListenable, (type, _) => type == LoginUI.ButtonEventType.Login
                ? new ButtonEventMsg(type, view.GetEmailText, view.GetPasswordText)
                : new ButtonEventMsg(type, "", "")),
            Dispatch.WithEntity<LoginPopupState>(entity.Id).OnChanged((now, _) => now.IsFailed, (isFailed, _, _) =>
            {
                if (!isFailed)
                    return Maybe.Nothing;
                WebRequest.Instance.ResetUserAuth();
                view.AllButtonInteractable(true);
                return Maybe.Just(new LoginFailedMessage());
            }),
            Render.WithEntity<LoginPopupState>(entity.Id).OnChanged(
                (now, _) => now.InputActive, (isActive, _, _) => view.SetInputActive(isActive)),
            Render.WithEntity<LoginPopupState>(entity.Id).OnChanged((now, _) => now.Email, (email, _, _) =>
            {
                if (email is not null)
                    view.Expect(email);
            }),
            Command.Just(() => view.RememberEventListenable.Listen(
                isOn => Preferences.SetInt(RememberKey, isOn ? 1 : 0))));
    }

    static Command OnButton(World world, ButtonEventMsg message) => message.Type switch
    {
        // A quick second tap comes before the form that the first one has opened.
        not LoginUI.ButtonEventType.Login when world.Entities.Count<PopupRunner.State>() > 1 => Command.None,
        LoginUI.ButtonEventType.ForgetPassword => Dispatch.Just<ChangePasswordRunner.ActiveMsg>(),
        LoginUI.ButtonEventType.Register => Dispatch.Just<RegisterRunner.ActivateMsg>(),
        LoginUI.ButtonEventType.GuestRegister => Dispatch.Just<GuestRunner.OpenGuestRegisterPopupMessage>(),
        LoginUI.ButtonEventType.Contact => Dispatch.Just<ResourceDownloadRunner.ContentClickMsg>(),
        LoginUI.ButtonEventType.DataRecovery => Dispatch.Just<ResourceDownloadRunner.DataRecoveryClickMsg>(),
        LoginUI.ButtonEventType.Login when !world.Entities.First<LoginPopupState>().WithDefault(default).IsLogining =>
            Dispatch.Just(_ => new LoginMsg(message.Email, message.Password)),
        _ => Command.None,
    };

    static Command OnLogin(World world, LoginMsg message)
    {
        Change(world, (ref state) => state.IsLogining = true);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await SignIn(message.Email, message.Password, cancel);
            return new LoginResultMsg(
                result.IsSuccessful, result.IsSuccessful ? "" : result.ToErrorResult().ErrorCode);
        });
    }

    static async Task<ApiResult> SignIn(string email, string password, CancellationToken cancel)
    {
        var result = await ApiList.Login(
            email, password, JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(), GameStatus.GetSystemLanguage(),
            cancel);
        if (result.IsSuccessful)
            Remember(email);
        return result;
    }

    /// <summary>
    /// A guest owns this account now, and his wallet stays. He is signed in at once, so that he also comes in without a
    /// password if the game ends here. Should that fail, the title tries again.
    /// </summary>
    public static async Task Adopt(string email, string password, CancellationToken cancel)
    {
        GuestContents.RemoveCryptoPrefs();
        Preferences.SetInt(RememberKey, 1);
        LastPlayer.GetsAddress(email);
        CryptoPrefs.SetString(InGameContents.LAST_EMAIL, email);
        CryptoPrefs.SetString(InGameContents.EMAIL_KEY, email);
        CryptoPrefs.DeleteKey(InGameContents.PASSWORD_KEY);
        RememberedSignIn.Forget();
        if (!(await SignIn(email, password, cancel)).IsSuccessful)
            NewAccount.Keep(email, password);
    }

    /// <summary>The address, if the player wishes so. A password is never kept.</summary>
    static void Remember(string email)
    {
        LastPlayer.SignsIn(email);
        CryptoPrefs.SetString(InGameContents.LAST_EMAIL, email);
        GameStatus.SetEmail(email);
        CryptoPrefs.DeleteKey(InGameContents.PASSWORD_KEY); // of earlier versions
        if (IsRemembered)
        {
            CryptoPrefs.SetString(InGameContents.EMAIL_KEY, email);
            return;
        }
        CryptoPrefs.DeleteKey(InGameContents.EMAIL_KEY);
        RememberedSignIn.Forget();
    }

    Command OnLoginResult(World world, LoginResultMsg message)
    {
        if (message.IsSuccess)
            return CloseForms(ui, SignedIn);
        if (message.ErrorCode == ApiErrors.ALL_MAINTENANCE)
            return CloseForms(ui, () => new GetMaintenanceMsg());
        return Change(world, (ref state) => state.IsFailed = true);
    }

    static Command Change(World world, StateWriter<LoginPopupState> change)
    {
        world.Entities.InspectFirst(change);
        return Command.None;
    }
}
