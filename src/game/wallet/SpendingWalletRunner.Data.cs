using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>Reads what safe and wallet hold. What cannot be read stays as it was.</summary>
public sealed partial class SpendingWalletRunner
{
    public const float RELOAD_LIMIT_SECOND = 30;

    /// <summary>After so long the server has settled what was on its way.</summary>
    static readonly TimeSpan UntilSettled = TimeSpan.FromSeconds(9);

    sealed class LastReload
    {
        public DateTime ReloadAt = DateTime.MinValue;
    }

    /// <param name="TokenIds">By the name of their collection.</param>
    /// <param name="Adventurers">Those that may leave the guild.</param>
    public record struct UserDataState(
        BCGGetPointsResponse BCGPoints, BCGOnChainTokensResponse BCGTokens,
        IReadOnlyDictionary<string, BCGOnChainNftIdsResponse> BCGTokenIds,
        BCGGetSpendingHistoriesResponse PendingHistories,
        BCGGetSpendingHistoriesResponse ConfirmedHistories, UserAdventurerData[] UserAdventurerDatas) : IState
    {
        public static readonly UserDataState Nothing =
            new(new(), new(), new Dictionary<string, BCGOnChainNftIdsResponse>(), new(), new(), []);

        /// <summary>The same without the player's own wallet. What lies in the safe stays known.</summary>
        public readonly UserDataState WithoutWallet => Nothing with { BCGPoints = BCGPoints };

        /// <summary>What has moved is only read behind the passcode.</summary>
        public readonly bool KnowsMoves => !ReferenceEquals(ConfirmedHistories, Nothing.ConfirmedHistories);
    }

    public readonly record struct GetInitResuestMessage : IMessage;

    /// <param name="Points">What lies in the safe can be seen without a passcode.</param>
    public readonly record struct GetInitResuestedMessage(bool HasTables, BCGGetPointsResponse? Points) : IMessage;

    public readonly record struct GetBCGHistoriesRequest : IMessage;
    public readonly record struct GetBCGHistoriesRequested(UserDataState Data) : IMessage;
    public readonly record struct ReloadMessage : IMessage;

    public static UserDataState DataOf(ReadOnlyWorld world) =>
        world.Entities.First<UserDataState>().WithDefault(UserDataState.Nothing);

    /// <summary>Seconds until all can be read anew. They run on from scene to scene.</summary>
    static float SecondsUntilReload => Math.Max(
        0, RELOAD_LIMIT_SECOND
            - (float)(GameTimer.Now - GameContext.Current.GetOrAdd<LastReload>().ReloadAt).TotalSeconds);

    static Updater DataUpdater() => Updater.Batch(
        Updater.CaseOf<GetInitResuestMessage>((_, _) => Dispatch.FromTask(async (_, cancel) =>
            new GetInitResuestedMessage(
                await LoadTables(cancel), (await ApiList.BCGGetPoint(cancel)).Response as BCGGetPointsResponse))),
        Updater.CaseOf<GetInitResuestedMessage>(OnStarted),
        Updater.CaseOf<GetBCGHistoriesRequest>(OnRequest),
        Updater.CaseOf<GetBCGHistoriesRequested>(OnLoaded),
        Updater.CaseOf<ReloadMessage>((_, _) =>
        {
            if (SecondsUntilReload > 0)
                return Command.None;
            GameContext.Current.GetOrAdd<LastReload>().ReloadAt = GameTimer.Now;
            return Dispatch.Just<GetBCGHistoriesRequest>();
        }));

    /// <summary>Loads the wallet's tables. In the dungeon and in town they are there; the title has none yet.</summary>
    static async Task<bool> LoadTables(CancellationToken cancel) =>
        MasterData.ExportFeesData.GetCount > 0 || await MasterData.GetWalletData(cancel);

