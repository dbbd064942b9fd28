namespace OSTREL.InGame;

public sealed partial class PartyAdventurerCompactViewRunner
{
    public readonly record struct OpenMsg : IMessage;
    public readonly record struct CloseMsg : IMessage;
}
