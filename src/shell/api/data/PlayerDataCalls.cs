namespace OSTREL.Database;

/// <summary>
/// How the player's banks are filled. Each call says whether the server answered. If not, the player has been told and
/// the bank keeps its rows.
/// </summary>
public static class PlayerDataCalls
{
    // The whole account.

    public static Task<bool> SyncFromServer(this UserDungeonDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserDungeon(ct), (GetUserDungeonResponse reply) => reply.UserDungeons);

    public static Task<bool> SyncFromServer(this UserItemBoxBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetItemBox(ct), (GetItemBoxResponse reply) => reply.UserItemBoxes);

    public static Task<bool> SyncFromServer(this DataBank<UserItemData> bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserItems(ct), (GetUserItemResponse reply) => reply.UserItems);

    public static Task<bool> SyncFromServer(this UserShopProductsDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserShopProducts(ct), (GetUserShopProductsResponse reply) => reply.UserShopProductsData);

    /// <summary>Needs the table of these rights too, which a wallet without a run has not loaded.</summary>
    public static async Task<bool> SyncFromServer(this UserAllowListElementDataBank bank, CancellationToken ct)
    {
        if (MasterData.ShopAllowListDatas.GetCount == 0)
        {
            var table = MasterData.Tables.Single(table => table.Name == "shop_allow_list_elements");
            if (await ApiList.GetMasterTable(table, ct) is { } reply)
                table.ReadReply(reply);
        }
        return await Fill(bank, ApiList.GetUserAllowListElements(ct),
            (GetUserAllowListElementsResponse reply) => reply.UserAllowListElements);
    }

    public static Task<bool> SyncFromServer(this UserFavoriteMarketProductDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetFavoriteMarketProduct(ct),
            (GetFavoriteMarketProductResponse reply) => reply.UserFavoriteMarketProducts);

    public static Task<bool> SyncFromServer(this UserSellAdventurerProductDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetMarketSellAdventurers(ct), (GetMarketProductResponse reply) => reply.MarketProductDatas);

    public static Task<bool> SyncFromServer(this UserSellItemProductDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetMarketSellItems(ct), (GetMarketProductResponse reply) => reply.MarketProductDatas);

    public static Task<bool> SyncFromServer(this UserBoughtProductDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserBoughtMarketProducts(ct),
            (GetUserBoughtLogResponse reply) => reply.UserBoughtMarketProducts);

    public static Task<bool> SyncFromServer(this UserSoldProductDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserSoldMarketProducts(ct),
            (GetUserSoldLogResponse reply) => reply.UserSoldMarketProducts);

    public static Task<bool> SyncFromServer(this UserDungeonManagementDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserDungeonManagements(ct),
            (GetUserDungeonManagementResponse reply) => reply.UserDungeonManagements);

    public static Task<bool> SyncFromServer(this UserPartyPresetDataBank bank, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserPartyPresets(ct), (GetUserPartyPresetResponse reply) => reply.UserPartyPresets);

    // One dungeon of the player. The bank holds the rows of the one that was asked for last.

    public static Task<bool> SyncFromServer(
        this UserDungeonAdventurerDataBank bank, uint userDungeonId, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserDungeonAdventurers(userDungeonId, ct),
            (GetUserDungeonAdventurerResponse reply) => reply.UserDungeonAdventurers);

    public static Task<bool> SyncFromServer(
        this UserDungeonPartySlotDataBank bank, uint userDungeonId, CancellationToken ct) =>
        Fill(bank, ApiList.GetPartySlots(userDungeonId, ct),
            (GetPartySlotResponse reply) => reply.UserDungeonPartySlots);

    public static Task<bool> SyncFromServer(
        this UserLegacyItemDataBank bank, uint userDungeonId, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserLegacyItems(userDungeonId, ct),
            (GetUserLegacyItemResponse reply) => reply.UserLegacyItems);

    public static Task<bool> SyncFromServer(
        this UserDungeonSkillBoardBank bank, uint userDungeonId, CancellationToken ct) =>
        Fill(bank, ApiList.GetSkillBoards(userDungeonId, ct),
            (GetSkillboardResponse reply) => reply.UserDungeonSkillBoards);

