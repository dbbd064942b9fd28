namespace OSTREL.Common;

public static class RecoveryContents
{
    /// <summary>How a recovery is paid: with UT, with one item, or with items for all.</summary>
    public enum RecoveryType { Ut, Item, ItemAll }
}
