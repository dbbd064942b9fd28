/*
 * Holds one volume as a whole number from 0 to SavedOptions.LoudestVolume and shows it as a slider
 * and a percentage. Dragging and the step buttons both go through Choose, which redraws the cell
 * and emits only a level that is new. SetSliderValue is the quiet way in: it shows a stored level
 * without telling any listener.
 */
namespace OSTREL.InGame;

/// <summary>A volume: to be dragged, or changed step by step.</summary>
public sealed class OptionSliderCell : Row
{
    readonly Emitter<int> onChange = new();
    readonly Slider slider = new() { Grow = 1 };
    readonly Label number = new("", TextStyle.Strong);
    /// <summary>
    /// Outside the range until a level is set, so that even a first choice of 0 counts as new.
    /// </summary>
    int level = -1;

    public OptionSliderCell(string icon, string label)
    {
        Gap = 24;
        slider.OnChange = value => Choose((int)MathF.Round(value * SavedOptions.LoudestVolume));
        Children =
        [
            new Icon(icon, 84),
            new Column
            {
                Grow = 1, Gap = 8,
                Children =
                [
                    new Row
                    {
                        Children = [new Label(Localizer.GetString(label), TextStyle.Strong) { Grow = 1 }, number],
                    },
                    new Row { Gap = 20, Children = [Step("minus", -1), slider, Step("plus", 1)] },
                ],
            },
        ];
    }

    public Listenable<int> OnSliderChangeValue => onChange;

    /// <summary>
    /// Whole-number division rounds the percentage down: with a loudest volume of 15, level 7 would
    /// show 700 / 15 = 46.
    /// </summary>
    public void SetSliderValue(int value) => (level, slider.Value, number.Text) =
        (value, (float)value / SavedOptions.LoudestVolume, $"{value * 100 / SavedOptions.LoudestVolume}");

    Button Step(string icon, int step) => new("", Skin.Azure, icon, ButtonSize.Small)
    {
        Width = 100, RepeatsWhileHeld = true, Name = icon,
        OnClick = () => Choose(Math.Clamp(level + step, 0, SavedOptions.LoudestVolume)),
    };

    void Choose(int chosen)
    {
        // Compared before SetSliderValue overwrites the level. The redraw happens even for an old
        // level, so that a slider dragged between two levels snaps back to the whole one.
        var isNew = chosen != level;
        SetSliderValue(chosen);
        if (isNew)
            onChange.Emit(chosen);
    }
}
