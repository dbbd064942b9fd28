using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>
/// When somebody is proposed to make way for another. Players grow fond of their friends, and a few per cent are no
/// reason to send one home. Whoever wants that himself may do it at any time.
/// </summary>
public static class Farewell
{
    /// <summary>The exchange alone must make the first party so many times as strong.</summary>
    public const double Worth = 1.5;

    /// <summary>The same where the one who goes has only just come.</summary>
    const double WorthSoSoon = 2;

    /// <param name="people">How many stand in all parties. The more there are, the less one of them can change.</param>
    public static double LeastFor(UserAdventurerData goes, int people) => goes.HasJustCome
        ? WorthSoSoon
        : 1 + (Worth - 1) * PartySlotData.PerParty / Math.Max(PartySlotData.PerParty, people);
}
