using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// The painted fight below the interface. The views of the scene put people and monsters into it, and let things happen
/// there for a while. Time is the game's own, and nothing has to be seen for it to go on.
/// </summary>
public sealed class FightPicture : IStage, IDisposable
{
    /// <summary>After so many seconds the clock of all motions begins anew, before it loses its exactness.</summary>
    const float Day = 1000 * MathF.Tau / 2.6f;

    /// <summary>How far the skills on the panel's edge reach into the fight.</summary>
    const float SkillsHeight = 100;

    /// <summary>What stands at the right side of the picture keeps so far from its edge.</summary>
    const float Margin = 20;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    /// <param name="IsSeen">Otherwise there is nothing to be seen of it until it is over.</param>
    readonly record struct Event(float Since, float Seconds, Action<float> Show, bool IsSeen);

    readonly InGameLayout layout;
    readonly Screen screen;
    readonly Frames frames;
    readonly GameWindow? window;
    readonly StageCanvas canvas;
    readonly List<Event> events = [];
    readonly List<(Node Node, Func<Vector3> Place)> pinned = [];
    double start;
    (float Since, float Seconds) hold;
    SKSizeI size;
    bool hasFailed;

    public FightPicture(InGameLayout layout, Screen screen, Frames frames)
    {
        (this.layout, this.screen, this.frames, start) = (layout, screen, frames, frames.Time.TotalSeconds);
        window = GameContext.Current.Find<GameWindow>();
        canvas = window is null ? new PaperCanvas() : new WindowCanvas();
        Battle = new(canvas);
        Resize(screen.ToPixels(Area).Size);
        if (window is not null)
            window.Stage = this;
    }

    public Battle Battle { get; }

    /// <summary>The time in seconds, on the clock of the <see cref="Actor"/>s.</summary>
    public float Now => (float)(frames.Time.TotalSeconds - start);

    /// <summary>What events add to the picture that is being drawn.</summary>
    public List<Spark> Sparks { get; } = [];
    public List<Coin> Coins { get; } = [];

    /// <summary>Colours the room behind the fighters.</summary>
    public Haze Haze { get; set; }

    /// <summary>Where the player has struck last.</summary>
    public Vector3 Finger { get; set; } = Battle.MonsterPlace;

    /// <summary>How open the stage is: from 0 above the high panel to 1 above the low one.</summary>
    public float Openness =>
        (layout.PanelEdge - InGameLayout.HighEdge) / (InGameLayout.LowEdge - InGameLayout.HighEdge);

    public SKRect Area => new(0, 0, 1440, 870 + 1210 * Openness);

    public int Rate => layout.IsPanelMoving ? 60 : events.Exists(static one => one.IsSeen) || IsAnybodyBusy ? 30 : 20;

    bool IsAnybodyBusy => Battle.Passage < 1 || IsBusy(Battle.Monster) || Battle.Heroes.Any(IsBusy);

    /// <summary>
    /// Lets something happen: it hears in every picture how many seconds have passed, and at the end once that all
    /// have.
    /// </summary>
    public void Play(float seconds, Action<float> show) => Add(seconds, show, isSeen: true);

    public void After(float seconds, Action action) => Add(seconds, isSeen: false, show: clock =>
    {
        if (clock >= seconds)
            action();
    });

    /// <summary>
    /// Waits for the painters, but not for long: a window that nobody sees paints nothing, and no fight depends on it.
    /// </summary>
    public Task Painted(Func<bool> isReady, TimeSpan? patience = null)
    {
        var due = frames.RealTime + (patience ?? Patience);
        return frames.WaitUntil(() => isReady() || frames.RealTime > due);
    }

    /// <summary>The player wants fewer effects.</summary>
    public bool IsCalm => screen.IsCalm;

    /// <summary>A heavy blow: for a moment all stand as they are, and only light flies on.</summary>
    public void Hold(float seconds)
    {
        if (!IsCalm)
            hold = (Now, seconds);
    }

    /// <summary>The camera shakes, less and less.</summary>
    public void Shake(float strength, float seconds)
    {
        if (!IsCalm)
            Play(seconds, clock => Battle.Tremor = strength * (1 - clock / seconds));
    }

    /// <summary>The point of the canvas that shows a place of the room.</summary>
    public SKPoint Find(Vector3 place)
    {
        var pixel = Battle.Project(place) * 1440 / canvas.Width;
        return new(pixel.X, pixel.Y);
    }

    /// <summary>How high somebody is on the canvas, with wings and hat.</summary>
    public float HeightOf(Actor actor) => Battle.HeightOf(actor) * 1440 / canvas.Width;

