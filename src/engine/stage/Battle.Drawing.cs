using System.Numerics;

namespace Engine;

/// <summary>One picture of it all.</summary>
public sealed partial class Battle
{
    static readonly Vector3 Night = new(.1f, .04f, .15f);

    readonly List<Spark> sparks = [];
    readonly List<Shown> shown = [];

    /// <param name="now">Seconds, on the clock that <see cref="Actor.Do"/> is told.</param>
    /// <param name="haze">Coloured air in front of the room's own dusk.</param>
    public void Draw(
        float now, IEnumerable<Spark>? more = null, IEnumerable<Coin>? coins = null, Haze haze = default)
    {
        sparks.Clear();
        sparks.AddRange(more ?? []);
        shown.Clear();
        var still = view;
        view = Shake(still, now);
        for (var place = 0; place < heroes.Length; place++)
            if (heroes[place] is { IsReady: true })
                Relieve(place);
        foreach (var actor in heroes.Concat(relieved).Append(Monster).Concat(Guests).OfType<Actor>())
            if (actor.IsReady && actor.Burnt < 1)
                shown.Add(Show(actor, now));
        shown.Sort((a, b) => a.Foot.CompareTo(b.Foot));

        canvas.Begin();
        DrawRoom(now);
        var air = new Haze(Night, Dusk).Behind(haze);
        if (air.Cover > 0)
            canvas.Cover(air);
        foreach (var (actor, _, shadow, _) in shown)
            if (actor.Burnt < .5f)
                Draw(shadow);
        DrawFigures(now);
        canvas.DrawCoins(view, coins ?? []);
        canvas.End();
        view = still;
    }

    void DrawRoom(float now)
    {
        var (next, last) = (Room?.Current, rooms.Get(before)?.Current);
        var isThere = next is { IsReady: true };
        var isWalking = last is { IsReady: true } && (Passage < 1 || !isThere);
        if (!isThere)
            canvas.Clear();
        if (isWalking)
            last!.Draw(view, now, ahead: isThere ? -Passage : 0);
        if (isThere)
            next!.Draw(view, now, ahead: isWalking ? 1 - Passage : 0);
    }

    void DrawFigures(float now)
    {
        // Light burns between the figures, where it is in the room.
        var behind = float.MinValue;
        foreach (var (actor, figure, _, _) in shown)
        {
            var here = actor.Home.Z + .1f;
            if (here > behind)
            {
                DrawSparks(behind, here);
                behind = here;
            }
            var (act, clock) = actor.At(now);
            var flash = act == Act.Hurt ? MathF.Max(actor.Flash, .28f * (1 - clock / .09f)) : actor.Flash;
            var effects = new Effects(flash, actor.Burnt, actor.IsShiny ? .01f + now * .45f : 0);
            Draw(figure, effects);
        }
        DrawSparks(behind, float.MaxValue);
    }

    void DrawSparks(float behind, float before) =>
        canvas.DrawSparks(view, sparks.Where(spark => spark.At.Z > behind && spark.At.Z <= before));

    Shown Show(Actor actor, float now)
    {
        var book = actor.Role.Current;
        var (act, clock) = actor.At(now);
        var (frame, shadow, foot, size) = book.Show(
            act, clock, isBlinking: (int)(now / 2.4f + actor.Rhythm) % 2 == 0, Low);
        var (scale, rise) = (view.Focal / book.View.Focal, Vector2.Zero);
        if (actor.Shift != default)
        {
            // Whoever leaps leaves the shadow on the floor.
            var floor = actor.Home + actor.Shift with { Y = 0 };
            foot += Way(actor.Home, floor);
            rise = Way(floor, actor.Home + actor.Shift) * scale;
        }
        if (act == actor.Attack && actor.Home != MonsterPlace)
            Blows.Add(sparks, actor, act, clock, MonsterPlace + new Vector3(-.75f, 2.3f, 1.3f));
        else if (act == Act.Swing && Victim is { } victim)
            Blows.AddCounter(sparks, victim.Home, clock);
        var place = view.Centre + (foot - book.View.Centre) * scale;
        scale *= size;
        if (actor == Monster && act == Act.Swing && frame.Figure is { } blow)
            place.X += MathF.Max(0, FrontOf(view) - place.X - (blow.Left - frame.Foot.X) * scale);
        var corner = place - frame.Foot.AsVector2() * scale;
        // The small picture also serves while the panel is a hair away from its place: scaling it would show.
        var isSmall = MathF.Abs(view.Focal / book.SmallFocal - 1) < .004f;
        var figure = isSmall
            ? new Shot(frame.Small, place + rise, 1)
            : new(frame.Figure, corner + rise, scale);
        return new(actor, figure, new(shadow, corner, scale * Flipbook.ShadowScale), place.Y);

        Vector2 Way(Vector3 from, Vector3 to)
        {
            var way = book.View.Project(to) - book.View.Project(from);
            return new(way.X, way.Y);
        }
    }

    void Draw(Shot shot, Effects effects = default)
    {
        if (shot.Picture is { } picture)
            canvas.Draw(
                projector.Show(picture), shot.Corner.X + picture.Left * shot.Scale,
                shot.Corner.Y + picture.Top * shot.Scale, shot.Scale, effects);
    }

    readonly record struct Shown(Actor Actor, Shot Figure, Shot Shadow, float Foot);

    /// <param name="Corner">Where the corner of the view lies for which the picture was painted.</param>
    readonly record struct Shot(PackedPainting? Picture, Vector2 Corner, float Scale);
}
