namespace OSTREL.InGame;

/// <summary>The higher a slot's level, the more of an adventurer's skills work there.</summary>
static class SlotSkills
{
    /// <summary>How many skills the level opens, whoever stands there.</summary>
    public static int CountAt(LargeNumber level)
    {
        var (steps, count) = (MasterData.PartySlotSkillLevels.GetAll(), 0);
        while (count < steps.Count && level >= steps[count].ConditionLevel)
            count++;
        return count;
    }

    /// <summary>The skills that this adventurer has at some of the steps.</summary>
    public static IEnumerable<AdventurerSkillsData> Of(AdventurerData adventurer, Range steps) =>
        StepsOf(adventurer, steps).Select(step => step.Skill);

    /// <summary>The icons of the skills that work, then of those still to come.</summary>
    public static (string Icon, bool IsAwake)[] IconsOf(AdventurerData adventurer, int open) =>
    [
        .. Of(adventurer, ..open).Select(skill => (skill.IconName, true)),
        .. Of(adventurer, open..).Select(skill => (skill.IconName, false)),
    ];

    /// <summary>What the working skills do, and then the next one, in a line for each.</summary>
    public static string WordsOf(AdventurerData adventurer, int open) => string.Join('\n',
    [
        .. Of(adventurer, ..open).Select(skill => Localizer.GetString(skill.Effect)),
        .. StepsOf(adventurer, open..).Take(1).Select(next => Localizer.GetStringFormat(
            "INGAME_PartyListSlot_NEXTSKILL", next.Level, Localizer.GetString(next.Skill.Effect))),
    ]);

    /// <summary>What each of somebody's skills does, and the level of a place from which it does so there.</summary>
    /// <param name="level">The level of the place that he would have. What works there is told without a level.</param>
    public static IEnumerable<(string Icon, string Words)> TellOf(
        Rules rules, UserAdventurerData person, uint dungeon, LargeNumber level) =>
        from skill in EffectsOf(rules, person, dungeon)
        select (skill.Icon, level >= skill.Level
            ? skill.Words
            : Localizer.GetStringFormat("PARTY_SKILL_LATER", skill.Words, skill.Level));

    /// <summary>What each of somebody's skills does, and from which level of a place.</summary>
    /// <returns>The words are the effect with how much it does.</returns>
    public static IEnumerable<(uint Place, int Level, string Icon, string Effect, string Words)> EffectsOf(
        Rules rules, UserAdventurerData person, uint dungeon, Range? steps = null) =>
        from step in MasterData.PartySlotSkillLevels.GetAll().Take(steps ?? ..)
        let place = step.AdventurerPassiveSkillIndex
        let own = person.Adventurer!.GetMaybePassiveSkill(place).WithDefault(new())
        where own.SkillId != 0
        let skill = MasterData.AdventurerSkills.GetData(own.SkillId)
        let strength = person.Adventurer!.GetPassiveEffectDataFromSkillIdx(dungeon, place).Item1
        select (
            place, step.ConditionLevel, skill.IconName, Localizer.GetString(skill.Effect),
            PassiveSkillLooks.EffectOf(rules, person, skill, place, strength));

    static IEnumerable<(int Level, AdventurerSkillsData Skill)> StepsOf(AdventurerData adventurer, Range steps) =>
        from step in MasterData.PartySlotSkillLevels.GetAll().Take(steps)
        let skill = adventurer.GetMaybePassiveSkill(step.AdventurerPassiveSkillIndex).WithDefault(new())
        where skill.SkillId != 0
        select (step.ConditionLevel, MasterData.AdventurerSkills.GetData(skill.SkillId));
}
