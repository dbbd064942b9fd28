namespace OSTREL.InGame;

public sealed partial class InGamePrestigeRunner
{
    /// <summary>There from the decision to go home until the party has arrived.</summary>
    /// <param name="Words">A label: what is said on the way.</param>
    /// <param name="HasLeft">The room is empty.</param>
    public record struct PrestigeReturningState(string Words, UserAdventurerData[] Party, bool HasLeft) : IState;

    /// <summary>
    /// Only the server knows how the run stands. The dungeon is entered anew as soon as the player has read all that he
    /// was told.
    /// </summary>
    public record struct UnknownRunState : IState;

    /// <summary>What the party has brought home.</summary>
    /// <param name="Completed">The next run stands ready.</param>
    /// <param name="IsFadeInAnim">The player wants to go down again.</param>
    public record struct PrestigeRewardState(
        LargeNumber UT, LargeNumber GT, RewardData[] RewardsCount, UserAdventurerData[] Party, bool Completed,
        bool IsFadeInAnim) : IState;

    public readonly record struct RewardData(string Name, LargeNumber Count);

    /// <summary>The player has decided: the party goes home.</summary>
    public readonly record struct OnReturnToTownMessage : IMessage;

    /// <summary>The enemy is still on its way into the room.</summary>
    public readonly record struct WaitForReadyMessage : IMessage;

    public readonly record struct ReturnToTownMessage : IMessage;

    /// <summary>The party has left the room.</summary>
    public readonly record struct PrestigeReturnMessage : IMessage;

    /// <summary>The party is home.</summary>
    public readonly record struct PrestigeReturnedMessage : IMessage;

    public readonly record struct RequestedPrestigeDataMsg(
        bool IsSuccess, PlayerPrestigeResponse? PlayerPrestigeResponse) : IMessage;

    public readonly record struct PrestigeRewardMessage(
        LargeNumber PrestigeAddUt, uint ResultElevatorKey, LargeNumber ResultAp, int ResultSkillPoint) : IMessage;

    /// <summary>The player goes down again, and the new run is ready for him.</summary>
    public readonly record struct ReturnToDungeonMessage : IMessage;

    public readonly record struct PrestigeCompletedMessage : IMessage;

    /// <summary>The party stands in its new first room.</summary>
    public readonly record struct ReturnStageTransitionMessage : IMessage;

    /// <summary>The player has pressed the button that leads down. The new run may not be ready yet.</summary>
    readonly record struct GoDownMessage(EntityId Reward) : IMessage;

    readonly record struct EnterAnewMessage : IMessage;

    /// <summary>After a return to town the fighters of the last run are gone.</summary>
    public readonly record struct PartyRenderUpdatedMessage : IMessage;
}
