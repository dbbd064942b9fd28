using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>How loud the game is, which language it speaks, and how much it moves.</summary>
public sealed class OptionGameSettingsUI : Column
{
    static readonly Locale[] Languages = [Locale.English, Locale.Japanese];

    readonly Emitter<Locale> onLanguageChanged = new();
    readonly Emitter<bool> onCalmChanged = new();
    readonly VolumeUI music = new("music", "INGAME_OptionGameSettingsUI_MUSIC");
    readonly VolumeUI effects = new("sound", "INGAME_OptionGameSettingsUI_EFFECTS");
    readonly Dropdown language = new([.. Languages.Select(locale => LocaleInfo.GetInfo(locale).DisplayName!)])
    {
        Width = 480, Name = "Language",
    };
    readonly Switch calm = new() { Name = "Reduce effects" };

    public OptionGameSettingsUI()
    {
        Gap = 40;
        language.OnChoose = choice =>
        {
            if (Languages[choice] != Localizer.GetLocale())
                onLanguageChanged.Emit(Languages[choice]);
        };
        calm.OnChange = onCalmChanged.Emit;
        Children =
        [
            music, effects,
            new Overlay { Height = 4, Ground = Skin.Plain(Skin.Rule) },
            Line("globe", "INGAME_OptionGameSettingsUI_LANGUAGE", language),
            Line("eye", "INGAME_OptionGameSettingsUI_REDUCEEFFECTS", calm),
        ];
    }

    public Listenable<int> BGMVolumeEvent => music.OnChange;
    public Listenable<int> SEVolumeEvent => effects.OnChange;
    public Listenable<Locale> OnLanguageChangedEvent => onLanguageChanged;

    public Listenable<bool> OnCalmChangedEvent => onCalmChanged;

    public void Show(int musicVolume, int effectVolume, Locale locale, bool isCalm)
    {
        calm.IsOn = isCalm;
        (music.Level, effects.Level) = (musicVolume, effectVolume);
        language.Chosen = Math.Max(Array.IndexOf(Languages, locale), 0);
    }

    static Row Line(string icon, string label, Node choice) => new()
    {
        Gap = 24,
        Children =
        [
            new Icon(icon, 84), new Label(Localizer.GetString(label), TextStyle.Strong) { Grow = 1 }, choice,
        ],
    };

    sealed class VolumeUI : Row
    {
        readonly Emitter<int> onChange = new();
        readonly Slider slider = new();
        readonly Label number = new("", TextStyle.Strong);
        int level = -1;

        public VolumeUI(string icon, string label)
        {
            Gap = 24;
            slider.OnChange = value => Choose((int)MathF.Round(value * SavedOptions.LoudestVolume));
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
                (value, (float)value / SavedOptions.LoudestVolume, $"{value * 100 / SavedOptions.LoudestVolume}");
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
