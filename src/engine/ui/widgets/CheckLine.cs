namespace Engine;

/// <summary>A check box with the words that belong to it. Whoever presses the words means the box.</summary>
public sealed class CheckLine : Row
{
    readonly CheckBox box;

    public CheckLine(string text, TextStyle style, bool isTicked = false)
    {
        box = new(isTicked) { IsInert = true };
        (Gap, OnClick) = (24, box.OnClick);
        Children = [box, new Label(text, style) { Shrink = 1, Lines = 2 }];
    }

    public Action<bool>? OnChange { get => box.OnChange; set => box.OnChange = value; }
    public bool IsTicked { get => box.IsTicked; set => box.IsTicked = value; }
}
