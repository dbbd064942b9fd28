namespace OSTREL.InGame;

/// <summary>How loud the game is, which language it speaks, how much it moves, and how much it asks.</summary>
public sealed class OptionGameSettingsUI : Column
{
    static readonly Locale[] Languages = [Locale.English, Locale.Japanese];

    readonly Emitter<Locale> onLanguageChanged = new();
    readonly Emitter<bool> onCalmChanged = new();
    readonly Emitter<bool> onQuestionsChanged = new();
    readonly Emitter<Unit> onFullScreen = new();
    readonly OptionSliderCell music = new("music", "INGAME_OptionGameSettingsUI_MUSIC");
    readonly OptionSliderCell effects = new("sound", "INGAME_OptionGameSettingsUI_EFFECTS");
    readonly Dropdown language = new([.. Languages.Select(locale => LocaleInfo.GetInfo(locale).DisplayName!)])
    {
        Width = 480, Name = "Language",
    };
    readonly SwitchLine calm = new(isOn: false, Words("eye", "INGAME_OptionGameSettingsUI_REDUCEEFFECTS"))
    {
        Name = "Reduce effects",
    };

    readonly SwitchLine fullScreen = new(isOn: false, Words("screen", "INGAME_OptionGameSettingsUI_FULLSCREEN"))
    {
        Name = "Full screen",
    };

    readonly SwitchLine questions = new(isOn: true, Words("box_wood", "INGAME_OptionGameSettingsUI_QUESTIONS"))
    {
        Name = "Harmless questions",
    };

    public OptionGameSettingsUI()
    {
        Gap = 40;
        language.OnChoose = choice =>
        {
            if (Languages[choice] != Localizer.GetLocale())
                onLanguageChanged.Emit(Languages[choice]);
        };
        calm.OnChange = onCalmChanged.Emit;
        questions.OnChange = onQuestionsChanged.Emit;
        fullScreen.OnChange = _ => onFullScreen.Emit(default);
        Children =
        [
            music, effects,
            new Overlay { Height = 4, Ground = Skin.Plain(Skin.Rule) },
            new Row { Gap = 24, Children = [.. Words("globe", "INGAME_OptionGameSettingsUI_LANGUAGE"), language] },
            fullScreen, calm, questions,
        ];
    }

    public Listenable<int> BGMVolumeEvent => music.OnSliderChangeValue;
    public Listenable<int> SEVolumeEvent => effects.OnSliderChangeValue;
    public Listenable<Locale> OnLanguageChangedEvent => onLanguageChanged;

    public Listenable<bool> OnCalmChangedEvent => onCalmChanged;
    public Listenable<bool> OnQuestionsChangedEvent => onQuestionsChanged;
    public Listenable<Unit> OnFullScreenEvent => onFullScreen;

    public void Show(int musicVolume, int effectVolume, Locale locale, bool isCalm, bool asks, bool isFull)
    {
        (calm.IsOn, questions.IsOn, fullScreen.IsOn) = (isCalm, asks, isFull);
        music.SetSliderValue(musicVolume);
        effects.SetSliderValue(effectVolume);
        language.Chosen = Math.Max(Array.IndexOf(Languages, locale), 0);
    }

    static Node[] Words(string icon, string label) =>
        [new Icon(icon, 84), new Label(Localizer.GetString(label), TextStyle.Strong) { Grow = 1, Lines = 2 }];
}
