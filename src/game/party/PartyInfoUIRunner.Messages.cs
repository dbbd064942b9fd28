using Loomwork;

namespace OSTREL.InGame;

public sealed partial class PartyInfoUIRunner
{
    /// <summary>What the gold button of a slot buys.</summary>
    public enum CoinConsumType { None, SlotUnlock, SlotEnable, SlotLevelUp }

    /// <summary>A purchase is in place.</summary>
    public readonly record struct ReflectedInUIMessage(CoinConsumType BeforeType, int SlotOrder) : IMessage;
}
