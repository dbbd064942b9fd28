namespace OSTREL.Films;

/// <summary>
/// A room behind people and words. It is painted once for each size of the window. Nobody should see a view without it:
/// prepare it while the way there is one press long, and let a film wait until it <see cref="IsReady"/>.
/// </summary>
/// <param name="view">How large the picture is, too, in units of the screen.</param>
public sealed class Backcloth(string room, string pattern, View view)
{
    Task<RestingPicture>? painting;
    SKImage? image;
    float shown;

    /// <summary>Rooms that were painted stay, packed, as long as the game runs.</summary>
    sealed class Store : Dictionary<(string Room, string Pattern, View View, int Width), Commission<RestingPicture>>;

    /// <summary>The picture is painted, or cannot be: nobody needs to wait any longer.</summary>
    public bool IsReady => painting is { IsCompleted: true };

    /// <summary>Begins to paint what will be seen soon.</summary>
    /// <param name="isAhead">It may never be seen, so other pictures are painted first.</param>
    public Task<RestingPicture> Prepare(Screen screen, bool isAhead = false)
    {
        var store = GameContext.Current.GetOrAdd<Store>();
        var key = (room, pattern, view, screen.ToPixels(SKRect.Create(view.Width, view.Height)).Width);
        if (!store.TryGetValue(key, out var picture) || picture.HasFailed)
            store[key] = picture = FilmSet.Commission(room, pattern, view, key.Width);
        return picture.Order(isAhead);
    }

    /// <summary>For a node that waits until it is ready, and then is there at once.</summary>
    public void Await(Screen screen) => (painting, shown) = (Prepare(screen), 1);

    /// <summary>For a node that has just come to its screen.</summary>
    public void Hang(Node node)
    {
        painting = Prepare(node.Screen!);
        shown = painting.IsCompleted || !node.Screen!.HasMotion ? 1 : 0;
        if (shown > 0)
            return;
        Motion? wait = null;
        wait = node.Tween(float.PositiveInfinity, Ease.Linear, _ =>
        {
            if (!painting.IsCompleted)
                return;
            wait?.Stop();
            node.Tween(0.4f, Ease.Linear, part =>
            {
                shown = part;
                node.Repaint();
            });
        });
    }

    public void TakeDown() => (painting, image) = (null, null);

    public void Draw(Painter painter, SKRect area, float opacity = 1)
    {
        if (image is null && painting is { IsCompletedSuccessfully: true })
            image = painting.Result.Image;
        if (image is null)
            return;
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * shown * opacity)) };
        painter.Canvas.DrawImage(image, area, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
