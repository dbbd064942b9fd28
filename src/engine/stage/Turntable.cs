namespace Engine;

/// <summary>An adventurer who can be turned: painted anew for every picture, on several cores.</summary>
public sealed class Turntable(HeroLook look, bool isShiny = false)
{
    readonly Figure figure = Figure.Hero(look, isShiny);

    /// <param name="turn">In degrees; at 0 the face looks at us.</param>
    /// <param name="clock">Seconds since the act began.</param>
    public Painting Paint(int width, int height, float turn, float clock, Act act = Act.Idle)
    {
        (figure.Turn, figure.Act, figure.Clock) = (turn, act, clock);
        figure.Subject.Shut = false;
        return Portraits.PaintFigure(figure, width, height, Environment.ProcessorCount);
    }
}
