using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>What the gold button of a slot buys now.</summary>
public readonly record struct SlotOffer(CoinConsumType Buys, GoldPurchase Next)
{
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
        var press = count == BuyCountUI.Max
            ? rules.SlotMilestone(slot.Order, price, slot.Level, gold, person)
            : rules.SlotPress(slot.Order, price, slot.Level, count, gold, person);
        return new(CoinConsumType.SlotLevelUp, new(press.Price, (uint)press.Levels));
    }
}
