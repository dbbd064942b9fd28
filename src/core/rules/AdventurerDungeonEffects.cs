using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What this dungeon adds to the damage of the party's adventurers, by slot.</summary>
public static class AdventurerDungeonEffects
{
    sealed class Table : Dictionary<int, LargeNumber>;

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    /// <summary>An adventurer with a status effect adds nothing.</summary>
    public static void UpdateSlotDpsAdditive(int partySlotOrder, LargeNumber effectValue, bool isStatusEffectOn)
    {
        if (isStatusEffectOn)
            Current.Remove(partySlotOrder);
        else
            Current[partySlotOrder] = effectValue;
    }

    public static void Forget(int partySlotOrder) => Current.Remove(partySlotOrder);

    public static LargeNumber GetTotalDpsAdditive()
    {
        LargeNumber total = 0;
        foreach (var additive in Current.Values)
            total += additive;
        return total;
    }

    public static LargeNumber GetTotalDpsMultiplier() => 1 + GetTotalDpsAdditive();

    public static void AllClear() => Current.Clear();
}
