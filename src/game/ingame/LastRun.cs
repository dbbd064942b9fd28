namespace OSTREL.InGame;

/// <summary>What a run leaves behind.</summary>
static class LastRun
{
    /// <summary>
    /// The next run may be another player's or in another dungeon, where other relics and skills count.
    /// </summary>
    public static void Forget()
    {
        LogicParameters.ClearParameter();
        PlayerData.AllClearData();
        LegacyItemEffects.AllClearSkill();
        AdventurerSkillEffects.AllClearSkill();
        SkillBoardEffect.AllClearSkill();
        AdventurerProficiencyBoosts.AllClearBoost();
        AdventurerDungeonEffects.AllClear();
    }
}
