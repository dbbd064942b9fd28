namespace Engine;

/// <summary>An adventurer who can be turned: painted anew for every picture, on several cores.</summary>
public sealed class Turntable
{
    readonly Figure figure;

    Turntable(Figure figure) => this.figure = figure;

    /// <summary>Parts that nobody has worn yet take a moment.</summary>
    public static Task<Turntable> Make(HeroLook look, bool isShiny = false) =>
        Workshop.Run(0, () => new Turntable(Figure.Hero(look, isShiny)));

    /// <param name="turn">In degrees; at 0 the face looks at us.</param>
    /// <param name="clock">Seconds since the act began.</param>
    public Painting Paint(int width, int height, float turn, float clock, Act act = Act.Idle)
    {
        (figure.Act, figure.Clock, figure.Subject.Shut) = (act, clock, false);
        return Portraits.PaintFigure(figure, width, height, turn, Environment.ProcessorCount);
    }
}
