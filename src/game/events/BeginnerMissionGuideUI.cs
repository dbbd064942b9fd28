namespace OSTREL.InGame;

/// <summary>
/// Names the next of the first steps for somebody new. Only the mark beside it can be pressed, for help.
/// </summary>
public sealed class BeginnerMissionGuideUI : Row
{
    /// <param name="Text">Empty when there is nothing left to learn.</param>
    /// <param name="Thanks">What the player gets for it, if anything.</param>
    public readonly record struct Look(string Text, bool HasHint, string Thanks = "", string Amount = "");

    readonly SpeechLine line = new("Event_BeginnerMission_Icon");
    readonly Icon thanks = new("", 52);
    readonly RoundButton hint = new("help", Skin.Azure, SpeechStrip.LineHeight) { Name = "How" };
    Look shown;

    public BeginnerMissionGuideUI()
    {
        (Gap, IsVisible, Children) = (8, false, [line, hint]);
        line.Insert(line.Children.Count - 1, thanks);
    }

    public Listenable<Unit> OnHintClick => hint.ToListenable();

    /// <summary>The strip hides what has been read; only something else brings the line back.</summary>
    public void Show(Look look)
    {
        if (look == shown)
            return;
        shown = look;
        (IsVisible, hint.IsVisible) = (look.Text.Length > 0, look.HasHint);
        line.Show(look.Text, Localizer.GetString("EVENT_002_NAME"), look.Amount);
        (thanks.Image, thanks.IsVisible) = (look.Thanks, look.Thanks.Length > 0);
    }
}
