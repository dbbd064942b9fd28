namespace OSTREL.InGame;

/// <summary>The places for an adventurer's passive skills, and the words for what stands in them.</summary>
static class PassiveSkillLooks
{
    /// <param name="slotLevel">Known where he stands in a party slot: it decides what works there.</param>
    /// <param name="shards">What the player has to draw new skills with; null where he cannot do so.</param>
    /// <param name="scales">On which skills are weighed, where the player compares them.</param>
    public static AdventurerSkillUI.Look[] Of(
        Rules rules, UserAdventurerData adventurer, uint dungeon, LargeNumber? slotLevel = null,
        UserItemData[]? shards = null, SkillScales? scales = null) =>
    [
        .. Enumerable.Range(1, (int)adventurer.Adventurer!.UserMaxPassiveSkillNum.MaxPassiveSkillNum)
            .Select(place => Of(rules, adventurer, (uint)place, dungeon, slotLevel, shards, scales)),
    ];

    public static AdventurerSkillUI.Look Of(
        Rules rules, UserAdventurerData adventurer, uint place, uint dungeon, LargeNumber? slotLevel = null,
        UserItemData[]? shards = null, SkillScales? scales = null)
    {
        var born = adventurer.Adventurer!;
        var (made, fitting) = shards is not null && born.CanChangeSkill(place)
            ? SkillReplaceLooks.ShardsFor(adventurer.Id, place, shards)
            : default;
        var isOpen = made is not null;
        var look = new AdventurerSkillUI.Look(
            0, place, "Empty_Skill_Icon", Localizer.GetString("ADVENTURER_SHEET_FREE"),
            isOpen ? "" : Localizer.GetString("ADVENTURER_SHEET_FREE_HOW"), LockOf(place, slotLevel),
            IsOverridden: false, isOpen ? PotentialOf(adventurer.Id, place) : "",
            made is null ? "" : Localizer.GetString(made.Name), made?.IconName ?? "",
            isOpen ? Localizer.GetString("INGAME_AdventurerSkillUI_ADD") : "", fitting is { Length: > 0 });
        if (!born.GetMaybePassiveSkill(place).TryGet(out var own)
            || !MasterData.AdventurerSkills.TryGetData(own.SkillId, out var skill))
            return look;
        var (strength, isOverridden) = born.GetPassiveEffectDataFromSkillIdx(dungeon, place);
        return look with
        {
            Id = skill.Id,
            Icon = skill.IconName,
            Name = NameOf(skill),
            IsOverridden = isOverridden,
            Effect = EffectOf(rules, adventurer, skill, place, strength),
            Worth = WorthOf(scales, adventurer, skill, place, strength),
            Change = isOpen ? Localizer.GetString("INGAME_AdventurerSkillUI_REPLACE") : "",
        };
    }

    public static string NameOf(AdventurerSkillsData skill) => Localizer.GetString(skill.Name).ReplaceLineEndings(" ");

    /// <summary>What a skill of this strength does in this place for him, who has made it stronger.</summary>
    public static string EffectOf(
        Rules rules, UserAdventurerData adventurer, AdventurerSkillsData skill, uint place, double strength)
    {
        var step = MasterData.AdventurerProficiency.FindByRarityAndProficiency(
            adventurer.Adventurer!.Rarity, Math.Max(adventurer.ProficiencyNum, 1));
        return $"{Localizer.GetString(skill.Effect)} " + EffectText.Of(
            SkillEffect.ConvertTypeFormString(skill.Effect), rules.PassiveSkill(skill.Effect, strength, place, step));
    }

    public static Worth WorthOf(
        SkillScales? scales, UserAdventurerData adventurer, AdventurerSkillsData skill, uint place, double strength) =>
        scales?.OfSkill(adventurer, place, SkillEffect.ConvertTypeFormString(skill.Effect), strength) ?? default;

    /// <summary>The level of a party slot from which a skill in this place works there.</summary>
    public static int WakesAt(uint place) => MasterData.PartySlotSkillLevels.GetAll()
        .FirstOrDefault(row => row.AdventurerPassiveSkillIndex == place)?.ConditionLevel ?? 0;

    /// <summary>The sign of the lottery from which the place is filled.</summary>
    static string PotentialOf(uint adventurer, uint place) =>
        MasterData.AdventurerPassiveSkillLotTableByRaritiesData.SkillIndexToSkillLotTable(adventurer, place) switch
        {
            "A" or "C" => "Potential_A_C",
            "G" => "Potential_D",
            var letter => $"Potential_{letter}",
        };

    static string LockOf(uint place, LargeNumber? slotLevel) =>
        slotLevel is { } level && WakesAt(place) is var needed && level < needed
            ? Localizer.GetStringFormat("INGAME_AdventurerSkillUI_UNLOCKATLV", needed)
            : "";
}
