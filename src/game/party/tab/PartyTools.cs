namespace OSTREL.InGame;

/// <summary>What the player can do for all of his parties at once.</summary>
[Flags]
public enum PartyTools
{
    None = 0, Members = 1, Auto = 2, Presets = 16, Overview = 64,
    All = Members | Auto | Presets | Overview,
}
