using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>Everybody has a price. One button gives the party most for it, and says so.</summary>
sealed partial class PartyLooks
{
    /// <summary>
    /// Of the gold at hand. Where it is plenty, a level that costs next to nothing does next to nothing, too.
    /// </summary>
    const double Share = 0.2;

    /// <summary>At least the price of the next press.</summary>
    /// <returns>0 where the gold does not last for it.</returns>
    static LargeNumber SpentOn(SlotOffer offer, LargeNumber gold) => offer.Next.Levels == 0 || offer.Next.Cost > gold
        ? 0
        : LargeNumber.Max(LargeNumber.Max(offer.Next.Cost, gold * Share), 1);

    static LargeNumber LevelFor(
        LargeNumber gold, Rules rules, in InGamePartyRunner.SlotState slot,
        in InGamePartyRunner.SlotParameterState parameters) => slot.Level + rules.LevelUpNum(
            gold, parameters.PurchaseCost, slot.Level, rules.AdvUpgradeCost(0), rules.AllUpgradeCost(0));

    /// <summary>
    /// Where the adviser speaks of somebody, the mark stands with him too. Whoever waits at the gate comes before all.
    /// </summary>
    /// <param name="newcomer">The place from 0 of one who can be paid; below 0 for none.</param>
    /// <returns>The place from 0; below 0 where nothing can be paid.</returns>
    int ShowBest(ReadOnlyEntityCollection entities, int newcomer)
    {
        var best = newcomer >= 0 ? newcomer : AdviceRunner.DueSlot(entities) - 1;
        if (best < 0 || worths[best] == 0)
        {
            best = -1;
            for (var place = 0; place < worths.Length; place++)
                if (worths[place] > (best < 0 ? 0 : worths[best]))
                    best = place;
        }
        // Where there is no choice, nothing is better than anything else.
        var isChoice = false;
        for (var place = 0; place < worths.Length; place++)
            isChoice |= place != best && worths[place] > 0;
        for (var place = 0; place < worths.Length; place++)
            view.Slots[place].IsBest = isChoice && place == best;
        return best;
    }
}
