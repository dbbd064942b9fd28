using Dapper;
using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>New lamps: who comes for them, and how the sixth and the seventh are celebrated.</summary>
public sealed class LampTests
{
    [Fact]
    public void Whoever_comes_back_while_the_party_changes_is_seen_only_with_his_own()
    {
        using var stage = new PartyStage(slots: 8);
        foreach (var party in new[] { 2, 1 })
        {
            stage.PutOut(2);
            stage.Gold = 1e30;
            stage.Run.Step(3);
            stage.View.Slots[1].OnConsume!();
            var seen = stage.Watch(party).Select(fighter => fighter.Order);
            Assert.Equal(party == 1 ? [1, 2, 3, 4, 5, 6] : [7, 8], seen.Order());
        }
    }

    [Fact]
    public void Whoever_got_up_before_his_time_comes_back_without_a_sign()
    {
        using var stage = new PartyStage(slots: 8);
        var brief = MasterData.AdventurerStatuses.GetAll().Where(status => !Recovery.IsNeeded(status.Duration))
            .MaxBy(status => status.Duration)!.Id;
        stage.Run.Do(world =>
        {
            InGameBattleRunner.CreateStatusEffect(
                world, StatusEffect.Kind.Incapacitate, brief,
                world.Entities.ToList<InGameCharacterRunner.CharacterState, uint>(fighter => fighter.Id));
            InGameBattleRunner.LetEverybodyUp(world);
        });
        stage.Run.Step(3);
        stage.Watch(2);
        Assert.All(stage.Watch(1), fighter => Assert.Equal(0u, fighter.StateId));
    }

    [Fact]
    public void The_sixth_lamp_is_celebrated_once_while_a_boss_waits_and_not_over_a_prize()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        bool IsFilmThere() => stage.Run.Screen.Covers.Children.OfType<SixLampsFilm>().Any();

