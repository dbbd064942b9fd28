namespace OSTREL.InGame;

/// <summary>What a press on a gold button buys.</summary>
/// <param name="Gain">The damage that it adds, if it adds any.</param>
/// <param name="NeedLevel">The guild master's level from which a skill can be learned, while he is below it.</param>
/// <param name="Reason">Why there is nothing to buy although the gold would last.</param>
/// <param name="IsNew">The first level: the player learns something.</param>
/// <param name="IsAdvised">The number of levels is the one that the adviser has promised.</param>
public readonly record struct LevelOffer(
    Offer Offer, uint Levels, LargeNumber Cost, LargeNumber Gain = default, int NeedLevel = 0, bool IsNew = false,
    string Reason = "", bool IsAdvised = false)
{
    public void ShowOn(BuyButton button)
    {
        button.Reason = NeedLevel > 0
            ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_ACTIVESKILLUNLOCKAT", NeedLevel)
            : Reason;
        var text = Offer == Offer.Maximum ? Localizer.GetString("COMMON_Common_MAX")
            : NeedLevel > 0 ? button.Reason
            : IsNew ? Localizer.GetString("INGAME_PlayerInfoUI_LEARN")
            : WordsFor(Levels, IsAdvised);
        button.Show(Offer, text, Cost.Shown, Gain.Shown);
    }

    /// <summary>What the adviser has promised may be another number than the one in the head of the tab.</summary>
    public static string WordsFor(double levels, bool isAdvised) =>
        Localizer.GetStringFormat(isAdvised ? "INGAME_Common_ADVISED" : "INGAME_Common_LVUP", levels);
}
