namespace OSTREL.InGame;

/// <summary>What the player can do for all of his parties at once.</summary>
[Flags]
public enum PartyTools
{
    None = 0, Members = 1, Auto = 2, Cure = 4, Refill = 8, Presets = 16, Save = 32, Overview = 64,
    All = Members | Auto | Cure | Refill | Presets | Save | Overview,
}
