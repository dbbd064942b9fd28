/*
 * Builds the names from a prefix, the user and the purpose, so that players do not share settings.
 */
using static OSTREL.InGame.AdventurerListGroupUI;

namespace OSTREL.Common;

/// <summary>Under which names the settings remember sort and filter, for each purpose of the list.</summary>
public static class AdventurerListKeys
{
    extension(InGameContents)
    {
        public static string GetAdvListSortKey(uint userId, OpenType openType) =>
            KeyOf(InGameContents.ADVENTURER_FILTER_SORT, userId, openType);

        public static string GetAdvListFilterKey(uint userId, OpenType openType) =>
            KeyOf(InGameContents.ADVENTURER_LIST_FILTER, userId, openType);
    }

    /// <summary>
    /// Normal and Swap share one name, such as prefix_7 for user 7, while a sale has prefix_7_Sell.
    /// Introduce falls to the last case and gets an empty name.
    /// </summary>
    static string KeyOf(string name, uint userId, OpenType openType) => openType switch
    {
        OpenType.Normal or OpenType.Swap => $"{name}_{userId}",
        OpenType.Sell or OpenType.Farewell => $"{name}_{userId}_{openType}",
        _ => "",
    };
}
