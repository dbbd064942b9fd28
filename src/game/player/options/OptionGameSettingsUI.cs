using Engine;
using Loomwork;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>How loud the game is, and which language it speaks.</summary>
public sealed class OptionGameSettingsUI : Column
{
    public const int MostVolume = 10;

    static readonly Locale[] Languages = [Locale.English, Locale.Japanese];

    readonly Emitter<Locale> onLanguageChanged = new();
    readonly VolumeUI music = new("music", "INGAME_OptionGameSettingsUI_MUSIC");
    readonly VolumeUI effects = new("sound", "INGAME_OptionGameSettingsUI_EFFECTS");
    readonly Dropdown language = new([.. Languages.Select(locale => LocaleInfo.GetInfo(locale).DisplayName!)])
    {
        Width = 480, Name = "Language",
    };

    public OptionGameSettingsUI()
    {
        Gap = 40;
        language.OnChoose = choice =>
        {
            if (Languages[choice] != Localizer.GetLocale())
                onLanguageChanged.Emit(Languages[choice]);
        };
        Children =
        [
            music, effects,
            new Overlay { Height = 4, Ground = Skin.Plain(Skin.Rule) },
            new Row
            {
                Gap = 24,
                Children =
                [
                    new Icon("globe", 84),
                    new Label(Localizer.GetString("INGAME_OptionGameSettingsUI_LANGUAGE"), TextStyle.Strong)
                    {
                        Grow = 1,
                    },
                    language,
                ],
            },
        ];
    }

    public Listenable<int> BGMVolumeEvent => music.OnChange;
    public Listenable<int> SEVolumeEvent => effects.OnChange;
    public Listenable<Locale> OnLanguageChangedEvent => onLanguageChanged;

    public void Show(int musicVolume, int effectVolume, Locale locale)
    {
        (music.Level, effects.Level) = (musicVolume, effectVolume);
        language.Chosen = Math.Max(Array.IndexOf(Languages, locale), 0);
    }

    sealed class VolumeUI : Row
    {
        readonly Emitter<int> onChange = new();
        readonly Slider slider = new();
        readonly Label number = new("", TextStyle.Strong);
        int level = -1;

        public VolumeUI(string icon, string label)
        {
            Gap = 24;
            slider.OnChange = value => Choose((int)MathF.Round(value * MostVolume));
            Children =
            [
                new Icon(icon, 84),
                new Column
                {
                    Grow = 1,
                    Children =
                    [
                        new Row
                        {
                            Children = [new Label(Localizer.GetString(label), TextStyle.Strong) { Grow = 1 }, number],
                        },
                        slider,
                    ],
                },
            ];
        }

        public Listenable<int> OnChange => onChange;

        public int Level
        {
            set => (level, slider.Value, number.Text) =
                (value, (float)value / MostVolume, $"{value * 100 / MostVolume}");
        }

        void Choose(int chosen)
        {
            var isNew = chosen != level;
            Level = chosen;
            if (isNew)
                onChange.Emit(chosen);
        }
    }
}
