namespace OSTREL.InGame;

public sealed partial class AdventurerSkillReplaceRunner
{
    public enum CheckSkillReplaceType { None, Remove, Add, Replace }

    /// <summary>The open screen of one place for a skill.</summary>
    /// <param name="ItemId">The chosen kind of shard; 0 for the first that fits.</param>
    public record struct AdventurerSkillReplaceState(
        uint UserAdventurerId, uint PassiveSkillIndex, uint ItemId, bool HasDrawn) : IState
    {
        /// <summary>The player wants to use up his shards, and has chosen this adventurer in their window.</summary>
        public bool IsForShard { get; init; }
    }

    /// <summary>The popup that says that a skill is gone, and offers another one.</summary>
    public record struct RetrySkillShardState : IState;

    /// <summary>The popup with a new skill.</summary>
    /// <param name="OldSkill">What stands in its place until the player decides; nothing for one that was free.</param>
    /// <param name="HasRequested">He has decided.</param>
    public record struct SkillResultState(
        UpdateUserAdventurerPassiveSkillTransactionData Drawn, UserPassiveSkillData? OldSkill, bool HasRequested)
        : IState;

    /// <param name="ItemId">The shard that the player wants to use, or 0.</param>
    public readonly record struct AdventurerSkillReplaceOpenMsg(
        uint UserAdventurerId, uint PassiveSkillIndex, uint ItemId = 0) : IMessage;

    /// <summary>Somebody has learnt from a shard. If there are more of them, somebody else may.</summary>
    readonly record struct NextPupilMsg(uint ItemId) : IMessage;

    /// <summary>Another kind of shard was chosen.</summary>
    public readonly record struct SetToggleMsg(uint ItemId) : IMessage;

    /// <summary>The player has pressed one of the two buttons.</summary>
    public readonly record struct CheckSkillReplaceOpenMsg(bool IsRemove) : IMessage;

    /// <summary>The player has said yes, or was not asked.</summary>
    public readonly record struct CheckSkillReplaceResultMsg(CheckSkillReplaceType Type) : IMessage;

    public readonly record struct RequestedDestroyUserAdventurerPassiveSkillMsg(
        uint UserAdventurerId, DestroyUserAdventurerPassiveSkillResponse? Response) : IMessage;

    public readonly record struct RequestedAddUserAdventurerPassiveSkillMsg(
        uint UserAdventurerId, AddUserAdventurerPassiveSkillResponse? Response) : IMessage;

    /// <summary>A skill was drawn.</summary>
    /// <param name="UpdateUserAdventurerPassiveSkillTransaction">Nothing when the server has refused.</param>
    /// <param name="IsNew">Drawn just now, and not before the game ended last time.</param>
    public readonly record struct RequestedReplaceUserAdventurerPassiveSkillMsg(
        UpdateUserAdventurerPassiveSkillTransactionData? UpdateUserAdventurerPassiveSkillTransaction, bool IsNew)
        : IMessage;

    /// <param name="Apply">Whether he takes the new one.</param>
    public readonly record struct DecideSkillChangeMsg(bool Apply) : IMessage;

    public readonly record struct RequestedDecideSkillChangeMsg(
        bool Apply, DecideUserAdventurerPassiveSkillChangeResponse? Response) : IMessage;

    public readonly record struct RequestRetryableTransactionDetail(uint Id) : IMessage;
}
