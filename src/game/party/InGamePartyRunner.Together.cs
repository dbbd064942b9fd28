namespace OSTREL.InGame;

/// <summary>
/// One press raises the whole party, so that all of its members count in the fight and nobody is forgotten in the list.
/// </summary>
public sealed partial class InGamePartyRunner
{
    /// <summary>Whoever has fewer friends reaches them with as many presses.</summary>
    const int Many = 3;

    /// <summary>The lessons need their gold for something else. After a return he calls and raises all.</summary>
    internal static bool RaisesTogether(ReadOnlyWorld world) => RaisesInLeaps(world)
        || (TutorialRunner.IsTaught(world) && MembersOf(world).Count() >= Many);

    /// <summary>The first journey teaches what levels do. Later there are hundreds to buy.</summary>
    internal static bool RaisesInLeaps(ReadOnlyWorld world) => Run.Of(world).Floor.PrestigeNum > 0;

    internal static Together RaiseAll(ReadOnlyWorld world) => Together.Of(
        Rules.Of(world), GuildReader.SeatsOf(world), Run.Of(world).Gold, RaisesInLeaps(world));

    static IEnumerable<Seat> MembersOf(ReadOnlyWorld world) =>
        GuildReader.SeatsOf(world).Where(seat => seat.State is SeatState.Fights or SeatState.Struck);

    static Command OnRaiseEverybody(World world, RaiseEverybodyMessage _)
    {
        var (rules, members) = (Rules.Of(world), MembersOf(world.AsReadOnly()));
        var together = RaiseAll(world.AsReadOnly());
        return new GoldPurchase(together.Price, (uint)together.Levels).Buy(
            world, CoinChangeReason.SlotUpdate, "SlotLevelUp_Coins_Consume", () => Command.Batch(
            [
                .. together.Members.Zip(members, (then, now) => (then.Slot, Levels: (uint)(then.Level - now.Level)))
                    .Where(member => member.Levels > 0)
                    .Select(member => SlotWith(world, MasterData.PartySlots.GetOrder(member.Slot))
                        .Unwrap(slot => Raise(rules, slot, member.Levels), Command.None)),
                InGameEventRunner.CountLevels(
                    (uint)together.Levels, BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForParty),
            ]));
    }
}
