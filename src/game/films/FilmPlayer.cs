namespace OSTREL.Films;

/// <summary>
/// The one way to show a film. In a runner:
/// <code>
/// return Dispatch.FromLoopTask(async cancel =>
/// {
///     await FilmPlayer.Play(new BoxFilm(look), cancel);
///     return new SeenMessage();
/// });
/// </code>
/// </summary>
public static class FilmPlayer
{
    public static bool IsPlaying(Screen screen) => screen.Covers.Children.Any(cover => cover is Film);

    /// <summary>
    /// Lies over all views and windows and takes every press. Ends when the player wants to go on, and takes the film
    /// away however it ends. Films that come together are shown one after the other.
    /// </summary>
    public static async Task Play(Film film, CancellationToken cancel)
    {
        if (GameContext.Current.Find<Screen>() is not { } screen)
            return;
        await Frames.Current.WaitUntil(() => !IsPlaying(screen), cancel);
        film.OnSound ??= SE.PlayInFilm;
        screen.Covers.Insert(0, film); // curtains between scenes still hide it
        try
        {
            await Frames.Current.WaitUntil(() => film.Over.IsCompleted, cancel);
            // While it fades, a second press of a hasty player hits nothing below.
            await film.Tween(0.25f, Ease.In, part => film.Opacity = 1 - part);
        }
        finally
        {
            film.Parent?.Remove(film);
        }
    }
}
