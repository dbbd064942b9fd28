/*
 * Fetches the master tables. GetMasterTable is the general way in: it takes a table's operation,
 * adds the arguments for the four operations that have their own, and reduces the outcome to text
 * or null. The methods below it make one call each and return the whole ApiResult, so their
 * callers must check IsSuccessful themselves. The reward and division tables of the event rankings
 * depend on rows already held in MasterData, so the ranking rows must be loaded before those two
 * are asked for.
 */
namespace OSTREL.Api;

/// <summary>The master tables, as text: what is kept on this machine is exactly what the server sent.</summary>
public abstract partial class ApiList
{
    /// <summary>Any table, with the arguments that its operation wants. Null when the server refused.</summary>
    public static async Task<string?> GetMasterTable(MasterTable table, CancellationToken ct)
    {
        // The groups come from the ranking rows in MasterData, each group once: rows with groups
        // 3, 3 and 5 give 3 and 5. Select and Distinct are lazy, so the rows are walked only if
        // one of the two ranking arms below spreads the query into an array; GetAll itself is
        // called for every table. With no rows loaded the array is empty, and the request names no
        // group.
        var rankingGroups = MasterData.EventRankingDatas.GetAll()
            .Select(row => row.EventRankingRewardGroupId).Distinct();
        // Matches the operation's name against the names of the methods here, so the two must stay
        // equal. If one is renamed alone, nothing fails to compile: the table falls through to the
        // last arm and is requested without its language or ids. A new table that needs arguments
        // needs an arm of its own, while one that needs none is served by the last arm. The calls
        // are only chosen in the switch and awaited once, after it.
        var result = await (table.Operation.Name switch
        {
            nameof(GetLocalizationsMasterData) => GetLocalizationsMasterData(ct),
            nameof(GetEventRankingReward) => GetEventRankingReward(ct, [.. rankingGroups]),
            nameof(GetEventRankingDivision) => GetEventRankingDivision(ct, [.. rankingGroups]),
            nameof(GetEventPrtMinutes) => GetEventPrtMinutes(ct),
            _ => Call(table.Operation, ct),
        });
        // Null also comes back when the call succeeded but the response is not a string, so a
        // caller cannot tell that from a refusal. An empty string is still returned as text.
        return result.IsSuccessful ? result.Response as string : null;
    }

    public static Task<ApiResult> GetLocalizationsMasterData(CancellationToken ct) =>
        Call(ApiTable.GetLocalizationsMasterData, ct,
            query: [("language", $"{Localizer.GetLocale()}".ToLowerInvariant())]);

    /// <summary>
    /// The ids become one comma-separated argument, not several: [3, 5] is sent as "3,5". An empty
    /// array gives an empty string, as there is no default here like the one in GetEventPrtMinutes.
    /// </summary>
    public static Task<ApiResult> GetEventRankingReward(CancellationToken ct, uint[] rankingGroupId) =>
        Call(ApiTable.GetEventRankingReward, ct, [string.Join(',', rankingGroupId)]);

    /// <summary>
    /// Wants the same group ids in the same form as GetEventRankingReward, and GetMasterTable gives
    /// both the same set.
    /// </summary>
    public static Task<ApiResult> GetEventRankingDivision(CancellationToken ct, uint[] rankingGroupId) =>
        Call(ApiTable.GetEventRankingDivision, ct, [string.Join(',', rankingGroupId)]);

    /// <param name="ids">None asks for the groups 1 and 2.</param>
    public static Task<ApiResult> GetEventPrtMinutes(CancellationToken ct, int[]? ids = null) =>
        Call(ApiTable.GetEventPrtMinutes, ct, [ids is { Length: > 0 } ? string.Join(',', ids) : "1,2"]);

    /// <summary>One adventurer from outside the game, as a record.</summary>
    public static Task<ApiResult> GetAdventurerData(CancellationToken ct, string tokenId, string nftCollectionId) =>
        Call(ApiTable.GetAdventurerData, ct, [tokenId, nftCollectionId]);

