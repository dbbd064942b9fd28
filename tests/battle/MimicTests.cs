using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Shared;
using Testing;

namespace Tests;

public sealed class MimicTests : IDisposable
{
    const int GoldUp = 8;

    readonly Chests chests = new();
    readonly RunStage stage;

    public MimicTests() => stage = new(change: services => services.AddSingleton<IMimicViews>(chests));

    public void Dispose() => stage.Dispose();

    void Meet(uint mimic)
    {
        stage.Save(
            $"""
            gold = gold;
            INSERT INTO user_dungeon_mimic (user_dungeon_id, mimic_id, can_open) SELECT id, {mimic}, 1 FROM user_dungeon
            """);
        stage.Start();
        stage.Send(new MimicRunner.SpawnMimicMsg(
            IsLimit: false, mimic, SelectedSkillIds: [0], IsAdvertisement: false, ModelName: "",
            ImageName: "", GemAmount: ""));
        stage.Step(3);
    }

    [Fact]
    public void A_mimic_that_is_tapped_raises_gold_for_five_minutes()
    {
        Meet(GoldUp);
        var normal = LogicCalculations.CalculateAllGold();
        chests.Opened.Emit(chests.Present.Single());
        chests.Opened.Emit(chests.Present.Single()); // nobody opens it twice
        stage.PlayUntil(() => LogicCalculations.CalculateAllGold() == normal * 10);

        stage.Play(MimicRunner.BONUS_TIMER - 5);
        Assert.Equal(normal * 10, LogicCalculations.CalculateAllGold());
        stage.Play(10);
        Assert.Equal(normal, LogicCalculations.CalculateAllGold());
        Assert.Equal(1, stage.Saved<int>("today_open_num", "user_dungeon_mimic"));
    }

    [Fact]
    public void A_mimic_that_nobody_taps_is_gone_when_its_time_is_up()
    {
        Meet(GoldUp);
        Assert.Single(chests.Present);
        stage.Play(35);
        Assert.Empty(chests.Present);
        Assert.Equal(default, stage.Look<MimicRunner.MimicBounsState>());
    }

    sealed class Chests : IMimicViews
    {
        public readonly List<EntityId> Present = [];
        public readonly Emitter<EntityId> Opened = new();

        public void Enter(EntityId id, string model, string image) => Present.Add(id);
        public void Remove(EntityId id) => Present.Remove(id);
        public void DropEventPoint(EntityId id, string amount) { }
        public Listenable<EntityId> OnOpenStart => Opened;
        public Listenable<EntityId> OnDisappearComplete => Listenable<EntityId>.None;
    }
}
