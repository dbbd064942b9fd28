namespace Engine;

/// <summary>What a switch is for, and the switch at its end. Whoever presses the words means the switch.</summary>
public sealed class SwitchLine : Row
{
    readonly Switch choice;

    public SwitchLine(bool isOn, params IReadOnlyList<Node> words)
    {
        choice = new(isOn) { IsInert = true };
        (Gap, OnClick) = (24, choice.OnClick);
        Children = [.. words, choice];
    }

    public Action<bool>? OnChange { get => choice.OnChange; set => choice.OnChange = value; }
    public bool IsOn { get => choice.IsOn; set => choice.IsOn = value; }
}
