namespace OSTREL.InGame;

/// <summary>
/// A line that names the next thing to do for somebody new. Once it has been read, only its sign stays over the fight. A
/// press brings the words back and tells how.
/// </summary>
public sealed class BeginnerMissionGuideUI : Row
{
    /// <param name="Text">Empty when there is nothing left to learn.</param>
    public readonly record struct Look(string Text, bool HasHint);

    const float SecondsToRead = 15;

    readonly Label words = new("", TextStyle.Small.Bold) { Colour = Skin.White, Least = 32, Shrink = 1 };
    readonly Icon hint = new("help", 48);
    readonly Emitter<Unit> onHintClick = new();
    Motion? reading;

    public BeginnerMissionGuideUI()
    {
        (Height, Gap, Padding, Ground, IsLayer) = (72, 12, (18, 0, 24, 0), Skin.Glassy(36), true);
        (IsVisible, OnClick) = (false, Ask);
        Children = [new Icon("Event_BeginnerMission_Icon", 56), words, hint];
    }

    public Listenable<Unit> OnHintClick => onHintClick;

    public void Show(Look look)
    {
        var isNext = words.Text != look.Text && words.Text.Length > 0 && look.Text.Length > 0;
        IsVisible = look.Text.Length > 0;
        if (words.Text != look.Text)
            ShowWords();
        (words.Text, hint.IsVisible) = (look.Text, look.HasHint);
        if (isNext)
            _ = Hop(12);
    }

    void Ask()
    {
        ShowWords();
        if (hint.IsVisible)
            onHintClick.Emit();
    }

    void ShowWords()
    {
        reading?.Stop();
        words.IsVisible = true;
        if (Screen is { HasMotion: true })
            reading = Tween(SecondsToRead, Ease.Linear, part => words.IsVisible = part < 1);
    }
}
