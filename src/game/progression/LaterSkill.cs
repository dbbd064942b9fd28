namespace OSTREL.InGame;

/// <summary>
/// Much helps only a skill of the player's own. Before he has learned it he does not know who strikes there, and when.
/// </summary>
static class LaterSkill
{
    /// <returns>Empty for whatever helps at once.</returns>
    public static string Explain(SkillEffectType effect, ReadOnlyWorld world)
    {
        if (SkillOf(effect) is not { } skill || world.Entities.Any<PlayerActiveSkillState>(
            known => known.SkillId == skill.Id && known.Level > 0))
            return "";
        return Localizer.GetStringFormat(
            "SKILL_LATER", Localizer.GetString(skill.Name), skill.SkillUnlockPlayerLevel,
            Localizer.GetString(skill.Text));
    }

    /// <summary>The effects of a skill begin with its name.</summary>
    static ActiveSkillData? SkillOf(SkillEffectType effect) => MasterData.ActiveSkill.GetAll().FirstOrDefault(
        skill => $"{effect}".Replace("_", "").StartsWith(
            $"{skill.GetActiveSkillType}", StringComparison.OrdinalIgnoreCase));
}
