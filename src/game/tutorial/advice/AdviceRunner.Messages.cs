using System.Collections.Immutable;

namespace OSTREL.InGame;

public sealed partial class AdviceRunner
{
    /// <param name="Counsel">What the adviser says now.</param>
    /// <param name="Heard">What the player has read and not done.</param>
    /// <param name="Chosen">
    /// What the player has set out to do. Until it is done, the adviser does not change his mind.
    /// </param>
    /// <param name="UsualPace">
    /// How often the player taps in a second. It rises within half a minute and fades over several: a hand that reads
    /// or spends gold will strike again.
    /// </param>
    /// <param name="Until">Up to then the adviser says the same, unless the player has done something.</param>
    /// <param name="TrustedUntil">
    /// Up to then the player buys levels as he likes. None before he has heard how all are raised.
    /// </param>
    /// <param name="HouseFrom">From then on new points for the house may be spoken of again.</param>
    /// <param name="HomeFrom">And from then on another trip home.</param>
    public record struct State(
        Counsel Counsel, ImmutableHashSet<AdviceKind> Heard, Advice Chosen = default, double UsualPace = 0,
        RoomPace Rooms = default, TimeSpan Until = default, TimeSpan? TrustedUntil = null,
        TimeSpan HouseFrom = default, TimeSpan HomeFrom = default)
        : IState
    {
        /// <summary>Whoever has begun to speak of the house may finish.</summary>
        public readonly bool MaySpeakOfHouse =>
            Counsel.Due.Kind == AdviceKind.FurnishRoom || Frames.Current.RealTime >= HouseFrom;

        public static State Of(ReadOnlyEntityCollection entities) => entities.First<State>().WithDefault(default);
        public static State Of(ReadOnlyWorld world) => Of(world.Entities);
    }

    /// <summary>The open window. What it says stays until the player has read it.</summary>
    public record struct WindowState(Counsel Counsel) : IState;

    /// <summary>Time to look after the guild again, whether anything has happened or not.</summary>
    readonly record struct RoundMessage : IMessage;

    /// <summary>A second has passed, in which gold may have come for something better.</summary>
    readonly record struct SecondPassedMessage : IMessage;

    /// <summary>The pennant counts a room as soon as the party sets out for it, and so does the adviser.</summary>
    readonly record struct EnteredRoomMessage : IMessage;

    /// <summary>The player wants to know what to do.</summary>
    /// <param name="Title">A label.</param>
    /// <param name="Read">What he was reading before he looked at something else.</param>
    public readonly record struct OpenMessage(string Title, Counsel? Read = null) : IMessage;

    /// <summary>The player has pressed an advice in the window.</summary>
    readonly record struct FollowMessage(Advice Advice) : IMessage;

    /// <summary>The player has pressed the sentence over the fight.</summary>
    /// <param name="Due">What it said; nothing where it only named the next aim.</param>
    readonly record struct FollowLineMessage(Advice Due) : IMessage;

    /// <summary>The tab is open.</summary>
    /// <param name="IsInVain">Its button is gone, and the player has asked for it.</param>
    readonly record struct ArrivedMessage(FooterType Tab, string Button, bool IsInVain) : IMessage;

    /// <summary>The player looks for something that lies behind this button of a tab.</summary>
    public readonly record struct LeadMessage(FooterType Tab, string Button) : IMessage;
}
