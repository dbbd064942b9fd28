using System.Globalization;

namespace OSTREL.InGame;

/// <summary>
/// The one figure by which skills and rooms of the house compare: how much more the whole party deals, or earns.
/// What has no such figure shows nothing.
/// </summary>
public sealed class WorthUI : Row
{
    /// <summary>From so much more on it is a factor: beside "×2.2", "+47%" would have to be worked out.</summary>
    const double Great = 0.02;

    readonly Icon icon = new("", 40);
    readonly Label text = new("", TextStyle.Small.Bold) { Shrink = 1, Least = 28 };

    public WorthUI(Worth worth = default)
    {
        (Gap, Children) = (8, [icon, text]);
        Show(worth);
    }

    /// <summary>For places where this figure is what everybody looks for.</summary>
    public TextStyle Style { init => text.Style = value; }

    /// <param name="next">With what a press would buy.</param>
    public void Show(Worth worth, Worth? next = null)
    {
        IsVisible = worth.Benefit != Benefit.None;
        if (!IsVisible)
            return;
        text.Colour = worth.Share > 0 || next?.Share > 0 ? Skin.Good : Skin.Text2;
        var grown = next?.Share ?? worth.Share;
        var isGreat = Math.Max(worth.Share, grown) >= Great;
        var (now, then) = (Text(worth.Share, isGreat), Text(grown, isGreat));
        icon.Image = IconOf(worth.Benefit);
        text.Text = Localizer.GetStringFormat($"WORTH_{worth.Benefit}", now) + (then == now ? "" : $" → {then}");
    }

    public static string IconOf(Benefit benefit) => benefit == Benefit.Gold ? "gold" : "damage";

    /// <summary>What the figure counts.</summary>
    public static string Explain(Benefit benefit) => benefit == Benefit.None
        ? ""
        : Localizer.GetStringFormat($"WORTH_{benefit}_TEXT", SkillScales.TapsPerSecond);

    /// <summary>"+4.2%", and "×2.5" where hundreds of percent would only be counted.</summary>
    /// <param name="isGreat">This one, or the one beside it.</param>
    static string Text(double share, bool isGreat) => isGreat
        ? "×" + (share < 9 ? (1 + share).ToString("0.##", CultureInfo.InvariantCulture) : Numbers.Short(1 + share))
        : Localizer.GetStringFormat("UNIT_PERCENT", "+" + (share * 100).ToString(
            share >= 0.1 ? "0" : share >= 0.01 ? "0.#" : "0.##", CultureInfo.InvariantCulture));
}
