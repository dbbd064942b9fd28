using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>Adventurers who learn for UT.</summary>
public sealed class TrainingEndpoints : IEndpoints
{
    public void Map(Routes routes) => routes.Map(ApiTable.IncreaseUserAdventurerLevel, Train);

    /// <summary>The request names the experience that it starts from, so one that comes twice trains once.</summary>
    static IncreaseUserAdventurerLevelResponse Train(Call call)
    {
        var wanted = call.Read<IncreaseUserAdventurerLevelRequest>();
        var adventurer = Guild.Find(call, call.Id());
        var training = MasterData.AdventurerProficiencyTraining.GetAll()
            .FirstOrDefault(row => row.TrainingCount == wanted.TrainNum);
        Reasons.NotAllowed.Unless(training is not null && adventurer.Adventurer!.CanTrain()
            && wanted.CurrentProficiencyExperience == adventurer.ProficiencyExperience
            && !StepAt(adventurer, adventurer.ProficiencyExperience).IsMaxProficiencyNum()
            && !AdventurerUtility.IsPreviousTrainingMaxedOut(adventurer, training.TrainingCount));
        var price = (decimal)(double)training.TokenCost;
        Belongings.Pay(call, Belongings.Ut, price);

        var bonus = MasterData.AdventurerProficiencyTrainingBonus.Current();
        var isGreat = call.Dice.Next(100) < (bonus?.GreatSuccessRate ?? 0);
        var experience = adventurer.ProficiencyExperience
            + (int)(training.ExperienceGained * (isGreat ? bonus!.GreatSuccessBonusMultiplier : 1));
        return new()
        {
            IsGreatSuccess = isGreat, TotalCostUt = (float)price,
            UserAdventurerData = Guild.Save(call, adventurer with
            {
                ProficiencyExperience = experience,
                ProficiencyNum = StepAt(adventurer, experience).ProficiencyNum,
            }),
        };
    }

    static AdventurerProficiencyData StepAt(UserAdventurerData adventurer, int experience) =>
        MasterData.AdventurerProficiency.FindByRarityAndExperience(adventurer.Adventurer!.Rarity, experience);
}