    /// <summary>
    /// So far up, in units of the room, somebody can fly before signs and buttons hide him, or the number of the blow.
    /// </summary>
    public float SkyOver(Actor actor)
    {
        var (foot, above) = (Find(actor.Home).Y, Find(actor.Home + Vector3.UnitY).Y);
        var ceiling = InGameLayout.EnemyInfoFoot + HitNumbers.Highest * Openness;
        return MathF.Max(0, (foot - HeightOf(actor) - ceiling) / (foot - above));
    }

    /// <summary>The place of the room over which the player's gold is counted.</summary>
    public Vector3 Purse => Locate(new(84, 66), distance: 15);

    /// <summary>The place of the room that a point of the canvas shows, so far from the camera.</summary>
    public Vector3 Locate(SKPoint point, float distance) =>
        Battle.Locate(new Vector2(point.X, point.Y) * canvas.Width / 1440, distance);

    /// <summary>Keeps a node with its foot at a place of the room, also while the panel moves.</summary>
    /// <param name="place">Fighters have other places when the panel is low.</param>
    /// <param name="isLasting">
    /// Then it lies below all that is only said or shown for a moment, but above the field that takes taps.
    /// </param>
    public void Pin(Node node, Func<Vector3> place, bool isLasting = false)
    {
        Unpin(node);
        pinned.Add((node, place));
        layout.Fight.Insert(isLasting ? 1 : layout.Fight.Children.Count, node);
        Place(node, place());
    }

    public void Unpin(Node node)
    {
        if (pinned.RemoveAll(pin => pin.Node == node) > 0)
            layout.Fight.Remove(node);
    }

    public void Draw(SKSizeI size, double time)
    {
        try
        {
            if (size != this.size)
                Resize(size);
            Sparks.Clear();
            Coins.Clear();
            Haze = default;
            var now = Now;
            Finish();
            foreach (var (since, _, show, _) in events.ToArray())
                show(now - since);
            PlacePinned();
            var isHeld = now >= hold.Since && now < hold.Since + hold.Seconds;
            Battle.Draw(isHeld ? hold.Since : now, Sparks, Coins, Haze);
        }
        catch (Exception problem)
        {
            // The fight goes on without a picture. Once is enough for the log.
            if (!hasFailed)
                Log.Error($"The fight cannot be drawn. {problem}");
            hasFailed = true;
        }
    }

    public void Show(SKPointI corner, Offscreen target) => (canvas as WindowCanvas)?.Show(corner, target);

    /// <summary>Without a window: the fight as it is now.</summary>
    public SKImage Paint(SKSizeI size)
    {
        Resize(size);
        Battle.Finish();
        Draw(size, 0);
        return ((PaperCanvas)canvas).Snapshot();
    }

    public void Dispose()
    {
        if (window is not null && window.Stage == this)
            window.Stage = null;
        Battle.Dispose();
        canvas.Dispose();
    }

    void Resize(SKSizeI size)
    {
        this.size = size;
        Battle.Resize(size.Width, size.Height);
        PlacePinned();
    }

    /// <summary>Whom they belong to may be thrown about, or walk on.</summary>
    void PlacePinned()
    {
        foreach (var (node, place) in pinned)
            Place(node, place());
    }

    void Place(Node node, Vector3 place)
    {
        (node as StatusMark)?.Fit(Openness);
        var (foot, size) = (Find(place), node.Measure(1440, 2560));
        // The high panel leaves little room: nothing may hide behind the enemy's hit points, or hide the skills.
        (node.Left, node.Top) = (
            MathF.Round(MathF.Min(foot.X - size.Width / 2, Area.Right - size.Width - Margin)),
            MathF.Max(
                InGameLayout.EnemyInfoFoot,
                MathF.Round(MathF.Min(foot.Y, layout.PanelEdge - SkillsHeight) - size.Height)));
    }

    bool IsBusy(Actor? actor) => actor is { Act: not Act.Idle } && Now - actor.Since < 1;

    void Add(float seconds, Action<float> show, bool isSeen)
    {
        Finish();
        events.Add(new(Now, seconds, show, isSeen));
    }

    /// <summary>Whoever is over is told so, whether anybody looks or not.</summary>
    void Finish()
    {
        while (Now > Day)
            BeginDay();
        for (var i = 0; i < events.Count; i++)
            if (Now - events[i].Since >= events[i].Seconds)
            {
                var over = events[i];
                events.RemoveAt(i--);
                over.Show(over.Seconds);
            }
    }

    /// <summary>A day holds a whole number of breaths, so nobody starts.</summary>
    void BeginDay()
    {
        start += Day;
        hold.Since -= Day;
        for (var i = 0; i < events.Count; i++)
            events[i] = events[i] with { Since = events[i].Since - Day };
        foreach (var actor in Battle.Heroes.Append(Battle.Monster).Concat(Battle.Guests).OfType<Actor>())
        {
            actor.Do(actor.Act, actor.Since - Day);
            actor.OutSince -= Day;
        }
    }
}
