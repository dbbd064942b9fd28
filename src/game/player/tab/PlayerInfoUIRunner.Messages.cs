namespace OSTREL.InGame;

public sealed partial class PlayerInfoUIRunner
{
    /// <summary>There while the player looks at his guild master.</summary>
    /// <param name="BuyCount">How many levels a press buys, or <see cref="BuyCountUI.Max"/>.</param>
    /// <param name="IsPrestigeRefresh">Counts how often the offer to return to town must be drawn anew.</param>
    public record struct State(int BuyCount, int IsPrestigeRefresh) : IState;

    public record struct ProfileState : IState;

    /// <param name="IsCanButton">Another name may be sent.</param>
    public record struct ProfileEditState(bool IsCanButton) : IState;

    /// <param name="Offer">The shop's drink, for whoever has none.</param>
    /// <param name="IsAsked">The shop has not answered yet.</param>
    public record struct MpRecoveryUIState(ShopProductData? Offer, bool IsAsked) : IState;

    /// <summary>
    /// The player is being asked whether this skill shall end. Once it has, the question is pointless.
    /// </summary>
    record struct EndSkillState(ActiveSkillType Type, EntityId Question) : IState;

    /// <summary>The player taps a skill.</summary>
    public readonly record struct OnApplySkillMessage(uint Id) : IMessage;

    /// <summary>These skills start now, and nobody pays for them any more.</summary>
    public readonly record struct StartupActiveSkillMessage(IReadOnlyList<uint> OnSkills) : IMessage;
    public readonly record struct ResumeActiveSkillsMessage(FightBookmark.Running[] Skills) : IMessage;

    public readonly record struct CancelActiveSkillMessage(uint SkillId) : IMessage;
    public readonly record struct CancelAllActiveSkillMessage : IMessage;

    /// <summary>The player learns a skill or raises its level.</summary>
    /// <param name="Target">The level that he has read; 0 for as many as he has chosen for all.</param>
    public readonly record struct OnActiveSkillUpClickMessage(uint SkillId, uint Target = 0) : IMessage;

    /// <summary>The player learns or raises several skills together.</summary>
    /// <param name="Read">What the button has offered him.</param>
    internal readonly record struct OnAllSkillsUpMessage(SkillGrowth[] Read) : IMessage;

    /// <summary>The player taps a skill on the panel's edge that he has not learned.</summary>
    public readonly record struct OnLearnClickMessage(uint SkillId) : IMessage;

    public readonly record struct OnBuyCountChangedMessage(int Magnification) : IMessage;
    public readonly record struct OnOpenProfileMessage : IMessage;
    public readonly record struct OnOpenNameEditMessage : IMessage;
    public readonly record struct OpenCopySuccessWindowMessage : IMessage;
    public readonly record struct OnNameEditMessage(string Name) : IMessage;
    public readonly record struct RequestedUpdateUserNameMessage(Maybe<string> Name) : IMessage;
    public readonly record struct OpenMpRecoveryUIMessage : IMessage;
    public readonly record struct UseMaxMpRecoverItemMessage : IMessage;
    public readonly record struct RequestedMaxRecoverMpMessage(bool IsSuccess) : IMessage;
}
