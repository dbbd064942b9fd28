using Dapper;
using OSTREL.Localization;
using OSTREL.InGame;
using static OSTREL.Database.Master.BeginnerMissionData;
using static Tests.EventWindowTests;

namespace Tests;

/// <summary>The events' buttons and windows.</summary>
static class EventPictures
{
    [Picture("events")]
    static Screen Buttons() => Show(stage => stage.Run.Screen.Tap("Events"));

    [Picture("events-missions")]
    static Screen Missions() => Show(stage => Open(stage, "EVENT_003_NAME"));

    [Picture("events-lights")]
    static Screen Lights() => Show(stage => Open(stage, "EVENT_001_NAME"));

    [Picture("events-beginner")]
    static Screen Beginner() => Show(stage => Open(stage, "EVENT_002_NAME"));

    [Picture("events-all")]
    static Screen ReceiveAll() => Show(stage =>
    {
        Open(stage, "EVENT_001_NAME");
        stage.Run.Screen.Tap("Receive all");
        stage.Run.Play(2);
    });

    [Picture("events-thanks")]
    static Screen Thanks() => Show(stage =>
    {
        foreach (var done in (CompletionEnum[])
            [CompletionEnum.OpenPresentBox, CompletionEnum.OpenItemBox, CompletionEnum.TogglePurchaseButtonForGm])
            stage.Run.Send(new InGameEventRunner.CompletedBeginnerMissionConditionMessage(done));
        stage.Run.Play(1);
        Open(stage, "EVENT_002_NAME");
        stage.Run.Screen.Tap("Receive all");
        stage.Run.Play(2);
    });

    [Picture("events-shard")]
    static Screen Shard() => Show(stage =>
    {
        stage.Run.Send(new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
            CompletionEnum.TransitionToInformation));
        stage.Run.Play(1);
        Open(stage, "EVENT_002_NAME");
        stage.Run.Screen.HasMotion = true;
        stage.Run.Screen.Tap(Localizer.GetString("BEGINNER_MISSION_110_TEXT"));
        stage.Run.Play(1);
    });

    [Picture("events-campaign")]
    static Screen Campaign() => Show(stage => Open(stage, "EVENT_006_NAME"));

    [Picture("events-ranking")]
    static Screen Ranking() => Show(dungeon: 2, play: stage =>
    {
        Open(stage, "EVENT_005_NAME");
        stage.Run.Play(1);
    });

    [Picture("events-ranking-rewards")]
    static Screen RankingRewards() => Show(stage =>
    {
        Open(stage, "EVENT_005_NAME");
        stage.Run.Screen.Tap("Rewards");
        stage.Run.Play(1);
    });

    [Picture("events-town")]
    static Screen Town()
    {
        var hall = new HallStage().Start();
        hall.Play(2);
        hall.Screen.Tap("Events");
        return hall.Screen;
    }

    [Picture("notices")]
    static Screen Notices() => Show(stage =>
    {
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("News");
        stage.Run.Play(1);
    });

    [Picture("notice")]
    static Screen Notice()
    {
        var stage = Arrive();
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count > 0);
        stage.Run.Step(3);
        Portraits.Finish(); // and the scene in the notice
        stage.Run.Play(1);
        return stage.Run.Screen;
    }

    static Screen Show(Action<TownStage> play, int dungeon = 1)
    {
        var stage = new TownStage(write: db => db.Execute(Progress), dungeon: dungeon);
        stage.Run.Play(1);
        play(stage);
        return stage.Run.Screen;
    }
}
