namespace OSTREL.InGame;

/// <summary>How fast the party gets on.</summary>
/// <param name="Room">Where it is, counted through all floors.</param>
/// <param name="Since">When it came there, in the time of the fight.</param>
/// <param name="Last">How many seconds the last room has taken; 0 where nobody knows.</param>
/// <param name="Before">The same for the one before it.</param>
/// <param name="First">And for the one before that.</param>
/// <param name="Strength">That of the party, when somebody last looked.</param>
public readonly record struct RoomPace(
    LargeNumber Room, TimeSpan Since, double Last, double Before, double First, LargeNumber Strength = default)
{
    /// <summary>A room in which the party stands is slow only when it takes so many times as long.</summary>
    const int Patience = 8;

    /// <summary>So many times as strong, the party is another one.</summary>
    const int Leap = 2;

    /// <summary>Whoever begins anew, or has just come to the fight, begins to count.</summary>
    public RoomPace Enter(LargeNumber room, TimeSpan now) => Room == 0 || room <= Room
        ? new(room, now, Last: 0, Before: 0, First: 0, Strength)
        : new(room, now, (now - Since).TotalSeconds / (double)(room - Room), Last, Before, Strength);

    /// <summary>After a leap, such as by new relics, the last rooms tell nothing about the next.</summary>
    public RoomPace Grow(LargeNumber strength, TimeSpan now) =>
        (strength < Strength * Leap ? this : new(Room, now, Last: 0, Before: 0, First: 0)) with
        {
            Strength = strength,
        };

    /// <summary>A boss waits while the player reads, and that makes no slow journey either.</summary>
    public RoomPace Wait(TimeSpan time) => this with { Since = Since + time };

    /// <summary>
    /// A boss who has beaten the party, or a player who has only watched, makes no slow journey: the fastest of three
    /// rooms counts. Nor is a slow one over with one fast room.
    /// </summary>
    /// <param name="isSlow">It has been slow until now, and the room in the middle counts.</param>
    public double SecondsAt(TimeSpan now, bool isSlow = false)
    {
        double[] rooms = [.. new[] { Last, Before, First }.Order()];
        return Room == 0 ? 0 : Math.Max(rooms[isSlow ? 1 : 0], (now - Since).TotalSeconds / Patience);
    }
}
