namespace OSTREL.InGame;

public sealed class AdventurerDetailUI
{
    /// <summary>From where the sheet was opened: from a list, from a party slot, or to be sold.</summary>
    public enum OpenType { Normal, Edit, Sell }
}
