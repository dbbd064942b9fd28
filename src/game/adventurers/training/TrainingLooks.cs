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
        ReadOnlyWorld world, UserAdventurerData adventurer, bool isInParty, int count, Purse purse,
        AdventurerProficiencyTrainingBonusData? bonus)
    {
        var (rules, dungeon) = (Rules.Of(world), Run.DungeonOf(world));
        var training = MasterData.AdventurerProficiencyTraining.FindByTrainingCount(count);
        var isMax = FindProgress(adventurer, adventurer.ProficiencyExperience).Needs is null;
        var after = isMax ? adventurer : Trained(adventurer, training.ExperienceGained);
        // If he fights, his skills grow for everybody, and so for himself.
        var rulesAfter = InGamePartyRunner.WithFighters(rules, world, after);
        return new(
            adventurer.Adventurer!, adventurer.Name, GainOf(world, adventurer, isInParty, count),
            ProgressOf(adventurer, adventurer.ProficiencyExperience),
            ProgressOf(after, after.ProficiencyExperience),
            [
                new(
                    "damage", Localizer.GetString("CARE_DAMAGE"), Short(rules.DamageOf(adventurer, isInParty)),
                    Short(rulesAfter.DamageOf(after, isInParty)), Localizer.GetString("ADVENTURER_DAMAGE_DETAIL")),
                .. growing.Select(AdventurerFact.Of).Select(fact => new AdventurerTrainingUI.Gain(
                    fact.Icon, Localizer.GetString(fact.Label), fact.Read(adventurer), fact.Read(after),
                    Localizer.GetString($"ADVENTURER_{fact.Topic}_DETAIL"))),
            ],
            [
                .. PassiveSkillLooks.Of(rules, adventurer, dungeon)
                    .Zip(PassiveSkillLooks.Of(rulesAfter, after, dungeon))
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

    /// <summary>What mastery makes of his damage: at least the next step, or all that he trains for now.</summary>
    static string GainOf(ReadOnlyWorld world, UserAdventurerData adventurer, bool isInParty, int count)
    {
        if (FindProgress(adventurer, adventurer.ProficiencyExperience) is not { Needs: { } needed } progress)
            return "";
        var after = Trained(adventurer, Math.Max(needed - progress.Has, GainedBy(count)));
        var gain = InGamePartyRunner.WithFighters(Rules.Of(world), world, after).DamageOf(after, isInParty)
            / Rules.Of(world).DamageOf(adventurer, isInParty);
        return Localizer.GetStringFormat(
            "ADVENTURER_TRAINING_NEXT", after.ProficiencyNum, Math.Round(((double)gain - 1) * 100));
    }

    /// <summary>What stands under the price. A single practice is a part of the way, and says so.</summary>
    public static string PromiseOf(ReadOnlyWorld world, UserAdventurerData adventurer, bool isInParty, int count)
    {
        var after = Trained(adventurer, GainedBy(count));
        return GainOf(world, adventurer, isInParty, count) + (after.ProficiencyNum > adventurer.ProficiencyNum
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
    static string Change(string before, string after)
    {
        var (old, now) = (before.Split(' '), after.Split(' '));
        var same = old.Zip(now).TakeWhile(word => word.First == word.Second).Count();
        return string.Join(' ', now.Skip(same));
    }
}
