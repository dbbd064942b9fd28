namespace OSTREL.InGame;

/// <summary>Somebody who can learn from a kind of shard, and where the skill would stand.</summary>
/// <param name="Quality">Of the skill that he would forget, from 0 to 1; below that where he has room.</param>
readonly record struct ShardPlace(UserAdventurerData Hero, uint Place, double Quality)
{
    /// <summary>A skill of this quality is good: a shard seldom brings one that is better still.</summary>
    const double Good = 0.5;

    public bool IsFree => Quality < 0;

    public bool Helps => Quality < Good;

    /// <summary>The pupil forgets nothing for the skill, and has it from now on.</summary>
    public bool IsFeltIn(Companions? party) => IsFree && party?.Fights(Hero) == true && !SleepsIn(party);

    /// <summary>His place in the party has not grown enough for the skill.</summary>
    bool SleepsIn(Companions? party) =>
        party?.Fights(Hero) == true && SlotSkills.CountAt(party.LevelFor(Hero)) < Place;

    /// <summary>
    /// Each of the player's people once. Fighters come first, and before others those who need forget nothing for it.
    /// </summary>
    /// <param name="scales">With them, a skill that does nothing for the party is not worth keeping.</param>
    public static ShardPlace[] For(uint shard, SkillScales? scales = null)
    {
        HashSet<uint?> party =
        [
            .. PlayerData.UserDungeonPartySlots.GetAll().Select(slot => slot.UserDungeonAdventurer?.UserAdventurerId),
        ];
        var tables = TablesOf(shard);
        return
        [
            .. PlayerData.UserAdventurer.GetAll().SelectMany(hero => PlacesOf(hero, tables, scales))
                .OrderByDescending(one => party.Contains(one.Hero.Id)).ThenBy(one => one.Quality)
                .ThenByDescending(one => one.Hero.Adventurer!.GetRarityIndex).DistinctBy(one => one.Hero.Id),
        ];
    }

    /// <summary>The first step from which on somebody can learn from it.</summary>
    public static AdventurerType.Rarity LeastRarity(uint shard)
    {
        var tables = TablesOf(shard);
        var first = MasterData.GameIntSetting.GetDataByLabel("ADV_PASSIVE_SKILL_EXCHANGEABLE_INDEXES");
        return Enum.GetValues<AdventurerType.Rarity>().FirstOrDefault(rarity =>
            MasterData.AdventurerPassiveSkillLotTableByRaritiesData.GetAll().Any(row =>
                row.AdventurerPassiveSkillIndex >= first && tables.Contains(row.NftRarityTable(rarity))));
    }

    /// <summary>The skill that he could exchange for it, or that he has room for one, and where he fights.</summary>
    public PatientUI.Look LookIn(Rules rules, Companions? party)
    {
        var name = Localizer.FactsOf([Hero.Name, .. PartyOf(Hero)]);
        if (Hero.Adventurer!.GetMaybePassiveSkill(Place).TryGet(out var own)
            && MasterData.AdventurerSkills.TryGetData(own.SkillId, out var skill))
            return new(Hero.Adventurer, name, skill.IconName, "")
            {
                Ailment = Localizer.GetStringFormat(
                    "USE_SHARD_REPLACES", PassiveSkillLooks.EffectOf(rules, Hero, skill, Place, own.BaseEffectParam),
                    SkillReplaceLooks.DrawPrice),
            };
        return new(
            Hero.Adventurer, name, "Empty_Skill_Icon", $"<good>{Localizer.GetString("CARE_NEW_SKILL")}</>")
        {
            Ailment = SleepsIn(party)
                ? Localizer.GetStringFormat("USE_SHARD_ASLEEP", PassiveSkillLooks.WakesAt(Place))
                : Localizer.GetString("ADVENTURER_SHEET_FREE"),
        };
    }

    public AdventurerSkillReplaceRunner.AdventurerSkillReplaceOpenMsg Open(uint shard) =>
        new(Hero.Id, Place, shard);

    /// <summary>The party in which somebody fights. Whoever teaches a skill wants to know.</summary>
    static IEnumerable<string> PartyOf(UserAdventurerData hero) =>
        from slot in PlayerData.UserDungeonPartySlots.GetAll()
        where slot.UserDungeonAdventurer?.UserAdventurerId == hero.Id
        select Localizer.GetStringFormat("INGAME_StageInfoUI_PARTY", new PartyPlace(slot.SlotId).Party);

    static HashSet<string> TablesOf(uint shard) =>
    [
        .. MasterData.AdventurerSkillLotTableItemConditionsData.GetAll()
            .Where(row => row.ItemId == shard).Select(row => row.SkillLotTable),
    ];

    static IEnumerable<ShardPlace> PlacesOf(UserAdventurerData hero, HashSet<string> tables, SkillScales? scales)
    {
        var born = hero.Adventurer!;
        for (var place = 1u; place <= born.UserMaxPassiveSkillNum.MaxPassiveSkillNum; place++)
            if (born.CanChangeSkill(place) && tables.Contains(
                MasterData.AdventurerPassiveSkillLotTableByRaritiesData.SkillIndexToSkillLotTable(hero.Id, place)))
                yield return new(hero, place, born.GetMaybePassiveSkill(place).Unwrap(
                    skill => skill.SkillId == 0 ? -1
                        : scales is not null && IsIdle(scales, hero, place, skill) ? 0
                        : SkillReplaceLooks.QualityOf(hero, place, skill.SkillId, skill.BaseEffectParam), -1));
    }

    static bool IsIdle(SkillScales scales, UserAdventurerData hero, uint place, UserPassiveSkillData own) =>
        MasterData.AdventurerSkills.TryGetData(own.SkillId, out var skill)
        && PassiveSkillLooks.WorthOf(scales, hero, skill, place, own.BaseEffectParam).Share <= 0;
}
