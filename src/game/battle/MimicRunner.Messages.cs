namespace OSTREL.InGame;

public sealed partial class MimicRunner
{
    /// <summary>When the next mimic may come.</summary>
    /// <param name="StartTime">Since then the player has been waiting, in seconds of real time.</param>
    /// <param name="IsFirst">The party has not left its first room yet.</param>
    public record struct MimicManagerState(float StartTime, bool IsFirst) : IState;

    /// <summary>A mimic in the room.</summary>
    /// <param name="SelectedSkillIds">The skills that it starts; the first one decides what it shows.</param>
    /// <param name="IsAdvertisement">It asks before it opens.</param>
    /// <param name="GemAmount">How many event points burst from it: small, medium, large or none.</param>
    public record struct MimicState(
        uint MimicId, uint[] SelectedSkillIds, string ModelName, string ImageName, bool IsAdvertisement, bool Despawn,
        DateTime EndAt, string GemAmount, bool IsOpened) : IState;

    /// <summary>Gold or damage is raised for a while.</summary>
    /// <param name="StartTime">In seconds of real time.</param>
    public record struct MimicBounsState(GivenResourceData.RewardType RewardType, float StartTime) : IState;

    public readonly record struct SpawnMimicMsg(
        bool IsLimit, uint MimicId, uint[] SelectedSkillIds, bool IsAdvertisement, string ModelName, string ImageName,
        string GemAmount) : IMessage;

    public readonly record struct RequestDrawMimicMsg(bool IsTimeBasedDraw) : IMessage;

    public readonly record struct RequestedDrawMimicMsg(
        bool IsTimeBasedDraw, bool IsSuccess, MimicData? DrawMimicData, uint[] SelectedSkillIds, string GemAmount)
        : IMessage;

    public readonly record struct RequestedGetUserMimicsMsg(bool IsSuccessful) : IMessage;
    public readonly record struct OnMimicOpenMsg(EntityId MimicEntityId) : IMessage;
    public readonly record struct OnMimicDisappearMsg(EntityId MimicEntityId) : IMessage;

    public readonly record struct RequestedMimicOpenMsg(
        bool IsSuccessful, uint MimicId, GivenResourceData[] GivenResources, uint[] SelectedSkillIds) : IMessage;

    /// <summary>These skills of the guild master start by themselves.</summary>
    public readonly record struct MimicStartupActiveSkillMsg(uint[] StartupActiveSkills) : IMessage;
}
