namespace OSTREL.Api;

/// <summary>
/// Lets the calls that change something through one at a time, in the order in which they began. Every call gives its
/// own place back, however it ends, so none can block the others.
/// </summary>
sealed class RequestQueue
{
    /// <summary>Whoever has not taken over a reply by now never will: its screen is gone.</summary>
    static readonly TimeSpan LongestHold = TimeSpan.FromSeconds(10);

    readonly List<Place> places = [];
    bool isClosed;

    public IReadOnlyList<string> Names => [.. places.Select(place => place.Name)];

    /// <summary>Waits for this call's turn. Null when the queue was closed first: the call must not be sent.</summary>
    public async Task<Place?> Enter(string name, CancellationToken cancel)
    {
        var place = new Place(this, name);
        places.Add(place);
        try
        {
            if (!isClosed && !IsTurnOf(place))
                await Frames.Current.WaitUntil(() => isClosed || !places.Contains(place) || IsTurnOf(place), cancel);
        }
        catch
        {
            place.Dispose();
            throw;
        }
        if (!isClosed && places.Contains(place))
            return place;
        place.Dispose();
        return null;
    }

    /// <summary>Lets the next call through after a reply that was held. Without one it does nothing.</summary>
    public void Release()
    {
        if (places is [{ HeldSince: not null }, ..])
            places.RemoveAt(0);
    }

    /// <summary>Ends all calls that wait, and every new one, until the queue is opened again.</summary>
    public void Close() => isClosed = true;

    /// <summary>Ends all calls that wait; new ones are let through.</summary>
    public void Reopen()
    {
        isClosed = false;
        places.Clear();
    }

    bool IsTurnOf(Place place)
    {
        if (places[0].HeldSince is { } since && Frames.Current.RealTime - since > LongestHold)
            places.RemoveAt(0);
        return places[0] == place;
    }

    public sealed class Place(RequestQueue queue, string name) : IDisposable
    {
        public string Name => name;

        /// <summary>When the reply came that somebody still has to take over.</summary>
        public TimeSpan? HeldSince { get; private set; }

        /// <summary>Keeps the place until <see cref="Release"/>.</summary>
        public void Hold() => HeldSince = Frames.Current.RealTime;

        public void Dispose()
        {
            if (HeldSince is null)
                queue.places.Remove(this);
        }
    }
}
