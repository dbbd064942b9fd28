namespace OSTREL.InGame;

/// <summary>How strong a skill is among its kind.</summary>
sealed class SkillQualityUI : Row
{
    /// <param name="quality">From 0 to 1; nothing where none compares.</param>
    public SkillQualityUI(float? quality)
    {
        (Gap, Self, IsVisible) = (14, Align.Stretch, quality is not null);
        Children =
        [
            new Label(Localizer.GetString("CARE_QUALITY"), TextStyle.Caption) { Colour = Skin.Text2 },
            new Gauge(Skin.Violet, 36) { Grow = 1, Part = quality ?? 0 },
        ];
    }
}
