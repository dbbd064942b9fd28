using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGameBattleRunner
{
    public enum PrestigeProgress { None, InProgress, Complete }

    /// <summary>Which dungeon is fought by which party, and whether hits count now.</summary>
    public record struct State(
        uint UserDungeonId, uint DungeonId, EntityId SelectPartyEntityId, bool IsInProgress, bool BossBattlePossible,
        PrestigeProgress PrestigeProgress) : IState;

    public readonly record struct SelectPartyMessage(bool IsFirst, bool IsChangeParty, EntityId EntityId) : IMessage;
}
