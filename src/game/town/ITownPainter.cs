namespace OSTREL.Town;

/// <summary>Paints the places of the town into their views.</summary>
public interface ITownPainter
{
    /// <summary>Comes as soon as it is painted, and again when the window has changed.</summary>
    /// <param name="place">A key of <c>places.json</c>.</param>
    void Show(Vista view, string place, params IReadOnlyList<TownGuest> guests);

    /// <summary>What one sees of it through its door.</summary>
    void ShowGlimpse(Vista view, string place);

    /// <summary>The player may go there next. It is painted while he looks around.</summary>
    void Foresee(string place, SKSize format);

    /// <summary>Something else without which a place does not look finished.</summary>
    void Expect(Task picture);

    /// <summary>Ends when nothing is missing any more, or when nobody would want to wait longer.</summary>
    Task Finish(CancellationToken cancel);

    /// <summary>Without a picture.</summary>
    sealed class Unseen : ITownPainter
    {
        public void Show(Vista view, string place, params IReadOnlyList<TownGuest> guests) { }
        public void ShowGlimpse(Vista view, string place) { }
        public void Foresee(string place, SKSize format) { }
        public void Expect(Task picture) { }
        public Task Finish(CancellationToken cancel) => Task.CompletedTask;
    }
}
