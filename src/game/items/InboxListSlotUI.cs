namespace OSTREL.InGame;

/// <summary>
/// A present in the list: what is in it, how its letter begins, and until when it waits. Its button takes it; a tap
/// anywhere else opens the letter.
/// </summary>
public sealed class InboxListSlotUI : Row
{
    /// <param name="Days">How long it waits.</param>
    public sealed record Look(
        string Title, string Text, string Date, string Days, bool IsReceived, IReadOnlyList<Reward> Rewards);

    /// <param name="Rarity">0 to 4, common first.</param>
    public readonly record struct Reward(string Icon, int Rarity, string Count);

    const int MostRewards = 4;

    readonly Label title = new("", TextStyle.Strong) { Least = 34 };
    readonly Label text = new("", TextStyle.Small) { Colour = Skin.Slate, Lines = 2 };
    readonly Label date = new("", TextStyle.Note) { Colour = Skin.Text2, Shrink = 1 };
    readonly Label days = new("", TextStyle.Caption) { Colour = Skin.Good };
    readonly Row rewards = new() { Gap = 12, LineGap = 8, Wraps = true, Width = 200, Justify = Justify.Center };
    readonly Icon check = new("done", 84);
    readonly Button take = new(
        Localizer.GetString("INGAME_InboxListSlotDetailUI_COLLECT"), size: ButtonSize.Small)
    {
        Width = 204, Name = "Take this",
    };

    public InboxListSlotUI()
    {
        (Height, Gap, Padding, Ground, SinksIn) = (244, 28, (24, 16, 24, 28), Skin.Card, true);
        Children =
        [
            rewards,
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 6,
                Children = [title, text, new Row { Gap = 20, Children = [days, date] }],
            },
            check, take,
        ];
    }

    public Listenable<Unit> OnTake => take.ToListenable();

    public void Show(Look look)
    {
        (title.Text, text.Text, date.Text, days.Text) = (look.Title, look.Text, look.Date, look.Days);
        (Opacity, check.IsVisible, days.IsVisible) = (look.IsReceived ? 0.6f : 1, look.IsReceived, !look.IsReceived);
        // A present that waits shows only until when it does.
        (take.IsVisible, date.IsVisible) = (!look.IsReceived, look.IsReceived);
        var shown = look.Rewards.Count > MostRewards ? MostRewards - 1 : look.Rewards.Count;
        // Side by side they take no more room than one alone, so all letters begin at the same edge.
        var size = look.Rewards.Count > 1 ? 94 : 156;
        rewards.Children =
        [
            .. look.Rewards.Take(shown).Select(reward => PictureOf(reward, size)),
            new Label($"+{look.Rewards.Count - shown}", TextStyle.Strong)
            {
                Width = size, TextAlign = Align.Center, IsVisible = look.Rewards.Count > shown,
            },
        ];
    }

    /// <summary>A thing in a small square with its number.</summary>
    internal static ItemPicture PictureOf(Reward reward, float size) =>
        new(reward.Icon, reward.Rarity, reward.Count, size);
}
