using Loomwork;

namespace OSTREL.InGame;

/// <summary>Begins a dungeon with limited returns anew, with all its returns.</summary>
public sealed partial class InGameResetPrestigeRunner
{
    /// <summary>The player thinks about it.</summary>
    public readonly record struct OpenResetPrestigePopupMessage : IMessage;
}
