using OSTREL.Database.Master;

namespace Balance;

/// <summary>How somebody plays. In the background the window is open and nobody buys anything.</summary>
/// <param name="TapsPerSecond">While the player looks.</param>
/// <param name="UsesSkills">Whether active skills are learned, and kept for bosses that would win otherwise.</param>
/// <param name="GoesHome">Whether the player goes home when the run gets slow. Others practise on.</param>
/// <param name="MostReturns">Some dungeons let nobody go home more often.</param>
/// <param name="HurriesFrom">The day from which the player returns as soon as that is allowed.</param>
/// <param name="FollowsButtons">Whether the game's own offers decide what is bought, or careful sums.</param>
/// <param name="Party">
/// How rare the adventurers are, all of them trained up to this mastery. The first presents bring rare ones already.
/// </param>
/// <param name="FirstSkillPoints">What the first steps pay for the house, long before anybody goes home.</param>
sealed record Player(
    string Name, double TapsPerSecond, bool UsesSkills, double LookingMinutesADay, double BackgroundHoursADay,
    bool GoesHome = true, int MostReturns = int.MaxValue, int HurriesFrom = int.MaxValue,
    AdventurerType.Rarity Party = AdventurerType.Rarity.rare, int Mastery = 1,
    bool FollowsButtons = false, int FirstSkillPoints = 0)
{
    public static readonly Player[] All =
    [
        new("idle", 0, false, 20, 12),
        new("mixed", 2, true, 45, 4),
        new("tapping", 5, true, 90, 0),
    ];

    /// <summary>A player whose damage shows whose levels are worth their gold.</summary>
    public static readonly Player Eager = new("eager", 3, true, 60, 0, FollowsButtons: true, FirstSkillPoints: 10);
}