    /// <summary>Without the tables nothing here has a name or a price.</summary>
    static Command OnStarted(World world, GetInitResuestedMessage message)
    {
        if (message.Points is { } points)
            world.Entities.InspectFirst<UserDataState>((ref data) => data.BCGPoints = points);
        if (!message.HasTables)
            PopupRunner.OpenMessagePopup(
                world, LocalLocalizer.Localize("COMMON_Common_ERROR"),
                LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT"), LocalLocalizer.Localize("COMMON_Common_OK"),
                OkCommand: Dispatch.Just<CloseSpendingWalletCanvasUIMessage>());
        return Command.None;
    }

    /// <summary>Whoever has closed the wallet reads all of it when he opens it again.</summary>
    static Command OnRequest(World world, GetBCGHistoriesRequest _)
    {
        var now = world.AsReadOnly();
        if (now.HasEnded || Wallet.GetAddress() == "")
            return Command.None;
        var before = DataOf(now);
        return Dispatch.FromTask(async (_, cancel) => new GetBCGHistoriesRequested(await Load(before, cancel)));
    }

    static async Task<UserDataState> Load(UserDataState data, CancellationToken cancel)
    {
        var sign = Wallet.SignMessage(Wallet.GetAddress());
        var (tokens, points) = (ApiList.BCGOnChainTokens(cancel, sign), ApiList.BCGGetPoint(cancel));
        var (pending, confirmed) = (
            ApiList.BCGGetSpendingHistories(cancel, 0), ApiList.BCGGetSpendingHistories(cancel, 1));
        var belongings = Task.WhenAll(
            PlayerData.UserItems.SyncFromServer(cancel), PlayerData.UserItemBoxes.SyncFromServer(cancel),
            PlayerData.UserPartyPresets.SyncFromServer(cancel));
        var adventurers = TradableUserAdventurerResponse.RequestAllDataForWallet(cancel);

        data = data with
        {
            BCGTokens = (await tokens).Response as BCGOnChainTokensResponse ?? data.BCGTokens,
            BCGPoints = (await points).Response as BCGGetPointsResponse ?? data.BCGPoints,
            PendingHistories =
                (await pending).Response as BCGGetSpendingHistoriesResponse ?? data.PendingHistories,
            ConfirmedHistories =
                (await confirmed).Response as BCGGetSpendingHistoriesResponse ?? data.ConfirmedHistories,
        };
        await belongings;
        if (await adventurers is { IsSuccess: true } found)
            data = data with { UserAdventurerDatas = found.UserAdventurerDatas };
        return data with { BCGTokenIds = await LoadTokenIds(data, sign, cancel) };
    }

    static async Task<IReadOnlyDictionary<string, BCGOnChainNftIdsResponse>> LoadTokenIds(
        UserDataState data, string sign, CancellationToken cancel)
    {
        var collections = await Task.WhenAll(data.BCGTokens.GetNftsAssetName().Select(async name =>
        {
            var tokens = (await ApiList.BCGOnChainNftIds(cancel, name, sign)).Response as BCGOnChainNftIdsResponse
                ?? data.BCGTokenIds.GetValueOrDefault(name, new());
            if (MasterData.NftCollectionData.GetDataByAssetName(name) is { } collection
                && collection.GetAssetType() == AssetType.Adventurer)
                await Task.WhenAll(
                    tokens.TokenIds.Select(
                        id => MasterData.AdventurerData.RequestData(cancel, id, $"{collection.Id}")));
            return (name, tokens);
        }));
        return collections.ToDictionary(one => one.name, one => one.tokens);
    }

    /// <summary>What is on its way arrives without anybody asking for it.</summary>
    static Command OnLoaded(World world, GetBCGHistoriesRequested message)
    {
        world.Entities.InspectFirst<UserDataState>((ref data) => data = message.Data);
        return message.Data.PendingHistories.Histories.Length > 0
            ? Dispatch.DelayUnscaled(UntilSettled, _ => new GetBCGHistoriesRequest())
            : Command.None;
    }
}
