using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>Who leaves the guild for good leaves something behind.</summary>
public sealed class FarewellEndpoints(Rewards rewards) : IEndpoints
{
    const int MostAtOnce = 10;

    public void Map(Routes routes) => routes.Map(ApiTable.AdventurerFarewell, SayFarewell);

    /// <summary>
    /// All that the player is shown. Who fights or stands on the market is among them, so that nobody is missed.
    /// </summary>
    public static IEnumerable<UserAdventurerData> Candidates(Call call) =>
    [
        .. Guild.All(call).Where(CanLeave),
        // In an older guild their numbers may be somebody else's by now.
        .. from listing in Listing.Mine(call)
           let person = listing.Wares.Adventurer
           where person is not null
           select person with { Id = uint.MaxValue - listing.Id, IsOnMarket = true },
    ];

    /// <summary>Whether somebody may leave: those who have been there from the first day belong to the house.</summary>
    static bool CanLeave(UserAdventurerData adventurer) =>
        adventurer.Adventurer is { FixedAdventurerNameId: null } born && !born.isTutorialChara();

    /// <summary>All of them go, or nobody does.</summary>
    AdventurerFarewellResponse SayFarewell(Call call)
    {
        var leaving = call.Read<AdventurerFarewellRequest>().UserAdventurerIds
            .Select(id => Guild.Find(call, id)).DistinctBy(adventurer => adventurer.Id).ToArray();
        Reasons.NotAllowed.Unless(
            leaving.Length is > 0 and <= MostAtOnce
            && leaving.All(adventurer => CanLeave(adventurer) && !Guild.IsBusy(call, adventurer.Id)));

        foreach (var adventurer in leaving)
            Guild.Remove(call, adventurer.Id);
        return new()
        {
            // Piece by piece, for the client counts them.
            GivenResourceData =
            [
                .. from adventurer in leaving
                   from gift in FarewellGift.Of(adventurer.Adventurer!)
                   from _ in Enumerable.Range(0, gift.Num)
                   select rewards.Give(call, gift.Type, gift.RewardId, 1),
            ],
        };
    }
}
