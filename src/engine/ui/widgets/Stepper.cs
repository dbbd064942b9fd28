namespace Engine;

/// <summary>A whole number between two bounds, with buttons for one step and for either end.</summary>
public sealed class Stepper : Row
{
    readonly Number number = new(TextStyle.Title, Numbers.Whole) { Self = Align.Center };
    readonly Button first, less, more, last;

    public Stepper(int value = 1, int least = 1, int most = 99)
    {
        (Gap, Justify) = (12, Justify.Center);
        first = Step("min", () => Least);
        less = Step("minus", () => Value - 1);
        more = Step("plus", () => Value + 1);
        last = Step("max", () => Most);
        Children =
        [
            first, less,
            new Overlay { Width = 250, Height = 112, Ground = Skin.Ringed(Skin.White, 28, 6), Children = [number] },
            more, last,
        ];
        (Least, Most, Value) = (least, most, value);
    }

    public Action<int>? OnChange { get; set; }
    public int Least { get; private set; }
    public int Most { get; private set; }

    public int Value
    {
        get;
        set
        {
            field = Math.Clamp(value, Least, Math.Max(Least, Most));
            number.Value = field;
            first.IsEnabled = less.IsEnabled = field > Least;
            more.IsEnabled = last.IsEnabled = field < Most;
        }
    }

    public void SetBounds(int least, int most) => (Least, Most, Value) = (least, most, Value);

    Button Step(string icon, Func<int> next) => new("", Skin.Azure, icon, ButtonSize.Small)
    {
        Width = 112, Height = 112, RepeatsWhileHeld = true, Name = icon,
        OnClick = () =>
        {
            Value = next();
            OnChange?.Invoke(Value);
        },
    };
}