        stage.Run.PlayUntil(() => stage.Run.Look<EnemyState>() is { Spawned: true } enemy && enemy.Hp > 0);
        stage.Run.Change<EnemyState>((ref enemy) => (enemy.IsBoss, enemy.Hp) = (true, 1e300));
        stage.Run.Do(world => world.CreateEntity(
            new MimicRunner.MimicState { SelectedSkillIds = [], EndAt = DateTime.MaxValue, IsOpened = true }));
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.Run.Play(3);
        Assert.False(IsFilmThere());
        stage.Run.Change<MimicRunner.MimicState>((ref mimic) => mimic.Despawn = true);
        stage.AwaitSixLamps();
        stage.Run.Step(2);
        var health = stage.Run.Look<EnemyState>().Hp;
        stage.Run.Play(3);
        Assert.Equal(health, stage.Run.Look<EnemyState>().Hp);
        stage.SeeSixLamps();
        stage.Run.Send(new InGameRunner.SpawnLoadedMessage()); // as after a look into the hall
        stage.Run.Play(2);
        Assert.False(IsFilmThere());
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)] // he has found them open when he came home
    public void The_sixth_lamp_tells_only_of_doors_that_it_has_opened(int returns, bool isTold)
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        Preferences.SetInt("EVENTS_MET", 1);
        PlayerData.UserDungeon.Replace(PlayerData.UserDungeon.GetAll()[0] with { PrestigeNum = returns });
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.AwaitSixLamps();
        stage.Run.Screen.HasMotion = true; // words take time
        stage.SeeSixLamps();
        var isSeen = false;
        for (var second = 0; second < 30 && !isSeen; second++) // others may have their say first
        {
            stage.Run.Play(1);
            isSeen = stage.Run.Screen.Shows(Localizer.GetString("TOWN_DOORS_OPEN"));
        }
        Assert.Equal(isTold, isSeen);
    }

    /// <summary>Blows meant for the fight have ended the film unseen, and a closed game has taken it along.</summary>
    [Fact]
    public void The_film_of_the_sixth_lamp_stays_due_until_the_player_goes_on()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.AwaitSixLamps();
        for (var blow = 0; blow < 12; blow++)
        {
            foreach (var isDown in new[] { true, false })
                stage.Run.Act(() => stage.Run.Screen.Point(new(270, 200), isDown));
            stage.Run.Play(1);
        }
        Assert.True(IsFilmThere(stage.Run));

        using var closed = new RunStage(killed: stage.Run).Start();
        closed.PlayUntil(() => IsFilmThere(closed));
        closed.Screen.Tap("GoOn");
        closed.PlayUntil(() => !IsFilmThere(closed));
        using var later = new RunStage(killed: closed).Start();
        later.Play(3);
        Assert.False(IsFilmThere(later));

        static bool IsFilmThere(RunStage run) => run.Screen.Covers.Children.OfType<SixLampsFilm>().Any();
    }

    /// <summary>The film shows the promised friend as well, where somebody stood whom nobody had met.</summary>
    [Fact]
    public void Whoever_was_promised_the_sixth_lamp_stands_there_when_all_six_are_lit()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        stage.Run.Write(db => db.Execute(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
                SELECT 99, user_id, 'Ida', adventurer FROM user_adventurer LIMIT 1
            """));
        stage.HearOf(99);
        NextGuest.Promise(99);
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.AwaitSixLamps();
        Assert.Equal(99u, stage.Adventurer(InGameContents.MAX_PARTY_ADVENTURER_NUM));
        stage.Run.PlayUntil(() => stage.Fighter(InGameContents.MAX_PARTY_ADVENTURER_NUM) == 99);
    }

    /// <summary>After a swap in another dungeon the friend of the fourth lamp stands under the second here.</summary>
    [Fact]
    public void Whoever_is_announced_for_a_lamp_comes_for_it()
    {
        using var stage = new PartyStage(gold: 1e15, slots: 3);
        stage.Run.Write(db => db.Execute(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
                SELECT 99, user_id, 'Ida', adventurer FROM user_adventurer LIMIT 1;
            UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.id', @friend) WHERE id = @second
            """,
            new { friend = NextGuest.For(4)!.Born.Id, second = stage.Adventurer(2) }));
        stage.HearOf(99);
        Assert.Equal("Ida", NextGuest.For(4)!.Name);
        stage.View.Slots[3].OnConsume!();
        stage.Run.PlayUntil(() => stage.Slot(4).IsEnbale);
        Assert.Equal(99u, stage.Adventurer(4));
        Assert.Equal("Ida", NextGuest.For(4)!.Name); // the list may name her once more
    }

    [Fact]
    public void A_second_party_leaves_the_first_in_view_whoever_joins_it()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM);
        stage.Run.Step(2);
        int Watched() => stage.Run.Read(world => InGameStageRunner.NumberOfWatchedParty(world.Entities));

        stage.View.Slots[SecondPartyRunner.FirstPlace - 1].OnConsume!();
        stage.Tap(Localizer.GetString("INGAME_SixLamps_OK"));
        stage.Run.Play(3);
        Assert.Equal(1, Watched());
        stage.View.Slots[SecondPartyRunner.FirstPlace].OnConsume!();
        stage.Run.Play(3);
        Assert.Equal(1, Watched());
    }

    [Fact]
    public void Whoever_comes_for_a_new_slot_says_a_word_and_leaves_the_panel_as_it_is()
    {
        using var stage = new PartyStage(gold: 60);
        var layout = stage.Run.Get<InGameLayout>();
        stage.Run.Screen.HasMotion = true; // words take time
        stage.Run.Screen.Tap("LetIn");
        stage.Run.PlayUntil(() => stage.Slot(2).IsEnbale);
        Portraits.Finish();
        stage.Run.PlayUntil(
            () => stage.Run.Screen.Shows("I lent this dungeon a book. It is overdue."), seconds: 3);
        Assert.False(layout.IsPanelLow);
    }
}
