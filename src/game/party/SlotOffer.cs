using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>What the gold button of a slot buys now. It follows from the slots alone, so none grows old.</summary>
/// <param name="IsPart">The gold does not last for the next skill, but for some levels on the way there.</param>
public readonly record struct SlotOffer(CoinConsumType Buys, GoldPurchase Next, bool IsPart = false)
{
    const int PartOfTheWay = 10;

    /// <param name="next">The first slot that is not the player's. Those behind it cannot be had yet.</param>
    /// <param name="count">How many levels one press buys, or <see cref="BuyCountUI.Max"/>.</param>
    public static SlotOffer Of(
        Rules rules, in InGamePartyRunner.SlotState slot, LargeNumber price, int next, int count, LargeNumber gold)
    {
        if (slot.Order > next)
            return default;
        if (!slot.IsUnlock || !slot.IsEnbale)
            return new(
                slot.IsUnlock ? CoinConsumType.SlotEnable : CoinConsumType.SlotUnlock,
                new(rules.SlotActivationCost(price), Levels: 1));
        var person = InGameCharacterRunner.FindAdventurer(slot.UserDungeonAdventurerId, out _, out var user)
            ? user.Adventurer
            : null;
        var (cost, levels) = rules.SlotPress(slot.Order, price, slot.Level, count, gold, person);
        if (count == BuyCountUI.Max && cost > gold
            && rules.SlotPress(slot.Order, price, slot.Level, PartOfTheWay, gold, person) is var part
            && part.Price <= gold)
            return new(CoinConsumType.SlotLevelUp, new(part.Price, (uint)part.Levels), IsPart: true);
        return new(CoinConsumType.SlotLevelUp, new(cost, (uint)levels));
    }
}