    // Nothing in the game asks for these: GetMasterTable calls each table by its row in ApiTable.
    public static Task<ApiResult> GetDungeonMasterData(CancellationToken ct) => Call(ApiTable.GetDungeonMasterData, ct);
    /// <summary>
    /// From here to the end of the class each method passes only its row and the token, which is
    /// also what the last arm of GetMasterTable does. A change to how argument-free tables are
    /// fetched therefore belongs in Call or in that arm, as an edit to a single method here does
    /// not reach GetMasterTable.
    /// </summary>
    public static Task<ApiResult> GetFloorMasterData(CancellationToken ct) => Call(ApiTable.GetFloorMasterData, ct);
    public static Task<ApiResult> GetFloorGroupMasterData(CancellationToken ct) =>
        Call(ApiTable.GetFloorGroupMasterData, ct);
    public static Task<ApiResult> GetItemMasterData(CancellationToken ct) => Call(ApiTable.GetItemMasterData, ct);
    public static Task<ApiResult> GetItemBoxLotLucks(CancellationToken ct) => Call(ApiTable.GetItemBoxLotLucks, ct);
    public static Task<ApiResult> GetItemBoxLotMultiples(CancellationToken ct) =>
        Call(ApiTable.GetItemBoxLotMultiples, ct);
    public static Task<ApiResult> GetItemBoxLotProbabilities(CancellationToken ct) =>
        Call(ApiTable.GetItemBoxLotProbabilities, ct);
    public static Task<ApiResult> GetItemBoxLotRarities(CancellationToken ct) =>
        Call(ApiTable.GetItemBoxLotRarities, ct);
    public static Task<ApiResult> GetItemBoxLotWeight(CancellationToken ct) => Call(ApiTable.GetItemBoxLotWeight, ct);
    public static Task<ApiResult> GetLegacyMasterData(CancellationToken ct) => Call(ApiTable.GetLegacyMasterData, ct);
    public static Task<ApiResult> GetMonsterAttackMasterData(CancellationToken ct) =>
        Call(ApiTable.GetMonsterAttackMasterData, ct);
    public static Task<ApiResult> GetMonsterMasterData(CancellationToken ct) => Call(ApiTable.GetMonsterMasterData, ct);
    public static Task<ApiResult> GetMonsterGroupMasterData(CancellationToken ct) =>
        Call(ApiTable.GetMonsterGroupMasterData, ct);
    public static Task<ApiResult> GetRoomsMasterData(CancellationToken ct) => Call(ApiTable.GetRoomsMasterData, ct);
    public static Task<ApiResult> GetReturnStageMasterData(CancellationToken ct) =>
        Call(ApiTable.GetReturnStageMasterData, ct);
    public static Task<ApiResult> GetRoomInfluenceValueData(CancellationToken ct) =>
        Call(ApiTable.GetRoomInfluenceValueData, ct);
    public static Task<ApiResult> GetSkillBoardMasterData(CancellationToken ct) =>
        Call(ApiTable.GetSkillBoardMasterData, ct);
    public static Task<ApiResult> GetSkillBoardLevelsMasterData(CancellationToken ct) =>
        Call(ApiTable.GetSkillBoardLevelsMasterData, ct);
    public static Task<ApiResult> GetActiveSkillMasterData(CancellationToken ct) =>
        Call(ApiTable.GetActiveSkillMasterData, ct);
    public static Task<ApiResult> GetActiveSkillLevelMasterData(CancellationToken ct) =>
        Call(ApiTable.GetActiveSkillLevelMasterData, ct);
    /// <summary>
    /// Takes no id, unlike GetAdventurerData, which asks for one adventurer by token and
    /// collection.
    /// </summary>
    public static Task<ApiResult> GetCommonAdventurerData(CancellationToken ct) =>
        Call(ApiTable.GetCommonAdventurerData, ct);
    public static Task<ApiResult> GetMimicMasterData(CancellationToken ct) => Call(ApiTable.GetMimicMasterData, ct);
    public static Task<ApiResult> GetAdventurerProficiencyData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerProficiencyData, ct);
    public static Task<ApiResult> GetAdventurerProficiencyTrainingData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerProficiencyTrainingData, ct);
    public static Task<ApiResult> GetAdventurerProficiencyTrainingBonusData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerProficiencyTrainingBonusData, ct);
    public static Task<ApiResult> GetItemBoxMasterData(CancellationToken ct) => Call(ApiTable.GetItemBoxMasterData, ct);
    public static Task<ApiResult> GetGameSetting(CancellationToken ct) => Call(ApiTable.GetGameSetting, ct);
    public static Task<ApiResult> GetAdventurerStatusesData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerStatusesData, ct);
    public static Task<ApiResult> GetPartySlotData(CancellationToken ct) => Call(ApiTable.GetPartySlotData, ct);
    public static Task<ApiResult> GetPartySlotSkillLevelData(CancellationToken ct) =>
        Call(ApiTable.GetPartySlotSkillLevelData, ct);
    public static Task<ApiResult> GetAdventurerSkillsData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerSkillsData, ct);
    public static Task<ApiResult> GetTutorialsData(CancellationToken ct) => Call(ApiTable.GetTutorialsData, ct);
    public static Task<ApiResult> GetTutorialImagesData(CancellationToken ct) =>
        Call(ApiTable.GetTutorialImagesData, ct);
    public static Task<ApiResult> GetHelps(CancellationToken ct) => Call(ApiTable.GetHelps, ct);
    public static Task<ApiResult> GetAllowListElementData(CancellationToken ct) =>
        Call(ApiTable.GetAllowListElementData, ct);
    public static Task<ApiResult> GetEvents(CancellationToken ct) => Call(ApiTable.GetEvents, ct);
    public static Task<ApiResult> GetEventMission(CancellationToken ct) => Call(ApiTable.GetEventMission, ct);
    public static Task<ApiResult> GetEventMissionReward(CancellationToken ct) =>
        Call(ApiTable.GetEventMissionReward, ct);
    public static Task<ApiResult> GetEventMissionGroup(CancellationToken ct) => Call(ApiTable.GetEventMissionGroup, ct);
    public static Task<ApiResult> GetEventRanking(CancellationToken ct) => Call(ApiTable.GetEventRanking, ct);
    public static Task<ApiResult> GetEventPrtAdventurerValues(CancellationToken ct) =>
        Call(ApiTable.GetEventPrtAdventurerValues, ct);
    /// <summary>
    /// Needs no ids, unlike GetEventPrtMinutes, so GetMasterTable has no arm for it.
    /// </summary>
    public static Task<ApiResult> GetEventPrtDatas(CancellationToken ct) => Call(ApiTable.GetEventPrtDatas, ct);
    public static Task<ApiResult> GetExportFeesData(CancellationToken ct) => Call(ApiTable.GetExportFeesData, ct);
    public static Task<ApiResult> GetNftCollectionData(CancellationToken ct) => Call(ApiTable.GetNftCollectionData, ct);
    public static Task<ApiResult> GetPartySlotBoostData(CancellationToken ct) =>
        Call(ApiTable.GetPartySlotBoostData, ct);
    public static Task<ApiResult> GetPlayerBoostData(CancellationToken ct) => Call(ApiTable.GetPlayerBoostData, ct);
    public static Task<ApiResult> GetAdventurerDungeonEffectData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerDungeonEffectData, ct);
    public static Task<ApiResult> GetSubTutorialsData(CancellationToken ct) => Call(ApiTable.GetSubTutorialsData, ct);
    public static Task<ApiResult> GetSubTutorialImagesData(CancellationToken ct) =>
        Call(ApiTable.GetSubTutorialImagesData, ct);
    public static Task<ApiResult> GetShopBundlesData(CancellationToken ct) => Call(ApiTable.GetShopBundlesData, ct);
    public static Task<ApiResult> GetBeginnerMission(CancellationToken ct) => Call(ApiTable.GetBeginnerMission, ct);
    public static Task<ApiResult> GetBeginnerMissionImage(CancellationToken ct) =>
        Call(ApiTable.GetBeginnerMissionImage, ct);
    public static Task<ApiResult> GetAdventurerOverridePassiveEffectData(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerOverridePassiveEffectData, ct);
    public static Task<ApiResult> GetItemBoxLotteryDetails(CancellationToken ct) =>
        Call(ApiTable.GetItemBoxLotteryDetails, ct);
    public static Task<ApiResult> GetMintContentsPickupImages(CancellationToken ct) =>
        Call(ApiTable.GetMintContentsPickupImages, ct);
    public static Task<ApiResult> GetAdventurerSkillLotTableItemConditions(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerSkillLotTableItemConditions, ct);
    public static Task<ApiResult> GetAdventurerSkillLotTableItems(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerSkillLotTableItems, ct);
    public static Task<ApiResult> GetAdventurerSkillLotTableWeights(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerSkillLotTableWeights, ct);
    public static Task<ApiResult> GetAdventurerPassiveSkillLotTableByRarities(CancellationToken ct) =>
        Call(ApiTable.GetAdventurerPassiveSkillLotTableByRarities, ct);
    public static Task<ApiResult> GetExchangeTicketMasterData(CancellationToken ct) =>
        Call(ApiTable.GetExchangeTicketMasterData, ct);
    /// <summary>
    /// If a table in this group ever needs an argument, adding it to the method alone is not
    /// enough: GetMasterTable would go on calling the row without it until it gets an arm too.
    /// </summary>
    public static Task<ApiResult> GetDungeonDetailMasterData(CancellationToken ct) =>
        Call(ApiTable.GetDungeonDetailMasterData, ct);
}
