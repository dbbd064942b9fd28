using OSTREL.Database.Master;

namespace Balance;

/// <summary>How somebody plays. In the background the window is open and nobody buys anything.</summary>
/// <param name="TapsPerSecond">While the player looks.</param>
/// <param name="UsesSkills">Whether active skills are learned, and kept for bosses that would win otherwise.</param>
/// <param name="GoesHome">Whether the player goes home when the run gets slow. Others practise on.</param>
/// <param name="MostReturns">Some dungeons let nobody go home more often.</param>
/// <param name="HurriesFrom">The day from which the player returns as soon as that is allowed.</param>
/// <param name="FollowsButtons">
/// Whether the game's own offers decide what is bought, or careful sums. Who follows them also fights bosses at once,
/// with all skills, and gets what others leave out.
/// </param>
/// <param name="Party">
/// How rare the adventurers are, all of them trained up to this mastery. The first presents bring rare ones already.
/// </param>
/// <param name="FirstSkillPoints">What the first steps pay for the house, long before anybody goes home.</param>
/// <param name="BoughtSkillPoints">What the player buys for the house when he comes home first.</param>
/// <param name="Stars">So many of the first party are epic.</param>
/// <param name="SecondsToLook">From one look at the buttons to the next: there is much else to see.</param>
/// <param name="Luck">Another number means other relics, people and finds.</param>
sealed record Player(
    string Name, double TapsPerSecond, bool UsesSkills, double LookingMinutesADay, double BackgroundHoursADay,
    bool GoesHome = true, int MostReturns = int.MaxValue, int HurriesFrom = int.MaxValue,
    AdventurerType.Rarity Party = AdventurerType.Rarity.rare, int Mastery = 1,
    bool FollowsButtons = false, int FirstSkillPoints = 0, int BoughtSkillPoints = 0, int Stars = 0,
    double SecondsToLook = 0, int Luck = 6)
{
    public static readonly Player[] All =
    [
        new("idle", 0, false, 20, 12),
        new("mixed", 2, true, 45, 4),
        new("tapping", 5, true, 90, 0),
    ];

    /// <summary>
    /// Somebody in his first hours, as people have played them. His damage shows whose levels are worth their gold.
    /// </summary>
    public static readonly Player Eager = new(
        "eager", 2, true, 60, 0, Party: AdventurerType.Rarity.common, Mastery: 2, FollowsButtons: true,
        FirstSkillPoints: 10, BoughtSkillPoints: 11, Stars: 2, SecondsToLook: 20);
}
