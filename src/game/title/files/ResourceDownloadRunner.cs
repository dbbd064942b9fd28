/*
 * Leads the title from the size check to the login, by messages that GetUpdater routes to the
 * handlers. If files are missing, OnSize opens a popup, its button sends CloseMsg, and the result
 * of the download ends in OnDownloaded, which goes on to the login or offers another try. Data
 * recovery is a second path: confirm, clear, report. CatalogDonwload has to finish before
 * CheckDownloadSize, because the size depends on what the shared AssetCatalogManager learnt there.
 */
namespace OSTREL.Title;

/// <summary>Brings missing files, and deletes broken ones when the player asks for it.</summary>
public sealed class ResourceDownloadRunner(
    PopUpUI ui, AssetCatalogManager catalog, LoadingUI loading, TitlePhaseUI bar)
{
    public record struct ResourceDownloadState : IState;

    public readonly record struct CatalogDonwloadedMsg(bool IsSuccessful) : IMessage;
    /// <summary>
    /// True means that something is missing, not that the check went well.
    /// </summary>
    public readonly record struct CheckDownloadSizeResultMsg(bool IsCheckSize) : IMessage;
    public readonly record struct CheckDownloadAssetResultMsg(bool IsSuccessful) : IMessage;
    public readonly record struct ClearDependencyCacheResultMsg(bool IsSuccessful) : IMessage;
    /// <summary>
    /// Sent by the download button, so it confirms the download as well as closing the popup.
    /// </summary>
    public readonly record struct CloseMsg : IMessage;
    public readonly record struct DataRecoveryClickMsg : IMessage;
    public readonly record struct ClearDependencyCacheMsg : IMessage;
    public readonly record struct ContentClickMsg : IMessage;

    static readonly TimeSpan CheckTime = TimeSpan.FromSeconds(0.2);

    /// <summary>
    /// The first part subscribes to the bar's buttons and ties the popup's content to
    /// ResourceDownloadState; the rest maps each message to its handler.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Dispatch.OnEvent(bar.OnDataRecoveryClick, _ => new DataRecoveryClickMsg()),
            Dispatch.OnEvent(bar.OnContactClick, _ => new ContentClickMsg()),
            PopupRunner.SpawnContent<ResourceDownloadState, PopupResourceDownloadUI>(
                ui, () => new PopupResourceDownloadUI(), Bind, _ => false, width: 1040))),
        Updater.CaseOf<CheckDownloadSizeResultMsg>(OnSize),
        Updater.CaseOf<CheckDownloadAssetResultMsg>(OnDownloaded),
        Updater.CaseOf<CloseMsg>(OnConfirmed),
        Updater.CaseOf<DataRecoveryClickMsg>(OnDataRecoveryClick),
        Updater.CaseOf<ClearDependencyCacheMsg>((_, _) => ClearAll()),
        Updater.CaseOf<ClearDependencyCacheResultMsg>(OnCleared),
        Updater.CaseOf<ContentClickMsg>(OnContact),
        Updater.CaseOf<TitleRunner.StartMessage>((_, _) => ShowSigningIn(true)),
        Updater.CaseOf<LoginRunner.StartButtonActiveMessage>((_, message) => ShowSigningIn(!message.IsActive)));

    public static async Task<CatalogDonwloadedMsg> CatalogDonwload(
        AssetCatalogManager catalog, CancellationToken cancel) => new(await catalog.CatalogDownload(cancel));

    public static async Task<CheckDownloadSizeResultMsg> CheckDownloadSize(
        AssetCatalogManager catalog, CancellationToken cancel)
    {
        var size = await catalog.GetDownloadSize();
        // The wait starts once the size is known, so it adds 0.2 seconds to the query instead of
        // running beside it.
        await Frames.Current.Delay(CheckTime, cancel);
        return new(size > 0);
    }

    static Command OnSize(World world, CheckDownloadSizeResultMsg message)
    {
        if (!message.IsCheckSize)
            return LoginRunner.LoginResult();
        // The entity carries both states: ResourceDownloadState selects the content registered in
        // GetUpdater, and OnConfirmed finds the popup by it.
        world.CreateEntity(new PopupRunner.State { TitleName = "" }, new ResourceDownloadState());
        return Command.None;
    }

    /// <summary>
    /// Asks for the size again instead of carrying it in the message. The manager remembers a size
    /// above 0, so this is the number that opened the popup.
    /// </summary>
    Command Bind(
        ResourceDownloadState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupResourceDownloadUI view) =>
        Command.Batch(
            Command.FromTask(async _ =>
                view.SetSizeText(AssetCatalogManager.ConvertDownloadSize(await catalog.GetDownloadSize()))),
            Dispatch.OnEvent(view.OnDownloadClick, _ => new CloseMsg()));

    Command OnConfirmed(World world, CloseMsg _)
    {
        // The popup goes before the download command is returned, so it does not lie over the
        // loading bar.
        world.Entities.WithAll<ResourceDownloadState>().ForEachEntity(popup => popup.Destroy());
        return Download();
    }

    Command Download() => Dispatch.FromTask(async (_, cancel) =>
        new CheckDownloadAssetResultMsg(await catalog.DownloadAsset(loading, cancel)));

    /// <summary>
    /// After a failure the OK button carries a new Download(), whose result comes back here, so the
    /// player can try again as often as it fails.
    /// </summary>
    Command OnDownloaded(World world, CheckDownloadAssetResultMsg message) => message.IsSuccessful
        ? LoginRunner.LoginResult()
        : Tell(world, "TITLE_ResourceLoad_RETRIEVECATALOGERRORTITLE", "TITLE_ResourceLoad_TRYAGAINTEXT", Download());

    /// <summary>Its name makes people fear for their guild, so they read first what it does not touch.</summary>
    static Command OnDataRecoveryClick(World world, DataRecoveryClickMsg _)
    {
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("TITLE_Title_DATARECOVERY"),
            LocalLocalizer.Localize("TITLE_DataRecovery_TEXT"), LocalLocalizer.Localize("TITLE_DataRecovery_START"),
            LocalLocalizer.Localize("COMMON_Common_CANCEL"), OkCommand: Dispatch.Just<ClearDependencyCacheMsg>());
        return Command.None;
    }

    Command ClearAll() => Dispatch.FromTask(async (_, _) =>
    {
        using var mask = ApiMask.On();
        var isCleared = await catalog.ClearDependencyCache();
        // Runs whether or not the cache was cleared; isCleared only decides which message follows.
        // A retry through OnCleared therefore removes the saved data again.
        MasterData.ClearAndRemoveAllSavedData();
        return new ClearDependencyCacheResultMsg(isCleared);
    });

    Command OnCleared(World world, ClearDependencyCacheResultMsg message) => message.IsSuccessful
        ? Tell(world, "", "TITLE_ResourceLoad_CACHEDELETION", Command.None)
        : Tell(world, "TITLE_ResourceLoad_CHACHEFAILEDERROR", "TITLE_ResourceLoad_TRYAGAINTEXT", ClearAll());

    /// <summary>
    /// Title and text are localisation keys, not finished words. An empty title skips the lookup
    /// and stays empty, as after a successful clearing.
    /// </summary>
    static Command Tell(World world, string title, string text, Command okCommand)
    {
        PopupRunner.OpenMessagePopup(
            world, title == "" ? "" : LocalLocalizer.Localize(title), LocalLocalizer.Localize(text),
            LocalLocalizer.Localize("COMMON_Common_OK"), OkCommand: okCommand);
        return Command.None;
    }

    static Command OnContact(World world, ContentClickMsg _)
    {
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_PopupMessage_SUPPORTTITLE"),
            LocalLocalizer.Localize("COMMON_PopupMessage_CONTACTMESSAGE"),
            LocalLocalizer.Localize("COMMON_PopupMessage_CONTACT"), isClose: true,
            openUrl: InGameContents.GetContactUrl);
        return Command.None;
    }

    /// <summary>Help stays within reach: those who cannot get in need it most.</summary>
    Command ShowSigningIn(bool isSigningIn)
    {
        // StartMessage locks both buttons. StartButtonActiveMessage frees them when IsActive is
        // true and locks them when it is false.
        bar.SetDeleteGuestInteractable(!isSigningIn);
        loading.SetStartButtonInteractable(!isSigningIn);
        return Command.None;
    }
}
