namespace OSTREL.InGame;

public sealed partial class InGameEventRunner
{
    /// <summary>What the server has told of the player's events.</summary>
    /// <param name="IsLoaded">All of it is known.</param>
    /// <param name="IsMarking">It is just being told that the player has seen one of them.</param>
    public record struct UserEventState(
        UserReadEventData[] Read, UserEventMissionGroup[] Groups, UserBeginnerMission[] Beginners, bool IsLoaded,
        bool IsMarking) : IState
    {
        /// <summary>Since then the player has done nothing for beginners, in real time.</summary>
        public TimeSpan IdleSince { get; set; }

        /// <summary>For this job the player has left the list. It comes back when he closes the job's window.</summary>
        public BeginnerMissionData? Errand { get; set; }
    }

    /// <summary>A window with missions, of an event or for beginners.</summary>
    /// <param name="Received">The row whose reward has just come.</param>
    /// <param name="Order">
    /// The rewards of first steps as their rows stand, or nothing for the order of the tables. It holds while the
    /// player sees the list, or rows would jump away under the finger.
    /// </param>
    public record struct EventMissionState(
        EventData EventData, bool IsRequesting, int? Received, uint[] Order) : IState
    {
        internal readonly MissionRow[] RowsOf(UserEventState known)
        {
            var (order, all) = (Order, MissionRow.Of(EventData, known));
            return order.Length == 0 ? all : [.. all.OrderBy(row => Array.IndexOf(order, row.Claim))];
        }
    }

    public record struct EventPrtWindowState(EventData EventData, int Count, int Time) : IState;

    /// <summary>The player's events have to be read anew, all of them.</summary>
    public readonly record struct GetReadEventDataMessage : IMessage;

    /// <summary>Null for what could not be read: what was known still holds.</summary>
    /// <param name="NeedsUpdatePoint">Rewards may have changed the player's points.</param>
    public readonly record struct SaveEventProgressMessage(
        UserReadEventData[]? Read, UserEventMissionGroup[]? Groups, UserBeginnerMission[]? Beginners,
        bool NeedsUpdatePoint) : IMessage;

    /// <summary>The player's missions may have changed.</summary>
    public readonly record struct GetUserEventGroupsMessage(
        bool isMissionRewardReceivable, bool IsDailyLogin) : IMessage;

    /// <summary>The player has pressed an event's button.</summary>
    public readonly record struct EmitCreateWindowMessage(uint EventId) : IMessage;

    /// <summary>The missions of this event are up to date.</summary>
    public readonly record struct CreateMissionWindowMessage(
        EventData? EventData, UserEventMissionGroup[]? Groups = null) : IMessage;

    /// <summary>The player sees what the event is about.</summary>
    public readonly record struct SendReadEventCheckMessage(uint EventId) : IMessage;
    public readonly record struct PostedReadEventMessage(UserReadEventData? Read) : IMessage;

    /// <summary>The player leaves the list for where this is done.</summary>
    readonly record struct SetOutMessage(MissionRow Mission) : IMessage;

    /// <summary>The player wants the reward of this row.</summary>
    public readonly record struct ClientRewardReceiveCheckMessage(int Order) : IMessage;
    public readonly record struct AllReceiveEventMissionRewardMessage : IMessage;

    /// <param name="Orders">The rows that were asked for.</param>
    /// <param name="Beginners">Their missions as they are now, if they were for beginners.</param>
    public readonly record struct RequestedReceiveEventMissionRewardMessage(
        bool IsSuccessful, int[] Orders, BeginnerMissionReceiveRewardResponse? Beginners) : IMessage;

    /// <summary>The player has done what a mission for beginners asks for.</summary>
    public readonly record struct CompletedBeginnerMissionConditionMessage(
        BeginnerMissionData.CompletionEnum Completion) : IMessage;

    /// <summary>The player wants to know how a mission for beginners is done.</summary>
    public readonly record struct OpenBeginnerMissionHintMessage(uint MissionId) : IMessage;
}
