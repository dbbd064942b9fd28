namespace OSTREL.DEBUG;

/// <summary>The tables that raise what the game calculates.</summary>
public enum EffectSource { SkillBoard, Adventurers, Relics }
