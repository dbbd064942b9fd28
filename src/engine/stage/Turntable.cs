namespace Engine;

/// <summary>An adventurer who can be turned: painted anew for every picture.</summary>
public sealed class Turntable
{
    readonly Figure figure;

    Turntable(Figure figure, Act attack) => (this.figure, Attack) = (figure, attack);

    /// <summary>How they use their weapon.</summary>
    public Act Attack { get; }

    /// <summary>Parts that nobody has worn yet take a moment.</summary>
    public static Task<Turntable> Make(HeroLook look, bool isShiny = false) =>
        Workshop.Run(() => new Turntable(Figure.Hero(look, isShiny), look.Attack));

    /// <param name="turn">In degrees; at 0 the face looks at us.</param>
    /// <param name="clock">Seconds since the act began.</param>
    public Painting Paint(int width, int height, float turn, float clock, Act act = Act.Idle)
    {
        var twin = figure.Twin();
        (twin.Act, twin.Clock) = (act, clock);
        return Portraits.PaintFigure(twin, width, height, turn, Math.Max(1, Environment.ProcessorCount / 2));
    }

    public Task<Painting> PaintLater(int width, int height, float turn, float clock, Act act = Act.Idle) =>
        Workshop.Run(() => Paint(width, height, turn, clock, act));
}
