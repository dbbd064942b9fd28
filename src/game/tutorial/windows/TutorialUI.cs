namespace OSTREL.InGame;

/// <summary>The tutorial's place over the dungeon: a line below the enemy, now and then gold, and a finger.</summary>
public sealed class TutorialUI
{
    const float NewsSeconds = 8;

    readonly Icon sign = new("menu_reward", 56);
    readonly Label words = new("", TextStyle.Small.Bold) { Colour = Skin.White, Least = 32, Shrink = 1 };
    readonly Label count = new("", TextStyle.Small.Black) { Colour = Skin.Brass };
    readonly Row line;
    readonly Column notes;
    readonly PointingFinger finger;
    Motion? moving;

    public TutorialUI(InGameLayout layout)
    {
        line = new()
        {
            Height = 72, Gap = 12, Padding = (18, 0, 32, 0), Ground = Skin.Glassy(36), IsLayer = true,
            IsVisible = false, IsInert = true, Name = "Task", Children = [sign, words, count],
        };
        notes = layout.Notes;
        notes.Insert(0, line);
        layout.Add(finger = new(layout));
    }

    public void Show(TutorialPopupRunner.TutorialWindowUIState task)
    {
        if (string.IsNullOrEmpty(task.Description))
        {
            End();
            return;
        }
        (count.Text, count.IsVisible) = ($"{task.CurrentCount}/{task.TargetCount}", task.TargetCount > 0);
        if (words.Text == task.Description && sign.Image == "menu_reward")
            return;
        moving?.Stop();
        (words.Text, sign.Image, line.IsVisible, line.Opacity) = (task.Description, "menu_reward", true, 1);
        moving = line.SlideFrom(-40, 0.2f);
        if (task.IsNews)
            moving = Fade(after: NewsSeconds);
    }

    /// <summary>It takes a third of a second.</summary>
    Motion Fade(float after) => line.Tween(after + 0.33f, Ease.Linear, part =>
        (line.Opacity, line.IsVisible) = (Math.Min(1, 3 * (1 - part) * (after + 0.33f)), part < 1));

    /// <summary>The player hears that he did right before the line goes.</summary>
    void End()
    {
        if (!line.IsVisible)
            return;
        sign.Image = "check";
        _ = sign.Pop();
        moving?.Stop();
        moving = Fade(after: 0.67f);
    }

    public void ShowReward(int gold)
    {
        SE.Play(SEType.UseGold);
        var reward = new Row
        {
            Height = 96, Gap = 12, Padding = (24, 0, 36, 0), Ground = Skin.Glassy(48), IsLayer = true, IsInert = true,
            Children = [new Icon("gold", 72), new Label($"+{gold}", TextStyle.Price) { Colour = Skin.Brass }],
        };
        notes.Add(reward);
        _ = reward.Pop();
        reward.Tween(4, Ease.Linear, part =>
        {
            reward.Opacity = Math.Min(1, 4 - 4 * part);
            if (part >= 1)
                notes.Remove(reward);
        });
    }

    /// <param name="target">The name of what it shows; empty for nothing.</param>
    /// <param name="isUrgent">The gold for it may soon be gone.</param>
    public void Point(string target, bool isUrgent) => (finger.IsUrgent, finger.Target) = (isUrgent, target);
}
