namespace OSTREL.InGame;

public sealed partial class AdventurerTrainingRunner
{
    /// <summary>The open training yard.</summary>
    /// <param name="TrainingCount">How much one press buys.</param>
    /// <param name="ResultData">What the last training has brought.</param>
    /// <param name="ResultTrigger">It is still being shown.</param>
    public record struct State(
        uint UserAdventurerId, int TrainingCount, TrainingResultData? ResultData, bool ResultTrigger) : IState;

    /// <param name="Before">The adventurer as he came.</param>
    /// <param name="Cost">In UT.</param>
    public sealed record TrainingResultData(
        UserAdventurerData Before, UserAdventurerData After, bool IsGreatSuccess, float Cost);

    /// <param name="IsAdvised">The player comes for what all his UT would bring.</param>
    public readonly record struct OpenMsg(uint UserAdventurerId, bool IsAdvised = false) : IMessage;
    public readonly record struct ChangeTrainingCountMsg(int TrainingCount) : IMessage;

    /// <summary>The player wants to train, and is asked once more.</summary>
    public readonly record struct TrainingConfirmationPopupOpenMessage : IMessage;

    /// <param name="CurrentProficiencyExperience">
    /// From where he starts, so that a question that comes twice trains him once.
    /// </param>
    public readonly record struct RequestTrainingMsg(
        uint UserAdventurerId, int TrainingCount, int CurrentProficiencyExperience) : IMessage;

    public readonly record struct RequestedAfterTrainingMsg(IncreaseUserAdventurerLevelResponse? Reply) : IMessage;

    public readonly record struct ExperienceGainAnimationCompletedMessage : IMessage;
}
