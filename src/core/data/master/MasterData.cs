using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>The tables of the game that is running.</summary>
public static class MasterData
{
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
    public static DataBank<MonsterGroupData> MonsterGroup => Bank<DataBank<MonsterGroupData>>();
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
        Table("active_skills", () => ActiveSkill),
        Table("active_skill_levels", () => ActiveSkillLevel),
        Table("adventurers", () => AdventurerData),
        Table("adventurer_dungeon_effects", () => AdventurerDungeonEffectData),
        Table("adventurer_override_passive_skill_effects", () => AdventurerOverridePassiveEffectData),
        Table("adventurer_passive_skill_lot_table_item_conditions", () => AdventurerSkillLotTableItemConditionsData),
        Table("adventurer_passive_skill_lot_table_items", () => AdventurerSkillLotTableItemsData),
        Table("adventurer_passive_skill_lot_table_weights", () => AdventurerPassiveSkillLotTableWeightsData),
        Table("adventurer_passive_skill_lot_table_by_rarities", () => AdventurerPassiveSkillLotTableByRaritiesData),
        Table("adventurer_proficiencies", () => AdventurerProficiency),
        Table("adventurer_proficiency_trainings", () => AdventurerProficiencyTraining),
        Table("adventurer_proficiency_training_bonuses", () => AdventurerProficiencyTrainingBonus),
        Table("adventurer_skills", () => AdventurerSkills),
        Table("adventurer_statuses", () => AdventurerStatuses),
        Table("beginner_missions", () => BeginnerMissionDatas),
        Table("beginner_mission_images", () => BeginnerMissionImageDatas),
        Table("common_adventurers", () => CommonAdventurer),
        Table("dungeons", () => Dungeon),
        Table("events", () => EventDatas, path: "events/not_expired"),
        Table("event_missions", () => EventMissionDatas, path: "event_missions/not_expired"),
        Table("event_mission_rewards", () => EventMissionRewardDatas, path: "event_mission_rewards/not_expired"),
        Table("event_mission_groups", () => EventMissionGroupDatas, path: "event_mission_groups/not_expired"),
        Table("event_rankings", () => EventRankingDatas, path: "event_rankings/not_expired"),
        Table("event_ranking_divisions", () => EventRankingDivisionDatas),
        Table("event_ranking_rewards", () => EventRankingRewardDatas),
        Table("floors", () => Floor),
        Table("floor_groups", () => FloorGroup, array: "floor_Groups"),
        Table("export_fees", () => ExportFeesData),
        Table("game_float_settings", () => GameFloatSetting, path: "game_settings"),
        Table("game_integer_settings", () => GameIntSetting, path: "game_settings"),
        Table("event_reduce_prts", () => EventPrtDatas, path: "event_reduce_prts/not_expired_in_little_past"),
        Table("event_reduce_prt_minutes", () => EventPrtMinutesDatas),
        Table("event_reduce_prt_adventurer_values", () => EventPrtAdventurersDatas),
        Table("helps", () => HelpDatas),
        Table("item_boxes", () => ItemBoxData),
        Table("item_box_lot_lucks", () => ItemBoxLotLucks, array: "items"),
        Table("item_box_lot_multiples", () => ItemBoxLotMultiples, array: "items"),
        Table("item_box_lot_probabilities", () => ItemBoxLotProbabilities, array: "items"),
        Table("item_box_lot_rarities", () => ItemBoxLotRarities, array: "items"),
        Table("item_box_lot_weights", () => ItemBoxLotWeight, array: "items"),
        Table("item_box_lottery_resources", () => ItemBoxLotteryDetailsDatas),
        Table("items", () => Item),
        Table("legacy_items", () => Legacy),
        Table("localizations", () => Localization),
        Table("mimics", () => MimicData),
        Table("mint_contents_pickup_images", () => MintContentsPickupImageData),
        Table("monster_attack_patterns", () => MonsterAttack),
        Table("monsters", () => Monster),
        Table("monster_groups", () => MonsterGroup),
        Table("nft_collections", () => NftCollectionData),
        Table("slot_boosts", () => PartySlotBoostData),
        Table("party_slots", () => PartySlots),
        Table("party_slot_skill_levels", () => PartySlotSkillLevels),
        Table("player_boosts", () => PlayerBoostData),
        Table("return_stages", () => ReturnStageData),
        Table("rooms", () => Room),
        Table("room_influence_values", () => RoomInfluenceValueData),
        Table("skillboards", () => SkillBoard),
        Table("skillboard_levels", () => SkillBoardLevels),
        Table("shop_allow_list_elements", () => ShopAllowListDatas),
        Table("shop_bundles", () => ShopBundlesData),
        Table("sub_tutorials", () => SubTutorialDatas),
        Table("sub_tutorial_images", () => SubTutorialImagesDatas),
        Table("tutorials", () => TutorialDatas),
        Table("tutorial_images", () => TutorialImagesDatas),
        Table("exchange_tickets", () => ExchangeTicketDatas),
        Table("dungeon_details", () => DungeonDetailDatas),
    ];

    static T Bank<T>() where T : class, new() => GameContext.Current.GetOrAdd<T>();

    static MasterTable Table<T>(string name, Func<DataBank<T>> bank, string? path = null, string? array = null)
        where T : DataBankItem => new MasterTable<T>(name, path ?? name, array ?? name, bank);
}
