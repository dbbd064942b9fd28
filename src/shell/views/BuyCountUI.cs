namespace OSTREL.Common;

/// <summary>How many levels one press buys. Remembering the choice is left to whoever listens.</summary>
public sealed class BuyCountUI : Overlay
{
    /// <summary>As many as the gold pays for.</summary>
    public const int Max = -1;

    /// <summary>The name by which a finger finds it.</summary>
    public const string ButtonName = "Buy count";

    static readonly int[] Counts = [1, 10, 100, 1000, Max];

    readonly BuyCount counts;
    readonly Emitter<int> onBuyCountChanged = new();

    /// <param name="key">The setting that holds the choice.</param>
    /// <param name="above">See <see cref="BuyCount.Above"/>.</param>
    public BuyCountUI(string key, float above = 12)
    {
        var stored = Preferences.GetInt(key, InGameContents.DEFAULT_BUY_COUNT);
        GetMagnification = Counts.Contains(stored) ? stored : InGameContents.DEFAULT_BUY_COUNT;
        var all = Localizer.GetString(
            key == InGameContents.BUYCOUNT_PARTYINFO_KEY ? "INGAME_BuyCountUI_MAX_SKILLS" : "COMMON_Common_MAX");
        counts = new(
            [
                .. Counts.Select(count =>
                    count == Max ? all : Localizer.GetStringFormat("INGAME_BuyCountUI_BUY", count)),
            ],
            Array.IndexOf(Counts, GetMagnification))
        {
            Name = ButtonName, Above = above, OnChoose = Choose,
        };
        Children = [counts];
    }

    public int GetMagnification { get; private set; }
    public Listenable<int> OnBuyCountChanged => onBuyCountChanged;

    void Choose(int choice)
    {
        if (GetMagnification == Counts[choice])
            return;
        GetMagnification = Counts[choice];
        onBuyCountChanged.Emit(GetMagnification);
    }
}
