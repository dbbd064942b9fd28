using System.Globalization;

namespace OSTREL.InGame;

/// <summary>What training would make of an adventurer, and what it has made of him.</summary>
static class TrainingLooks
{
    static readonly SortType[] Growing =
    [
        SortType.prestige_ut_rate, SortType.ap_boost, SortType.gold_boost, SortType.damage_boost, SortType.splish_boost,
        SortType.skill_boost, SortType.teleport_boost,
    ];

    public static AdventurerTrainingUI.Look Of(
        ReadOnlyWorld world, UserAdventurerData adventurer, int count, Purse purse,
        AdventurerProficiencyTrainingBonusData? bonus)
    {
        var (rules, dungeon) = (Rules.Of(world), Run.DungeonOf(world));
        var training = MasterData.AdventurerProficiencyTraining.FindByTrainingCount(count);
        var isMax = FindProgress(adventurer, adventurer.ProficiencyExperience).Needs is null;
        var after = isMax ? adventurer : Trained(adventurer, training.ExperienceGained);
        var next = NextStep(adventurer, count);
        return new(
            adventurer.Adventurer!, adventurer.Name,
            isMax ? "" : Localizer.GetStringFormat("ADVENTURER_TRAINING_AT", next.ProficiencyNum),
            [
                StrengthOf(rules, adventurer, next),
                .. SkillsOf(rules, adventurer, next, dungeon).Select(skill => InPlainWords(
                    skill.Now.Icon, skill.Now.Effect, skill.Then.Effect)),
            ],
            ProgressOf(adventurer, adventurer.ProficiencyExperience),
            ProgressOf(after, after.ProficiencyExperience),
            [
                StrengthOf(rules, adventurer, after),
                .. Growing.Select(AdventurerFact.Of).Select(fact => new AdventurerTrainingUI.Gain(
                    fact.Icon, Localizer.GetString(fact.Label), fact.Read(adventurer), fact.Read(after),
                    Localizer.GetString($"ADVENTURER_{fact.Topic}_DETAIL"))),
            ],
            [
                .. SkillsOf(rules, adventurer, after, dungeon).Select(skill => new AdventurerTrainingUI.Gain(
                    skill.Now.Icon, skill.Now.Name, skill.Now.Effect, Change(skill.Now.Effect, skill.Then.Effect))),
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

    /// <summary>The adventurer with his next step of mastery, or with all that he trains for now.</summary>
    static UserAdventurerData NextStep(UserAdventurerData adventurer, int count) =>
        FindProgress(adventurer, adventurer.ProficiencyExperience) is { Needs: { } needed } progress
            ? Trained(adventurer, Math.Max(needed - progress.Has, GainedBy(count)))
            : adventurer;

    /// <summary>The very number that stands on his card, now and then.</summary>
    static AdventurerTrainingUI.Gain StrengthOf(Rules rules, UserAdventurerData now, UserAdventurerData then) => new(
        "damage", Localizer.GetString("INGAME_Common_DMG"), Short(rules.StrengthOf(now)),
        Short(rules.StrengthOf(then)), Localizer.GetString("ADVENTURER_DAMAGE_DETAIL"));

    static IEnumerable<(AdventurerSkillUI.Look Now, AdventurerSkillUI.Look Then)> SkillsOf(
        Rules rules, UserAdventurerData now, UserAdventurerData then, uint dungeon) =>
        PassiveSkillLooks.Of(rules, now, dungeon).Zip(PassiveSkillLooks.Of(rules, then, dungeon))
            .Where(skill => skill.First.Id != 0);

    /// <summary>What stands under the price. A single practice is a part of the way, and says so.</summary>
    public static string PromiseOf(Rules rules, UserAdventurerData adventurer, int count)
    {
        var (after, next) = (Trained(adventurer, GainedBy(count)), NextStep(adventurer, count));
        var gain = Localizer.GetStringFormat(
            "ADVENTURER_TRAINING_NEXT", next.ProficiencyNum, Short(rules.StrengthOf(adventurer)),
            Short(rules.StrengthOf(next)));
        return gain + (after.ProficiencyNum > adventurer.ProficiencyNum
            ? ""
            : "\n" + Localizer.GetStringFormat(
                "ADVENTURER_TRAINING_WAY", ProgressOf(after, after.ProficiencyExperience).Text));
    }

    static int GainedBy(int count) =>
        MasterData.AdventurerProficiencyTraining.FindByTrainingCount(count).ExperienceGained;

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
            ProficiencyNum = FindProgress(adventurer, experience).Step,
        };
    }

    static AdventurerTrainingUI.Progress ProgressOf(UserAdventurerData adventurer, int experience)
    {
        var progress = FindProgress(adventurer, experience);
        return new(
            progress.Step, progress.Part, progress.Needs is { } needed
                ? string.Create(CultureInfo.InvariantCulture, $"{progress.Has:#,0} / {needed:#,0}")
                : Localizer.GetString("COMMON_Common_MAX"));
    }

    static MasteryProgress FindProgress(UserAdventurerData adventurer, int experience) =>
        MasterData.AdventurerProficiency.FindProgress(adventurer.Adventurer!.Rarity, experience);

    static string Short(LargeNumber damage) => Numbers.Short((double)damage);

    /// <summary>"All damage ×1.2" and "All damage ×1.3" → "×1.3": what it is about stands there already.</summary>
    static string Change(string before, string after) => string.Join(' ', after.Split(' ').Skip(Same(before, after)));

    /// <summary>"All damage", "×1.2", "×1.3": the name of a skill tells a newcomer nothing.</summary>
    static AdventurerTrainingUI.Gain InPlainWords(string icon, string before, string after)
    {
        var (words, same) = (before.Split(' '), Same(before, after));
        same = Math.Min(same, words.Length - 1);
        return new(
            icon, string.Join(' ', words.Take(same)), string.Join(' ', words.Skip(same)),
            string.Join(' ', after.Split(' ').Skip(same)));
    }

    /// <summary>With how many equal words both begin.</summary>
    static int Same(string before, string after) =>
        before.Split(' ').Zip(after.Split(' ')).TakeWhile(word => word.First == word.Second).Count();
}
