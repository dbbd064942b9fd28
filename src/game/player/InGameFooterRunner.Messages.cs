using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGameFooterRunner
{
    /// <summary>Somebody wants to show a tab.</summary>
    public readonly record struct CheckSliderWindowLoadMessage(
        bool ShouldGetState, bool IsUseButton, bool IsLockScaling, bool HalfSize, int CurrentIndex) : IMessage;
}
