namespace Engine;

/// <summary>What a form is for, beside a picture of it.</summary>
public sealed class Lead : Row
{
    readonly Label label;

    public Lead(string icon, string text = "")
    {
        label = new(text, TextStyle.Body) { Grow = 1, Shrink = 1, Lines = 6 };
        (Gap, Padding) = (32, (12, 0));
        Children = [new Icon(icon, 150), label];
    }

    public string Text { set => label.Text = value; }
}
