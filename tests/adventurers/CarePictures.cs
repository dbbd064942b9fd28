using Dapper;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>What a player does for his people, with the real game behind.</summary>
static class CarePictures
{
    [Picture("care-sheet")]
    static Screen Sheet() => new CareStage().Strike().OpenSheet().Picture();

    [Picture("care-training")]
    static Screen Training() => new CareStage().OpenSheet().Tap("Train", "×10").Picture();

    [Picture("care-training-skills")]
    static Screen TrainingSkills() => new CareStage().OpenSheet()
        .Tap("Train", "×100", "All values", Localizer.GetString("ADVENTURER_SHEET_SKILLS")).Picture();

    [Picture("care-trained")]
    static Screen Trained() => Drawn(new AdventurerTrainingResultUI(isGreatSuccess: true, 1, 2, 200, "10"));

    [Picture("care-trained-well")]
    static Screen TrainedWell() => Drawn(new AdventurerTrainingResultUI(isGreatSuccess: false, 2, 2, 10, "1"));

    [Picture("care-rest")]
    static Screen Rest() => new CareStage().OpenSheet().Tap("Refill").Picture();

    [Picture("care-rested")]
    static Screen Rested() => new CareStage().OpenSheet().Tap("Refill", "Pay 1").Picture();

    [Picture("care-cure")]
    static Screen Cure() => new CareStage().Strike().OpenSheet().Tap("Cure").Picture();

    [Picture("care-cure-buy")]
    static Screen CureBuy() => new CareStage().LoseCures().Strike().OpenSheet().Tap("Cure").Picture();

    [Picture("care-cure-poor")]
    static Screen CurePoor() => new CareStage().Strike().Spend().OpenSheet().Tap("Cure").Picture();

    [Picture("care-cure-all")]
    static Screen CureAll()
    {
        var stage = new CareStage().Strike();
        stage.Run.Send(new AdventurerRecoveryRunner.ClickAllStatusMsg());
        stage.Run.Step(10);
        return stage.Picture();
    }

    [Picture("care-rest-all")]
    static Screen RestAll()
    {
        var stage = new CareStage();
        stage.Run.Send(new AdventurerRecoveryRunner.ClickAllMiningPowerMsg());
        stage.Run.Step(10);
        return stage.Picture();
    }

    [Picture("care-rest-all-few")]
    static Screen RestAllFew() => TiredParty().Picture();

    [Picture("care-rest-all-few-rested")]
    static Screen RestedFew()
    {
        var stage = TiredParty();
        stage.Tap("Pay 2");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"));
        return stage.Picture();
    }

    /// <summary>Three tonics for five.</summary>
    static PartyStage TiredParty()
    {
        var stage = new PartyStage(slots: 5);
        stage.Run.Write(db => db.Execute(
            """
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, 301, 3);
            UPDATE user_adventurer
            SET mining_power = id * 37 % 60, adventurer = json_set(adventurer, '$.rarity', 'rare')
            """));
        stage.Run.Send(new InGameInventoryItemRunner.RefreshItemStateMessage());
        stage.Run.Send(new AdventurerRecoveryRunner.ClickAllMiningPowerMsg());
        stage.Run.Play(1);
        return stage;
    }

    [Picture("care-skill")]
    static Screen Skill() => new CareStage().OpenSheet().Tap("Change 1").Picture();

    [Picture("care-skill-shard")]
    static Screen Shard() => new CareStage().OpenSheet().Tap("Change 1", "What is in it").Picture();

    [Picture("care-skill-forget")]
    static Screen SkillForget() => new CareStage().OpenSheet().Tap("Change 1", "Forget").Picture();

    [Picture("care-training-question")]
    static Screen TrainingQuestion()
    {
        var stage = new CareStage();
        HarmlessQuestions.AreAsked = true;
        return stage.OpenSheet().Tap("Train", "Train now").Picture();
    }

    [Picture("care-skill-learnt")]
    static Screen SkillLearnt() => new CareStage().OpenSheet().Tap("Change 2").Picture();

    [Picture("care-skill-drawn")]
    static Screen SkillDrawn() => new CareStage().OpenSheet().Tap("Change 1", "Draw").Picture();

    [Picture("care-skill-asleep")]
    static Screen SkillAsleep()
    {
        var stage = new CareStage();
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>((ref slot) => slot.Level = 1));
        return stage.OpenSheet().Tap("Change 2").Picture();
    }

    [Picture("care-skill-best")]
    static Screen SkillBest() => Result(skill: 3, 1.46);

    [Picture("care-skill-better")]
    static Screen SkillBetter() => Result(skill: 2, 100);

    static Screen Result(uint skill, double strength)
    {
        var stage = new CareStage();
        stage.Run.Do(world => world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("CARE_NEW_SKILL") },
            new AdventurerSkillReplaceRunner.SkillResultState(
                new()
                {
                    UserAdventurerId = CareStage.Fighter, SkillId = skill, SkillIndex = 1, BaseEffectParam = strength,
                },
                stage.Person.Adventurer!.UserPassiveSkills[0] with { BaseEffectParam = 1.1 }, HasRequested: false)));
        stage.Run.Step(10);
        return stage.Picture();
    }

    [Picture("care-skill-gone")]
    static Screen SkillGone() => new CareStage().OpenSheet().Tap("Change 1", "Forget", "OK").Picture();

    static Screen Drawn(AdventurerTrainingResultUI result)
    {
        var stage = new CareStage().OpenSheet().Tap("Train");
        var screen = stage.Picture();
        stage.Run.Act(() => screen.Top.All().OfType<AdventurerTrainingUI>().Single().Add(result));
        return screen;
    }
}
