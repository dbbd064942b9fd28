/*
 * Adds the rows that switch whole groups of effects. Apart from the shortcut, the properties store
 * nothing: they pass through to EffectSwitches.Now, which the rows of EffectRows for single
 * effects also read and write.
 */
namespace OSTREL.DEBUG;

public sealed partial class DebugConsoleOptions
{
    const string AllEffectCategory = "601_z.AllEffect";

    [Row(AllEffectCategory, 0)]
    public void EffectsDebugWindow() => DebugConsole.Open<EffectsDebugUI>();

    /// <summary>
    /// Off at the start. DebugConsole looks at it on each typed "e", so a change counts at once.
    /// </summary>
    [Row(AllEffectCategory, 0, "EffectDebugWindow(E-key)")]
    public bool EffectDebugWindowShortcut { get; set; }

    [Row(AllEffectCategory, 0)]
    public bool AllActiveSkillEffect
    {
        get => EffectSwitches.Now.AllActiveSkillEffect;
        set => EffectSwitches.Now.AllActiveSkillEffect = value;
    }

    [Row(AllEffectCategory, 1)]
    public bool AllPassiveSkillEffect
    {
        get => EffectSwitches.Now[EffectSource.SkillBoard];
        set => EffectSwitches.Now[EffectSource.SkillBoard] = value;
    }

    [Row(AllEffectCategory, 2)]
    public bool AllAdventurerEffect
    {
        get => EffectSwitches.Now[EffectSource.Adventurers];
        set => EffectSwitches.Now[EffectSource.Adventurers] = value;
    }

    [Row(AllEffectCategory, 3)]
    public bool AllLegacyItemsEffect
    {
        get => EffectSwitches.Now[EffectSource.Relics];
        set => EffectSwitches.Now[EffectSource.Relics] = value;
    }
}
