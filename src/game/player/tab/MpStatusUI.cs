/*
 * Draws the magic points as a gauge with the numbers on it, below their rate of return; the
 * constructor builds the tree once, and Show then rewrites only texts and gauge.
 */
namespace OSTREL.InGame;

/// <summary>The guild master's magic points, and how fast they come back.</summary>
public sealed class MpStatusUI : Column
{
    public readonly record struct Look(int Mp, int MaxMp, float RegenPerMinute);

    readonly Label regen = new("", TextStyle.Caption);
    readonly Label amount = new("", TextStyle.Caption.Black) { IsOutlined = true, TextAlign = Align.Center };
    /// <summary>
    /// Made in the constructor, since a field initializer cannot refer to amount.
    /// </summary>
    readonly Gauge gauge;

    public MpStatusUI(bool isOnPaper = false)
    {
        gauge = new(Skin.Azure, 64, amount);
        // Must come before the children are built: the MP label copies this colour.
        regen.Colour = isOnPaper ? Skin.Text2 : Skin.Mist;
        Gap = 8;
        Children =
        [
            new Row
            {
                Children =
                [
                    new Label("MP", TextStyle.Small.Bold) { Colour = regen.Colour, Grow = 1 }, regen,
                ],
            },
            gauge,
        ];
    }

    /// <summary>Whoever knows no skill has no use for numbers yet.</summary>
    public void Show(Look look)
    {
        var hasSkill = look.MaxMp > 0;
        amount.Text = hasSkill ? $"{look.Mp}/{look.MaxMp}" : Localizer.GetString("INGAME_PlayerInfoUI_NOSKILL");
        // Without the cast, 45 of 60 would give 0 instead of 0.75; a maximum of 0 skips the
        // division.
        gauge.Part = hasSkill ? (float)look.Mp / look.MaxMp : 0;
        regen.Text = hasSkill
            ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_REGENMP", look.RegenPerMinute)
            : "";
    }
}
