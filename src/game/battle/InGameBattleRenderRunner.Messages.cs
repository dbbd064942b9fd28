namespace OSTREL.InGame;

public sealed partial class InGameBattleRenderRunner
{
    /// <summary>A fighter whom the player sees.</summary>
    /// <param name="Order">The number of his slot over all parties.</param>
    /// <param name="IsAutoAttackAnimTrigger">His weapon is raised; it comes down with the hit.</param>
    /// <param name="StateId">The status he suffers from, or 0.</param>
    /// <param name="IsPartyChange">He has just walked in: a status that he brings along is no news.</param>
    /// <param name="IsNew">He has never fought for the guild before.</param>
    public record struct CharacterRenderState(
        CharacterModelData.ModelData ModelData, uint Id, int RaceIndex, int Order, bool IsAutoAttackAnimTrigger,
        uint StateId, bool IsPartyChange, bool IsNew) : IState;

    /// <summary>What a fighter's view is made from.</summary>
    public readonly record struct Look(
        uint Id, int RaceIndex, int Order, CharacterModelData.ModelData ModelData);

    public readonly record struct CreateCharacterRenderMessage(Look Character, bool IsNew) : IMessage;

    public readonly record struct CreateCharacterRendersMessage(
        bool IsFirst, List<Look> CharaRenderDataMap, bool IsChangeParty) : IMessage;

    public readonly record struct CharacterRenderUpdateMessage(
        List<uint> DestroyCharacterIds, List<Look> CharaRenderDataMap, bool IsChangeParty,
        List<UpdatePartyRequest.UserDungeonPartySlot> UserDungeonPartySlots) : IMessage;

    public readonly record struct DestroyCharacterRenderMessage(
        bool IsPrestigeKill, List<uint> CharacterIds) : IMessage;

    /// <summary>All fighters of the chosen party stand in the room.</summary>
    public readonly record struct ChangePartySpawnedMessage : IMessage;
}
