using OSTREL.Cache;
using OSTREL.Title;

namespace OSTREL.Town;

/// <summary>
/// Hangs the pictures of <see cref="TownGallery"/> into the scene, and changes them with the size of the window.
/// </summary>
public sealed class TownPainter : ITownPainter, IDisposable
{
    /// <summary>Longer than a slow machine needs. A bare room looks broken, a closed curtain does not.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    static readonly TimeSpan BetweenLooks = TimeSpan.FromSeconds(1);

    readonly CancellationTokenSource ending = new();
    readonly List<(Vista View, TownGallery.Wish Wish)> hung = [];
    int missing;

    public TownPainter() => Frames.Current.Forget(FollowWindow);

    public void Show(Vista view, string place, params IReadOnlyList<TownGuest> guests) =>
        Hang(view, new(place, view.Format, IsGlimpse: false, guests));

    public void ShowGlimpse(Vista view, string place) => Hang(view, new(place, view.Format, IsGlimpse: true, []));

    public void Foresee(string place, SKSize format) =>
        TownGallery.Current.Find(new(place, format, IsGlimpse: false, []), isAhead: true);

    public void Expect(Task picture) => Frames.Current.Forget(() => Count(picture));

    public Task Finish(CancellationToken cancel)
    {
        var end = Frames.Current.RealTime + Patience;
        return Frames.Current.WaitUntil(() => missing == 0 || Frames.Current.RealTime > end, cancel);
    }

    public void Dispose()
    {
        ending.Cancel();
        // Whoever only signs in anew comes back to the same place, and to the same people.
        if (CacheManager.Get<WayBack>(CacheKey.WayBack) is null)
            TownGallery.Current.EndVisit();
    }

    void Hang(Vista view, TownGallery.Wish wish)
    {
        hung.RemoveAll(other => other.View.Screen is null || other.View == view);
        hung.Add((view, wish));
        Frames.Current.Forget(() => Paint(view, wish));
    }

    Task Paint(Vista view, TownGallery.Wish wish)
    {
        return Count(Show());

        async Task Show()
        {
            var picture = await TownGallery.Current.Find(wish);
            // The player may have gone on to a place that was painted sooner.
            if (!hung.Exists(other => other.View == view && other.Wish != wish))
                view.Show(picture);
        }
    }

    async Task Count(Task picture)
    {
        missing++;
        using var done = Disposable.Create(() => missing--);
        await picture;
    }

    async Task FollowWindow()
    {
        var scale = TownGallery.Scale;
        while (!ending.IsCancellationRequested)
        {
            await Frames.Current.RealDelay(BetweenLooks);
            if (scale == TownGallery.Scale)
                continue;
            scale = TownGallery.Scale;
            foreach (var (view, wish) in hung)
                if (view.Screen is not null)
                    Frames.Current.Forget(() => Paint(view, wish));
        }
    }
}
