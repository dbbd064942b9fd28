namespace OSTREL.Server;

/// <summary>
/// How many have joined today, and from where. Whoever makes one guild after the other would otherwise live on the
/// presents for newcomers. It is never written down.
/// </summary>
public sealed class Arrivals
{
    const int Welcome = 5;

    readonly Lock gate = new();
    readonly Dictionary<string, int> today = [];
    DateTime day;

    /// <summary>Counts a newcomer. False when too many from his network have had a present today.</summary>
    public bool Greet(Call call)
    {
        lock (gate)
        {
            if (day != call.Today)
                today.Clear();
            day = call.Today;
            return (today[call.Origin] = today.GetValueOrDefault(call.Origin) + 1) <= Welcome;
        }
    }
}
