using Engine;

namespace OSTREL.InGame;

/// <summary>Great news over the fight: a pennant drops, waits a moment and is drawn up again.</summary>
static class FightBanner
{
    public static async Task Show(Node fight, string icon, string words, Enamel? cloth = null, float seconds = 0.9f)
    {
        var banner = new Row
        {
            Top = 330, Height = 190, Gap = 24, Padding = (70, 0, 70, 30), IsLayer = true, IsInert = true, Overhang = 40,
            Ground = Skin.Pennant(cloth ?? Skin.Vermilion, 26, hasRod: true),
            Children = [new Icon(icon, 120), new Label(words, TextStyle.Hero) { IsOutlined = true }],
        };
        fight.Add(banner);
        await banner.SlideFrom(0, -120, 0.3f, Ease.OutBack);
        await banner.Tween(seconds, Ease.Linear, _ => { });
        await banner.FadeTo(0, 0.2f);
        fight.Remove(banner);
    }
}
