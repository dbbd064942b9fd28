namespace OSTREL.InGame;

public sealed partial class AutoPartyRunner
{
    public record struct State(bool InProgress) : IState;

    /// <summary>The player leaves it to the guild who fights where.</summary>
    public readonly record struct OnClickAutoPartyMessage : IMessage;
}
