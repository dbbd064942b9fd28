namespace OSTREL.InGame;

/// <summary>How fast the party gets on.</summary>
/// <param name="Room">Where it is, counted through all floors.</param>
/// <param name="Since">When it came there, in the time of the fight.</param>
/// <param name="Seconds">What the rooms before have taken; 0 where nobody knows.</param>
public readonly record struct RoomPace(LargeNumber Room, TimeSpan Since, double Seconds)
{
    /// <summary>Whoever begins anew, or has just come to the fight, begins to count.</summary>
    public RoomPace Enter(LargeNumber room, TimeSpan now)
    {
        if (Room == 0 || room <= Room)
            return new(room, now, Seconds: 0);
        var each = (now - Since).TotalSeconds / (double)(room - Room);
        return new(room, now, Seconds == 0 ? each : (Seconds + each) / 2);
    }

    /// <summary>The room in which the party stands counts once it takes longer than those before.</summary>
    public double SecondsAt(TimeSpan now) => Room == 0 ? 0 : Math.Max(Seconds, (now - Since).TotalSeconds);
}
