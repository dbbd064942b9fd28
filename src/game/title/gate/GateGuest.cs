using Engine;
using Loomwork;
using OSTREL.Common;

namespace OSTREL.Title;

/// <summary>An adventurer who waits at the gate and breathes. Until the pictures are painted, nobody stands there.</summary>
sealed class GateGuest : Node
{
    const int Pictures = 12, PictureWidth = 330, PictureHeight = 440;

    /// <summary>Breathing repeats after this time.</summary>
    const float Breath = MathF.Tau / 2.6f;

    readonly CharacterModelData.ModelData look;
    readonly SKImage?[] pictures = new SKImage?[Pictures];
    CancellationTokenSource painting = new();
    SKImage? now;

    public GateGuest(CharacterModelData.ModelData look, float middle, float foot, float height)
    {
        this.look = look;
        Height = height;
        Width = height * PictureWidth / PictureHeight;
        (Left, Top, IsInert) = (middle - Width / 2, foot - height, true);
    }

    protected override bool HasPicture => true;

    protected override void OnEnter()
    {
        painting = new();
        var cancel = painting.Token;
        Frames.Current.Forget(() => Paint(cancel));
        if (Screen is { HasMotion: true } screen)
            Tween(float.PositiveInfinity, Ease.Linear, _ =>
            {
                var part = (float)(screen.Time + Left * 0.003f) % Breath / Breath;
                Show(ref now, pictures[(int)(part * Pictures)] ?? pictures[0]);
            });
    }

    protected override void OnLeave()
    {
        painting.Cancel();
        now = null;
        foreach (var picture in pictures)
            picture?.Dispose();
        Array.Clear(pictures);
    }

    protected override void Paint(Painter painter)
    {
        if (now is null)
            return;
        painter.Oval(SKRect.Create(Size.Width * 0.18f, Size.Height - 74, Size.Width * 0.64f, 60), new(0x523A1A10));
        painter.Image(now, Box);
    }

    async Task Paint(CancellationToken cancel)
    {
        var figure = await Turntable.Make(CharacterModelData.GetLook(look));
        var count = Screen is { HasMotion: true } ? Pictures : 1;
        for (var i = 0; i < count && !cancel.IsCancellationRequested; i++)
        {
            var picture = await figure.PaintLater(PictureWidth, PictureHeight, turn: 0, i * Breath / Pictures);
            if (cancel.IsCancellationRequested)
                return;
            pictures[i] = picture.ToImage();
            if (i == 0)
            {
                Show(ref now, pictures[0]);
                _ = FadeIn();
            }
        }
    }

    Motion FadeIn() => Tween(0.4f, Ease.Linear, part => Opacity = part);
}
