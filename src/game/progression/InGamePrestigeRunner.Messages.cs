using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGamePrestigeRunner
{
    /// <summary>After a return to town the fighters of the last run are gone.</summary>
    public readonly record struct PartyRenderUpdatedMessage : IMessage;
}
