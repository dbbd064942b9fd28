using System.Collections.Immutable;

namespace OSTREL.InGame;

public sealed partial class InGameSkillBoardRunner
{
    /// <summary>
    /// There while the player looks at the board. Nothing of the plan counts before he has bought it.
    /// </summary>
    /// <param name="SkillBoardId">The chosen cell.</param>
    /// <param name="Plan">The levels that cells would have, for those that would rise.</param>
    public record struct SkillBoardState(uint SkillBoardId, ImmutableDictionary<uint, int> Plan) : IState;

    /// <summary>The player wants to see the board.</summary>
    public readonly record struct OpenMsg : IMessage;

    public readonly record struct RequestedGetSkillboardsMsg(bool IsSuccessful) : IMessage;

    /// <summary>The player looks at this cell.</summary>
    public readonly record struct SelectedMsg(uint SkillBoardId) : IMessage;

    /// <summary>One planned level more or less for the chosen cell.</summary>
    public readonly record struct MinusAndPlusMsg(bool IsPlus) : IMessage;

    public readonly record struct OnRevertMsg : IMessage;

    /// <summary>The player buys what he has planned.</summary>
    public readonly record struct OnApllyMsg : IMessage;

    public readonly record struct RequestedLevelUpSkillBoardMsg(
        bool IsSuccessful, int TotalCost, LevelUpSkillBoardResponse? Response) : IMessage;

    /// <summary>The player wants all his points back.</summary>
    public readonly record struct ClearAllStatusMsg : IMessage;

    /// <summary>The player wants his points back, but a skill of his is running.</summary>
    public readonly record struct CheckCancelActiveSkillMessage : IMessage;

    public readonly record struct CheckedResetSkillBoardMessage : IMessage;
    public readonly record struct RequestedResetSkillBoardMessage(bool IsSuccessful, int AddSkillPoint) : IMessage;

    /// <summary>The player wants to leave, perhaps with a plan that he has forgotten.</summary>
    public readonly record struct OnCloseMsg : IMessage;

    /// <summary>These cells have another level now.</summary>
    public readonly record struct UpdateSkillBoardEffectMessage(uint[] SkillBoardIds) : IMessage;
}
