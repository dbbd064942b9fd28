namespace OSTREL.Title;

/// <summary>
/// Leads from the start button to the next scene: files, maintenance, who plays, open transfers, terms, tables. Each
/// step is a message, and each ends in the next one or in a popup with a way on.
/// </summary>
public sealed partial class LoginRunner(
    PopUpUI ui, AssetCatalogManager catalog, ResourceDownloadRunner download, TitlePhaseChange opening,
    LoadingUI loading)
{
    public readonly record struct InitMsg : IMessage;

    /// <summary>Begins with the person: a stored guest, or the form.</summary>
    public readonly record struct ActivateMsg(bool IsMaintenance, string? Title, string? MaintenanceText) : IMessage;

    public readonly record struct SetGameStatusMessage(bool IsSuccess, GameStatusResponse? Response) : IMessage;

    /// <summary>Whether the start button can be pressed again.</summary>
    public readonly record struct StartButtonActiveMessage(bool IsActive) : IMessage;

    /// <summary>A server that keeps its key to itself would otherwise be asked for ever.</summary>
    const int MostKeyRequests = 3;

    record struct KeyRequestState(int Count) : IState;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InitMsg>((_, _) => UpdateCatalog()),
        Updater.CaseOf<ResourceDownloadRunner.CatalogDonwloadedMsg>(OnCatalog),
        MaintenanceUpdater(),
        Updater.CaseOf<ActivateMsg>(OnActivate),
        Updater.CaseOf<SetGameStatusMessage>(OnGameStatus),
        SignInUpdater(),
        PolicyUpdater(),
        StartUpdater(),
        download.GetUpdater());

    /// <summary>What follows for everybody who has signed in, in whatever way.</summary>
    public static TransactionResolveRunner.OpenTransactionResolveMessage SignedIn() =>
        new(Dispatch.Just(_ => new EmitGetPolicyMsg(AgreeUpdateUI.CheckUpdateEnum.Terms)));

    Command UpdateCatalog() =>
        Dispatch.FromTask((_, cancel) => ResourceDownloadRunner.CatalogDonwload(catalog, cancel));

    static Command OnCatalog(World world, ResourceDownloadRunner.CatalogDonwloadedMsg message)
    {
        if (message.IsSuccessful)
            return Dispatch.Just<MaintenanceCheckMsg>();
        PopupRunner.OpenMessagePopup(
            world, Text("TITLE_ResourceLoad_RETRIEVECATALOGERRORTITLE"), Text("TITLE_ResourceLoad_TRYAGAINTEXT"),
            Text("COMMON_Common_RETRY"), OkCommand: Dispatch.Just<InitMsg>());
        return Command.None;
    }

    Command OnActivate(World world, ActivateMsg message)
    {
        if (message.IsMaintenance && !IsMaintenanceSkipped(world))
        {
            if (world.Entities.Count<MaintenanceState>() == 0)
                world.CreateEntity(
                    new PopupRunner.State { TitleName = message.Title ?? "" },
                    new MaintenanceState(message.MaintenanceText ?? ""));
            return Command.None;
        }
        if (GameStatus.Crypts == "")
            return AskForKey(world);
        if (IsGuest())
            return Dispatch.Just<GuestRunner.OnStartGuestLoginMessage>();
        var account = NewAccount.Take();
        if (world.Entities.Count<LoginPopupState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text(IsKnown ? "TITLE_Login_WELCOMEBACK" : "TITLE_Login_WELCOME") },
                new LoginPopupState { InputActive = true });
        if (account is null)
            return Command.None;
        Change(world, (ref state) => state.Email = account.Email);
        return Dispatch.Just(_ => new LoginMsg(account.Email, account.Password));
    }

    /// <summary>Without the key nothing can be remembered, and every start would make a new guest.</summary>
    static Command AskForKey(World world)
    {
        if (world.Entities.Count<KeyRequestState>() == 0)
            world.CreateEntity(new KeyRequestState());
        world.Entities.InspectFirst<KeyRequestState>((ref state) => state.Count++);
        if (world.Entities.First<KeyRequestState>().WithDefault(default).Count > MostKeyRequests)
            return Dispatch.Just(_ => new SetGameStatusMessage(false, null));
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.GameStatus(cancel, isErrorCheck: false);
            return new SetGameStatusMessage(result.IsSuccessful, result.Response as GameStatusResponse);
        });
    }

    static Command OnGameStatus(World world, SetGameStatusMessage message)
    {
        if (message.Response is { } response)
        {
            GameStatus.ReceiveGameStatusRquest(response);
            return Dispatch.Just<GetMaintenanceMsg>();
        }
        world.Entities.InspectFirst<KeyRequestState>((ref state) => state.Count = 0);
        PopupRunner.OpenMessagePopup(
            world, Text("COMMON_Common_ERROR"), $"ErrorCode:{ApiErrors.ClientErrorCode.GameStatus}\n\n",
            Text("COMMON_Common_RETRY"), OkCommand: Dispatch.Just<GetMaintenanceMsg>());
        return Command.None;
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
