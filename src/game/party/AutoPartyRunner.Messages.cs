namespace OSTREL.InGame;

public sealed partial class AutoPartyRunner
{
    /// <param name="InProgress">The server moves them.</param>
    /// <param name="IsTrying">It is just being found out what that would bring.</param>
    /// <param name="Gain">How many times as strong the party would be; 1 where that is no choice.</param>
    /// <param name="Known">The lineup for which that was found out; empty since the party has changed.</param>
    /// <param name="Last">When the player last left it to the guild.</param>
    /// <param name="Staying">Those whom he would not let go. Nobody proposes that to him again.</param>
    /// <param name="SettledAt">By then whoever has come for a new lamp has had his time there.</param>
    public record struct State(
        bool InProgress, bool IsTrying, double Gain, string Known, Arranged Last, uint[] Staying,
        TimeSpan SettledAt = default) : IState
    {
        /// <summary>Otherwise the player would press a button that does nothing to be seen.</summary>
        public readonly bool Helps => Gain >= PartyChange.LeastFelt;

        /// <summary>
        /// The gain of which the player should hear unasked. He has just let somebody in, and is not told to move him.
        /// </summary>
        public readonly double GainToCallFor(TimeSpan now) => Helps && now >= SettledAt ? Gain : 1;
    }

    /// <summary>The player leaves it to the guild who fights where.</summary>
    /// <param name="Wanted">Where he has had a say in it, exactly what he has seen.</param>
    public readonly record struct OnClickAutoPartyMessage(Lineup? Wanted) : IMessage;

    /// <summary>Somebody wants to know what that would bring.</summary>
    public readonly record struct TryMessage : IMessage;

    readonly record struct TriedMessage(Lineup Before, Lineup Best) : IMessage;
}
