namespace OSTREL.InGame;

/// <summary>What the player could still do with his gold before he looks for help elsewhere.</summary>
static class IdleGold
{
    /// <summary>How many times as strong the party would be if all of it went into the slot that gains most.</summary>
    public static double Gain(World world)
    {
        var entities = world.Entities.AsReadOnly();
        var gold = entities.First<PlayerState>().WithDefault(default).Coin.Value;
        var (party, most) = (Strikes.OfAll(entities, areWhole: false), (LargeNumber)0);
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>((fighter, attack) =>
        {
            if (!entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot)
                || !entities.Get<InGamePartyRunner.SlotParameterState>(fighter.SlotEntityId).TryGet(out var parameters)
                || !slot.IsEnbale || parameters.DPS <= 0)
                return;
            var (_, levels) = LogicCalculations.CalculateSlotMultipleLevelUpCost(
                gold, BuyCountUI.Max, parameters.PurchaseCost, slot.Level,
                MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL"), slot.UserDungeonAdventurerId);
            var then = LogicCalculations.CalculateSlotDPS(
                parameters.PurchaseCost, slot.Level + levels, slot.Order, parameters.DPSMultiplier);
            most = LargeNumber.Max(most, Strikes.Of(fighter, attack, entities) * (then / parameters.DPS - 1));
        });
        return party > 0 ? (double)((party + most) / party) : 1;
    }
}
