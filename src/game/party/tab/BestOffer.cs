namespace OSTREL.InGame;

/// <summary>The mark on the one button of the party that gives most strength for the gold.</summary>
static class BestOffer
{
    const string Key = "BEST_OFFERS";

    /// <summary>Whoever has followed it so often knows what the star means.</summary>
    const int Lessons = 10;

    /// <summary>Beside the star.</summary>
    public static string Words =>
        Preferences.GetInt(Key) < Lessons ? Localizer.GetString("INGAME_PartyListSlot_BEST") : "";

    public static void Take()
    {
        var taken = Preferences.GetInt(Key);
        if (taken < Lessons)
            Preferences.SetInt(Key, taken + 1);
    }
}
