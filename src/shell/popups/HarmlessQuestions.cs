namespace OSTREL.Common;

/// <summary>Questions where nothing is lost. They are asked only of players who have turned them on.</summary>
public static class HarmlessQuestions
{
    const string Key = "HarmlessQuestions";

    public static bool AreAsked
    {
        get => Preferences.GetInt(Key) == 1;
        set => Preferences.SetInt(Key, value ? 1 : 0);
    }

    /// <summary>Stands under such a question, and counts only when the answer is yes.</summary>
    public static SwitchLine NewLine() => new(
        isOn: true, new Label(Localizer.GetString("COMMON_Common_DONTASK"), TextStyle.Body) { Colour = Skin.Text2 })
    {
        Name = "Don't ask again", Self = Align.Center,
    };

    /// <summary>The player has said yes.</summary>
    public static void Heed(SwitchLine line)
    {
        if (line is { IsVisible: true, IsOn: true })
            AreAsked = false;
    }
}
