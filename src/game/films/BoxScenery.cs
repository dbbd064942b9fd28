using OSTREL.Town;

namespace OSTREL.Films;

/// <summary>
/// A box for a <see cref="BoxFilm"/> and the vault around it, painted in the background. Flowerpots stand in their
/// garden.
/// </summary>
public sealed class BoxScenery : IDisposable
{
    internal const string Flowerpot = "monument";

    readonly string box, flower;
    readonly int width;

    BoxScenery(string box, Screen screen, int width)
    {
        (this.box, flower, this.width) = (box, FlowerIn(box), width);
        Room = new(box == Flowerpot ? "town-garden" : "vault", "", FilmSet.Bending);
        Room.Await(screen);
        Box = new(FilmSet.PaintBoxLater(box, (int)(width * BoxFilm.BoxSide / 1440), BoxFilm.LidPictures, flower));
    }

    /// <summary>What a film of this box needs on this screen.</summary>
    /// <param name="box">A file of the art folder's boxes.</param>
    public static BoxScenery For(string box, Screen screen, BoxScenery? painted = null)
    {
        var width = screen.ToPixels(SKRect.Create(screen.Size)).Width;
        if (painted?.Fits(box, width) == true)
            return painted;
        painted?.Dispose();
        return new(box, screen, width);
    }

    internal Backcloth Room { get; }

    internal Slides Box { get; }

    public void Dispose()
    {
        Room.TakeDown();
        Box.Dispose();
    }

    bool Fits(string wanted, int now) => (box, flower, width) == (wanted, FlowerIn(wanted), now);

    static string FlowerIn(string box) => box == Flowerpot ? FriendsFlowers.Latest : "";
}
