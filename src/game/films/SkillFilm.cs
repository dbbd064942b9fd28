namespace OSTREL.Films;

/// <summary>
/// A shard breaks, and in its light stands the crest of a skill. It lies over the window that tells the rest, so it is
/// short, and any press ends it.
/// </summary>
public sealed class SkillFilm : Film
{
    /// <param name="Shard">Its icon, which also gives the light its colour.</param>
    /// <param name="IsBest">Hardly anybody has a better one.</param>
    public sealed record Look(string Shard, string Crest, string Name, bool IsBest);

    const float Breaks = 0.5f;

    readonly SKColor tone;
    readonly bool isBest;
    readonly Light light = new();
    readonly Icon shard, crest;
    readonly Label name;

    public SkillFilm(Look look)
    {
        (tone, isBest, Length) = (ToneOf(look.Shard), look.IsBest, 1.1f);
        shard = new(look.Shard, 520) { Self = Align.Center, IsLayer = true };
        crest = new(look.Crest, 560) { Self = Align.Center, IsLayer = true };
        name = new(look.Name, TextStyle.Big)
        {
            Self = Align.Center, IsLayer = true, IsOutlined = true, Lines = 2, TextAlign = Align.Center,
            MaxWidth = 1200,
        };
        Children = [shard, crest, name];
        Cue(0.02f, "BoxRattle");
        Cue(Breaks - 0.02f, "OpenBox");
        Cue(Breaks + 0.06f, look.IsBest ? "RewardLegend" : "Reward");
    }

    protected override bool IsReady => true;
    protected override float LastLook => 0.5f;

    protected override void OnLeave() => light.Dispose();

    protected override void Skip()
    {
        base.Skip();
        End();
    }

    protected override void Pose(float time)
    {
        var unrest = Beat.Part(time, 0.12f, Breaks - 0.12f);
        shard.Scale = Math.Max(0.01f, Ease.OutBack(Beat.Part(time, 0, 0.2f))) + 0.25f * unrest * unrest;
        shard.Turn = 9 * unrest * MathF.Sin(time * 60);
        shard.Opacity = time < Breaks ? 1 : 0;
        var rise = Beat.Part(time, Breaks, 0.32f);
        (crest.Scale, crest.Opacity) = (Beat.Mix(0.3f, 1, Ease.OutBack(rise)), Math.Min(1, rise * 8));
        var told = Beat.Part(time, Breaks + 0.14f, 0.2f);
        (name.Shift, name.Opacity) = (new(0, 410 + 60 * (1 - Ease.Out(told))), told);
        // The window says the same, and shines through while the light fades.
        if (time >= Length)
            crest.Opacity = name.Opacity =
                Over.IsCompleted ? 0 : 1 - Beat.Part(time, Length + LastLook - 0.15f, 0.15f);
    }

    protected override void Paint(Painter painter)
    {
        var middle = new SKPoint(Box.MidX, Box.MidY);
        // Dark at once: the window below is opening, and would tell what comes.
        Light.Cover(painter, this, new(0xFF06121A), 1);
        var strength = Beat.Smooth(Beat.Part(Time, Breaks, 0.2f));
        light.Rays(painter, middle, 2300 * Beat.Mix(0.4f, 1, strength), 14 * Time, tone, 0.9f * strength);
        light.Glow(
            painter, middle, 420 + 380 * strength, tone, Beat.Mix(0.8f * Beat.Part(Time, 0, Breaks), 0.9f, strength));
        if (IsCalm || Time < Breaks)
            return;
        light.Sparks(
            painter, middle, Time - Breaks, 0.9f, isBest ? 36 : 20, 1000, 34, 17, 300, tone, Light.White, Skin.Brass);
        light.Flash(painter, middle, tone, 1 - Beat.Part(Time, Breaks, 0.22f));
    }

    static SKColor ToneOf(string shard) => shard switch
    {
        "Item_501" => Light.Gold,
        "Item_502" => Light.Of(2),
        "Item_503" => new(0xFF3FE0A4),
        "Item_504" => Light.Of(1),
        "Item_505" => new(0xFFFF7D9A),
        "Item_507" => new(0xFFE3B06A),
        "Item_508" => Light.Of(4),
        _ => Light.Of(0),
    };
}
