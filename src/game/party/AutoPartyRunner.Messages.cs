namespace OSTREL.InGame;

public sealed partial class AutoPartyRunner
{
    /// <param name="InProgress">The server is placing everybody anew.</param>
    /// <param name="IsTrying">The guild is working out what its own lineup would bring.</param>
    /// <param name="Gain">How many times as strong that would make the party; 1 where it is not proposed.</param>
    /// <param name="Known">The lineup for which the gain was worked out; empty since the party has changed.</param>
    /// <param name="Last">When the player last let the guild place everybody, and how many fought then.</param>
    /// <param name="Staying">Ids of those whom the player wants to keep. Nobody proposes to send them home.</param>
    /// <param name="SettledAt">Until then nobody is told to move, for the player has just let somebody in.</param>
    public record struct State(
        bool InProgress, bool IsTrying, double Gain, string Known, Arranged Last, uint[] Staying,
        TimeSpan SettledAt = default) : IState
    {
        /// <summary>The player would notice the gain. For less, the button would seem to do nothing.</summary>
        public readonly bool Helps => Gain >= PartyChange.LeastFelt;

        /// <summary>The gain that is pointed out unasked; 1 for a while after the player has let somebody in.</summary>
        public readonly double GainToCallFor(TimeSpan now) => Helps && now >= SettledAt ? Gain : 1;
    }

    /// <summary>The player leaves it to the guild who fights where.</summary>
    /// <param name="Wanted">The lineup to which the player has agreed, if he was shown one.</param>
    public readonly record struct OnClickAutoPartyMessage(Lineup? Wanted) : IMessage;

    /// <summary>Asks what the guild's own lineup would bring.</summary>
    public readonly record struct TryMessage : IMessage;

    readonly record struct TriedMessage(Lineup Before, Lineup Best) : IMessage;
}
