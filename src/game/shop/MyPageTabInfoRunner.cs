using Loomwork;

namespace OSTREL.InGame;

/// <summary>The player's own stall.</summary>
public sealed class MyPageTabInfoRunner
{
    /// <summary>There while the player stands behind his stall.</summary>
    public record struct State : IState;

    /// <summary>He has looked at what he has sold.</summary>
    public readonly record struct UpdateMyPageNotificationMessage(DateTime NowDateTime) : IMessage;

    public Updater GetUpdater() => Updater.None;
}
