using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>Everybody has a price. One button gives the party most for it, and says so.</summary>
sealed partial class PartyLooks
{
    /// <summary>The mark stands where the adviser would spend the gold, so that the player hears one opinion.</summary>
    /// <returns>The place from 0; below 0 where nothing can be paid that is worth a long way.</returns>
    int ShowBest(ReadOnlyWorld world, LargeNumber gold)
    {
        var buy = AdviceRunner.BestBuy(world);
        var best = buy.Slot - 1;
        bool IsPayable(SlotOffer offer) => !isUnlocking && offer.Next.Levels > 0 && offer.Next.Cost <= gold;
        var marked = best >= 0 && IsPayable(offers[best]) ? best : -1;
        // Where there is no choice, nothing is better than anything else.
        var isChoice = offers.Count(IsPayable) > 1;
        for (var place = 0; place < offers.Length; place++)
            view.Slots[place].IsBest = isChoice && place == marked;
        return buy.Gain > 1 ? marked : -1;
    }
}
