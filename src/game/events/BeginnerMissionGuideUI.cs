namespace OSTREL.InGame;

/// <summary>A line that names the next thing to do for somebody new. A press tells how.</summary>
public sealed class BeginnerMissionGuideUI : Row
{
    /// <param name="Text">Empty when there is nothing left to learn.</param>
    public readonly record struct Look(string Text, bool HasHint);

    readonly Label words = new("", TextStyle.Small.Bold) { Colour = Skin.White, Least = 32, Shrink = 1 };
    readonly Icon hint = new("help", 48);
    readonly Emitter<Unit> onHintClick = new();

    public BeginnerMissionGuideUI()
    {
        (Height, Gap, Padding, Ground, IsLayer) = (72, 12, (18, 0, 24, 0), Skin.Glassy(36), true);
        (IsVisible, OnClick) = (false, onHintClick.Emit);
        Children = [new Icon("Event_BeginnerMission_Icon", 56), words, hint];
    }

    public Listenable<Unit> OnHintClick => onHintClick;

    public void Show(Look look)
    {
        var isNext = words.Text != look.Text && words.Text.Length > 0 && look.Text.Length > 0;
        (IsVisible, IsInert) = (look.Text.Length > 0, !look.HasHint);
        (words.Text, hint.IsVisible) = (look.Text, look.HasHint);
        if (isNext)
            _ = Hop(12);
    }
}
