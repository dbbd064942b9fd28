namespace OSTREL.InGame;

/// <summary>The letter that came with a present, and the present.</summary>
public sealed class InboxListSlotDetailUI : Column
{
    readonly Label title = new("", TextStyle.Title) { Lines = 2, Least = 44, TextAlign = Align.Center };
    readonly Label text = new("", TextStyle.Body) { Lines = 12, TextAlign = Align.Center };
    readonly Label dates = new("", TextStyle.Small) { Colour = Skin.Text2, TextAlign = Align.Center };
    readonly Row rewards = new() { Wraps = true, Gap = 24, LineGap = 24, Justify = Justify.Center, Padding = (24, 32) };
    readonly Button collect = new("", size: ButtonSize.Large) { Name = "Take it" };
    readonly Emitter<int> onReward = new();
    bool isWaiting;

    public InboxListSlotDetailUI()
    {
        (Gap, rewards.Ground) = (32, Skin.Well);
        Children = [title, text, rewards, dates, collect];
    }

    public Listenable<Unit> OnCollectClick => collect.ToListenable();

    /// <summary>The place of the reward that was pressed.</summary>
    public Listenable<int> OnRewardClick => onReward;

    public void Show(InboxListSlotUI.Look look)
    {
        if (isWaiting && look.IsReceived)
            rewards.Sparkle();
        isWaiting = !look.IsReceived;
        (title.Text, text.Text) = (look.Title, look.Text);
        dates.Text = look.IsReceived ? look.Date : look.Days;
        rewards.Opacity = look.IsReceived ? 0.6f : 1;
        rewards.Children =
        [
            .. look.Rewards.Select((reward, place) => InboxListSlotUI.PictureOf(reward, 200).With(picture =>
                (picture.SinksIn, picture.OnClick) = (true, () => onReward.Emit(place)))),
        ];
        collect.Text = Localizer.GetString(
            look.IsReceived ? "INGAME_InboxListSlotDetailUI_COLLECTED" : "INGAME_InboxListSlotDetailUI_COLLECT");
        collect.IsEnabled = !look.IsReceived;
    }
}
