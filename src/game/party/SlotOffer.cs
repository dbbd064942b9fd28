using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>What the gold button of a slot buys now. It follows from the slots alone, so none grows old.</summary>
public readonly record struct SlotOffer(CoinConsumType Buys, GoldPurchase Next)
{
    /// <summary>So many levels are bought where the gold does not last for all up to the next milestone.</summary>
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
        var (order, level) = (slot.Order, slot.Level);
        var press = Press(count);
        if (count == BuyCountUI.Max && (press.Price > gold || press.Levels <= 1))
            press = Press(PartOfTheWay) is var part && part.Levels == PartOfTheWay ? part : Press(1);
        return new(CoinConsumType.SlotLevelUp, new(press.Price, (uint)press.Levels));

        (LargeNumber Price, LargeNumber Levels) Press(int levels) =>
            rules.SlotPress(order, price, level, levels, gold, person);
    }
}
