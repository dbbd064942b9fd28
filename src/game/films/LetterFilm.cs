/*
 * Plays a scene of 3.9 seconds in which place, size and strength are worked out anew from the
 * current time. The constructor fixes the length, the title and the sounds. OnEnter then asks for
 * the hall and the writers' pictures, and IsReady reports when both are there. Pose moves the
 * title, which is a child node, while Paint draws the rest from back to front. OnLeave gives back
 * what OnEnter took.
 */
namespace OSTREL.Films;

/// <summary>Two adventurers send a letter through the gate. It comes back as a list of people who know them.</summary>
public sealed class LetterFilm : Film
{
    /// <param name="Writers">Two of them.</param>
    /// <param name="Icon">Of the list that comes back.</param>
    /// <param name="Rarity">Of the list, 0 to 4.</param>
    public sealed record Look(IReadOnlyList<HeroLook> Writers, string Icon, string Name, int Rarity);

    /// <summary>First the one gives it, then the other signs it.</summary>
    const float Written = 0.45f, Signed = 0.85f;

    /// <summary>
    /// Seconds, and they must rise: Gone - Leaves and Here - Returns serve as durations. Between
    /// 1.95 and 2.45 neither letter nor list is drawn.
    /// </summary>
    const float Leaves = 1.3f, Gone = 1.95f, Returns = 2.45f, Here = 3f, Named = 3.2f;
    const int Breaths = 8;

    /// <summary>
    /// Must stand above Places, since static fields are set in the order of the text.
    /// </summary>
    static readonly View View = FilmSet.Standing;
    static readonly (SKPoint At, float Scale)[] Places = [View.Find(-1.2f, 0, 3.8f), View.Find(1.2f, 0, 3.8f)];
    static readonly SKPoint Desk = new(720, 1490), Gate = new(720, 1230), Front = new(720, 1180);
    static readonly SKColor Sunset = new(0xFFFFB066);

    readonly Look look;
    readonly Backcloth hall = new("hall-welcome", "", View);
    readonly Light light = new();
    readonly Row name;
    (Person Person, Slides Pictures)[] writers = [];

    public LetterFilm(Look look)
    {
        (this.look, Length) = (look, 3.9f);
        name = new FilmTitle(look.Name, isName: true) { Top = 330, Opacity = 0 };
        Children = [name];
        Cue(Written, "GiftLeft");
        Cue(Signed, "GuestLand");
        Cue(Leaves, "TurnRound");
        Cue(Returns, "GetCandidateList");
        Cue(Here, look.Rarity >= 2 ? "GuestRare" : "BoxPop");
    }

    /// <summary>
    /// All is true of an empty array, so before OnEnter only the hall counts.
    /// </summary>
    protected override bool IsReady =>
        hall.IsReady && writers.All(writer => writer.Pictures.IsReady);

    SKColor Tone => Light.Of(look.Rarity);

    protected override void OnEnter()
    {
        var pixels = Screen!.ToPixels(SKRect.Create(Screen.Size)).Width;
        hall.Await(Screen);
        // Places has two entries, so a third writer would index past its end.
        writers = [.. look.Writers.Take(2).Select((one, i) =>
        {
            var person = new Person(one, isShiny: false);
            // The scene is 1440 units wide; this turns the height at the writer's place into real
            // pixels.
            var height = (int)(Places[i].Scale * Person.High * pixels / 1440);
            return (person, person.Learn(height, Person.Stand(Breaths, turn: i == 0 ? 42 : -42)));
        })];
        light.Prepare(Sunset, Tone, Light.White);
        base.OnEnter();
    }

    protected override void OnLeave()
    {
        hall.TakeDown();
        foreach (var (person, _) in writers)
            person.Dispose();
        light.Dispose();
    }

    protected override void Pose(float time)
    {
        // Hidden and 600 units too high until 3.2, then at rest by 3.62.
        var drop = Beat.Part(time, Named, 0.42f);
        (name.Opacity, name.Shift) = (drop > 0 ? 1 : 0, new(0, -600 * (1 - Ease.OutBack(drop))));
    }

    protected override void Paint(Painter painter)
    {
        var time = Time;
        var tell = Beat.Smooth(Beat.Part(time, Returns - 0.3f, 0.4f));
        var sky = SKRect.Create(324, 610, 792, 990);
        // The sunset stays at full strength beneath the new colour until that covers it. Fading
        // both would let the sky go thin halfway.
        light.Sky(painter, sky, Sunset, tell < 1 ? 1 : 0);
        light.Sky(painter, sky, Tone, tell);
        hall.Draw(painter, Box);
        var spill = SKRect.Create(-140, 1586, 1720, 974);
        light.Spill(painter, spill, Sunset, 0.7f * (1 - tell));
        light.Spill(painter, spill, Tone, tell);
        foreach (var (i, (_, pictures)) in writers.Index())
            PaintWriter(painter, time, i, pictures);
        PaintLetter(painter, time);
        PaintList(painter, time);
        Light.Cover(painter, this, new(0xFF08141C), 1 - Beat.Part(time, 0, 0.25f));
    }

