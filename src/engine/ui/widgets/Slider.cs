namespace Engine;

/// <summary>A value from 0 to 1 under the finger.</summary>
public sealed class Slider : Node
{
    public Slider(float value = 0) => (Height, Value) = (88, value);

    public Action<float>? OnChange { get; set; }
    public float Value { get; set => Show(ref field, Math.Clamp(value, 0, 1)); }

    protected internal override bool HasPicture => true;
    protected internal override bool TakesPress => true;
    protected internal override bool TakesDrag => true;

    protected internal override void OnDrag(SKPoint point, bool isStart)
    {
        Value = (point.X - 44) / (Size.Width - 88);
        OnChange?.Invoke(Value);
    }

    protected override void Paint(Painter painter)
    {
        var middle = 44 + (Size.Width - 88) * Value;
        var track = new SKRect(0, 24, Size.Width, 64);
        painter.Fill(track, 20, Skin.Ink);
        track.Inflate(-6, -6);
        painter.Fill(track, 14, Skin.Deep);
        painter.Fade(track with { Right = middle }, 14, Skin.Azure.High, Skin.Azure.Mid, 0.6f);
        Switch.Knob(painter, SKRect.Create(middle - 44, 0, 88, 88));
    }
}
