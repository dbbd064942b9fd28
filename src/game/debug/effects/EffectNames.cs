namespace OSTREL.DEBUG;

/// <summary>Finds effects however their names are written.</summary>
static class EffectNames
{
    /// <summary>"maxMPCap" is max_mp_cap.</summary>
    public static SkillEffectType TypeOf(string name) => Enum.GetValues<SkillEffectType>().Single(type =>
        $"{type}".Replace("_", "").Equals(name.Replace("_", ""), StringComparison.OrdinalIgnoreCase));
}
