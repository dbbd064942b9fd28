using Loomwork;

namespace OSTREL.InGame;

/// <summary>Buys one more return to town for UT.</summary>
public sealed partial class InGamePrestigeRestoreRunner
{
    /// <summary>The player thinks about it.</summary>
    public readonly record struct OpenRestoreConfirmPopupMessage : IMessage;
}
