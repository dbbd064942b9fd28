namespace OSTREL.InGame;

public sealed partial class AdventurerRecoveryRunner
{
    /// <summary>The popup with cures for one adventurer.</summary>
    public record struct AdventurerStatusState(uint UserDungeonAdventurerId) : IState;

    /// <summary>The popup with rest for one adventurer.</summary>
    public record struct AdventurerMiningPowerState(uint UserAdventurerId) : IState;

    /// <summary>The popup with cures for the party.</summary>
    public record struct AllStatusState : IState;

    /// <summary>The popup with rest for the party.</summary>
    public record struct AllMiningPowerState : IState;

    /// <summary>The popup that shows how well everybody has rested.</summary>
    public record struct AllMiningPowerResultState(
        UserAdventurerData[] BeforeAdventurerData, UserAdventurerData[] AfterAdventurerData) : IState;

    public enum OpenType { AllStatus, AllMiningPowerState }

    /// <summary>Cure this one.</summary>
    public readonly record struct ClickAdventurerStatusMsg(uint UserDungeonAdventurerId) : IMessage;

    /// <summary>Refill the mining power of this one.</summary>
    public readonly record struct ClickAdventurerMiningPowerMsg(uint UserAdventurerId) : IMessage;

    /// <summary>Cure everybody in the party.</summary>
    public readonly record struct ClickAllStatusMsg : IMessage;

    /// <summary>Refill the mining power of everybody in the party.</summary>
    public readonly record struct ClickAllMiningPowerMsg : IMessage;

    /// <summary>The server has said who stands in the party, and how he is.</summary>
    public readonly record struct RequestedGetUserAdventurersDataMsg(bool IsSuccessful, OpenType OpenType) : IMessage;

    /// <param name="Cost">
    /// An amount of UT, or the player's row of an item, as in all that follow. For a cure also a
    /// <see cref="CureOrder"/>.
    /// </param>
    public readonly record struct RequestAdventurerRecoveryMsg(
        uint UserDungeonAdventurerId, RecoveryContents.RecoveryType Type, object Cost) : IMessage;

    public readonly record struct RequestedAdventurerRecoveryMsg(
        UserDungeonAdventurerData? UserDungeonAdventurerData, RecoveryContents.RecoveryType Type) : IMessage;

    public readonly record struct RequestAllAdventurerRecoveryMsg(
        RecoveryContents.RecoveryType Type, object Cost) : IMessage;

    public readonly record struct RequestedAllAdventurerRecoveryMsg(
        RecoverPartyAdventurerResponse? Respose, RecoveryContents.RecoveryType Type) : IMessage;

    /// <summary>Rest was chosen for one adventurer; some kinds ask first.</summary>
    public readonly record struct ItemRecoveryCheckWindowMessage(
        uint UserAdventurerId, RecoveryContents.RecoveryType Type, object Cost) : IMessage;

    public readonly record struct RequestMiningPowerRecoveryMessage(
        uint UserAdventurerId, RecoveryContents.RecoveryType Type, object Cost) : IMessage;

    public readonly record struct RequestAllMiningRecoveryMsg(
        RecoveryContents.RecoveryType Type, object Cost) : IMessage;

    /// <param name="Rested">Those who feel better, or nobody when the server has refused.</param>
    public readonly record struct RequestedMiningPowerRecoveryMessage(
        UserAdventurerData[] Rested, RecoveryContents.RecoveryType Type) : IMessage;

    /// <summary>The condition has passed, or the answer is there.</summary>
    public readonly record struct CloseMsg : IMessage;
}
