namespace OSTREL.Films;

/// <summary>
/// A box for a <see cref="BoxFilm"/> and the vault around it, painted in the background. Flowerpots stand in their
/// garden.
/// </summary>
/// <param name="box">A file of the art folder's boxes.</param>
public sealed class BoxScenery(string box, int width) : IDisposable
{
    internal const string Flowerpot = "monument";

    /// <summary>What a film of this box needs on this screen.</summary>
    public static BoxScenery For(string box, Screen screen, BoxScenery? painted = null)
    {
        var width = screen.ToPixels(SKRect.Create(screen.Size)).Width;
        if (painted?.Fits(box, width) == true)
            return painted;
        painted?.Dispose();
        return new(box, width);
    }

    internal Slides Room { get; } = new(FilmSet.PaintLater(
        box == Flowerpot ? "town-garden" : "vault", "", FilmSet.Bending, width));

    internal Slides Box { get; } = new(FilmSet.PaintBoxLater(
        box, (int)(width * BoxFilm.BoxSide / 1440), BoxFilm.LidPictures));

    public void Dispose()
    {
        Room.Dispose();
        Box.Dispose();
    }

    bool Fits(string wanted, int now) => (box, width) == (wanted, now);
}
