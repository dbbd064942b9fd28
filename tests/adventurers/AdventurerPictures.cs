using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;
using static OSTREL.InGame.AdventurerListGroupUI;

namespace Tests;

/// <summary>The guild's people as a player sees them, with the real game behind.</summary>
static class AdventurerPictures
{
    [Picture("adventurer-list")]
    static Screen List() => Open(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));

    [Picture("adventurer-list-swap")]
    static Screen Swap()
    {
        var stage = Enter();
        stage.Send(new AdventurerListRunner.OpenMsg(OpenType.Swap, 1, 0));
        return Finish(stage, SampleGuild.First, SampleGuild.First);
    }

    [Picture("adventurer-list-sell")]
    static Screen Sell() => Open(new AdventurerListRunner.OpenMsg(OpenType.Sell, 0, 0));

    [Picture("adventurer-filter")]
    static Screen Filter()
    {
        var stage = Enter();
        stage.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        return Finish(stage, "Filter", "しぼりこみ");
    }

    [Picture("adventurer")]
    static Screen Sheet() => Open(
        new AdventurerDetailRunner.OpenMsg(108, AdventurerDetailUI.OpenType.Normal, ForceDisableEffectBadge: false));

    [Picture("adventurer-slot")]
    static Screen SlotSheet()
    {
        var stage = Enter();
        var first = PlayerData.UserDungeonPartySlots.GetAll()[0].UserDungeonAdventurer!.UserAdventurerId;
        stage.Send(new AdventurerDetailRunner.OpenMsg(
            first, AdventurerDetailUI.OpenType.Edit, ForceDisableEffectBadge: false));
        return Finish(stage);
    }

    [Picture("adventurer-extras")]
    static Screen Extras()
    {
        var stage = Enter();
        stage.Send(new AdventurerDetailRunner.OpenMsg(
            108, AdventurerDetailUI.OpenType.Normal, ForceDisableEffectBadge: false));
        Finish(stage, "All values").Tap("Extras");
        return Finish(stage);
    }

    [Picture("adventurer-rename")]
    static Screen Rename() => Open(new AdventurerDetailRunner.OpenRenameMsg(108));

    static Screen Open<M>(M message) where M : struct, IMessage
    {
        var stage = Enter();
        stage.Send(message);
        return Finish(stage);
    }

    static RunStage Enter()
    {
        var stage = new RunStage();
        stage.Start();
        stage.Write(db => SampleGuild.Join(db, SampleGuild.Create(65)));
        PlayerData.UserAdventurer.AddOrUpdateData(SampleGuild.Create(65));
        return stage;
    }

    static Screen Finish(RunStage stage, params string[] taps)
    {
        stage.Step(10);
        if (taps.FirstOrDefault(stage.Screen.Shows) is { } tap)
        {
            stage.Screen.Tap(tap);
            stage.Step(5);
        }
        for (var round = 0; round < 3; round++)
        {
            Portraits.Finish();
            stage.Step(3);
        }
        return stage.Screen;
    }
}
