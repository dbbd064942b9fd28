using OSTREL.Api;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>The tables of the game that is running.</summary>
public static class MasterData
{
    /// <summary>The one table that is asked for in the player's language.</summary>
    public const string LocalizationTable = "localizations";

    public static DataBank<ActiveSkillData> ActiveSkill => Bank<DataBank<ActiveSkillData>>();
    public static ActiveSkillLevelDataBank ActiveSkillLevel => Bank<ActiveSkillLevelDataBank>();
    public static AdventurerDataBank AdventurerData => Bank<AdventurerDataBank>();
    public static AdventurerDungeonEffectDataBank AdventurerDungeonEffectData =>
        Bank<AdventurerDungeonEffectDataBank>();
    public static AdventurerOverridePassiveEffectDataBank AdventurerOverridePassiveEffectData =>
        Bank<AdventurerOverridePassiveEffectDataBank>();
    public static DataBank<AdventurerSkillLotTableItemConditionsData> AdventurerSkillLotTableItemConditionsData =>
        Bank<DataBank<AdventurerSkillLotTableItemConditionsData>>();
    public static DataBank<AdventurerSkillLotTablesItemsData> AdventurerSkillLotTableItemsData =>
        Bank<DataBank<AdventurerSkillLotTablesItemsData>>();
    public static DataBank<AdventurerSkillLotTableWeightsData> AdventurerPassiveSkillLotTableWeightsData =>
        Bank<DataBank<AdventurerSkillLotTableWeightsData>>();
    public static AdventurerPassiveSkillLotTableByRaritiesDataBank AdventurerPassiveSkillLotTableByRaritiesData =>
        Bank<AdventurerPassiveSkillLotTableByRaritiesDataBank>();
    public static AdventurerProficiencyDataBank AdventurerProficiency => Bank<AdventurerProficiencyDataBank>();
    public static AdventurerProficiencyTrainingDataBank AdventurerProficiencyTraining =>
        Bank<AdventurerProficiencyTrainingDataBank>();
    public static AdventurerProficiencyTrainingBonusDataBank AdventurerProficiencyTrainingBonus =>
        Bank<AdventurerProficiencyTrainingBonusDataBank>();
    public static DataBank<AdventurerSkillsData> AdventurerSkills => Bank<DataBank<AdventurerSkillsData>>();
    public static DataBank<AdventurerStatusesData> AdventurerStatuses => Bank<DataBank<AdventurerStatusesData>>();
    public static DataBank<BeginnerMissionData> BeginnerMissionDatas => Bank<DataBank<BeginnerMissionData>>();
    public static BeginnerMissionImageDataBank BeginnerMissionImageDatas => Bank<BeginnerMissionImageDataBank>();
    public static DataBank<CommonAdventurerData> CommonAdventurer => Bank<DataBank<CommonAdventurerData>>();
    public static DungeonDataBank Dungeon => Bank<DungeonDataBank>();
    public static DataBank<EventData> EventDatas => Bank<DataBank<EventData>>();
    public static DataBank<EventMissionData> EventMissionDatas => Bank<DataBank<EventMissionData>>();
    public static DataBank<EventMissionRewardData> EventMissionRewardDatas => Bank<DataBank<EventMissionRewardData>>();
    public static DataBank<EventMissionGroupData> EventMissionGroupDatas => Bank<DataBank<EventMissionGroupData>>();
    public static DataBank<EventRankingMasterData> EventRankingDatas => Bank<DataBank<EventRankingMasterData>>();
    public static DataBank<EventRankingDivisionData> EventRankingDivisionDatas =>
        Bank<DataBank<EventRankingDivisionData>>();
    public static DataBank<EventRankingRewardData> EventRankingRewardDatas => Bank<DataBank<EventRankingRewardData>>();
    public static DataBank<FloorData> Floor => Bank<DataBank<FloorData>>();
    public static FloorGroupDataBank FloorGroup => Bank<FloorGroupDataBank>();
    public static DataBank<ExportFeesData> ExportFeesData => Bank<DataBank<ExportFeesData>>();
    public static GameFloatSettingDataBank GameFloatSetting => Bank<GameFloatSettingDataBank>();
    public static GameIntSettingDataBank GameIntSetting => Bank<GameIntSettingDataBank>();
    public static DataBank<GetEventPrtData> EventPrtDatas => Bank<DataBank<GetEventPrtData>>();
    public static DataBank<GetEventPrtMinutesData> EventPrtMinutesDatas => Bank<DataBank<GetEventPrtMinutesData>>();
    public static DataBank<GetEventPrtAdventurerValuesData> EventPrtAdventurersDatas =>
        Bank<DataBank<GetEventPrtAdventurerValuesData>>();
    public static DataBank<HelpData> HelpDatas => Bank<DataBank<HelpData>>();
    public static ItemBoxDataBank ItemBoxData => Bank<ItemBoxDataBank>();
    public static DataBank<ItemBoxLotLucksData> ItemBoxLotLucks => Bank<DataBank<ItemBoxLotLucksData>>();
    public static DataBank<ItemBoxLotMultiplesData> ItemBoxLotMultiples => Bank<DataBank<ItemBoxLotMultiplesData>>();
    public static DataBank<ItemBoxLotProbabilitiesData> ItemBoxLotProbabilities =>
        Bank<DataBank<ItemBoxLotProbabilitiesData>>();
    public static DataBank<ItemBoxLotRaritiesData> ItemBoxLotRarities => Bank<DataBank<ItemBoxLotRaritiesData>>();
    public static DataBank<ItemBoxLotWeightData> ItemBoxLotWeight => Bank<DataBank<ItemBoxLotWeightData>>();
    public static DataBank<ItemBoxLotteryDetailsData> ItemBoxLotteryDetailsDatas =>
        Bank<DataBank<ItemBoxLotteryDetailsData>>();
    public static ItemDataBank Item => Bank<ItemDataBank>();
    public static LegacyDataBank Legacy => Bank<LegacyDataBank>();
    public static LocalizationDataBank Localization => Bank<LocalizationDataBank>();
    public static MimicDataBank MimicData => Bank<MimicDataBank>();
    public static DataBank<MintContentsPickupImageData> MintContentsPickupImageData =>
        Bank<DataBank<MintContentsPickupImageData>>();
    public static DataBank<MonsterAttackData> MonsterAttack => Bank<DataBank<MonsterAttackData>>();
    public static DataBank<MonsterData> Monster => Bank<DataBank<MonsterData>>();
    public static MonsterGroupDataBank MonsterGroup => Bank<MonsterGroupDataBank>();
    public static NftCollectionDataBank NftCollectionData => Bank<NftCollectionDataBank>();
    public static PartySlotBoostDataBank PartySlotBoostData => Bank<PartySlotBoostDataBank>();
    public static PartySlotDataBank PartySlots => Bank<PartySlotDataBank>();
    public static DataBank<PartySlotSkillLevelData> PartySlotSkillLevels => Bank<DataBank<PartySlotSkillLevelData>>();
    public static PlayerBoostDataBank PlayerBoostData => Bank<PlayerBoostDataBank>();
    public static ReturnStageDataBank ReturnStageData => Bank<ReturnStageDataBank>();
    public static RoomDataBank Room => Bank<RoomDataBank>();
    public static RoomInfluenceValueDataBank RoomInfluenceValueData => Bank<RoomInfluenceValueDataBank>();
    public static SkillBoardDataBank SkillBoard => Bank<SkillBoardDataBank>();
    public static SkillBoardLevelsDataBank SkillBoardLevels => Bank<SkillBoardLevelsDataBank>();
    public static DataBank<ShopAllowListData> ShopAllowListDatas => Bank<DataBank<ShopAllowListData>>();
    public static ShopBundlesDataBank ShopBundlesData => Bank<ShopBundlesDataBank>();
    public static SubTutorialDataBank SubTutorialDatas => Bank<SubTutorialDataBank>();
    public static SubTutorialImagesDataBank SubTutorialImagesDatas => Bank<SubTutorialImagesDataBank>();
    public static DataBank<TutorialData> TutorialDatas => Bank<DataBank<TutorialData>>();
    public static DataBank<TutorialImagesData> TutorialImagesDatas => Bank<DataBank<TutorialImagesData>>();
    public static ExchangeTicketDataBank ExchangeTicketDatas => Bank<ExchangeTicketDataBank>();
    public static DataBank<DungeonDetailData> DungeonDetailDatas => Bank<DataBank<DungeonDetailData>>();

