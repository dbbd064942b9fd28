namespace OSTREL.Common;

/// <summary>An explanation without buttons.</summary>
public sealed class PopupTooltipUI : Column
{
    readonly Label body = new("", TextStyle.Body) { Lines = 24 };

    public PopupTooltipUI() => Children = [body];

    public void SetBodyText(string text) => body.Text = text;
}
