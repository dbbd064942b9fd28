namespace OSTREL.InGame;

public sealed partial class InGameBattleRunner
{
    public enum PrestigeProgress { None, InProgress, Complete }

    /// <summary>Whose hit it was that killed with damage to spare.</summary>
    public enum SplashType { Tap, MirrorBlade, Adventurer }

    /// <summary>Which dungeon is fought by which party, and whether hits count now.</summary>
    public record struct State(
        uint UserDungeonId, uint DungeonId, EntityId SelectPartyEntityId, bool IsInProgress, bool BossBattlePossible,
        PrestigeProgress PrestigeProgress) : IState;

    /// <summary>There while the mirror blade strikes. Times are in seconds.</summary>
    public record struct MiirrorBladeTimerState(float Interval, float Time, LargeNumber Damage = default) : IState;

    public readonly record struct SelectPartyMessage(bool IsFirst, bool IsChangeParty, EntityId EntityId) : IMessage;

    /// <summary>The player shakes somebody who is out for a few seconds.</summary>
    public readonly record struct WakeMessage(uint CharacterId) : IMessage;

    /// <summary>The player shakes all whom he does not see: he is on his way to their party.</summary>
    public readonly record struct WakeOthersMessage : IMessage;

    public readonly record struct MirrorBladeDamageMessage(
        LargeNumber CurrentAttackDamage, LargeNumber CurrentMaxDps, bool IsCrit) : IMessage;
}
