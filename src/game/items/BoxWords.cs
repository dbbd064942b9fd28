using static OSTREL.Database.Master.ItemBoxData;

namespace OSTREL.InGame;

/// <summary>
/// Only chests are opened and hold things: people are invited or called home, and one looks under a flowerpot.
/// </summary>
static class BoxWords
{
    public static string TitleOf(ItemBoxData kind) => kind.GetDisplayType switch
    {
        DisplayItemBoxType.candidate_list => "MINT_CONTENTS_CANDIDATE_LIST_TITLE",
        DisplayItemBoxType.adventurers_ashe => "MINT_CONTENTS_ASHE_LIST_TITLE",
        DisplayItemBoxType.adventurer_monument => "MINTCONTENTS_FarewellProvidedUI_TITLE",
        _ => "BOX_TITLE",
    };

    public static string Prizes(ItemBoxData kind) => Localizer.GetString("BOX_PRIZES" + EndOf(kind));

    public static string Open(ItemBoxData kind, int count) =>
        Localizer.GetStringFormat((count > 1 ? "BOX_OPEN_MANY" : "BOX_OPEN") + EndOf(kind), count);

    /// <summary>The words with the name of the box, for whoever sees several kinds side by side.</summary>
    public static string OpenThis(ItemBoxData kind, int count) => Localizer.GetStringFormat(
        count > 1 ? "BOX_OPEN_THESE" : "BOX_OPEN_THIS", Localizer.GetString(kind.Name), count);

    static string EndOf(ItemBoxData kind) => kind.GetDisplayType switch
    {
        DisplayItemBoxType.candidate_list => "_LIST",
        DisplayItemBoxType.adventurers_ashe => "_URN",
        DisplayItemBoxType.adventurer_monument => "_POT",
        _ => "",
    };
}
