namespace OSTREL.InGame;

/// <summary>
/// One press raises the whole party. After a return that spares a press on everybody, and the first friends keep up
/// with the last.
/// </summary>
public sealed partial class InGamePartyRunner
{
    /// <summary>Of the gold at hand. The rest is for what the player chooses himself.</summary>
    const double SharedPart = 0.5;

    /// <summary>
    /// Everybody has the same share of the gold, and what it does not reach stays with the player.
    /// </summary>
    /// <returns>The price of all, and the levels by slot from 0.</returns>
    internal static (GoldPurchase Next, uint[] Levels) RaiseAll(Rules rules, ReadOnlyEntityCollection entities)
    {
        var (levels, price, members) = (new uint[MasterData.PartySlots.GetCount], (LargeNumber)0, 0);
        entities.ForEach<SlotState>(slot => members += slot is { IsUnlock: true, IsEnbale: true } ? 1 : 0);
        if (members == 0)
            return (default, levels);
        var share = Run.Of(entities).Gold * SharedPart / members;
        var (cheaper, allCheaper) = (rules.AdvUpgradeCost(0), rules.AllUpgradeCost(0));
        entities.ForEach<SlotState, SlotParameterState>((slot, parameters) =>
        {
            if (slot is not { IsUnlock: true, IsEnbale: true })
                return;
            var more = LargeNumber.Min(
                rules.LevelUpNum(share, parameters.PurchaseCost, slot.Level, cheaper, allCheaper),
                rules.LastSlotLevel - slot.Level);
            if (more < 1)
                return;
            levels[slot.Order - 1] = (uint)more;
            price += rules.SlotLevelUpCost(parameters.PurchaseCost, slot.Level, more, cheaper, allCheaper);
        });
        return (new(price, (uint)levels.Sum(more => more)), levels);
    }

    static Command OnRaiseEverybody(World world, RaiseEverybodyMessage _)
    {
        var rules = Rules.Of(world);
        var (next, levels) = RaiseAll(rules, world.Entities.AsReadOnly());
        return next.Buy(world, CoinChangeReason.SlotUpdate, "SlotLevelUp_Coins_Consume", () => Command.Batch(
        [
            .. levels.Index().Where(slot => slot.Item > 0).Select(slot =>
                SlotWith(world, slot.Index + 1).Unwrap(row => Raise(rules, row, slot.Item), Command.None)),
            InGameEventRunner.CountLevels(
                next.Levels, BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForParty),
        ]));
    }
}
