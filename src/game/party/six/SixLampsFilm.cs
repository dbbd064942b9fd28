using OSTREL.Films;
using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>
/// Night at the gate of the title. The player's own six stand before it, and each comes into the light with a lamp of
/// his own: the newest last, in the middle. Then the gate shines, and the guild has its name. That picture stays until
/// the player goes on: whoever still looks at his fight, or taps at it, shall not miss it.
/// </summary>
public sealed class SixLampsFilm : Film
{
    const float First = 0.9f, Between = 0.46f, Sixth = 3.9f, Named = Sixth + 1, Said = Named + 0.55f;

    /// <summary>Taps less than so many seconds apart are meant for the fight, and don't skip the film.</summary>
    const float Haste = 0.7f;

    static readonly SKColor Night = new(0xFF0A1428);

    /// <summary>From the outside to the middle, left and right in turn, as the lamps are lit.</summary>
    static readonly (int Lamp, GatePlace At)[] Places =
    [
        (0, GatePlace.Left), (5, GatePlace.Right), (1, GatePlace.BackLeft), (4, GatePlace.BackRight),
        (2, GatePlace.Rear), (3, GatePlace.Front),
    ];

    readonly GatePicture gate = new();
    readonly GateGuest[] party;
    readonly Node shine, sparks;
    readonly GameLogo logo = new();
    readonly Label[] words;
    readonly Button goOn = new(Localizer.GetString("INGAME_SixLamps_OK"), size: ButtonSize.Large)
    {
        Name = "GoOn", Left = 440, Width = 560, Top = 2404, Height = 124,
    };
    readonly Light light = new();
    double tapped = double.NegativeInfinity;

    /// <param name="party">By slot.</param>
    public SixLampsFilm(IEnumerable<AdventurerData> party)
    {
        Length = Said + 1.4f;
        goOn.OnClick = End;
        this.party = [.. party.Zip(Places, (one, place) => new GateGuest(() => one, place.At))];
        shine = new() { Ground = (painter, _) => PaintShine(painter), IsInert = true };
        sparks = new() { Ground = (painter, _) => PaintSparks(painter), IsInert = true };
        gate.Guests = [shine, .. this.party.OrderBy(one => one.Foot)];
        words =
        [
            .. Localizer.GetString("INGAME_SixLamps_TEXT").Split('\n').Select((line, number) =>
                new Label(line, TextStyle.Title)
                {
                    IsOutlined = true, TextAlign = Align.Center, Left = 60, Right = 60, Top = 2196 + 96 * number,
                    Colour = new(0xFFFFF0D2), IsLayer = true,
                }),
        ];
        Children = [gate, sparks, logo, .. words, goOn];
        for (var lamp = 0; lamp < Places.Length - 1; lamp++)
            Cue(TimeOf(lamp), $"Lamp{lamp + 1}");
        Cue(Sixth - 0.43f, "RewardLegend"); // the sound takes so long to rise
        OnClick = OnTap;
    }

    protected override bool IsReady => gate.IsPainted && party.All(static one => one.IsPainted);

    protected override bool WaitsForButton => true;

    protected override void OnLeave() => light.Dispose();

    protected override void Pose(float time)
    {
        var blaze = Beat.Smooth(Beat.Part(time, Sixth, 0.5f));
        gate.Night = 0.74f * (1 - blaze);
        foreach (var (number, one) in party.Index())
        {
            var lit = Beat.Part(time, TimeOf(number), 0.3f);
            gate.Lamps[Places[number].Lamp].Flame = Ease.OutBack(lit);
            one.Light = 0.85f * lit + 0.15f * blaze;
            var cheer = Beat.Part(time, Named - 0.1f + 0.05f * number, 0.42f);
            one.Shift = new(0, -26 * Ease.Arch(lit) - 60 * Ease.Arch(cheer));
        }
        logo.Hang(Ease.OutBack(Beat.Part(time, Named - 0.4f, 0.55f)));
        foreach (var (number, line) in words.Index())
        {
            var come = Beat.Smooth(Beat.Part(time, Said + 0.5f * number, 0.5f));
            (line.Opacity, line.Shift) = (come, new(0, 30 * (1 - come)));
        }
        var rise = Beat.Part(time, Length - 0.4f, 0.36f);
        (goOn.IsVisible, goOn.Shift) = (rise > 0, new(0, 240 * (1 - Ease.OutBack(rise))));
        shine.Repaint();
        sparks.Repaint();
    }

    protected override void Paint(Painter painter) => painter.Fill(Box, 0, Night);

    void OnTap()
    {
        var isInHaste = Screen!.Time - tapped < Haste;
        tapped = Screen.Time;
        if (Time >= Haste && !isInHaste)
            Skip();
    }

    static float TimeOf(int lamp) => lamp == Places.Length - 1 ? Sixth : First + Between * lamp;

    /// <summary>Behind the six.</summary>
    void PaintShine(Painter painter)
    {
        var blaze = Beat.Part(Time, Sixth, 0.5f) - 0.75f * Beat.Part(Time, Named, 1.2f);
        light.Rays(painter, new(720, 1500), 1300, 6 * Time, Light.White, blaze);
    }

    void PaintSparks(Painter painter)
    {
        light.Flash(painter, new(720, 1240), Light.Gold, Time < Sixth ? 0 : 1 - Beat.Part(Time, Sixth, 0.4f));
        light.Sparks(
            painter, new(720, 1240), Time - Sixth, 1.3f, 26, 980, 30, 7, 380, Light.Gold, Light.White);
        light.Sparks(painter, new(720, 480), Time - Named, 1.2f, 20, 900, 32, 11, 420, Light.Gold, Light.White);
        Light.Cover(painter, this, Night, 1 - Beat.Smooth(Beat.Part(Time, 0, 0.6f)));
    }
}
