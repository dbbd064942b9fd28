namespace Engine;

/// <summary>
/// Several motions at their times, played as one with <see cref="Node.Play"/>. Whoever awaits it goes on at its end,
/// and finishing it early shows the end at once, triggers included.
/// </summary>
public sealed class Timeline
{
    readonly List<Part> parts = [];

    public float Seconds { get; private set; }

    /// <summary>After all that was added before.</summary>
    public Timeline Then(float seconds, Func<float, float> ease, Action<float> show) =>
        At(Seconds, seconds, ease, show);

    public Timeline At(float start, float seconds, Func<float, float> ease, Action<float> show)
    {
        parts.Add(new(start, seconds, ease, show));
        Seconds = Math.Max(Seconds, start + seconds);
        return this;
    }

    /// <summary>A trigger: a sound, another picture.</summary>
    public Timeline Call(Action trigger) => At(Seconds, 0, Ease.Linear, _ => trigger());

    public Timeline Call(float start, Action trigger) => At(start, 0, Ease.Linear, _ => trigger());

    public Timeline Wait(float seconds)
    {
        Seconds += seconds;
        return this;
    }

    internal void Show(float time)
    {
        foreach (var part in parts)
            if (!part.IsOver && time >= part.Start)
            {
                part.IsOver = time >= part.Start + part.Seconds;
                part.Show(part.Ease(part.IsOver ? 1 : (time - part.Start) / part.Seconds));
            }
    }

    sealed record Part(float Start, float Seconds, Func<float, float> Ease, Action<float> Show)
    {
        public bool IsOver { get; set; }
    }
}
