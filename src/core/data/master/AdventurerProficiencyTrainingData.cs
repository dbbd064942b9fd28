/*
 * Lists the training sizes on sale with their token cost and experience; the bank finds a row by
 * its training count, exactly or as the next smaller size.
 */
using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>How much training the player can buy at once, for what price.</summary>
public sealed record AdventurerProficiencyTrainingData : DataBankItem
{
    [JsonProperty("training_count")] public int TrainingCount { get; init; }
    [JsonProperty("token_cost")] public LargeNumber TokenCost { get; init; }
    [JsonProperty("experience_gained")] public int ExperienceGained { get; init; }
}

public sealed class AdventurerProficiencyTrainingDataBank : DataBank<AdventurerProficiencyTrainingData>
{
    /// <summary>
    /// Throws if no row has exactly this count, so pass one that comes from the table.
    /// </summary>
    public AdventurerProficiencyTrainingData FindByTrainingCount(int trainingCount) =>
        GetAll().First(row => row.TrainingCount == trainingCount);

    /// <summary>
    /// If the counts were 1, 10 and 100, 10 would give the row of 1, and 1 would give null.
    /// </summary>
    public AdventurerProficiencyTrainingData? FindPreviousTraining(int trainingCount) => GetAll()
        .Where(row => row.TrainingCount < trainingCount)
        .OrderByDescending(row => row.TrainingCount)
        .FirstOrDefault();
}
