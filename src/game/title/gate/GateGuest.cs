using OSTREL.Films;

namespace OSTREL.Title;

/// <summary>An adventurer who waits at the gate and breathes. Nobody stands there before they are painted.</summary>
sealed class GateGuest : Node
{
    const int Pictures = 12, PictureHeight = 440;

    /// <summary>Has room for the longest spear. Its empty margin costs nothing.</summary>
    const int PictureWidth = 700;

    /// <summary>How far everybody stays off the sides of the window, with hammer and spear.</summary>
    const float Edge = 24;

    /// <summary>Breathing repeats after this time, and so do the steps.</summary>
    const float Breath = MathF.Tau / 2.6f, Stride = MathF.Tau / 14;

    const int StridePictures = 6;
    const float WayTime = 3.4f;

    /// <summary>Where the feet stand in a picture, from its top.</summary>
    const float FootPart = 0.921f;

    static readonly SKColor Shadow = new(0xFF1C2A52);

    readonly Func<AdventurerData> find;
    Slide?[] pictures = new Slide?[Pictures];
    float period = Breath;
    Turntable? figure;
    CancellationTokenSource painting = new();
    Slide? now;

    /// <param name="find">Who it is. Asked when he is painted.</param>
    public GateGuest(Func<AdventurerData> find, GatePlace at)
    {
        (this.find, Foot, Height) = (find, at.Foot, at.Height);
        Width = Height * PictureWidth / PictureHeight;
        (Left, Top, IsInert) = (at.Middle - Width / 2, Foot - Height * FootPart, true);
    }

    /// <param name="person">One of those whom every guild begins with.</param>
    public GateGuest(uint person, GatePlace at)
        : this(
            () => Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json")
                .First(one => one.Id == person).AdventurerData,
            at)
    { }

    /// <summary>Whose feet are lower stands before the others.</summary>
    public float Foot { get; }

    public bool IsPainted => now is not null;

    /// <summary>How much of it falls on him. Without any he is a shape in the night.</summary>
    public float Light { get; set => Show(ref field, value); } = 1;

    protected override bool IsAlwaysLive => true;
    protected override bool HasPicture => true;

    /// <summary>Turns round and goes in, until the light has taken him.</summary>
    public async Task GoIn()
    {
        if (figure is null || Screen is not { HasMotion: true, IsCalm: false })
            return;
        painting.Cancel();
        painting = new();
        var cancel = painting.Token;
        var steps = new Slide?[StridePictures];
        await Paint(steps, Stride, turn: 180, Act.Trot, cancel);
        if (cancel.IsCancellationRequested)
        {
            Clear(steps);
            return;
        }
        var standing = pictures;
        (pictures, period) = (steps, Stride);
        Show(ref now, steps[0]);
        Clear(standing);
        _ = Tween(WayTime, Ease.Linear, part =>
            (Scale, Shift, Opacity) = (1 - 0.45f * part, new(0, -70 * part), Math.Clamp(4 * (1 - part), 0, 1)));
    }

    protected override void OnEnter()
    {
        painting = new();
        var cancel = painting.Token;
        Frames.Current.Forget(() => Paint(cancel));
        if (Screen is { HasMotion: true } screen)
            Tween(float.PositiveInfinity, Ease.Linear, _ =>
            {
                // Nobody breathes in time with the others. Whoever stands far left is behind the game's own clock.
                var part = (Motes.TimeOf(screen) + Left * 0.003f) / period;
                var number = (int)MathF.Floor(part * pictures.Length) % pictures.Length;
                Show(ref now, pictures[number < 0 ? number + pictures.Length : number] ?? pictures[0]);
            });
    }

    protected override void OnLeave()
    {
        painting.Cancel();
        now = null;
        Clear(pictures);
    }

    static void Clear(Slide?[] pictures)
    {
        foreach (var picture in pictures)
            picture?.Image.Dispose();
        Array.Clear(pictures);
    }

    protected override void Paint(Painter painter)
    {
        if (now is not { } picture)
            return;
        var wide = Size.Height * 0.39f;
        painter.Oval(
            SKRect.Create((Size.Width - wide) / 2, Size.Height * FootPart - 34, wide, 56), new(0x523A1A10));
        if (Light >= 1)
        {
            picture.Draw(painter, Box);
            return;
        }
        byte Tone(byte dark) => (byte)(dark + (255 - dark) * Light);
        using var shade = SKColorFilter.CreateBlendMode(
            new(Tone(Shadow.Red), Tone(Shadow.Green), Tone(Shadow.Blue)), SKBlendMode.Modulate);
        var paint = painter.Faint();
        paint.ColorFilter = shade;
        painter.Canvas.DrawImage(
            picture.Image, picture.PlaceIn(Box), new SKSamplingOptions(SKFilterMode.Linear), paint);
        paint.ColorFilter = null;
    }

    async Task Paint(CancellationToken cancel)
    {
        var look = new CharacterModelData.ModelData(find());
        figure = await Turntable.Make(CharacterModelData.GetLook(look), CharacterModelData.IsShiny(look));
        await Paint(pictures, Breath, turn: 0, Act.Idle, cancel);
    }

    /// <summary>One after the other. Where nothing moves, the first will do.</summary>
    async Task Paint(Slide?[] pictures, float period, float turn, Act act, CancellationToken cancel)
    {
        var count = Screen is { HasMotion: true } ? pictures.Length : 1;
        for (var i = 0; i < count && !cancel.IsCancellationRequested; i++)
        {
            var picture = await figure!.PaintLater(
                PictureWidth, PictureHeight, turn, i * period / pictures.Length, act);
            if (cancel.IsCancellationRequested)
                return;
            pictures[i] = Slide.Of(picture, static inner => inner.ToImage());
            if (now is null)
            {
                Show(ref now, pictures[0]);
                StepIn(pictures[0]!.Value);
                _ = FadeIn();
            }
        }
    }

    /// <summary>Moves him so far to the middle that nothing of him leaves the window.</summary>
    void StepIn(Slide picture)
    {
        var (left, right) = (Left + picture.Part.Left * Width, Left + picture.Part.Right * Width);
        Left += Math.Max(0, Edge - left) - Math.Max(0, right - (1440 - Edge));
    }

    Motion FadeIn() => Tween(0.4f, Ease.Linear, part => Opacity = part);
}
