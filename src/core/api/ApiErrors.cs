namespace OSTREL.Api;

/// <summary>
/// The numbers by which game and server speak of errors. ApiList inherits them, so that game code finds them where it
/// finds the operations.
/// </summary>
public abstract class ApiErrors
{
    // What the server answers. Each code has its own way through the game, see ApiList.ErrorHandle.
    public const string MASTER_VENSION = "0005";
    public const string APP_VENSION = "0006";
    public const string NOT_ENOUGH_UT = "0102";
    public const string NOT_ENOUGH_ITEM = "0105";
    public const string NOT_AVAILABLE_COLLECT = "0106";
    public const string NOT_ENOUGH_BT = "0108";
    public const string NOT_ENOUGH_ALLOWLIST = "0109";
    public const string CHECK_EMAIL_CORRECTLY = "0113";
    public const string MULTI_SEND_CODE = "0120";
    public const string INCORRECT_PASSWORD = "0133";
    public const string INCORRECT_CODE = "0134";
    public const string CODE_EXPIRED = "0135";
    public const string INCORRECT_PASSWORD_LIMIT = "0136";
    public const string DECIDE_MINTED_ADVENTURER = "0307";
    public const string EXCEED_ITEMBOX_LIMIT = "0416";
    public const string EXCEED_ITEM_LIMIT = "0701";
    public const string MARKET_NOT_ENOUGH_QUANTITY = "0808";
    public const string LOGIN_LOCKED = "1304";
    public const string SHOP_NOT_ENOUGH_QUANTITY = "1401";
    public const string SHOP_MAINTENANCE = "1501";
    public const string MARKET_MAINTENANCE = "1502";
    public const string ALL_MAINTENANCE = "1503";
    public const string INO_MAINTENANCE = "1504";

    public const string WALLET_OF_ANOTHER = "1806";
    public const string WALLET_CODE_MISSING = "1807";
    public const string WALLET_TOO_EMPTY = "1808";

    /// <summary>Another wallet than this one is registered.</summary>
    public const string WALLET_UNKNOWN = "1809";

    public const string SIGNED_OUT = "9001";
    public const string OPEN_ELSEWHERE = "9012";

    /// <summary>The saved game does not know this guest: forget him and offer a new start.</summary>
    public const string UNKNOWN_GUEST = "9007";

    /// <summary>The <see cref="ErrorResult.Error"/> of something that does not exist.</summary>
    public const string NOT_FOUND_ERROR = "Not Found";

    /// <summary>
    /// Whether a refusal with this code ends everything that waits behind it. These sixteen are ordinary mistakes of a
    /// player, who stays where he is.
    /// </summary>
    public static bool GetShouldRequestCancel(string error, string errorCode) => errorCode is not (
        NOT_ENOUGH_UT or NOT_AVAILABLE_COLLECT or NOT_ENOUGH_BT or NOT_ENOUGH_ALLOWLIST or CHECK_EMAIL_CORRECTLY
        or MULTI_SEND_CODE or INCORRECT_PASSWORD or INCORRECT_CODE or CODE_EXPIRED or DECIDE_MINTED_ADVENTURER
        or EXCEED_ITEMBOX_LIMIT or EXCEED_ITEM_LIMIT or MARKET_NOT_ENOUGH_QUANTITY or SHOP_NOT_ENOUGH_QUANTITY
        or SHOP_MAINTENANCE or MARKET_MAINTENANCE);

    /// <summary>
    /// Which question failed. The player reads it behind the server's code, so a number never changes its
    /// meaning: new ones go to the end of their block.
    /// </summary>
    public enum ClientErrorCode
    {
        /// <summary>The queue ended the call before it was sent. Never shown.</summary>
        NotPopup = -1000,

        /// <summary>No answer, or one that nobody can read.</summary>
        HtmlError = -1,

