using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>What the gold button of a slot buys now. It follows from the slots alone, so none grows old.</summary>
public readonly record struct SlotOffer(CoinConsumType Buys, GoldPurchase Next)
{
    /// <summary>So many levels are bought where the gold does not last for all up to the next milestone.</summary>
    const int Few = 10;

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
            press = PartOfTheWay();
        return new(CoinConsumType.SlotLevelUp, new(press.Price, (uint)press.Levels));

        // Up to the level that the card names, or else as many as fit.
        (LargeNumber Price, LargeNumber Levels) PartOfTheWay()
        {
            var next = MasterData.PartySlotBoostData.GetNextLevel(order, level) ?? level + Few;
            foreach (var few in new[] { (int)(next - level), Few })
                if (Press(few) is var part && part.Levels == few)
                    return part;
            return Press(1);
        }

        (LargeNumber Price, LargeNumber Levels) Press(int levels) =>
            rules.SlotPress(order, price, level, levels, gold, person);
    }
}
