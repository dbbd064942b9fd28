using Loomwork;
using OSTREL.InGame;

namespace Tests;

public sealed class MimicInfoTests
{
    [Fact]
    public void A_mimic_that_asks_first_opens_when_its_gift_is_taken()
    {
        var mimic = EntityId.None;
        using var stage = new RunStage().Start();
        stage.Do(world => mimic = world.CreateEntity(new PlayerBuffState()));
        Ask(stage, mimic);
        Assert.True(stage.Read(world => world.Entities.HasEntity(mimic)));

        stage.Screen.Tap("Take it");
        stage.PlayUntil(() => !stage.Read(world => world.Entities.HasEntity(mimic)), seconds: 1);
        Assert.Empty(stage.Screen.Windows);
    }

    [Picture("mimic-info")]
    static Screen Picture() => Ask(new RunStage().Start(), EntityId.None);

    static Screen Ask(RunStage stage, EntityId mimic)
    {
        stage.Send(new MimicInfoRunner.OpenMimicInfoMessage(mimic, MimicId: 4, []));
        stage.PlayUntil(() => stage.Screen.Windows.Count > 0);
        stage.Step(5);
        return stage.Screen;
    }
}
