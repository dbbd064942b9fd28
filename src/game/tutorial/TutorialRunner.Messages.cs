namespace OSTREL.InGame;

public sealed partial class TutorialRunner
{
    /// <summary>The features that the tutorial opens, in this order.</summary>
    public enum UnlockType { None, LoginBonus, Prestige, Notify }

    /// <summary>How far the player has been taught, and which features that has opened.</summary>
    /// <param name="CompletedId">The last task that is done.</param>
    /// <param name="LastId">With this task the tutorial ends.</param>
    /// <param name="CurrentUnlockTypeIndex">An <see cref="UnlockType"/>.</param>
    public record struct TutorialProgressState(
        uint CompletedId, uint LastId, bool IsCompleted, int CurrentUnlockTypeIndex, bool IsUnlockLegacyShop,
        bool IsUnlockTeleport) : IState
    {
        /// <summary>0 when there is none.</summary>
        public readonly uint NextId => CompletedId < LastId ? CompletedId + 1 : 0;

        /// <summary>
        /// Nothing is open and nothing learned where nobody teaches, and before the server has answered.
        /// </summary>
        public static TutorialProgressState Of(ReadOnlyEntityCollection entities) =>
            entities.First<TutorialProgressState>().WithDefault(default);

        public static TutorialProgressState Of(ReadOnlyWorld world) => Of(world.Entities);
    }

    /// <summary>What the player is asked to do now.</summary>
    /// <param name="CurrentCount">The taps so far, where taps are counted.</param>
    /// <param name="Price">The gold that it takes; 0 for none.</param>
    /// <param name="Room">In which it began.</param>
    /// <param name="IsGuided">The player has been told.</param>
    public record struct TaskState(
        TutorialData Data, int CurrentCount, int Price, LargeNumber Room, bool IsGuided, bool IsCompleted) : IState;

    /// <summary>
    /// How often the player has fought on without daring the boss, and whether he knows how bosses work. Both are kept
    /// with the settings for his account, so setting them on a copy of this state is enough.
    /// </summary>
    public record struct TutorialEnemyLoopState(string Key, int StackLimit) : IState
    {
        public readonly int Stack { get => Preferences.GetInt(Key); set => Preferences.SetInt(Key, value); }

        /// <summary>The player has read how bosses work. From then on a finger is enough.</summary>
        public readonly bool KnowsBosses
        {
            get => Preferences.GetInt(Key + "_Read") > 0;
            set => Preferences.SetInt(Key + "_Read", value ? 1 : 0);
        }
    }

    /// <summary>The player sees the dungeon, so he can be taught.</summary>
    public readonly record struct EndOfInitMessage : IMessage;

    /// <summary>Something has happened after which the task may be due or done.</summary>
    public readonly record struct CheckIsDoneMessage : IMessage;

    public readonly record struct DelayDisplayMessage(uint TaskId) : IMessage;
    public readonly record struct WaitedMessage(uint TaskId) : IMessage;

    public readonly record struct CompletedTaskMessage : IMessage;

    /// <summary>All tasks up to this one are behind the player.</summary>
    public readonly record struct TellServerMessage(uint CompletedId) : IMessage;

    public readonly record struct NextTaskMessage(uint CompletedId, bool IsSuccessful) : IMessage;

    public readonly record struct RequestedUserFinishTutorialMessage(
        bool IsSuccessful, GetUserResponse? Response) : IMessage;
}