        SignIn = 0, Login, Preregister, Auth, PasswordEdit, DungeonEnter, UpdateParty, GetUserDungeon,
        PlayerFloorAdvance, PlayerLegacyItemLevelUpMultiple, PlayerLegacyDisassembly, GetActiveSkills, GetUserItems,
        GetUserLegacyItems, GetUserDungeonAdventurers, GetDiscoverLegacyItem, PlayerPrestige, GetPrestigeGiveAp,
        AdventurerIntroduce, GetPartySlots, UnlockParty, AutoPartySlot, GetUser, GetUserMimics, MimicDraw, MimicOpen,
        GetUserAdventurers, GetFarewellUserAdventurers, GetTradableUserAdventurers, IncreaseUserAdventurerLevel,
        RecoverAdventurer, UserAdventurerMiningPowerRecover, GetItemBox, GetItemBoxLotLucks, GetItemBoxLotMultiples,
        GetItemBoxLotProbabilities, GetItemBoxLotRarities, GetItemBoxLotWeight, ItemBoxOpen, ItemBoxOpenMultiple,
        ItemBoxStartOpen, ItemBoxStartOpenMultiple, ItemBoxOpenByUT, ItemBoxOpenByUTMultiple, ItemBoxCheckTrap,
        GetSkillBoards, LevelUpSkillBoard, ResetSkillBoard, GetPresentBoxes, OpenPresentBox, OpenAllPresentBox,
        UserAdventurerUpdateName, IdleRewardReceive, RecoverPartyAdventurer, MiningPowerRecoverPartyAdventurer,
        UpdateDungeon, UpdateUserDungeon, GetShopProduct, GetShopPickupImages, GetShopBundleGroup, GetMarketProduct,
        MarketProductPurchase, GetFavoriteMarketProduct, CreateFavoriteMarketProduct, DeleteFavoriteMarketProduct,
        CreateMarketProduct, SuspendMarketProduct, GetMarketSellAdventurers, GetMarketSellItems,
        GetUserBoughtMarketProducts, GetUserSoldMarketProducts, UserFinishTutorial, GameStatus, UpdateUserName,
        ShopProductPurchase, GetUserShopProducts, GetUserAllowListElements, GetNotifications, SpecifiedNotifications,
        PostResetPassword, EditResetPassword, ValidPasswordChange, BCGGetPoints, BCGWalletProof, BCGDepositReady,
        BCGDeposit, BCGTransactionResolve, BCGGetSpendingHistories, WalletRegister, WalletPreregister,
        WalletRegisterConfirmCode, BCGFTWithdraw, BCGNFTWithdraw, BCGExternalTransferReady, BCGExternalTransfer,
        BCGOnChainNftIds, BCGOnChainTokens, AllMaintenance, INOMaintenance, PostEventMissionReward,
        ReceivedEventMissionReward, GetReadEvent, PostReadEvent, GetEventRankingResult, GetEventRankingMyResult,
        GetPrivacyPolicy, GetUserPrivacyPolicy, PostUserPrivacyPolicy, GetTerms, GetUserTerms, PostUserTerms,
        DailyLogin, GetUserEventMissionGroups, GetUserDungeonManagements, ResetPrestige, RestorePrestigeNum,
        GetUserPartyPresets, GetUserPartyPresetAdventurers, PartyPresetSave, PartyPresetRename, PartyPresetLoad,
        GetUserBeginnerMissions, BeginnerMissionClear, BeginnerMissionReceiveReward, GuestLogin, AccountMigration,
        DestroyUserAdventurerPassiveSkill, AddUserAdventurerPassiveSkill, ReplaceUserAdventurerPassiveSkill,
        AdventurerFarewell, DrawUserAdventurerPassiveSkill, DecideUserAdventurerPassiveSkillChange,
        GetUpdateUserAdventurerPassiveSkillTransaction, SendDeletionCode, DeleteAccount, LoginLocked, MpRecover,

        // The master tables.
        GetLocalizationsMasterData = 1000, GetDungeonMasterData, GetFloorMasterData, GetFloorGroupMasterData,
        GetItemMasterData, GetLegacyMasterData, GetMonsterAttackMasterData, GetMonsterMasterData,
        GetMonsterGroupMasterData, GetRoomMasterData, GetSkillBoardMasterData, GetSkillBoardLevelsMasterData,
        GetActiveSkillMasterData, GetActiveSkillLevelMasterData, GetCommonAdventurerData, GetMimicMasterData,
        GetAdventurerProficiencyData, GetItemBoxMasterData, GetGameSetting, GetAdventurerStatusesData,
        GetPartySlotData, GetPartySlotSkillLevelData, GetAdventurerSkillsData, GetTutorialsData,
        GetTutorialImagesData, GetAllowListElementData, HelpData, EventData, EventMissionData, EventRewardData,
        EventMissionGroupData, EventRanking, EventRankingReward, EventRankingDivision, GetEvenePrtAdventurerValues,
        GetEvenePrtMinutes, GetEvenePrtDatas, GetExportFeesData, GetAdventurerData, GetNftCollectionData,
        UserAdvanceTutorial, GetPartySlotBoost, GetPlayerBoost, GetAdventurerDungeonEffectData, GetSubTutorialsData,
        GetSubTutorialImagesData, GetShopBundlesData, GetBeginnerMissionData, GetBeginnerMissionImageData,
        GetAdventurerOverridePassiveEffectData, ItemBoxLotteryDetails, GetReturnStages, GetMintContentsPickupImages,
        GetRoomInfluenceValues, GetAdventurerProficiencyTrainingData, GetAdventurerProficiencyTrainingBonusData,
        GetAdventurerSkillLotTablesItemConditionsData, GetAdventurerSkillLotTablesItemsData,
        GetAdventurerSkillLotTablesWeightsData, GetAdventurerPassiveSkillLotTableByRaritiesData,
        GetExchangeTicketData, GetDungeonDetailData,

        // What only developers ask.
        DebugUpdateUserDungeon = 2000, DebugUpdateUser, DebugAddUserItem, DebugAddUserItemBoxs, DebugAddUT,
        DebugAddBT, DebugUpdateUpdateAt, DebugCalculateEffect, DebugGrantAdventurer,
        DebugUpdateUserDungeonManagement, DebugConvertUser, DebugImportUser, DebugResetBeginnerMission,
        DownTimeMaintenance,
    }
}
