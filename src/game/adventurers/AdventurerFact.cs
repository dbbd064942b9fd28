/*
 * Keeps a table with one entry for each way to sort adventurers, and turns an entry into what a
 * card shows. Of picks an entry by the number of its SortType; On then calls Read for one
 * adventurer and looks up the label and, where Topic is not empty, the explaining text. The first
 * three entries read as an empty string: they give the sort menu a name and have no number to
 * show. Several readers need the row's Adventurer to be set.
 */
namespace OSTREL.InGame;

/// <summary>
/// What can be said about an adventurer in one number. The list sorts by it, the sheet explains it.
/// </summary>
/// <param name="Label">Its name.</param>
/// <param name="Topic">Names the text that explains it; empty for what explains itself.</param>
sealed record AdventurerFact(
    SortType Type, string Label, string Icon, string Topic, Func<UserAdventurerData, string> Read)
{
    /// <summary>In the order of <see cref="SortType"/>.</summary>
    public static readonly AdventurerFact[] All =
    [
        new(SortType.id, "SHOP_Common_DATE", "", "", _ => ""),
        new(SortType.rarity, "INGAME_AdventurerDetailUI_REALITY", "", "", _ => ""),
        new(SortType.dps, "INGAME_Common_DMG", "damage", "", _ => ""),
        new(
            SortType.proficiency_num, "INGAME_Common_PROFICIENCY", "exp", "PROFICIENCY",
            row => row.GetUIProficiencyNum()),
        new(
            SortType.alchemical_power, "INGAME_AdventurerDetailUI_ALCHEMICAL", "alchemy", "ALCHEMICALPOWER",
            row => $"{row.AlchemicalPower:#,0.#}"),
        new(
            SortType.introduction_num, "INGAME_AdventurerDetailUI_MATING", "rings", "MATINGCOUNT",
            row => $"{row.GetIntroductionNum()}/{AdventurerData.MatingCount}"),
        new(
            SortType.mining_power, "INGAME_AdventurerDetailUI_MAINING", "mining_power", "MININGPOWER",
            row => $"{row.MiningPower:0.#}"),
        new(
            SortType.prestige_ut_rate, "INGAME_Common_GETUT", "token_ut", "GETUT",
            row => "×" + LargeNumberExtra.FixTokenValue(
                AdventurerGrowth.CalcCharacterUtRate(row.Adventurer!.Rarity, row.ProficiencyNum, false),
                isPlayerData: false)),
        new(
            SortType.trap_search, "INGAME_AdventurerDetailUI_TRAPSEARCH", "search", "TRAPSEARCH",
            row => $"{row.Adventurer!.TrapSearch}"),
        new(SortType.luck, "INGAME_AdventurerDetailUI_LUCK", "passive_luck", "LUCK", row => $"{row.Adventurer!.Luck}"),
        Boost(
            SortType.ap_boost, "INGAME_Common_APBOOST", "ap", "APBOOST",
            AdventurerGrowth.CalcCharacterApBoostRate, born => born.BaseAPBoost),
        Boost(
            SortType.gold_boost, "INGAME_Common_GOLDBOOST", "gold", "GOLDBOOST",
            AdventurerGrowth.CalcCharacterGoldBoostRate, born => born.BaseGoldBoost),
        Boost(
            SortType.damage_boost, "INGAME_Common_DAMAGEBOOST", "passive_relic", "DAMAGEBOOST",
            AdventurerGrowth.CalcCharacterDamageBoostRate, born => born.BaseDamageBoost),
        Boost(
            SortType.splish_boost, "INGAME_Common_SPLISHBOOST", "passive_splash", "SPLISHBOOST",
            AdventurerGrowth.CalcCharacterSplashBoostRate, born => born.BaseSplishBoost),
        Boost(
            SortType.skill_boost, "INGAME_Common_SKILLBOOST", "passive_skill", "SKILLBOOST",
            AdventurerGrowth.CalcCharacterSkillBoostRate, born => born.BaseSkillBoost),
        Boost(
            SortType.teleport_boost, "INGAME_Common_TELEPORTBOOST", "passive_teleport", "TELEPORTBOOST",
            AdventurerGrowth.CalcCharacterPorterBoostRate, born => born.BaseTeleportBoost),
    ];

    /// <summary>For a card, with what it means.</summary>
    public PersonFactUI.Look On(UserAdventurerData adventurer) => new(
        Icon, Read(adventurer), Localizer.GetString(Label),
        Topic.Length > 0 ? Localizer.GetString($"ADVENTURER_{Topic}_DETAIL") : "",
        Type == SortType.mining_power && IsTired(adventurer));

    /// <summary>
    /// The number of the type is used as the index, and the Type of the entry found is not compared
    /// with it. The table must therefore follow the values of SortType without a gap: the entry for
    /// mining power stands at index 6, so its value must be 6. A new type needs its entry at the
    /// same place, and a value beyond the table throws.
    /// </summary>
    public static AdventurerFact Of(SortType type) => All[(int)type];

    /// <summary>Too tired to bring UT home from the next return.</summary>
    public static bool IsTired(UserAdventurerData adventurer) => !adventurer.Adventurer!.IsMaxMiningPowerZero()
        && adventurer.MiningPower < UtReward.GetTokenDecline(adventurer.Adventurer, isEventDungeon: false);

    /// <summary>
    /// Builds an entry for a bonus that grows with proficiency. The lambda runs when a card is
    /// read, not when the table is made: it takes the inborn value through from, and passes it to
    /// grow with rarity and proficiency. The result is a fraction, so it is multiplied by 100 for
    /// the percent text: 0.25 from grow becomes 25 before it is formatted, with a plus in front.
    /// </summary>
    static AdventurerFact Boost(
        SortType type, string label, string icon, string topic, Func<string, int, float, float> grow,
        Func<AdventurerData, float> from) => new(
        type, label, icon, topic,
        row => "+" + Localizer.GetStringFormat("UNIT_PERCENT", AdventurerDetailUI.ValueStringConvert(
            100 * grow(row.Adventurer!.Rarity, row.ProficiencyNum, from(row.Adventurer)), 2)));
}