    public static Task<bool> SyncFromServer(this UserMimicDataBank bank, uint userDungeonId, CancellationToken ct) =>
        Fill(bank, ApiList.GetUserMimics(userDungeonId, ct), (GetUserMimicsResponse reply) => reply.UserMimics);

    /// <summary>The party, relics and skill board of one run take the place of those of another.</summary>
    public static async Task<bool> ReadRun(uint userDungeonId, CancellationToken ct) =>
        await PlayerData.UserDungeonPartySlots.SyncFromServer(userDungeonId, ct)
        && await PlayerData.UserDungeonAdventurer.SyncFromServer(userDungeonId, ct)
        && await PlayerData.UserLegacyItems.SyncFromServer(userDungeonId, ct)
        && await PlayerData.UserDungeonSkillBoards.SyncFromServer(userDungeonId, ct);

    /// <summary>Takes the dungeon's rows in and keeps the others.</summary>
    public static async Task<ApiResult> RequestData(
        this UserDungeonAdventurerDataBank bank, CancellationToken ct, uint userDungeonId)
    {
        var result = await ApiList.GetUserDungeonAdventurers(userDungeonId, ct);
        if (result is { IsSuccessful: true, Response: GetUserDungeonAdventurerResponse reply })
            bank.AddOrUpdateData(reply.UserDungeonAdventurers);
        return result;
    }

    // Adventurers come in pages.

    /// <summary>Takes one page in and keeps the others.</summary>
    public static async Task<ApiResult> RequestData(
        this UserAdventurerDataBank bank, CancellationToken ct, string sort, string filter, int page,
        bool isPageableSort, bool isFarewell)
    {
        var result = await (isFarewell
            ? ApiList.GetFarewellUserAdventurers(ct, sort, filter, page, isPageableSort)
            : ApiList.GetUserAdventurers(ct, sort, filter, page, isPageableSort));
        if (result is { IsSuccessful: true, Response: UserAdventurerResponse reply })
            bank.AddOrUpdateData(reply.UserAdventurers);
        return result;
    }

    /// <summary>All adventurers of the player. The old ones stay until the last page has come.</summary>
    /// <inheritdoc cref="ApiList.GetUserAdventurers"/>
    public static async Task<bool> RequestAllData(
        this UserAdventurerDataBank bank, CancellationToken ct, Command? errorCommand = null)
    {
        var sort = SortFilterData.GetDefaultData().ToBase64String();
        var filter = AdventurerFilterData.GetDefaultData().ToBase64String();
        var all = new List<UserAdventurerData>();
        for (var page = 1; ; page++)
        {
            var result = await ApiList.GetUserAdventurers(ct, sort, filter, page, errorCommand: errorCommand);
            if (result is not { IsSuccessful: true, Response: UserAdventurerResponse reply })
                return false;
            all.AddRange(reply.UserAdventurers);
            if (page < reply.TotalPages)
                continue;
            bank.Update(all.DistinctBy(adventurer => adventurer.Id));
            return true;
        }
    }

    /// <summary>An adventurer from outside the game. One that is known already is not asked for again.</summary>
    public static async Task RequestData(
        this AdventurerDataBank bank, CancellationToken ct, string tokenId, string nftCollectionId)
    {
        if (uint.TryParse(tokenId, out var token) && bank.GetDataByTokenId(token) is not null)
            return;
        var result = await ApiList.GetAdventurerData(ct, tokenId, nftCollectionId);
        if (result is { IsSuccessful: true, Response: AdventurerDataResponse reply })
            bank.AddOrUpdateData(reply.AdventurerDatas);
    }

    static async Task<bool> Fill<TRow, TReply>(
        DataBank<TRow> bank, Task<ApiResult> asking, Func<TReply, IEnumerable<TRow>> rows) where TRow : DataBankItem
    {
        var result = await asking;
        if (result is not { IsSuccessful: true, Response: TReply reply })
            return false;
        bank.Update(rows(reply));
        return true;
    }
}
