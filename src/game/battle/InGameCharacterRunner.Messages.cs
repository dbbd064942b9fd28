namespace OSTREL.InGame;

public sealed partial class InGameCharacterRunner
{
    /// <summary>Where an adventurer fights.</summary>
    /// <param name="Id">Of his row in this dungeon.</param>
    /// <param name="IsSelectParty">His party is the one that the player watches.</param>
    public readonly record struct Place(uint Id, EntityId SlotEntityId, int SlotOrder, bool IsSelectParty);

    /// <summary>The player watches this party.</summary>
    public readonly record struct ChangePartyMessage(bool IsFirst, EntityId EntityId, bool IsChangeParty) : IMessage;

    /// <summary>A slot has been bought, and its adventurer comes.</summary>
    /// <param name="IsNew">For the first time.</param>
    public readonly record struct GenerationMessage(
        uint Id, EntityId SlotEntityId, int SlotOrder, bool IsNew) : IMessage;

    public readonly record struct GenerationsMessage(
        bool IsFirst, List<Place> CharaDataMap, bool IsChangeParty) : IMessage;

    /// <param name="Command">Runs when they are gone.</param>
    public readonly record struct DestroyMessage(
        bool IsPrestigeKill, List<uint> CharacterIds, Command Command) : IMessage;

    public readonly record struct CharaAndRenderCharaDestroyedMessage(bool IsPrestigeKill) : IMessage;

    public readonly record struct SwapCharacterMessage(
        List<Place> SwapCharacterData, List<UpdatePartyRequest.UserDungeonPartySlot> UserDungeonPartySlots) : IMessage;

    public readonly record struct SwapedCharacterMessage(
        List<UpdatePartyRequest.UserDungeonPartySlot> UserDungeonPartySlots) : IMessage;

    /// <summary>These adventurers have struck in one frame.</summary>
    public readonly record struct AutoAttackMessage(List<uint> AttackCharacterIds) : IMessage;
}
