namespace OSTREL.InGame;

/// <summary>What a press on a gold button buys.</summary>
/// <param name="Gain">The damage that it adds, if it adds any.</param>
/// <param name="NeedLevel">The guild master's level from which a skill can be learned, while he is below it.</param>
/// <param name="Reason">Why there is nothing to buy although the gold would last.</param>
/// <param name="IsNew">The first level: the player learns something.</param>
/// <param name="IsBest">Gold does most here.</param>
public readonly record struct LevelOffer(
    Offer Offer, uint Levels, LargeNumber Cost, LargeNumber Gain = default, int NeedLevel = 0, bool IsNew = false,
    string Reason = "", bool IsBest = false)
{
    public void ShowOn(BuyButton button)
    {
        button.Reason = NeedLevel > 0
            ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_ACTIVESKILLUNLOCKAT", NeedLevel)
            : Reason;
        var text = Offer == Offer.Maximum ? Localizer.GetString("COMMON_Common_MAX")
            : NeedLevel > 0 ? button.Reason
            : IsNew ? Localizer.GetString("INGAME_PlayerInfoUI_LEARN")
            : Localizer.GetStringFormat("INGAME_Common_LVUP", Levels);
        button.Show(Offer, text, Cost.Shown, Gain.Shown);
        button.Praise = IsBest ? BestOffer.Words : null;
    }
}
