/*
 * Signs a guest up or in, and forgets his key, through messages that GetUpdater maps to handlers.
 * A message to open a form creates an entity, the form's button sends the next message, and
 * Register or SignIn then asks the server in a task that ends in a result message. Both results
 * lead to GoOn or AfterFailure. The key in GuestContents links the steps: Register has to store it
 * before GoOn reads the user's id from there.
 */
namespace OSTREL.Title;

/// <summary>Playing without an address: this device keeps the key to the guild.</summary>
public sealed class GuestRunner(PopUpUI ui)
{
    public record struct GuestRegisterState : IState;
    public record struct GuestCacheClearConfirmState : IState;

    public readonly record struct OpenGuestRegisterPopupMessage : IMessage;
    public readonly record struct OnGuestRegisterButtonMessage : IMessage;
    /// <summary>
    /// Result counts only where IsSuccess is false; Register sends a default one with its success.
    /// </summary>
    public readonly record struct RequestedGuestRegisterMessage(bool IsSuccess, ApiResult Result) : IMessage;
    public readonly record struct OnStartGuestLoginMessage : IMessage;
    public readonly record struct RequestedGuestLoginMessage(bool IsSuccess, ApiResult Result) : IMessage;
    public readonly record struct DeleteGuestCacheClickMessage : IMessage;
    public readonly record struct GuestCacheClearExecuteMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<GuestRegisterState, GuestRegisterUI>(
                ui, () => new GuestRegisterUI(), (_, _, _, view) =>
                    Dispatch.OnEvent(view.OnRegisterButton, _ => new OnGuestRegisterButtonMessage()),
                width: 1160),
            PopupRunner.SpawnContent<GuestCacheClearConfirmState, GuestCacheClearConfirmUI>(
                ui, () => new GuestCacheClearConfirmUI(), (_, _, _, view) =>
                    Dispatch.OnEvent(view.ExecuteEvent, _ => new GuestCacheClearExecuteMessage()),
                width: 1160))),
        Updater.CaseOf<OpenGuestRegisterPopupMessage>((world, _) =>
            Open<GuestRegisterState>(world, "TITLE_Guest_TITLE")),
        Updater.CaseOf<OnGuestRegisterButtonMessage>((_, _) => Register()),
        Updater.CaseOf<RequestedGuestRegisterMessage>(OnRegistered),
        Updater.CaseOf<OnStartGuestLoginMessage>((_, _) => SignIn()),
        Updater.CaseOf<RequestedGuestLoginMessage>(OnSignedIn),
        Updater.CaseOf<DeleteGuestCacheClickMessage>((world, _) =>
            Open<GuestCacheClearConfirmState>(world, "COMMON_PopupMessage_REMOVEGUESTCACHE_TITLE")),
        Updater.CaseOf<GuestCacheClearExecuteMessage>(OnClear));

    /// <summary>
    /// An entity with S is what brings up the form, so a second tap while one exists creates
    /// nothing, and no two forms of a kind lie on each other.
    /// </summary>
    static Command Open<S>(World world, string title) where S : struct, IState
    {
        if (world.Entities.Count<S>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = LocalLocalizer.Localize(title) }, default(S));
        return Command.None;
    }

    static Command Register() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        // An earlier attempt may have got this far. A second account would take the place of the first.
        var result = await Authenticate(GuestContents.GetCryptoPrefs().UserHash, cancel);
        if (!result.IsSuccessful)
            return new RequestedGuestRegisterMessage(false, result);
        // Writes a key only where none is kept yet, so a repeated attempt leaves the kept one
        // alone. This has to happen before the success is reported, as GoOn reads UserId from
        // these prefs.
        if (result.Response is GuestAuthResponse guest && !GuestContents.IsGuestCache())
            GuestContents.SetCryptoPrefs(guest);
        // Should the server not note an agreement, the player is asked again before the game starts.
        await Agreements.Record(cancel);
        return new RequestedGuestRegisterMessage(true, default);
    });

    Command OnRegistered(World world, RequestedGuestRegisterMessage message) =>
        message.IsSuccess ? GoOn() : AfterFailure(message.Result);

    static Command SignIn() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        var result = await Authenticate(GuestContents.GetCryptoPrefs().UserHash, cancel);
        return new RequestedGuestLoginMessage(result.IsSuccessful, result);
    });

    Command OnSignedIn(World world, RequestedGuestLoginMessage message)
    {
        if (message.IsSuccess)
            return GoOn();
        // The next tap on start tries another key, or offers a new beginning.
        if (message.Result.ToErrorResult().ErrorCode == ApiErrors.UNKNOWN_GUEST)
            GuestContents.PutKeyAway();
        // No form of this class is open while signing in, so a failure has to turn the start
        // button on again. A failed registration leaves its form open for another try, except in
        // maintenance.
        return Command.Batch(
            AfterFailure(message.Result), Dispatch.Just(_ => new LoginRunner.StartButtonActiveMessage(true)));
    }

    Command GoOn()
    {
        // UserId 42 gives "Guest 42". Without an @ in it, LastPlayer.HasAccount is false. If the
        // name stored before is another player's, SignsIn first puts that player's things away.
        LastPlayer.SignsIn($"Guest {GuestContents.GetCryptoPrefs().UserId}");
        GameStatus.SetEmail("");
        return LoginRunner.CloseForms(ui, LoginRunner.SignedIn);
    }

    /// <param name="hash">Empty for somebody new.</param>
    static async Task<ApiResult> Authenticate(string hash, CancellationToken cancel)
    {
        var result = await ApiList.GuestAuth(
            hash, JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(), GameStatus.GetSystemLanguage(), cancel);
        // Both ways in pass here, so the flag is set as soon as the server accepts, before the
        // caller handles the result.
        if (result.IsSuccessful)
            GuestContents.SetGuestLoggedIn(true);
        return result;
    }

    /// <summary>The player has been told of everything else.</summary>
    Command AfterFailure(ApiResult result) =>
        result.ToErrorResult().ErrorCode == ApiErrors.ALL_MAINTENANCE
            ? LoginRunner.CloseForms(ui, () => new LoginRunner.GetMaintenanceMsg())
            : Command.None;

    Command OnClear(World world, GuestCacheClearExecuteMessage _)
    {
        // The key goes here and not earlier: the click on delete has only opened the question.
        GuestContents.RemoveCryptoPrefs();
        return Render.Just(now => PopupRunner.ClosePopupWindow<GuestCacheClearConfirmState>(now, ui));
    }
}
