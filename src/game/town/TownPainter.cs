using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.Town;

/// <summary>Whatever has been painted once stays for the next visit, as long as light and window are the same.</summary>
public sealed class TownPainter(Screen screen) : ITownPainter
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    sealed record Frame(Vista View, string Place, IReadOnlyList<HeroLook> Guests, bool IsGlimpse);

    /// <summary>All that the game has painted of the town.</summary>
    sealed class Gallery
    {
        public readonly Dictionary<string, Task<Venue>> Venues = [];
        public string Light = "";
    }

    int missing;

    public void Show(Vista view, string place, params IReadOnlyList<HeroLook> guests) =>
        Hang(new(view, place, guests, IsGlimpse: false));

    public void ShowGlimpse(Vista view, string place) => Hang(new(view, place, [], IsGlimpse: true));

    public async Task Finish(CancellationToken cancel)
    {
        // Views come one frame after what they show.
        await Frames.Current.NextFrame(Phase.Update);
        await Frames.Current.NextFrame(Phase.Update);
        var end = Frames.Current.RealTime + Patience;
        await Frames.Current.WaitUntil(() => missing == 0 || Frames.Current.RealTime > end, cancel);
    }

    void Hang(Frame frame) => Frames.Current.Forget(async () =>
    {
        missing++;
        using var done = Disposable.Create(() => missing--);
        await Frames.Current.WaitUntil(() => frame.View.Size.Width > 0);
        frame.View.Show(await Paint(frame));
    });

    Task<Venue> Paint(Frame frame)
    {
        var gallery = GameContext.Current.GetOrAdd<Gallery>();
        var hour = TownPlaces.HourOf(GameTimer.Now.ToLocalTime().TimeOfDay);
        var area = screen.ToPixels(SKRect.Create(frame.View.Size));
        var key = $"{frame.Place} {hour} {area.Size} {string.Join(';', frame.Guests)}";
        if (gallery.Venues.TryGetValue(key, out var painted) && !painted.IsFaulted)
            return painted;
        var shape = frame.View.Size.Width / frame.View.Size.Height;
        return gallery.Venues[key] = Venue.PaintLater(
            frame.IsGlimpse
                ? TownPlaces.GlimpseOf(frame.Place, hour, shape)
                : TownPlaces.LookOf(frame.Place, hour, frame.Guests),
            area.Width, area.Height);
    }
}
