namespace OSTREL.InGame;

public sealed partial class InGameFooterRunner
{
    /// <summary>The open tab and how high the panel stands.</summary>
    /// <param name="LastHalfSize">What the player has chosen.</param>
    /// <param name="HalfSize">The panel lies low and shows more of the fight.</param>
    /// <param name="CurrentTypeIndex">A <see cref="FooterType"/>.</param>
    public record struct SliderWindowAnimState(bool LastHalfSize, bool HalfSize, int CurrentTypeIndex) : IState;

    /// <summary>
    /// Something great happens in the fight, and the panel gives way, unless the player is buying something. It never
    /// rises by itself: a blow at a monster would press something on it.
    /// </summary>
    public readonly record struct StepAsideMessage : IMessage;

    /// <summary>Somebody wants to show a tab.</summary>
    /// <param name="ShouldGetState">The panel stays as high as it is.</param>
    /// <param name="IsUseButton">As if the player had pressed the tab: all of it can be seen.</param>
    /// <param name="IsLockScaling">The player's own choice of the height stays what it was.</param>
    /// <param name="CurrentIndex">A <see cref="FooterType"/>.</param>
    public readonly record struct CheckSliderWindowLoadMessage(
        bool ShouldGetState, bool IsUseButton, bool IsLockScaling, bool HalfSize, int CurrentIndex) : IMessage;

    /// <summary>This tab is open now.</summary>
    public readonly record struct OpenSliderWindowMessage(int Index) : IMessage;

    public readonly record struct OnSliderWindowScalingMessage(bool HalfSize) : IMessage;

    /// <summary>The player wants to go to the shop, which is another scene.</summary>
    public readonly record struct MintContentsButtonMessage : IMessage;

    /// <summary>Everybody has reported: the run can be left.</summary>
    public readonly record struct MintContentsUpdateDungeonMessage : IMessage;

    public readonly record struct TransitionMintContentsMessage(bool IsSuccessful) : IMessage;
}