    /// <summary>Each hops when it is his turn, and both when the list is there.</summary>
    static void PaintWriter(Painter painter, float time, int number, Slides pictures)
    {
        var (foot, unit) = Places[number];
        var hop = Beat.Part(time, (number == 0 ? Written : Signed) - 0.16f, 0.3f);
        var joy = Beat.Part(time, Here + 0.08f * number, 0.42f);
        // 4x(1 - x) is 0 at both ends and 1 in the middle, so the hop peaks at 70 and the joy at
        // 130. The first writer's hop runs from 0.29 to 0.59, with its top about at Written.
        var high = 70 * 4 * hop * (1 - hop) + 130 * 4 * joy * (1 - joy);
        Person.DrawFloorShadow(painter, foot, unit, 1 - high / 300);
        // The remainder keeps the index within the Breaths pictures made in OnEnter. At one
        // second, 2.6 / 6.28 * 8 is 3.3, so picture 3.
        Person.Draw(
            painter, pictures[(int)(time * 2.6f / MathF.Tau * Breaths) % Breaths], new(foot.X, foot.Y - high), unit);
    }

    void PaintLetter(Painter painter, float time)
    {
        var come = Beat.Part(time, Written - 0.1f, 0.3f);
        var fly = Beat.Part(time, Leaves, Gone - Leaves);
        if (come <= 0 || fly >= 1)
            return;
        var at = Beat.Throw(Desk, Gate, 420, Beat.Smooth(fly));
        var stamp = Beat.Hold(time, Signed - 0.05f, 0.05f, Signed, 0.22f);
        // Signing squeezes the letter by up to 16%, from 360 to about 302. In flight it shrinks to
        // 0.16 of its size, about 58 at the gate.
        var size = 360 * Ease.OutBack(come) * Beat.Mix(1, 0.16f, fly) * (1 - 0.16f * stamp);
        light.Glow(painter, at, size, Light.White, 0.5f * (1 - fly));
        Draw(painter, "letter", at, size, 5 * MathF.Sin(time * 5) + 380 * fly);
        light.Sparks(painter, Desk, time - Signed, 0.5f, 9, 300, 20, 5, 140, Sunset, Light.White);
    }

    void PaintList(Painter painter, float time)
    {
        var way = Beat.Part(time, Returns, Here - Returns);
        if (way <= 0)
            return;
        var at = Beat.Throw(Gate, Front, 330, Ease.In(way));
        var settle = Beat.Part(time, Here, 0.4f);
        // Without the lower bound the formula would give 0.18 at settle 0 and swell the list all
        // through its flight.
        var bounce = settle is > 0 and < 1 ? 0.18f * MathF.Cos(settle * 9) * (1 - settle) : 0;
        var shine = Beat.Part(time, Here - 0.05f, 0.3f);
        light.Rays(painter, at, 1000, 9 * time, Tone, 0.8f * shine);
        light.Glow(painter, at, 560, Tone, 0.8f * shine);
        // The full turn unwinds to nothing on landing, which leaves only a sway of 3 degrees.
        Draw(
            painter, look.Icon, at, Beat.Mix(40, 520, Ease.In(way)) * (1 + bounce),
            360 * (1 - way) + 3 * MathF.Sin(time * 2));
        light.Sparks(
            painter, Front, time - Here, 1, 14 + 5 * look.Rarity, 800, 28, 31, 300, Tone, Light.White, Skin.Brass);
        // Before Here the part is 0, so without this check the flash would stand at 0.8 from the
        // list's first frame.
        if (time >= Here)
            light.Flash(painter, Front, Tone, 0.8f * (1 - Beat.Part(time, Here, 0.2f)));
    }

    static void Draw(Painter painter, string icon, SKPoint middle, float size, float turn)
    {
        // Moving the origin to the middle makes the icon turn about its own centre. Restore keeps
        // that from shifting whatever is painted next.
        painter.Canvas.Save();
        painter.Canvas.Translate(middle.X, middle.Y);
        painter.Canvas.RotateDegrees(turn);
        painter.Icon(icon, -size / 2, -size / 2, size);
        painter.Canvas.Restore();
    }
}
