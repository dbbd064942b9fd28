using System.Globalization;

namespace OSTREL.InGame;

/// <summary>What training would make of an adventurer, and what it has made of him.</summary>
static class TrainingLooks
{
    static readonly SortType[] growing =
    [
        SortType.prestige_ut_rate, SortType.ap_boost, SortType.gold_boost, SortType.damage_boost, SortType.splish_boost,
        SortType.skill_boost, SortType.teleport_boost,
    ];

    public static AdventurerTrainingUI.Look Of(
        Rules rules, UserAdventurerData adventurer, int count, Purse purse,
        AdventurerProficiencyTrainingBonusData? bonus, uint dungeon)
    {
        var training = MasterData.AdventurerProficiencyTraining.FindByTrainingCount(count);
        var isMax = ProgressOf(adventurer, adventurer.ProficiencyExperience) is (_, 1);
        var after = isMax ? adventurer : Trained(adventurer, training.ExperienceGained);
        return new(
            adventurer.Adventurer!, adventurer.Name, StepOf(adventurer), StepOf(after), ExperienceOf(adventurer),
            [
                new(
                    "damage", Localizer.GetString("INGAME_Common_DMG"), Short(rules.DamageOf(adventurer)),
                    Short(rules.DamageOf(after))),
                .. growing.Select(AdventurerFact.Of).Select(fact => new AdventurerTrainingUI.Gain(
                    fact.Icon, Localizer.GetString(fact.Label), fact.Read(adventurer), fact.Read(after))),
            ],
            [
                .. PassiveSkillLooks.Of(rules, adventurer, dungeon).Zip(PassiveSkillLooks.Of(rules, after, dungeon))
                    .Where(skill => skill.First.Id != 0)
                    .Select(skill => new AdventurerTrainingUI.Gain(
                        skill.First.Icon, skill.First.Name, skill.First.Effect,
                        Change(skill.First.Effect, skill.Second.Effect))),
            ],
            [
                .. MasterData.AdventurerProficiencyTraining.GetAll().OrderBy(row => row.TrainingCount).Select(row =>
                    new AdventurerTrainingUI.Choice(
                        row.TrainingCount,
                        !AdventurerUtility.IsPreviousTrainingMaxedOut(adventurer, row.TrainingCount))),
            ],
            count, isMax ? "" : LargeNumberExtra.FixTokenValue(training.TokenCost, isPlayerData: false),
            purse.UtText, purse.Ut >= training.TokenCost,
            bonus is { IsCampaign: true } ? Localizer.GetString(bonus.CampaignLabel) : "");
    }

    public static AdventurerTrainingUI.Result ResultOf(AdventurerTrainingRunner.TrainingResultData result) => new(
        result.Before.ProficiencyExperience, result.After.ProficiencyExperience,
        experience => ProgressOf(result.After, experience), result.IsGreatSuccess,
        LargeNumberExtra.FixTokenValue(result.Cost, isPlayerData: false));

    static UserAdventurerData Trained(UserAdventurerData adventurer, int gain)
    {
        var experience = adventurer.ProficiencyExperience + gain;
        return adventurer with
        {
            ProficiencyExperience = experience,
            ProficiencyNum = ProgressOf(adventurer, experience).Step,
        };
    }

    static (int Step, float Part) StepOf(UserAdventurerData adventurer) =>
        ProgressOf(adventurer, adventurer.ProficiencyExperience);

    static (int Step, float Part) ProgressOf(UserAdventurerData adventurer, int experience) =>
        MasterData.AdventurerProficiency.FindProgress(adventurer.Adventurer!.Rarity, experience);

    static string ExperienceOf(UserAdventurerData adventurer) =>
        MasterData.AdventurerProficiency.FindByRarityAndExperience(
            adventurer.Adventurer!.Rarity, adventurer.ProficiencyExperience).ExperienceRequired is { } needed
            ? string.Create(CultureInfo.InvariantCulture, $"{adventurer.ProficiencyExperience:#,0} / {needed:#,0}")
            : Localizer.GetString("COMMON_Common_MAX");

    static string Short(LargeNumber damage) => Numbers.Short((double)damage);

    /// <summary>"All damage ×1.2" and "All damage ×1.3" → "×1.3": what it is about stands there already.</summary>
    static string Change(string before, string after)
    {
        var (old, now) = (before.Split(' '), after.Split(' '));
        var same = old.Zip(now).TakeWhile(word => word.First == word.Second).Count();
        return string.Join(' ', now.Skip(same));
    }
}