    /// <summary>All tables, in the order in which they are brought up to date.</summary>
    public static IReadOnlyList<MasterTable> Tables { get; } =
    [
        Table("active_skills", ApiTable.GetActiveSkillMasterData, () => ActiveSkill),
        Table("active_skill_levels", ApiTable.GetActiveSkillLevelMasterData, () => ActiveSkillLevel),
        Table("adventurers", ApiTable.GetAdventurerData, () => AdventurerData),
        Table("adventurer_dungeon_effects", ApiTable.GetAdventurerDungeonEffectData, () => AdventurerDungeonEffectData),
        Table(
            "adventurer_override_passive_skill_effects",
            ApiTable.GetAdventurerOverridePassiveEffectData, () => AdventurerOverridePassiveEffectData),
        Table(
            "adventurer_passive_skill_lot_table_item_conditions",
            ApiTable.GetAdventurerSkillLotTableItemConditions, () => AdventurerSkillLotTableItemConditionsData),
        Table(
            "adventurer_passive_skill_lot_table_items",
            ApiTable.GetAdventurerSkillLotTableItems, () => AdventurerSkillLotTableItemsData),
        Table(
            "adventurer_passive_skill_lot_table_weights",
            ApiTable.GetAdventurerSkillLotTableWeights, () => AdventurerPassiveSkillLotTableWeightsData),
        Table(
            "adventurer_passive_skill_lot_table_by_rarities",
            ApiTable.GetAdventurerPassiveSkillLotTableByRarities, () => AdventurerPassiveSkillLotTableByRaritiesData),
        Table("adventurer_proficiencies", ApiTable.GetAdventurerProficiencyData, () => AdventurerProficiency),
        Table(
            "adventurer_proficiency_trainings",
            ApiTable.GetAdventurerProficiencyTrainingData, () => AdventurerProficiencyTraining),
        Table(
            "adventurer_proficiency_training_bonuses",
            ApiTable.GetAdventurerProficiencyTrainingBonusData, () => AdventurerProficiencyTrainingBonus),
        Table("adventurer_skills", ApiTable.GetAdventurerSkillsData, () => AdventurerSkills),
        Table("adventurer_statuses", ApiTable.GetAdventurerStatusesData, () => AdventurerStatuses),
        Table("beginner_missions", ApiTable.GetBeginnerMission, () => BeginnerMissionDatas),
        Table("beginner_mission_images", ApiTable.GetBeginnerMissionImage, () => BeginnerMissionImageDatas),
        Table("common_adventurers", ApiTable.GetCommonAdventurerData, () => CommonAdventurer),
        Table("dungeons", ApiTable.GetDungeonMasterData, () => Dungeon),
        Table("events", ApiTable.GetEvents, () => EventDatas),
        Table("event_missions", ApiTable.GetEventMission, () => EventMissionDatas),
        Table("event_mission_rewards", ApiTable.GetEventMissionReward, () => EventMissionRewardDatas),
        Table("event_mission_groups", ApiTable.GetEventMissionGroup, () => EventMissionGroupDatas),
        Table("event_rankings", ApiTable.GetEventRanking, () => EventRankingDatas),
        Table("event_ranking_divisions", ApiTable.GetEventRankingDivision, () => EventRankingDivisionDatas),
        Table("event_ranking_rewards", ApiTable.GetEventRankingReward, () => EventRankingRewardDatas),
        Table("floors", ApiTable.GetFloorMasterData, () => Floor),
        Table("floor_groups", ApiTable.GetFloorGroupMasterData, () => FloorGroup),
        Table("export_fees", ApiTable.GetExportFeesData, () => ExportFeesData),
        Table("game_float_settings", ApiTable.GetGameSetting, () => GameFloatSetting),
        Table("game_integer_settings", ApiTable.GetGameSetting, () => GameIntSetting),
        Table("event_reduce_prts", ApiTable.GetEventPrtDatas, () => EventPrtDatas),
        Table("event_reduce_prt_minutes", ApiTable.GetEventPrtMinutes, () => EventPrtMinutesDatas),
        Table(
            "event_reduce_prt_adventurer_values",
            ApiTable.GetEventPrtAdventurerValues, () => EventPrtAdventurersDatas),
        Table("helps", ApiTable.GetHelps, () => HelpDatas),
        Table("item_boxes", ApiTable.GetItemBoxMasterData, () => ItemBoxData),
        Table("item_box_lot_lucks", ApiTable.GetItemBoxLotLucks, () => ItemBoxLotLucks),
        Table("item_box_lot_multiples", ApiTable.GetItemBoxLotMultiples, () => ItemBoxLotMultiples),
        Table("item_box_lot_probabilities", ApiTable.GetItemBoxLotProbabilities, () => ItemBoxLotProbabilities),
        Table("item_box_lot_rarities", ApiTable.GetItemBoxLotRarities, () => ItemBoxLotRarities),
        Table("item_box_lot_weights", ApiTable.GetItemBoxLotWeight, () => ItemBoxLotWeight),
        Table("item_box_lottery_resources", ApiTable.GetItemBoxLotteryDetails, () => ItemBoxLotteryDetailsDatas),
        Table("items", ApiTable.GetItemMasterData, () => Item),
        Table("legacy_items", ApiTable.GetLegacyMasterData, () => Legacy),
        Table(LocalizationTable, ApiTable.GetLocalizationsMasterData, () => Localization),
        Table("mimics", ApiTable.GetMimicMasterData, () => MimicData),
        Table("mint_contents_pickup_images", ApiTable.GetMintContentsPickupImages, () => MintContentsPickupImageData),
        Table("monster_attack_patterns", ApiTable.GetMonsterAttackMasterData, () => MonsterAttack),
        Table("monsters", ApiTable.GetMonsterMasterData, () => Monster),
        Table("monster_groups", ApiTable.GetMonsterGroupMasterData, () => MonsterGroup),
        Table("nft_collections", ApiTable.GetNftCollectionData, () => NftCollectionData),
        Table("slot_boosts", ApiTable.GetPartySlotBoostData, () => PartySlotBoostData),
        Table("party_slots", ApiTable.GetPartySlotData, () => PartySlots),
        Table("party_slot_skill_levels", ApiTable.GetPartySlotSkillLevelData, () => PartySlotSkillLevels),
        Table("player_boosts", ApiTable.GetPlayerBoostData, () => PlayerBoostData),
        Table("return_stages", ApiTable.GetReturnStageMasterData, () => ReturnStageData),
        Table("rooms", ApiTable.GetRoomsMasterData, () => Room),
        Table("room_influence_values", ApiTable.GetRoomInfluenceValueData, () => RoomInfluenceValueData),
        Table("skillboards", ApiTable.GetSkillBoardMasterData, () => SkillBoard),
        Table("skillboard_levels", ApiTable.GetSkillBoardLevelsMasterData, () => SkillBoardLevels),
        Table("shop_allow_list_elements", ApiTable.GetAllowListElementData, () => ShopAllowListDatas),
        Table("shop_bundles", ApiTable.GetShopBundlesData, () => ShopBundlesData),
        Table("sub_tutorials", ApiTable.GetSubTutorialsData, () => SubTutorialDatas),
        Table("sub_tutorial_images", ApiTable.GetSubTutorialImagesData, () => SubTutorialImagesDatas),
        Table("tutorials", ApiTable.GetTutorialsData, () => TutorialDatas),
        Table("tutorial_images", ApiTable.GetTutorialImagesData, () => TutorialImagesDatas),
        Table("exchange_tickets", ApiTable.GetExchangeTicketMasterData, () => ExchangeTicketDatas),
        Table("dungeon_details", ApiTable.GetDungeonDetailMasterData, () => DungeonDetailDatas),
    ];

    static T Bank<T>() where T : class, new() => GameContext.Current.GetOrAdd<T>();

    static MasterTable Table<T>(string name, ApiOperation operation, Func<DataBank<T>> bank) where T : DataBankItem =>
        new MasterTable<T>(name, operation, bank);
}
