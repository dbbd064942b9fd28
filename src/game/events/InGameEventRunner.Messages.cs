using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGameEventRunner
{
    /// <summary>The player's missions may have changed.</summary>
    public readonly record struct GetUserEventGroupsMessage(bool isMissionRewardReceivable, bool IsDailyLogin) : IMessage;
}
