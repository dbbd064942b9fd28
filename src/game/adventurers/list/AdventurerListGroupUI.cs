namespace OSTREL.InGame;

public sealed class AdventurerListGroupUI
{
    /// <summary>What the list of adventurers was opened for.</summary>
    public enum OpenType { Normal, Swap, Sell, Farewell }
}
