using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Title;

/// <summary>An adventurer who waits at the gate and breathes. Nobody stands there before they are painted.</summary>
sealed class GateGuest : Node
{
    const int Pictures = 12, PictureWidth = 330, PictureHeight = 440;

    /// <summary>Breathing repeats after this time.</summary>
    const float Breath = MathF.Tau / 2.6f;

    /// <summary>Where the feet stand in a picture, from its top.</summary>
    const float FootPart = 0.865f;

    readonly uint person;
    readonly SKImage?[] pictures = new SKImage?[Pictures];
    CancellationTokenSource painting = new();
    SKImage? now;

    /// <param name="person">One of those whom every guild begins with.</param>
    public GateGuest(uint person, float middle, float foot, float height)
    {
        this.person = person;
        Height = height;
        Width = height * PictureWidth / PictureHeight;
        (Left, Top, IsInert) = (middle - Width / 2, foot - height * FootPart, true);
    }

    protected override bool IsAlwaysLive => true;
    protected override bool HasPicture => true;

    protected override void OnEnter()
    {
        painting = new();
        var cancel = painting.Token;
        Frames.Current.Forget(() => Paint(cancel));
        if (Screen is { HasMotion: true } screen)
            Tween(float.PositiveInfinity, Ease.Linear, _ =>
            {
                var part = (Motes.TimeOf(screen) + Left * 0.003f) % Breath / Breath;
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
        painter.Oval(
            SKRect.Create(Size.Width * 0.24f, Size.Height * FootPart - 34, Size.Width * 0.52f, 56), new(0x523A1A10));
        painter.Image(now, Box);
    }

    async Task Paint(CancellationToken cancel)
    {
        var people = Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json");
        var look = new CharacterModelData.ModelData(people.First(one => one.Id == person).AdventurerData);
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
