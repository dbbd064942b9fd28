using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.InGame;

namespace Tests;

public sealed class MimicTests : IDisposable
{
    const int GoldUp = 8;

    readonly Chests chests = new();
    readonly RunStage stage;

    public MimicTests() => stage = new(change: services => services.AddSingleton<IMimicViews>(chests));

    public void Dispose() => stage.Dispose();

    void Own(int relic) => stage.Save(
        $"""
        gold = gold;
        INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, {relic}, 999)
        """);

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
        var normal = stage.Rules.AllGold();
        chests.Opened.Emit(chests.Present.Single());
        chests.Opened.Emit(chests.Present.Single()); // nobody opens it twice
        stage.PlayUntil(() => stage.Rules.AllGold() == normal * 10);

        stage.Play(MimicRunner.BONUS_TIMER - 5);
        Assert.Equal(normal * 10, stage.Rules.AllGold());
        stage.Play(10);
        Assert.Equal(normal, stage.Rules.AllGold());
        Assert.Equal(1, stage.Saved<int>("today_open_num", "user_dungeon_mimic"));
    }

    [Theory]
    [InlineData(3, "ap")]
    [InlineData(4, "skill_point")]
    public void What_a_mimic_has_held_counts_at_once_and_as_the_server_counts(uint mimic, string what)
    {
        Own(relic: 25); // more relic points
        Meet(mimic);
        // Somebody helps whom the server still believes to be out of action.
        stage.Rules = stage.Rules with { Boosts = stage.Rules.Boosts with { APBoost = 2 } };
        chests.Opened.Emit(chests.Present.Single());
        string Owned() => $"{(what == "ap" ? stage.Look<PlayerState>().Ap : stage.Look<PlayerState>().SkillPoint)}";
        stage.PlayUntil(() => Owned() != "0", seconds: 5);
        Assert.Equal(stage.Saved<string>(what), Owned());
        Assert.StartsWith("+", chests.Found);
        Assert.False(chests.IsGold); // or else it passes unseen
        stage.PlayUntil(() => WebRequest.Instance.GetRequestApiNames().Count == 0, seconds: 5);
    }

    [Fact]
    public void What_a_mimic_has_to_drink_fills_the_magic_up_and_no_further()
    {
        stage.Save(
            """
            mp = 30;
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1)
            """);
        Meet(mimic: 2);
        chests.Opened.Emit(chests.Present.Single());
        stage.PlayUntil(() => stage.Look<MpState>().Mp > 30, seconds: 5);
        Assert.Equal(35, stage.Look<MpState>().Mp);
    }

    [Fact]
    public void Mimics_come_into_the_next_room_and_to_whoever_stays_there()
    {
        Own(relic: 28); // more mimics
        stage.Start();
        stage.Change((ref InGameCharacterRunner.AttackState attack) => attack.Interval = float.MaxValue);
        Assert.Empty(chests.Present);
        stage.Send(new InGameStageRunner.NextLoadedStageMessage());
        stage.Play(1);
        var first = Assert.Single(chests.Present);
        stage.Play(5 + MasterData.GameIntSetting.GetDataByLabel("MIMIC_APPEAR_CHECK_INTERVAL_SECONDS"));
        Assert.NotEqual(first, Assert.Single(chests.Present));
    }

    [Fact]
    public void A_mimic_that_nobody_taps_is_gone_when_its_time_is_up()
    {
        Meet(GoldUp);
        stage.Change((ref InGameCharacterRunner.AttackState attack) => attack.Interval = float.MaxValue);
        Assert.Single(chests.Present);
        stage.Play(35);
        Assert.Empty(chests.Present);
        Assert.Equal(default, stage.Look<MimicRunner.MimicBounsState>());
    }

    [Fact]
    public void A_mimic_waits_until_a_great_boss_has_fallen()
    {
        stage.Save("current_room = 7");
        Meet(GoldUp);
        stage.Change((ref InGameCharacterRunner.AttackState attack) => attack.Interval = float.MaxValue);
        Assert.Equal(MimicPause.GreatBossNear, chests.Pause);
        stage.Change((ref EnemyState enemy) => enemy.IsBoss = true);
        stage.Play(35);
        Assert.Single(chests.Present);
        Assert.Equal(MimicPause.GreatBoss, chests.Pause);
        stage.Change((ref EnemyState enemy) => enemy.IsBoss = false);
        stage.Change((ref RoomInfoState room) => room.RoomIndexInFloor += 1);
        stage.Play(35);
        Assert.Equal(MimicPause.None, chests.Pause);
        Assert.Empty(chests.Present);
    }

    [Fact]
    public void Some_mimics_wait_for_whoever_cannot_see_them()
    {
        Meet(GoldUp);
        stage.Change((ref InGameCharacterRunner.AttackState attack) => attack.Interval = float.MaxValue);
        stage.Change((ref MimicRunner.MimicManagerState draws) => draws.StartTime = float.MaxValue); // no others
        var prize = new Window();
        stage.Act(() => _ = stage.Screen.Open(prize));
        stage.Play(40);
        Assert.Single(chests.Present);
        for (var more = 0; more < 5; more++)
            stage.Send(new MimicRunner.RequestedDrawMimicMsg(
                IsTimeBasedDraw: false, IsSuccess: true, MasterData.MimicData.GetData(GoldUp), [0], ""));
        stage.Play(1);
        Assert.Equal(3, chests.Present.Count);
        stage.Act(() => _ = prize.Close());
        foreach (var left in (int[])[2, 1]) // one after the other
        {
            stage.Play(33);
            Assert.Equal(left, chests.Present.Count);
        }
    }

    sealed class Chests : IMimicViews
    {
        public string Found { get; private set; } = "";
        public bool IsGold { get; private set; }
        public MimicPause Pause { get; private set; }
        public readonly List<EntityId> Present = [];
        public readonly Emitter<EntityId> Opened = new();

        public void Enter(EntityId id, string model, string image) => Present.Add(id);
        public void Remove(EntityId id) => Present.Remove(id);
        public void Wait(MimicPause pause) => Pause = pause;
        public void Tell(MimicFind find) => (Found, IsGold) = (find.Amount, find.IsGold);
        public void DropEventPoint(EntityId id, string amount) { }
        public Listenable<EntityId> OnOpenStart => Opened;
        public Listenable<EntityId> OnDisappearComplete => Listenable<EntityId>.None;
    }
}
