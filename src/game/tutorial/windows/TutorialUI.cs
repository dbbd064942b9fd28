namespace OSTREL.InGame;

/// <summary>What the tutorial shows over the dungeon: a line in the strip, now and then gold, and a finger.</summary>
public sealed class TutorialUI
{
    public const string Sign = "menu_reward";

    const float SecondsOfPraise = 1;

    readonly SpeechStrip speech;
    readonly SpeechLine task = new(Sign) { Name = "Task", IsVisible = false };
    readonly PointingFinger finger;
    readonly Emitter<TutorialPopupRunner.FingerState> onSaid = new();
    Motion? leaving;
    uint doneBefore;

    public TutorialUI(InGameLayout layout)
    {
        speech = layout.Speech;
        speech.Rest(task);
        layout.Add(finger = new(layout));
    }

    public void Show(TutorialPopupRunner.TutorialWindowUIState line)
    {
        if (string.IsNullOrEmpty(line.Description))
            End();
        else
            Ask(line);
    }

    void Ask(TutorialPopupRunner.TutorialWindowUIState line)
    {
        var isNew = !task.IsVisible || task.Words != line.Description;
        task.Show(line.Description, amount: line.TargetCount > 0 ? $"{line.CurrentCount}/{line.TargetCount}" : "");
        if (!isNew)
            return;
        leaving?.Stop();
        doneBefore = LastDone;
        (task.Icon, task.IsVisible) = (Sign, true);
        _ = task.SlideFrom(-24, 0.2f);
    }

    /// <summary>
    /// The player sees that he did right before the line goes. It also goes when a window opens, or when he has other
    /// plans.
    /// </summary>
    void End()
    {
        if (!task.IsVisible)
            return;
        leaving?.Stop(); // or it would take the next line with it
        if (LastDone == doneBefore)
        {
            task.IsVisible = false;
            return;
        }
        task.Icon = "check";
        leaving = task.Tween(SecondsOfPraise, Ease.Linear, part => task.IsVisible = part < 1);
    }

    /// <summary>The words begin that belong to this finger.</summary>
    public Listenable<TutorialPopupRunner.FingerState> OnSaid => onSaid;

    /// <summary>The last lesson that the player has behind him.</summary>
    public uint LastDone { get; set; }

    /// <summary>
    /// Whoever sees his gold jump wonders why, so it is said at once, also over a window: behind it the words would
    /// wait, and he may go to the hall from there.
    /// </summary>
    public void ShowReward(int gold, string purpose)
    {
        SE.Play(SEType.UseGold);
        if (speech.Screen is { } screen && AttentionRunner.IsCovered(screen))
            _ = screen.ShowToast($"+{gold} {purpose}", "gold");
        else
            speech.Say(new("gold", purpose, $"+{gold}") { Turn = Saying.Rank.Answer, IsImportant = true });
    }

    /// <summary>Says something about what the finger then shows: not before the words have their turn.</summary>
    public void Say(Saying words, TutorialPopupRunner.FingerState finger) =>
        speech.Say(words with { OnBegun = () => onSaid.Emit(finger) });

    /// <param name="target">The name of what it shows; empty for nothing.</param>
    /// <param name="patience">In seconds, until the finger comes.</param>
    public void Point(string target, double patience) => finger.Show(target, patience);
}
