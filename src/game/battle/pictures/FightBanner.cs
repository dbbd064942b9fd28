namespace OSTREL.InGame;

/// <summary>
/// Great news over the fight: a pennant drops, waits a moment and fades. Where the high panel leaves little room, it is
/// small and hangs over the fighters' feet.
/// </summary>
static class FightBanner
{
    const float SmallHeight = 136;

    /// <param name="isOver">Asked while it hangs there: whether it is news no more.</param>
    public static async Task Show(
        InGameLayout layout, string icon, string words, Enamel? cloth = null, float seconds = 0.9f,
        Func<bool>? isOver = null)
    {
        var isSmall = !layout.IsPanelLow;
        var banner = new Row
        {
            Top = isSmall ? InGameLayout.HighEdge - InGameLayout.FeetFoot - SmallHeight : 400, Height = isSmall ? SmallHeight : 190, Gap = 20, IsLayer = true, IsInert = true,
            Padding = isSmall ? (50, 0, 50, 26) : (70, 0, 70, 30), Overhang = 40,
            Ground = Skin.Pennant(cloth ?? Skin.Vermilion, isSmall ? 16 : 26, hasRod: true),
            Children =
            [
                new Icon(icon, isSmall ? 84 : 120),
                new Label(words, isSmall ? TextStyle.Title : TextStyle.Hero) { IsOutlined = true },
            ],
        };
        layout.Fight.Add(banner);
        await banner.SlideFrom(-120, 0.3f, Ease.OutBack);
        Motion? stay = null;
        stay = banner.Tween(seconds, Ease.Linear, _ =>
        {
            if (isOver?.Invoke() ?? false)
                stay?.Stop();
        });
        await stay;
        await banner.FadeTo(0, 0.2f);
        layout.Fight.Remove(banner);
    }
}
