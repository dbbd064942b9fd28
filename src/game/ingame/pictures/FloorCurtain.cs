using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>
/// Night over the fight while the party climbs down to another floor, with the floor's name on a pennant. A new floor
/// is the next gate.
/// </summary>
public sealed class FloorCurtain : Overlay
{
    const float Seconds = 1;

    /// <summary>If the fight is this high, there is room for words over the pennant.</summary>
    const float Roomy = 1200;

    /// <summary>How high the heads hop that arrive. The margin above them keeps them off the words.</summary>
    const int Leap = 30;

    readonly Label name = new("", TextStyle.Hero) { IsOutlined = true };
    readonly Label done = Line(TextStyle.Title), ahead = Line(TextStyle.Head);
    readonly Row heads = new() { Gap = 16, Margin = (0, Leap, 0, 0) };
    readonly GateView gate = new() { Left = 0, Width = 1440, Height = 2560 };
    readonly Row pennant;
    readonly Column words;

    public FloorCurtain()
    {
        (Left, Right, Top, Bottom, IsVisible, IsLayer, Opacity) = (0, 0, 0, 0, false, true, 0);
        Ground = Skin.Plain(Skin.Deep);
        pennant = new()
        {
            Height = 210, MinWidth = 620, Padding = (90, 10, 90, 50), Justify = Justify.Center,
            Overhang = 64, Ground = Skin.Pennant(Skin.Petrol, 26, hasRod: true), Children = [name],
        };
        words = new()
        {
            // On the small stage clear of the enemy's hit points and of the skills.
            Self = Align.Center, Margin = (0, 225, 0, 0), Gap = 20, Align = Align.Center,
            Children = [done, pennant, heads, ahead],
        };
        Children = [gate, words];
        done.Margin = (0, 0, 0, Leap);
        (ahead.Padding, ahead.Ground) = ((30, 6, 30, 12), Skin.Plain(Skin.Deep.WithAlpha(150), 34));
    }

    public bool IsOpen => !IsVisible;

    /// <param name="pioneers">Who sets foot there first. That is a feast, with all of them.</param>
    /// <param name="trail">What they find there.</param>
    public async Task Close(LargeNumber floor, IReadOnlyList<AdventurerData> pioneers, string? trail = null)
    {
        var isFeast = pioneers.Count > 0;
        (name.Text, IsVisible, gate.IsVisible) = (
            Localizer.GetStringFormat("INGAME_StageInfoUI_NEXTFLOOR", floor), true, isFeast);
        done.Text = isFeast ? Localizer.GetStringFormat("INGAME_StageInfoUI_FLOORDONE", floor - 1) : "";
        ahead.Text = trail ?? Localizer.GetStringFormat("INGAME_StageInfoUI_AHEAD", FloorInfoData.ROOMS_PER_FLOOR);
        // On the small stage the enemy's hit points lie there.
        (done.IsVisible, ahead.IsVisible) = (isFeast && Parent!.Size.Height > Roomy, isFeast);
        (done.Opacity, words.Opacity) = (0, 1); // the pennant comes down past it
        heads.Children = [.. pioneers.Select(HeadOf)];
        _ = pennant.SlideFrom(-160, 0.5f, Ease.OutBack);
        if (!isFeast)
        {
            await FadeTo(1, Seconds);
            return;
        }
        await FadeTo(1, Seconds / 2);
        SE.Play(SEType.Reward);
        _ = pennant.Hop(Leap);
        _ = done.FadeTo(1, Seconds / 2);
        Screen?.Scatter(
            pennant, new Burst(count: 40) { Seconds = 1.6f, Distance = 620, SparkSize = 44 }, under: this);
        foreach (var head in heads.Children.ToArray())
        {
            await Frames.Current.Delay(TimeSpan.FromSeconds(Seconds * 0.2f));
            _ = head.Hop(Leap);
        }
        await Frames.Current.Delay(TimeSpan.FromSeconds(Seconds * (trail is null ? 3.4f : 4.8f)));
    }

    public async Task Open()
    {
        // The words are gone first, or they would lie on the fighters behind them.
        _ = words.FadeTo(0, Seconds / 4);
        await FadeTo(0, Seconds);
        IsVisible = false;
    }

    static Label Line(TextStyle style) => new("", style)
    {
        IsOutlined = true, Colour = Skin.White, TextAlign = Align.Center, Least = 40,
    };

    static Node HeadOf(AdventurerData born)
    {
        var head = new ThumbnailUI(112);
        head.Init(born);
        return head;
    }
}
