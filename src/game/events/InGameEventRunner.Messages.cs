using Loomwork;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

public sealed partial class InGameEventRunner
{
    /// <summary>The player's missions may have changed.</summary>
    public readonly record struct GetUserEventGroupsMessage(
        bool isMissionRewardReceivable, bool IsDailyLogin) : IMessage;

    /// <summary>The player has done what a mission for beginners asks for.</summary>
    public readonly record struct CompletedBeginnerMissionConditionMessage(
        BeginnerMissionData.CompletionEnum Completion) : IMessage;
}
