namespace OSTREL.InGame;

public sealed partial class MimicInfoRunner
{
    /// <summary>A mimic wants to be asked before it opens. It may be gone when the player answers.</summary>
    public readonly record struct OpenMimicInfoMessage(
        EntityId MimicEntityId, uint MimicId, uint[] SelectedSkillIds) : IMessage;

    /// <summary>The player takes what it offers.</summary>
    public readonly record struct MimicOpenMessage(
        EntityId MimicEntityId, uint MimicId, uint[] SelectedSkillIds) : IMessage;
}
