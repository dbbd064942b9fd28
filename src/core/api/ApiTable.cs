/*
 * Builds one ApiOperation record for each request to the server, with its method, path, body and
 * reply types, error code and what follows a refusal. Each public field calls Get, Post, Put,
 * Patch, Delete or Table, which catch the field's own name through CallerMemberName and hand
 * everything to Make. Small extension methods or a with expression then set further flags on a
 * copy. The fields are filled in the order of the text, and All, which stands after them, collects
 * them by reflection. A field's name is therefore data: it becomes the operation's Name and, where
 * no code is given, must be spelled exactly like a member of ClientErrorCode.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using static OSTREL.Api.ApiErrors;

namespace OSTREL.Api;

/// <summary>
/// Everything that the game can ask of its server, each under the name that ApiList gives it. The client sends by this
/// table, and the server is tested against it. An operation has the error code of its own name, if no other is given.
/// </summary>
public static class ApiTable
{
    // What the game asks before anybody has signed in.
    public static readonly ApiOperation GameStatus = Get<GameStatusResponse>("game_statuses").Open();
    /// <summary>
    /// The code is given because ClientErrorCode has no MaintenanceGameStatus. Without it Make
    /// would fail to parse the name, and the whole class would fail to initialise.
    /// </summary>
    public static readonly ApiOperation MaintenanceGameStatus =
        Get<MaintenanceResponse>("maintenances/not_expired", ClientErrorCode.AllMaintenance).Open();
    /// <summary>
    /// Can be read without a sign-in, while GetUserPrivacyPolicy asks below users/me and therefore
    /// sends one. The same holds for GetTerms and GetUserTerms.
    /// </summary>
    public static readonly ApiOperation GetPrivacyPolicy =
        Get<GetPrivacyPolicyResponse>("privacy_policies/latest").Open();
    public static readonly ApiOperation GetTerms = Get<GetTermResponse>("terms/latest").Open();
    /// <summary>
    /// The argument after is named in order to skip code, so the code comes from the field's name:
    /// Preregister, which is 2.
    /// </summary>
    public static readonly ApiOperation Preregister =
        Post<PreregisterRequest, PreregisterResponse>("preregister", after: AfterRefusal.Stays).Open();
    /// <summary>
    /// Shares method, path and both records with AccountMigration. Only the name and the error code
    /// tell the two apart: a failure here shows Auth, which is 3. Whoever looks up an operation by
    /// method and path finds both.
    /// </summary>
    public static readonly ApiOperation Register = Post<RegisterRequest, RegisterResponse>(
        "auth", ClientErrorCode.Auth, AfterRefusal.Stays).Open();
    /// <summary>
    /// Gives no code, so a failure shows AccountMigration and not the Auth of Register. It is open
    /// as well, so the call carries no sign-in even when a player has one.
    /// </summary>
    public static readonly ApiOperation AccountMigration =
        Post<RegisterRequest, RegisterResponse>("auth", after: AfterRefusal.Stays).Open();
    /// <summary>
    /// Stays replaces the EndsSession that a Post has by default, so that a refused sign-in leaves
    /// the player where he can try again.
    /// </summary>
    public static readonly ApiOperation Login =
        Post<LoginRequest, LoginResponse>("auth/sign_in", after: AfterRefusal.Stays).Open();
    /// <summary>
    /// The enum knows this call as GuestLogin, so the code must be given; GuestAuth could not be
    /// parsed.
    /// </summary>
    public static readonly ApiOperation GuestAuth = Post<GuestAuthRequest, GuestAuthResponse>(
        "auth/guest/callback", ClientErrorCode.GuestLogin, AfterRefusal.Stays).Open();
    /// <summary>
    /// Has the same path as EditResetPassword. The method decides: POST here, PUT there.
    /// </summary>
    public static readonly ApiOperation PostResetPassword =
        Post<CreateResetPasswordRequest, CreateResetPasswordResponse>("auth/password", after: AfterRefusal.Stays);
    /// <summary>
    /// The enum also has a ValidPasswordChange, so leaving out the code would still run but would
    /// show the player another number. PasswordEdit is 4. As a GET it goes out at once, and Once
    /// marks that the question uses up what it asks with, so it must not be repeated like other
    /// reads.
    /// </summary>
    public static readonly ApiOperation ValidPasswordChange =
        Get<ValidPasswordChangeResponse>("auth/password/edit", ClientErrorCode.PasswordEdit, AfterRefusal.Stays).Once();
    public static readonly ApiOperation EditResetPassword =
        Put<EditPasswordRequest, EditPasswordResponse>("auth/password", after: AfterRefusal.Stays);

    // The account.
    public static readonly ApiOperation GetUser = Get<GetUserResponse>("users/me");
    /// <summary>
    /// Same path as GetUser, but a PUT, so it waits for its turn among the calls that change
    /// something. A refused name only brings a message.
    /// </summary>
    public static readonly ApiOperation UpdateUserName =
        Put<UpdateUserReauest, UpdateUserResponse>("users/me", after: AfterRefusal.Stays);
    public static readonly ApiOperation GetUserPrivacyPolicy =
        Get<UserPrivacyPoliciesResponse>("users/me/privacy_policies");
    public static readonly ApiOperation PostUserPrivacyPolicy =
        Post<UserPrivacyPolicyRequest, UserPrivacyPolicyResponse>("users/me/privacy_policies");
    public static readonly ApiOperation GetUserTerms = Get<UserTermsResponse>("users/me/terms");
    public static readonly ApiOperation PostUserTerms = Post<UserTermRequest, UserTermResponse>("users/me/terms");
    public static readonly ApiOperation SendDeletionCode =
        Post<DeletionCodeRequest, DeletionCodeResponse>("users/predelete", after: AfterRefusal.Stays);
    /// <summary>
    /// The one write here that returns to boot instead of ending the session: the game starts over
    /// after a refusal, but calls that already wait are still sent.
    /// </summary>
    public static readonly ApiOperation DeleteAccount =
        Post<DeleteAccountRequest, EmptyResponse>("users/delete", after: AfterRefusal.ReturnsToBoot);
    /// <summary>
    /// The field is spelled differently from the enum's UserAdvanceTutorial, so the code has to be
    /// given. That member stands in the block that begins at 1000, among the master tables, and
    /// must stay there to keep its number.
    /// </summary>
    public static readonly ApiOperation UserAdvenceTutorial =
        Post<UserAdvanceTutorialRequest, EmptyResponse>("users/advance_tutorial", ClientErrorCode.UserAdvanceTutorial);
    /// <summary>
    /// Post with a single type argument has no body; that argument is the reply. The answer is the
    /// same record as that of GetUser.
    /// </summary>
    public static readonly ApiOperation UserFinishTutorial = Post<GetUserResponse>("users/finish_tutorial");
    public static readonly ApiOperation DailyLogin = Post<EmptyResponse>("daily_login");

    // The run through a dungeon.
    public static readonly ApiOperation GetUserDungeon = Get<GetUserDungeonResponse>("users/me/dungeons");
    /// <summary>
    /// NewRun makes RenewsToken true although the call itself is not secure: it sends no hash over
    /// its body, but its reply brings the session token that later secure calls need. Reports
    /// written before it belong to the old run.
    /// </summary>
    public static readonly ApiOperation DungeonEnter =
        Post<DungeonEnterRequest, DungeonEnterResponse>("users/me/dungeons/enter").NewRun();
    /// <summary>
    /// One of the two secure calls. Its hash covers the body and the current session token, and a
    /// success replaces that token. Locking keeps later calls back until the caller has taken over
    /// the reply, so that none of them is sent from the state before the advance.
    /// </summary>
    public static readonly ApiOperation PlayerFloorAdvance =
        Post<PlayerFloorAdvanceRequest, PlayerFloorAdvanceResponse>(
            "users/me/dungeons/{0}/advance").Secure().Locking();
    /// <summary>
    /// Secure like PlayerFloorAdvance and on the same chain of tokens, so the two depend on each
    /// other's replies. It is not locking: later calls need not wait until the caller has taken
    /// over the result.
    /// </summary>
    public static readonly ApiOperation UpdateDungeon = Post<UpdateDungeonRequest, UpdateDungeonResponse>(
        "users/me/dungeons/{0}/update_dungeon").Secure();
    /// <summary>
    /// The only PATCH. It has no body, and unlike UpdateDungeon it is not secure, so it neither
    /// uses nor replaces the session token.
    /// </summary>
    public static readonly ApiOperation UpdateUserDungeon = Patch<UpdateUserDungeonResponse>("users/me/dungeons/{0}");
    /// <summary>
    /// Some paths begin with a slash and others do not. Route trims it, so compare operations by
    /// Route and not by Path.
    /// </summary>
    public static readonly ApiOperation IdleRewardReceive =
        Post<IdleRewardReceiveResponse>("/users/me/dungeons/{0}/idle_receive");
    /// <summary>
    /// Locking, so a call that follows is only sent once the caller has taken over the reply.
    /// </summary>
    public static readonly ApiOperation MpRecover =
        Post<MpRecoverRequestData, MpRecoverResponseData>("users/me/dungeons/{0}/recover_mp").Locking();
    /// <summary>
    /// Has a slash at both ends. Route removes both and gives users/me/dungeon_managements.
    /// </summary>
    public static readonly ApiOperation GetUserDungeonManagements =
        Get<GetUserDungeonManagementResponse>("/users/me/dungeon_managements/");

    // The party, its presets and the mimics it meets.
    public static readonly ApiOperation GetPartySlots = Get<GetPartySlotResponse>("/users/me/dungeons/{0}/party_slots");
    public static readonly ApiOperation UpdateParty =
        Put<UpdatePartyRequest, UpdatePartyResponse>("users/me/dungeons/{0}/party_slots/update_multiple");
    /// <summary>
    /// Has no body, because the dungeon's id in the path says it all. Locking makes a second tap
    /// wait until the first reply has been taken over.
    /// </summary>
    public static readonly ApiOperation UnlockParty =
        Post<UnlockPartyResponse>("users/me/dungeons/{0}/party_slots/unlock").Locking();
    /// <summary>
    /// Replies with the same record as GetPartySlots, so both results can be read in the same way.
    /// As a POST it waits for its turn, while that read goes out at once.
    /// </summary>
    public static readonly ApiOperation AutoPartySlot =
        Post<GetPartySlotResponse>("users/me/dungeons/{0}/party_slots/auto_organize");
    public static readonly ApiOperation GetUserPartyPresets =
        Get<GetUserPartyPresetResponse>("/users/me/party_presets");
    /// <summary>
    /// The enum calls this GetUserPartyPresetAdventurers, so the code is given.
    /// </summary>
    public static readonly ApiOperation GetPresetSlotAdventurers = Get<GetPartyPresetAdventurersResponse>(
        "/users/me/dungeons/{0}/party_preset_slots/slot_adventurers", ClientErrorCode.GetUserPartyPresetAdventurers);
    /// <summary>
    /// Saving and loading a preset send the same request record; only the path tells which of the
    /// two is meant.
    /// </summary>
    public static readonly ApiOperation PartyPresetSave =
        Post<PartyPresetRequest, PartyPresetSaveResponse>("/users/me/dungeons/{0}/party_preset_slots/save_preset");
    /// <summary>
    /// Here {0} stands below party_presets and not below dungeons as in the neighbouring calls, so
    /// it takes the id of a preset. A refused name leaves the player where he is.
    /// </summary>
    public static readonly ApiOperation PartyPresetRename =
        Put<PartyPresetRenameRequest, EmptyResponse>("/users/me/party_presets/{0}", after: AfterRefusal.Stays);
    public static readonly ApiOperation PartyPresetLoad =
        Post<PartyPresetRequest, PartyPresetLoadResponse>("/users/me/dungeons/{0}/party_slots/load_preset");
    public static readonly ApiOperation GetUserMimics = Get<GetUserMimicsResponse>("users/me/dungeons/{0}/mimics");
    public static readonly ApiOperation MimicDraw = Post<MimicDrawResponse>("users/me/dungeons/{0}/mimics/draw");
    public static readonly ApiOperation MimicOpen =
        Post<MimicOpenReqest, MimicOpenResponse>("users/me/dungeons/{0}/mimics/open");

    // Relics, skills and the return to town.
    public static readonly ApiOperation GetUserLegacyItems =
        Get<GetUserLegacyItemResponse>("users/me/dungeons/{0}/legacy_items");
    /// <summary>
    /// A POST in spite of its name, so IsRead is false: it waits for its turn, and a refusal ends
    /// the session unless it was an ordinary mistake. It shares its path with GetUserLegacyItems,
    /// which is the read.
    /// </summary>
    public static readonly ApiOperation GetDiscoverLegacyItem =
        Post<GetDiscoverLegacyItemRequest, GetLegacyItemDiscoverResponse>("users/me/dungeons/{0}/legacy_items");
    /// <summary>
    /// Named differently from its error code, PlayerLegacyItemLevelUpMultiple, which therefore has
    /// to be given.
    /// </summary>
    public static readonly ApiOperation PlayerLegacyLevelUp =
        Put<LegacyItemLevelUpMultipleRequest, LegacyItemLevelUpMultipleResponse>(
            "users/me/dungeons/{0}/legacy_items/level_up_multiple", ClientErrorCode.PlayerLegacyItemLevelUpMultiple);
    /// <summary>
    /// Takes two ids: {0} for the dungeon, then {1} for the item. Swapping them would still give a
    /// well-formed path.
    /// </summary>
    public static readonly ApiOperation PlayerLegacyDisassembly =
        Post<PlayerLegacyDisassemblyRequest, LegacyItemDisassemblyResponse>(
            "users/me/dungeons/{0}/legacy_items/{1}/disassemble");
    public static readonly ApiOperation GetPrestigeGiveAp =
        Get<GetPrestigeGiveApResponse>("users/me/dungeons/{0}/prestige_give_ap");
    /// <summary>
    /// Both flags are needed. NewRun says that the reply brings a new session token and that older
    /// reports come too late; Locking holds back later calls until the caller has taken over the
    /// new run.
    /// </summary>
    public static readonly ApiOperation PlayerPrestige =
        Post<PlayerPrestigeResponse>("users/me/dungeons/{0}/prestige").NewRun().Locking();
    /// <summary>
    /// Begins a new run like PlayerPrestige and DungeonEnter, so its reply also brings another
    /// token. These three and the two secure calls are all that renew it.
    /// </summary>
    public static readonly ApiOperation ResetPrestige =
        Post<ResetPrestigeResponse>("/users/me/dungeons/{0}/reset").NewRun();
    /// <summary>
    /// Not marked as a new run: the session token stays as it is, and waiting reports keep their
    /// meaning.
    /// </summary>
    public static readonly ApiOperation RestorePrestigeNum =
        Post<RestorePrestigeNumResponse>("/users/me/dungeons/{0}/restore_prestige_num");
    public static readonly ApiOperation GetSkillBoards =
        Get<GetSkillboardResponse>("users/me/dungeons/{0}/skillboards");
    public static readonly ApiOperation LevelUpSkillBoard =
        Post<LevelUpSkillBoardRequest, LevelUpSkillBoardResponse>("users/me/dungeons/{0}/skillboards/level_up");
    public static readonly ApiOperation ResetSkillBoard =
        Post<ResetSkillBoardResponse>("users/me/dungeons/{0}/skillboards/reset");
    public static readonly ApiOperation GetActiveSkills =
        Get<GetUserActiveSkillResponse>("users/me/dungeons/{0}/active_skills");

    // Adventurers. A page that cannot be read and a name that is refused are no reason to start the game over.
    public static readonly ApiOperation GetUserAdventurers =
        Get<UserAdventurerResponse>("users/me/adventurers", after: AfterRefusal.Stays);
    public static readonly ApiOperation GetFarewellUserAdventurers =
        Get<UserAdventurerResponse>("users/me/adventurers/farewellable", after: AfterRefusal.Stays);
    /// <summary>
    /// The enum has the name in the plural, so the code is given. GetWalletUserAdventurer shares
    /// this code, so the number on the screen does not tell which of the two failed.
    /// </summary>
    public static readonly ApiOperation GetTradableUserAdventurer = Get<TradableUserAdventurerResponse>(
        "users/me/adventurers/tradable", ClientErrorCode.GetTradableUserAdventurers, AfterRefusal.Stays);
    /// <summary>
    /// Has the same Route as GetTradableUserAdventurer, as Route drops the query. Here {0} is a
    /// page number and not an id. No rule for refusals is given, so it falls back to the default of
    /// a read and returns to boot, while the other one stays.
    /// </summary>
    public static readonly ApiOperation GetWalletUserAdventurer = Get<TradableUserAdventurerResponse>(
        "users/me/adventurers/tradable?page={0}&for_wallet=true", ClientErrorCode.GetTradableUserAdventurers);
    public static readonly ApiOperation GetUserDungeonAdventurers =
        Get<GetUserDungeonAdventurerResponse>("users/me/dungeons/{0}/adventurers");
    public static readonly ApiOperation AdventurerIntroduce =
        Post<AdventurerIntroduceRequest, AdventurerIntroduceResponse>("users/me/adventurers/introduce");
    public static readonly ApiOperation IncreaseUserAdventurerLevel =
        Post<IncreaseUserAdventurerLevelRequest, IncreaseUserAdventurerLevelResponse>("users/me/adventurers/{0}/train");
    /// <summary>
    /// Recovery comes in pairs, by UT and by item, with one reply record and one error code for
    /// both. The name of neither is in the enum, so a pair must name its code. This pair is for a
    /// single adventurer: {0} is the dungeon, {1} the adventurer.
    /// </summary>
    public static readonly ApiOperation RecoverAdventurerByUT = Post<RecoverRequestByUT, RecoverAdventurerResponse>(
        "users/me/dungeons/{0}/adventurers/{1}/status_recover_by_ut", ClientErrorCode.RecoverAdventurer);
    public static readonly ApiOperation RecoverAdventurerByItem = Post<RecoverRequestByItem, RecoverAdventurerResponse>(
        "users/me/dungeons/{0}/adventurers/{1}/status_recover_by_item", ClientErrorCode.RecoverAdventurer);
    /// <summary>
    /// The pair for the whole party. The dungeon's id is enough, so the path has no second one.
    /// </summary>
    public static readonly ApiOperation RecoverPartyAdventurerByUT =
        Post<RecoverRequestByUT, RecoverPartyAdventurerResponse>(
            "users/me/dungeons/{0}/party_slots/status_recover_by_ut", ClientErrorCode.RecoverPartyAdventurer);
    public static readonly ApiOperation RecoverPartyAdventurerByItem =
        Post<RecoverRequestByItem, RecoverPartyAdventurerResponse>(
            "users/me/dungeons/{0}/party_slots/status_recover_by_item", ClientErrorCode.RecoverPartyAdventurer);
    /// <summary>
    /// Mining power of one adventurer belongs to no dungeon in this path: {0} is the adventurer,
    /// whereas in RecoverAdventurerByUT it is the dungeon.
    /// </summary>
    public static readonly ApiOperation UserAdventurerMiningPowerRecoverByUT =
        Post<RecoverRequestByUT, UserAdventurerMiningPowerRecoverResponse>(
            "users/me/adventurers/{0}/mining_recover_by_ut", ClientErrorCode.UserAdventurerMiningPowerRecover);
    public static readonly ApiOperation UserAdventurerMiningPowerRecoverByItem =
        Post<RecoverRequestByItem, UserAdventurerMiningPowerRecoverResponse>(
            "users/me/adventurers/{0}/mining_recover_by_item", ClientErrorCode.UserAdventurerMiningPowerRecover);
    /// <summary>
    /// For the party {0} is the dungeon again, as in RecoverPartyAdventurerByUT.
    /// </summary>
    public static readonly ApiOperation MiningPowerRecoverPartyAdventurerByUT =
        Post<RecoverRequestByUT, MiningPowerRecoverPartyAdventurerResponse>(
            "users/me/dungeons/{0}/party_slots/mining_recover_by_ut",
            ClientErrorCode.MiningPowerRecoverPartyAdventurer);
    public static readonly ApiOperation MiningPowerRecoverPartyAdventurerByItem =
        Post<RecoverRequestByItem, MiningPowerRecoverPartyAdventurerResponse>(
            "users/me/dungeons/{0}/party_slots/mining_recover_by_item",
            ClientErrorCode.MiningPowerRecoverPartyAdventurer);
    /// <summary>
    /// Stays, as the player should be able to try another name after a refusal.
    /// </summary>
    public static readonly ApiOperation UserAdventurerUpdateName =
        Put<UpdateUserAdventurerNameRequest, UpdateUserAdventurerResponse>(
            "users/me/adventurers/{0}", after: AfterRefusal.Stays);
    /// <summary>
    /// The calls that change a passive skill are all locking: add, destroy, draw and decide. Each
    /// must see the skills that the one before it left behind.
    /// </summary>
    public static readonly ApiOperation AddUserAdventurerPassiveSkill =
        Post<AddUserAdventurerPassiveSkillRequest, AddUserAdventurerPassiveSkillResponse>(
            "users/me/adventurers/{0}/passive_skills").Locking();
    /// <summary>
    /// Says everything in its path, with the adventurer as {0} and the skill as {1}, so it has no
    /// body.
    /// </summary>
    public static readonly ApiOperation DestroyUserAdventurerPassiveSkill =
        Delete<DestroyUserAdventurerPassiveSkillResponse>(
            "users/me/adventurers/{0}/passive_skills/{1}").Locking();
    /// <summary>
    /// First of two steps. It posts to the list of transactions, and
    /// DecideUserAdventurerPassiveSkillChange then puts the player's choice to one of them. Locking
    /// ensures that the caller has taken over the reply before the decision is sent.
    /// </summary>
    public static readonly ApiOperation DrawUserAdventurerPassiveSkill =
        Post<DrawUserAdventurerPassiveSkillRequest, DrawUserAdventurerPassiveSkillResponse>(
            "users/me/update_user_adventurer_passive_skill_transactions").Locking();
    public static readonly ApiOperation DecideUserAdventurerPassiveSkillChange =
        Put<DecideUserAdventurerPassiveSkillChangeRequest, DecideUserAdventurerPassiveSkillChangeResponse>(
            "users/me/update_user_adventurer_passive_skill_transactions/{0}").Locking();
    /// <summary>
    /// Reads one transaction under the same path to which the decision is put. As a read it goes
    /// out at once and locks nothing.
    /// </summary>
    public static readonly ApiOperation GetUpdateUserAdventurerPassiveSkillTransaction =
        Get<GetUpdateUserAdventurerPassiveSkillTransactionResponse>(
            "users/me/update_user_adventurer_passive_skill_transactions/{0}");
    /// <summary>
    /// The only DELETE with a body: its path has no place for an id, so the request record must say
    /// who leaves.
    /// </summary>
    public static readonly ApiOperation AdventurerFarewell =
        Delete<AdventurerFarewellRequest, AdventurerFarewellResponse>("users/me/adventurers/farewell");

    // Items, boxes and presents.
    public static readonly ApiOperation GetUserItems = Get<GetUserItemResponse>("users/me/items");
    public static readonly ApiOperation GetItemBox = Get<GetItemBoxResponse>("users/me/item_boxes");
    /// <summary>
    /// Opening one box has its id in the path. The two calls for several boxes have no id there and
    /// leave that to the body, but all four reply with the same record.
    /// </summary>
    public static readonly ApiOperation ItemBoxOpen =
        Post<ItemBoxOpenRequest, ItemBoxOpenResponse>("users/me/item_boxes/{0}/open");
    public static readonly ApiOperation ItemBoxOpenByUT =
        Post<ItemBoxOpenByUTRequest, ItemBoxOpenResponse>("users/me/item_boxes/{0}/open_by_ut");
    public static readonly ApiOperation ItemBoxOpenMultiple =
        Post<ItemBoxOpenMultipleRequest, ItemBoxOpenResponse>("users/me/item_boxes/open_multiple");
    public static readonly ApiOperation ItemBoxOpenByUTMultiple =
        Post<ItemBoxOpenByUTMultipleRequest, ItemBoxOpenResponse>("users/me/item_boxes/open_by_ut_multiple");
    /// <summary>
    /// Needs no body, as the path names the box. The call for several boxes needs one and also has
    /// a reply record of its own.
    /// </summary>
    public static readonly ApiOperation ItemBoxStartOpen =
        Post<ItemBoxStartOpenResponse>("users/me/item_boxes/{0}/start_open");
    public static readonly ApiOperation ItemBoxStartOpenMultiple =
        Post<ItemBoxStartOpenMultipleRequest, ItemBoxStartOpenMultipleResponse>(
            "users/me/item_boxes/start_open_multiple");
    public static readonly ApiOperation ItemBoxCheckTrap =
        Post<ItemBoxCheckTrapRequest, ItemBoxCheckTrapResponse>("users/me/item_boxes/{0}/check_trap");
    public static readonly ApiOperation GetPresentBoxes = Get<GetPresentBoxesResponse>("users/me/present_boxes");
    public static readonly ApiOperation OpenPresentBox =
        Post<OpenPresentBoxResponse>("users/me/present_boxes/{0}/open");
    /// <summary>
    /// Replies with the same record as OpenPresentBox, so one present and all of them can be
    /// handled alike.
    /// </summary>
    public static readonly ApiOperation OpenAllPresentBox =
        Post<OpenPresentBoxResponse>("users/me/present_boxes/all_open");

    // The shop.
    public static readonly ApiOperation GetShopProduct = Get<GetShopProductResponse>("shop_products");
    public static readonly ApiOperation GetShopPickupImages = Get<GetShopPickupImagesResponse>("shop_pickup_images");
    /// <summary>
    /// Not to be confused with GetShopBundlesData: that one keeps the text of the whole
    /// shop_bundles table, this one asks for group and is read into a record.
    /// </summary>
    public static readonly ApiOperation GetShopBundleGroup = Get<ShopBundlesDataResponse>("shop_bundles/group");
    public static readonly ApiOperation ShopProductPurchase =
        Post<ShopProductPurchaseRequest, ShopProductPurchaseResponse>("users/me/shop_products/purchase");
    public static readonly ApiOperation GetUserShopProducts =
        Get<GetUserShopProductsResponse>("users/me/shop_products");
    public static readonly ApiOperation GetUserAllowListElements =
        Get<GetUserAllowListElementsResponse>("users/me/shop_allow_list_elements");

    // The market.
    public static readonly ApiOperation GetMarketProduct = Get<GetMarketProductResponse>("market_products");
    public static readonly ApiOperation MarketProductPurchase =
        Post<MarketProductPurchaseRequest, MarketProductPurchaseResponse>("users/me/market_products/purchase");
    public static readonly ApiOperation GetFavoriteMarketProduct =
        Get<GetFavoriteMarketProductResponse>("users/me/favorite_market_products");
    /// <summary>
    /// Adds to the list under the path that GetFavoriteMarketProduct reads. Removing needs the id
    /// in the path, see DeleteFavoriteMarketProduct.
    /// </summary>
    public static readonly ApiOperation CreateFavoriteMarketProduct =
        Post<CreateFavoriteMarketProductRequest, CreateFavoriteMarketProductResponse>(
            "users/me/favorite_market_products");
    public static readonly ApiOperation DeleteFavoriteMarketProduct =
        Delete<DeleteFavoriteMarketProductResponse>("users/me/favorite_market_products/{0}");
    public static readonly ApiOperation CreateMarketProduct =
        Post<CreateMarketProductRequest, CreateMarketProductResponse>("market_products");
    public static readonly ApiOperation SuspendMarketProduct =
        Post<SuspensionMarketProductResponse>("market_products/{0}/suspend");
    /// <summary>
    /// IsRemembered has no helper of its own and is set by a with expression, which applies to the
    /// finished record that Get returns. It marks a read that may be repeated without harm.
    /// </summary>
    public static readonly ApiOperation GetMarketSellAdventurers =
        Get<GetMarketProductResponse>("market_products/my_adventurers") with { IsRemembered = true };
    public static readonly ApiOperation GetMarketSellItems =
        Get<GetMarketProductResponse>("market_products/my_items") with { IsRemembered = true };
    public static readonly ApiOperation GetUserBoughtMarketProducts =
        Get<GetUserBoughtLogResponse>("users/me/market_products/bought_products");
    public static readonly ApiOperation GetUserSoldMarketProducts =
        Get<GetUserSoldLogResponse>("users/me/market_products/sold_products") with { IsRemembered = true };

    // Points and the wallet.
    public static readonly ApiOperation BCGGetPoint =
        Get<BCGGetPointsResponse>("users/me/bcg/points", ClientErrorCode.BCGGetPoints) with { IsRemembered = true };
    /// <summary>
    /// The name begins with BGG and the enum's member with BCG, so the code is given. A refusal
    /// shows the wallet's own message, whose button takes up the wallet again; most calls of this
    /// block do the same.
    /// </summary>
    public static readonly ApiOperation BGGWalletProof = Post<BCGWalletProofRequest, BCGWalletProofResponse>(
        "users/me/bcg/wallet_proof", ClientErrorCode.BCGWalletProof, AfterRefusal.Wallet);
    public static readonly ApiOperation BCGDepositReady =
        Post<BCGDepositReadyRequest, BCGDepositReadyResponse>("users/me/bcg/deposit_ready", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGDeposit =
        Post<BCGDepositRequest, BCGDepositResponse>("users/me/bcg/deposit", after: AfterRefusal.Wallet);
    /// <summary>
    /// Quiet: a refusal shows nothing and moves the player nowhere, so whoever calls this must look
    /// at the result himself.
    /// </summary>
    public static readonly ApiOperation BCGTransactionResolve =
        Post<BCGTransactionResolveResponse>("users/me/bcg/resolve_transaction", after: AfterRefusal.Quiet);
    /// <summary>
    /// Here {0} fills a query and holds a state, not an id. Though a read, it does not return to
    /// boot when refused but uses the wallet's message.
    /// </summary>
    public static readonly ApiOperation BCGGetSpendingHistories =
        Get<BCGGetSpendingHistoriesResponse>("users/me/bcg/spending_histories?state={0}", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGFTWithdraw =
        Post<BCGFtWithdrawRequest, BCGFtWithdrawResponse>("users/me/bcg/ft_withdraw", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGNFTWithdraw =
        Post<BCGNftWithdrawRequest, BCGNftWithdrawResponse>("users/me/bcg/nft_withdraw", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGExternalTransferReady =
        Post<BCGExternalTransferReadyRequest, BCGExternalTransferReadyResponse>(
            "users/me/bcg/external_ready", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGExternalTransfer =
        Post<BCGExternalTransferRequest, BCGExternalTransferResponse>(
            "users/me/bcg/external", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGOnChainNftIds =
        Get<BCGOnChainNftIdsResponse>("users/me/bcg/blockchains_nft_token_ids", after: AfterRefusal.Wallet);
    public static readonly ApiOperation BCGOnChainTokens =
        Get<BCGOnChainTokensResponse>("users/me/bcg/blockchains_tokens", after: AfterRefusal.Wallet);
    /// <summary>
    /// WalletStays, not Wallet: the message only closes. Its button does not take up the wallet
    /// again, so the player can correct his entry.
    /// </summary>
    public static readonly ApiOperation WalletPreregister = Post<WalletPreRegisterRequest, WalletPreregisterResponse>(
        "users/me/wallets/preregister", after: AfterRefusal.WalletStays);
    public static readonly ApiOperation WalletRegisterConfirmCode =
        Post<WalletRegisterConfirmCodeRequest, WalletRegisterConfirmCodeResponse>(
            "users/me/wallets/confirm_code", after: AfterRefusal.WalletStays);
    /// <summary>
    /// The last step of registering is quiet, unlike the two before it: the caller must handle a
    /// refusal such as WALLET_OF_ANOTHER by himself.
    /// </summary>
    public static readonly ApiOperation WalletRegister =
        Post<WalletRegisterRequest, WalletRegisterResponse>("users/me/wallets/register", after: AfterRefusal.Quiet);

    // Notices, events, missions and rankings.
    public static readonly ApiOperation GetNotifications = Get<GetNotificationsResponse>("notifications");
    /// <summary>
    /// A single notice by its id. One that cannot be read is no reason to start over, so it stays,
    /// while GetNotifications returns to boot.
    /// </summary>
    public static readonly ApiOperation SpecifiedNotifications =
        Get<SpecifiedNotificationResponse>("notifications/{0}", after: AfterRefusal.Stays) with { IsRemembered = true };
    public static readonly ApiOperation GetReadEvent = Get<GetReadEventResponse>("users/me/event_already_reads");
    public static readonly ApiOperation PostReadEvent =
        Post<ReadEventRequest, ReadEventResponse>("users/me/event_already_reads");
    public static readonly ApiOperation GetUserEventMissionGroups =
        Get<GetUserEventMissionGroupsResponse>("users/me/event_mission_groups");
    /// <summary>
    /// The enum has no member for this call, so it borrows the code of GetUserEventMissionGroups.
    /// That number therefore stands for both the read and the collecting of a reward.
    /// </summary>
    public static readonly ApiOperation PostEventMissionGroupsReceiveReward =
        Post<ReceiveEventMissionRewardRequest, EmptyResponse>(
            "users/me/event_mission_groups/receive_reward",
            ClientErrorCode.GetUserEventMissionGroups, AfterRefusal.Stays);
    /// <summary>
    /// Has the same path as PostEventMissionReward: GET lists the rewards, POST collects one. The
    /// enum's names differ from the fields, so this one gives its code.
    /// </summary>
    public static readonly ApiOperation GetReceivedEventMissionReward = Get<GetReceivedEventMissionRewardResponse>(
        "users/me/event_received_rewards", ClientErrorCode.ReceivedEventMissionReward);
    public static readonly ApiOperation PostEventMissionReward =
        Post<ReceiveEventMissionRewardRequest, ReceiveEventMissionRewardResponse>("users/me/event_received_rewards");
    public static readonly ApiOperation GetUserBeginnerMissions =
        Get<GetUserBeginnerMissionsResponse>("users/me/beginner_missions") with { IsRemembered = true };
    public static readonly ApiOperation BeginnerMissionClear =
        Post<BeginnerMissionClearRequest, BeginnerMissionClearResponse>("users/me/beginner_missions/clear");
    public static readonly ApiOperation BeginnerMissionReceiveReward =
        Post<BeginnerMissionReceiveRewardRequest, BeginnerMissionReceiveRewardResponse>(
            "users/me/beginner_missions/receive_reward", after: AfterRefusal.Stays);
    public static readonly ApiOperation GetEventRankingResult =
        Get<GetEventRankingResultResponse>("event_ranking_results?page={0}&event_ranking_id={1}");
    /// <summary>
    /// The field's name has Ny where the enum has My, so the code is given. Of the two ranking
    /// calls this one takes only the ranking's id, as {0}; in GetEventRankingResult that id is {1},
    /// behind the page.
    /// </summary>
    public static readonly ApiOperation GetEventRankingNyResult = Get<GetEventRankingMyResultResponse>(
        "event_ranking_results/me?event_ranking_id={0}", ClientErrorCode.GetEventRankingMyResult);

    // What only developers may ask: one address, told apart by utilities_type.
    public static readonly ApiOperation DebugUpdateUserDungeon =
        Post<DebugAPIRequest, UpdateUserDungeonResponse>("debug/utilities");
    /// <summary>
    /// Equals DebugUpdateUserDungeon except for name and code, 2001 instead of 2000. Method and
    /// path are the same for every POST of this block, so they cannot identify an operation.
    /// </summary>
    public static readonly ApiOperation DebugUpdateUser =
        Post<DebugAPIRequest, UpdateUserDungeonResponse>("debug/utilities");
    /// <summary>
    /// From here on the fields lack the Debug that begins the enum's names, so each one gives its
    /// code. The name can also differ in more than that, as in UpdateUserUpdateAt.
    /// </summary>
    public static readonly ApiOperation UpdateUserDungeonManagement =
        Post<DebugAPIRequest, DebugUpdateResetPrestigeCountResponse>(
            "debug/utilities", ClientErrorCode.DebugUpdateUserDungeonManagement);
    public static readonly ApiOperation AddUserItem =
        Post<DebugAPIRequest, GetUserItemResponse>("debug/utilities", ClientErrorCode.DebugAddUserItem);
    public static readonly ApiOperation AddUserItemBoxs =
        Post<DebugAPIRequest, ItemBoxDataResponse>("debug/utilities", ClientErrorCode.DebugAddUserItemBoxs);
    /// <summary>
    /// Stays replaces the default, so a developer's refused request does not throw him back to the
    /// start. The operations of this block that give no rule still end the session.
    /// </summary>
    public static readonly ApiOperation AddUT = Post<DebugAPIAddUT, DebugBCGGetPointsResponse>(
        "debug/utilities", ClientErrorCode.DebugAddUT, AfterRefusal.Stays);
    public static readonly ApiOperation AddBT = Post<DebugAPIAddBT, DebugBCGOnChainTokensResponse>(
        "debug/utilities", ClientErrorCode.DebugAddBT, AfterRefusal.Stays);
    public static readonly ApiOperation UpdateUserUpdateAt = Post<DebugAPIRequest, DebugBCGGetPointsResponse>(
        "debug/utilities", ClientErrorCode.DebugUpdateUpdateAt, AfterRefusal.Stays);
    public static readonly ApiOperation GrantAdventurer = Post<DebugAPIGrantAdventurersRequest, EmptyResponse>(
        "debug/utilities", ClientErrorCode.DebugGrantAdventurer, AfterRefusal.Stays);
    /// <summary>
    /// Differs from GrantAdventurer only in the request record. Both show the same code, 2008.
    /// </summary>
    public static readonly ApiOperation GrantAdventurerByLabel =
        Post<DebugAPIGrantAdventurersLabelRequest, EmptyResponse>(
            "debug/utilities", ClientErrorCode.DebugGrantAdventurer, AfterRefusal.Stays);
    public static readonly ApiOperation ConvertUser = Post<DebugAPIConvertUserRequest, DebugAPIConvertUserResponse>(
        "debug/utilities", ClientErrorCode.DebugConvertUser, AfterRefusal.Stays);
    public static readonly ApiOperation ImportUser = Post<DebugAPIImportUserRequest, DebugAPIImportUserResponse>(
        "debug/utilities", ClientErrorCode.DebugImportUser, AfterRefusal.Stays);
    public static readonly ApiOperation ResetBeginnerMission =
        Post<DebugAPIImportUserRequest, DebugAPIBeginnerMissionResponse>(
            "debug/utilities", ClientErrorCode.DebugResetBeginnerMission, AfterRefusal.Stays);
    /// <summary>
    /// The one read of this block, with an address of its own. The kind of effect goes into the
    /// query, so there is no body, and the call does not wait for its turn.
    /// </summary>
    public static readonly ApiOperation GetParamFromServer = Get<DebugAPICheckParamResponse>(
        "debug/calculate_effect?effect_type={0}", ClientErrorCode.DebugCalculateEffect, AfterRefusal.Stays);

    // The master tables. Their rows stand under the table's name, except where another one is given.
    public static readonly ApiOperation GetLocalizationsMasterData = Table("localizations");
    public static readonly ApiOperation GetDungeonMasterData = Table("dungeons");
    public static readonly ApiOperation GetFloorMasterData = Table("floors");
    /// <summary>
    /// The key would otherwise be taken from the path as floor_groups. The reply spells it with a
    /// capital G, so it has to be given.
    /// </summary>
    public static readonly ApiOperation GetFloorGroupMasterData = Table("floor_groups", rows: "floor_Groups");
    public static readonly ApiOperation GetItemMasterData = Table("items");
    /// <summary>
    /// The five lottery tables all keep their rows under items, not under their own names. Their
    /// error codes stand in the enum's first block and not from 1000 on, but the names match, so
    /// none is given.
    /// </summary>
    public static readonly ApiOperation GetItemBoxLotLucks = Table("item_box_lot_lucks", rows: "items");
    public static readonly ApiOperation GetItemBoxLotMultiples = Table("item_box_lot_multiples", rows: "items");
    public static readonly ApiOperation GetItemBoxLotProbabilities = Table("item_box_lot_probabilities", rows: "items");
    public static readonly ApiOperation GetItemBoxLotRarities = Table("item_box_lot_rarities", rows: "items");
    public static readonly ApiOperation GetItemBoxLotWeight = Table("item_box_lot_weights", rows: "items");
    public static readonly ApiOperation GetLegacyMasterData = Table("legacy_items");
    public static readonly ApiOperation GetMonsterAttackMasterData = Table("monster_attack_patterns");
    public static readonly ApiOperation GetMonsterMasterData = Table("monsters");
    public static readonly ApiOperation GetMonsterGroupMasterData = Table("monster_groups");
    /// <summary>
    /// The field says Rooms and the enum Room. Wherever a table gives a code, the name alone would
    /// not lead to the right member.
    /// </summary>
    public static readonly ApiOperation GetRoomsMasterData = Table("rooms", ClientErrorCode.GetRoomMasterData);
    public static readonly ApiOperation GetReturnStageMasterData =
        Table("return_stages", ClientErrorCode.GetReturnStages);
    public static readonly ApiOperation GetRoomInfluenceValueData =
        Table("room_influence_values", ClientErrorCode.GetRoomInfluenceValues);
    public static readonly ApiOperation GetSkillBoardMasterData = Table("skillboards");
    public static readonly ApiOperation GetSkillBoardLevelsMasterData = Table("skillboard_levels");
    public static readonly ApiOperation GetActiveSkillMasterData = Table("active_skills");
    public static readonly ApiOperation GetActiveSkillLevelMasterData = Table("active_skill_levels");
    public static readonly ApiOperation GetCommonAdventurerData = Table("common_adventurers");
    public static readonly ApiOperation GetMimicMasterData = Table("mimics");
    public static readonly ApiOperation GetAdventurerProficiencyData = Table("adventurer_proficiencies");
    public static readonly ApiOperation GetAdventurerProficiencyTrainingData =
        Table("adventurer_proficiency_trainings");
    public static readonly ApiOperation GetAdventurerProficiencyTrainingBonusData =
        Table("adventurer_proficiency_training_bonuses");
    public static readonly ApiOperation GetItemBoxMasterData = Table("item_boxes");
    /// <summary>
    /// With null there is no RowsKey, as this reply holds more than one table. An empty string
    /// would mean something else: take the key from the path.
    /// </summary>
    public static readonly ApiOperation GetGameSetting = Table("game_settings", rows: null);
    public static readonly ApiOperation GetAdventurerStatusesData = Table("adventurer_statuses");
    public static readonly ApiOperation GetPartySlotData = Table("party_slots");
    public static readonly ApiOperation GetPartySlotSkillLevelData = Table("party_slot_skill_levels");
    public static readonly ApiOperation GetAdventurerSkillsData = Table("adventurer_skills");
    public static readonly ApiOperation GetTutorialsData = Table("tutorials");
    public static readonly ApiOperation GetTutorialImagesData = Table("tutorial_images");
    public static readonly ApiOperation GetHelps = Table("helps", ClientErrorCode.HelpData);
    public static readonly ApiOperation GetAllowListElementData = Table("shop_allow_list_elements");
    /// <summary>
    /// The key is the path up to the first slash or question mark, so this table's rows stand under
    /// events and not under not_expired.
    /// </summary>
    public static readonly ApiOperation GetEvents = Table("events/not_expired", ClientErrorCode.EventData);
    public static readonly ApiOperation GetEventMission =
        Table("event_missions/not_expired", ClientErrorCode.EventMissionData);
    public static readonly ApiOperation GetEventMissionReward =
        Table("event_mission_rewards/not_expired", ClientErrorCode.EventRewardData);
    public static readonly ApiOperation GetEventMissionGroup =
        Table("event_mission_groups/not_expired", ClientErrorCode.EventMissionGroupData);
    public static readonly ApiOperation GetEventRanking =
        Table("event_rankings/not_expired", ClientErrorCode.EventRanking);
    /// <summary>
    /// The key ends at the question mark and is event_ranking_rewards. Here {0} takes the ids of
    /// reward groups, and the caller must fill it in before the path can be sent.
    /// </summary>
    public static readonly ApiOperation GetEventRankingReward =
        Table("event_ranking_rewards?event_ranking_reward_group_ids={0}", ClientErrorCode.EventRankingReward);
    public static readonly ApiOperation GetEventRankingDivision =
        Table("event_ranking_divisions?event_ranking_reward_group_ids={0}", ClientErrorCode.EventRankingDivision);
    /// <summary>
    /// The enum spells these three members Evene, which Enum.Parse would not match with the field's
    /// Event. Correcting one side alone breaks nothing while the code is given.
    /// </summary>
    public static readonly ApiOperation GetEventPrtAdventurerValues =
        Table("event_reduce_prt_adventurer_values", ClientErrorCode.GetEvenePrtAdventurerValues);
    public static readonly ApiOperation GetEventPrtMinutes =
        Table("event_reduce_prt_minutes?event_reduce_prt_minute_group_ids={0}", ClientErrorCode.GetEvenePrtMinutes);
    /// <summary>
    /// The part behind the slash is longer than in the other event tables, but only the first part
    /// counts: the key is event_reduce_prts.
    /// </summary>
    public static readonly ApiOperation GetEventPrtDatas =
        Table("event_reduce_prts/not_expired_in_little_past", ClientErrorCode.GetEvenePrtDatas);
    public static readonly ApiOperation GetExportFeesData = Table("export_fees");
    public static readonly ApiOperation GetNftCollectionData = Table("nft_collections");
    public static readonly ApiOperation GetPartySlotBoostData = Table("slot_boosts", ClientErrorCode.GetPartySlotBoost);
    public static readonly ApiOperation GetPlayerBoostData = Table("player_boosts", ClientErrorCode.GetPlayerBoost);
    public static readonly ApiOperation GetAdventurerDungeonEffectData = Table("adventurer_dungeon_effects");
    public static readonly ApiOperation GetSubTutorialsData = Table("sub_tutorials");
    public static readonly ApiOperation GetSubTutorialImagesData = Table("sub_tutorial_images");
    public static readonly ApiOperation GetShopBundlesData = Table("shop_bundles");
    /// <summary>
    /// The enum's member ends in Data and the field's name does not, so the code is given, as for
    /// the images.
    /// </summary>
    public static readonly ApiOperation GetBeginnerMission =
        Table("beginner_missions", ClientErrorCode.GetBeginnerMissionData);
    public static readonly ApiOperation GetBeginnerMissionImage =
        Table("beginner_mission_images", ClientErrorCode.GetBeginnerMissionImageData);
    public static readonly ApiOperation GetAdventurerOverridePassiveEffectData =
        Table("adventurer_override_passive_skill_effects");
    public static readonly ApiOperation GetItemBoxLotteryDetails =
        Table("item_box_lottery_resources", ClientErrorCode.ItemBoxLotteryDetails);
    public static readonly ApiOperation GetMintContentsPickupImages = Table("mint_contents_pickup_images");
    /// <summary>
    /// Field, enum member and path each have their own wording here, so check all three when
    /// changing one. The key of the rows is the whole path, since it has neither a slash nor a
    /// query.
    /// </summary>
    public static readonly ApiOperation GetAdventurerSkillLotTableItemConditions = Table(
        "adventurer_passive_skill_lot_table_item_conditions",
        ClientErrorCode.GetAdventurerSkillLotTablesItemConditionsData);
    public static readonly ApiOperation GetAdventurerSkillLotTableItems =
        Table("adventurer_passive_skill_lot_table_items", ClientErrorCode.GetAdventurerSkillLotTablesItemsData);
    public static readonly ApiOperation GetAdventurerSkillLotTableWeights =
        Table("adventurer_passive_skill_lot_table_weights", ClientErrorCode.GetAdventurerSkillLotTablesWeightsData);
    public static readonly ApiOperation GetAdventurerPassiveSkillLotTableByRarities = Table(
        "adventurer_passive_skill_lot_table_by_rarities",
        ClientErrorCode.GetAdventurerPassiveSkillLotTableByRaritiesData);
    public static readonly ApiOperation GetExchangeTicketMasterData =
        Table("exchange_tickets", ClientErrorCode.GetExchangeTicketData);
    public static readonly ApiOperation GetDungeonDetailMasterData =
        Table("dungeon_details", ClientErrorCode.GetDungeonDetailData);
    /// <summary>
    /// Stands among the tables but is none: it is made by Get, so its reply is read into a record
    /// and RowsKey stays null. It asks by token id and collection id, both in the query.
    /// </summary>
    public static readonly ApiOperation GetAdventurerData = Get<AdventurerDataResponse>(
        "adventurers?token_id={0}&nft_collection_id={1}");

    /// <summary>
    /// Must stay below the fields. Static initialisers run from top to bottom, so further up
    /// GetValue would give null for fields that are not yet filled, and OfType would drop them
    /// without a word. Only public fields are searched, so a private operation would be missing,
    /// and this property's own hidden field is not found. Reflection promises no order, so do not
    /// rely on one.
    /// </summary>
    public static IReadOnlyList<ApiOperation> All { get; } =
    [
        .. typeof(ApiTable).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Select(field => field.GetValue(null)).OfType<ApiOperation>(),
    ];

    /// <summary>
    /// A refused read returns to boot by default, and calls that wait are still sent; the writing
    /// methods below default to EndsSession. The compiler fills in name with the field whose
    /// initialiser makes the call, so callers leave it out.
    /// </summary>
    static ApiOperation Get<TReply>(
        string path, ClientErrorCode? code = null, AfterRefusal after = AfterRefusal.ReturnsToBoot,
        [CallerMemberName] string name = "") => Make("GET", path, null, typeof(TReply), code, after, name);

    /// <summary>
    /// For a POST without a body. The single type argument is the reply; with two, the overload
    /// below takes the body first and the reply second. Mixing up the two still compiles.
    /// </summary>
    static ApiOperation Post<TReply>(
        string path, ClientErrorCode? code = null, AfterRefusal after = AfterRefusal.EndsSession,
        [CallerMemberName] string name = "") => Make("POST", path, null, typeof(TReply), code, after, name);

    /// <summary>
    /// Body comes before reply, as in Put and Delete. Only the types are kept here; nothing is
    /// created or checked until a call is made.
    /// </summary>
    static ApiOperation Post<TBody, TReply>(
        string path, ClientErrorCode? code = null, AfterRefusal after = AfterRefusal.EndsSession,
        [CallerMemberName] string name = "") => Make("POST", path, typeof(TBody), typeof(TReply), code, after, name);

    static ApiOperation Put<TBody, TReply>(
        string path, ClientErrorCode? code = null, AfterRefusal after = AfterRefusal.EndsSession,
        [CallerMemberName] string name = "") => Make("PUT", path, typeof(TBody), typeof(TReply), code, after, name);

    /// <summary>
    /// Takes neither a code nor a rule for refusals. A field made with it must therefore bear the
    /// name of a member of ClientErrorCode, and a refusal ends the session. The same holds for both
    /// forms of Delete.
    /// </summary>
    static ApiOperation Patch<TReply>(string path, [CallerMemberName] string name = "") =>
        Make("PATCH", path, null, typeof(TReply), null, AfterRefusal.EndsSession, name);

    static ApiOperation Delete<TReply>(string path, [CallerMemberName] string name = "") =>
        Make("DELETE", path, null, typeof(TReply), null, AfterRefusal.EndsSession, name);

    /// <summary>
    /// The body type must be given together with the reply; with one type argument the overload
    /// above is taken, and nothing is sent along.
    /// </summary>
    static ApiOperation Delete<TBody, TReply>(string path, [CallerMemberName] string name = "") =>
        Make("DELETE", path, typeof(TBody), typeof(TReply), null, AfterRefusal.EndsSession, name);

    /// <summary>
    /// This and the four below return a changed copy and leave the record they are given as it was,
    /// so the result must be what the field stores. They set different flags, so their order in a
    /// chain does not matter.
    /// </summary>
    static ApiOperation Open(this ApiOperation operation) => operation with { IsOpen = true };
    static ApiOperation Once(this ApiOperation operation) => operation with { IsOnce = true };
    static ApiOperation Locking(this ApiOperation operation) => operation with { IsLocking = true };
    /// <summary>
    /// Also makes RenewsToken true, so the reply has to bring the next session token. Set it only
    /// where the server binds the call to that token too.
    /// </summary>
    static ApiOperation Secure(this ApiOperation operation) => operation with { IsSecure = true };
    /// <summary>
    /// Renews the token without binding the request to the old one, which is what sets it apart
    /// from Secure.
    /// </summary>
    static ApiOperation NewRun(this ApiOperation operation) => operation with { IsNewRun = true };

    /// <param name="rows">The key of the rows; null for a reply that holds more than one table.</param>
    static ApiOperation Table(
        string path, ClientErrorCode? code = null, string? rows = "", [CallerMemberName] string name = "") =>
        Make("GET", path, null, typeof(string), code, AfterRefusal.ReturnsToBoot, name) with
        {
            RowsKey = rows == "" ? path.Split('/', '?')[0] : rows,
        };

    /// <summary>
    /// Every operation is made here. The name is an ordinary parameter: with CallerMemberName it
    /// would be that of the helper, such as Get, and not the field's. Enum.Parse runs only without
    /// a code and heeds upper and lower case. If it finds no such member it throws, and since this
    /// happens while the class is initialised, no operation can be used then, not just the misnamed
    /// one.
    /// </summary>
    static ApiOperation Make(
        string method, string path, Type? body, Type reply, ClientErrorCode? code, AfterRefusal after, string name) =>
        new(name, method, path, body, reply, code ?? Enum.Parse<ClientErrorCode>(name), after);
}
