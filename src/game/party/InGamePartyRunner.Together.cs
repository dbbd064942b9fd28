namespace OSTREL.InGame;

/// <summary>
/// One press raises the whole party, so that all of its members count in the fight and nobody is forgotten in the list.
/// </summary>
public sealed partial class InGamePartyRunner
{
    /// <summary>
    /// The player gets to know his first party, and decides himself whom he raises. For a second one too that would be
    /// work.
    /// </summary>
    internal static bool RaisesTogether(ReadOnlyWorld world) => Run.Of(world).HasReturned
        || MembersOf(world).Count() > InGameContents.MAX_PARTY_ADVENTURER_NUM;

    internal static Together RaiseAll(ReadOnlyWorld world, LargeNumber gold) =>
        Together.Of(Rules.Of(world), Run.DungeonOf(world), GuildReader.SeatsOf(world), gold);

    internal static Together NextFelt(ReadOnlyWorld world) =>
        Together.NextFelt(Rules.Of(world), Run.DungeonOf(world), GuildReader.SeatsOf(world));

    internal static bool FeelsFriend(ReadOnlyWorld world, LargeNumber gold) =>
        Together.FeelsFriend(Rules.Of(world), Run.DungeonOf(world), GuildReader.SeatsOf(world), gold);

    static IEnumerable<Seat> MembersOf(ReadOnlyWorld world) =>
        GuildReader.SeatsOf(world).Where(seat => seat.IsInParty);

    static Command OnRaiseEverybody(World world, RaiseEverybodyMessage message)
    {
        var rules = Rules.Of(world);
        var rising = message.Read.Members
            .Join(MembersOf(world), then => then.Slot, now => now.Slot, (then, now) => (
                now.Slot, Levels: then.Level - now.Level, Price: now.PriceUpTo(then.Level, rules)))
            .Where(member => member.Levels > 0).ToArray();
        var levels = (uint)rising.Sum(member => (double)member.Levels);
        return new GoldPurchase(rising.Aggregate((LargeNumber)0, (sum, member) => sum + member.Price), levels).Buy(
            world, CoinChangeReason.SlotUpdate, "SlotLevelUp_Coins_Consume", () => Command.Batch(
            [
                .. rising.Select(member => SlotWith(world, MasterData.PartySlots.GetOrder(member.Slot))
                    .Unwrap(slot => Raise(rules, slot, (uint)member.Levels), Command.None)),
                InGameEventRunner.CountLevels(levels, BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForParty),
            ]));
    }
}
