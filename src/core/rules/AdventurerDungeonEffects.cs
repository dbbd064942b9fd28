using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What this dungeon adds to the damage of the party's adventurers, by slot.</summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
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
        SumUp();
    }

    public static void Forget(int partySlotOrder)
    {
        if (Current.Remove(partySlotOrder))
            SumUp();
    }

    public static LargeNumber GetTotalDpsAdditive() => LogicCalculations.Now.DungeonDps;

    public static LargeNumber GetTotalDpsMultiplier() => 1 + GetTotalDpsAdditive();

    public static void AllClear()
    {
        Current.Clear();
        SumUp();
    }

    static void SumUp() => LogicCalculations.Now = LogicCalculations.Now with
    {
        DungeonDps = Current.Values.Aggregate((LargeNumber)0, (sum, slot) => sum + slot),
    };
}
