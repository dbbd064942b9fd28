using Microsoft.Extensions.DependencyInjection;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>Who fights where, while the fight goes on.</summary>
public sealed class PartyTests : IDisposable
{
    readonly RunStage stage = new();

    /// <summary>Two slots, a party of two.</summary>
    public PartyTests()
    {
        stage.Start();
        var player = new ThriftyPlayer(stage);
        player.Earn(1000);
        player.Look();
    }

    public void Dispose() => stage.Dispose();

    InGamePartyRunner.SlotState[] Slots => stage.Read(world => world.Entities
        .ToList<InGamePartyRunner.SlotState>()
        .Where(slot => slot.IsEnbale).ToArray());

    /// <summary>Adventurer and slot of all who fight.</summary>
    (uint, int)[] Fighters => stage.Read(world => world.Entities
        .ToList<InGameCharacterRunner.CharacterState, (uint, int)>(fighter => (
            fighter.AdventurerId,
            world.Entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default).Order))
        .Order().ToArray());

    [Fact]
    public void Two_adventurers_change_places_and_go_on_fighting()
    {
        var before = Fighters;
        Assert.True(before.Length >= 2);
        stage.Send(new InGamePartyRunner.SwapPartySlotMessage(
            before[0].Item1, before[0].Item2, before[1].Item1, default));
        stage.Play(1);

        Assert.Equal(
            [(before[0].Item1, before[1].Item2), (before[1].Item1, before[0].Item2), .. before[2..]], Fighters);
        AssertAllFree();
    }

    [Fact]
    public void The_guild_finds_a_place_for_everybody()
    {
        stage.Send(new AutoPartyRunner.OnClickAutoPartyMessage());
        stage.Send(new AutoPartyRunner.OnClickAutoPartyMessage());
        stage.Play(1);

        Assert.Equal(Slots.Length, Fighters.Select(fighter => fighter.Item1).Distinct().Count());
        Assert.Equal(Slots.Select(slot => slot.Order), Fighters.Select(fighter => fighter.Item2).Order());
        AssertAllFree();
    }

    [Fact]
    public void All_parties_fight_whichever_is_watched()
    {
        using var crowd = new PartyStage(slots: 8);
        var second = crowd.Run.Read(world => world.Entities
            .First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == 7).WithDefault(default).PartyEntityId);
        crowd.Run.Send(new InGameStageRunner.OnPartyChangeMessage(ChangeParty: true, second));
        crowd.Run.Play(1);

        int[] SlotsOf<S>(Func<S, int> slot) where S : struct, Loomwork.IState =>
            crowd.Run.Read(world => world.Entities.ToList(slot).Order().ToArray());
        Assert.Equal([7, 8], SlotsOf<InGameBattleRenderRunner.CharacterRenderState>(seen => seen.Order));
        Assert.Equal(8, SlotsOf<InGameCharacterRunner.CharacterState>(_ => 0).Length);
        Assert.True(crowd.Run.Look<InGameBattleRunner.State>().IsInProgress);
    }

    [Fact]
    public void The_way_to_another_party_leads_to_the_next_but_first_to_sleepers()
    {
        using var crowd = new PartyStage(slots: 13);
        (int, int) Other() => crowd.Run.Read(world => InGameStageRunner.OtherParty(world.Entities));

        Assert.Equal((2, 0), Other());
        crowd.Strike(slot: 1, status: 14);
        Assert.Equal((2, 0), Other()); // they can be seen
        crowd.Run.Do(world => InGameBattleRunner.ClearStatusEffect(world));
        crowd.Strike(slot: 13, status: 14);
        Assert.Equal((3, 10), Other());
        crowd.Run.Send(new InGameBattleRunner.WakeOthersMessage());
        Assert.Equal((3, 6), Other()); // a press has its answer
        crowd.Watch(3);
        Assert.Equal((1, 0), Other());
    }

    [Fact]
    public void The_line_about_a_blow_agrees_with_the_picture()
    {
        using var three = WithGiant(slots: 3);
        uint[] ids = [three.Member(1), three.Member(2), three.Member(3)];
        Strike(three, "2 friends: Bowled over, Speechless, back in 6 s.", (12, [ids[0]]), (10, [ids[1]]));
        three.Run.Do(world => InGameBattleRunner.ClearStatusEffect(world));
        Strike(three, "everybody: Speechless, back in 4 s.", (12, [.. ids]));
        three.Run.Do(world => InGameBattleRunner.ClearStatusEffect(world));
        three.Run.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(12, [ids[0]])]));
        Strike(three, "2 more friends: Speechless, back in 4 s.", (12, [ids[1], ids[2]]));
    }

    [Fact]
    public void Who_lies_in_another_party_is_not_counted_in_the_line_about_a_blow()
    {
        using var seven = WithGiant(slots: 7);
        seven.Run.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(12, [seven.Member(7)])]));
        Strike(
            seven, "Party 1: Speechless, back in 4 s.", (12, [.. Enumerable.Range(1, 6).Select(seven.Member)]));
    }

    [Fact]
    public void Whoever_has_never_cured_anybody_is_shown_where_to_press()
    {
        using var two = WithGiant(slots: 2);
        bool IsShown(uint member)
        {
            two.Run.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(1, [member])]));
            two.Run.Play(1);
            return two.Run.Read(static world => world.Entities.Any<TutorialPopupRunner.HintState>(
                static hint => hint.Finger.Target == StatusMark.SignName));
        }

        Assert.True(IsShown(two.Member(1)));
        Assert.True(two.Run.Screen.Shows(Localizer.GetString("INGAME_AdventurerSpeechBalloon_HELP")));
        two.Run.Play(10);
        Assert.False(IsShown(two.Member(2)));
    }

    /// <summary>An enemy who outlives all blows, and nobody else who speaks or strikes.</summary>
    static PartyStage WithGiant(int slots)
    {
        var stage = new PartyStage(
            slots: slots, change: services => services.AddSingleton<IPlayerDataView, PlayerDataUI>());
        stage.Run.Screen.HasMotion = true; // words take time
        Preferences.SetInt(InGameContents.HAS_WOKEN_KEY, 1);
        var quiet = 0;
        stage.Run.PlayUntil(() => // the newcomers have had their say
        {
            Portraits.Finish(); // their faces are painted in real time
            // Whoever is here first may be as good as beaten, and another takes his place.
            stage.Run.Change((ref EnemyState enemy) => enemy.Hp = enemy.MaxHp = 1e30);
            var isQuiet = stage.Run.Look<EnemyState>().Spawned && !stage.Run.Get<InGameLayout>().Speech.IsSpeaking;
            quiet = isQuiet ? quiet + 1 : 0;
            return quiet > 60;
        }, seconds: 90);
        return stage;
    }

    static void Strike(PartyStage stage, string words, params (uint, List<uint>)[] effects)
    {
        stage.Run.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([.. effects]));
        stage.Run.PlayUntil(() => stage.Run.Screen.Texts().Any(
            text => text.EndsWith($" struck {words}", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_relic_that_hurries_the_party_does_so_at_once()
    {
        (float Interval, LargeNumber Damage) Fight() => (
            stage.Look<InGameCharacterRunner.AttackState>().Interval,
            stage.Look<InGamePartyRunner.SlotParameterState>().DPS);
        var before = Fight();
        var boots = MasterData.Legacy.GetAll().First(row => row.Effect == "all_adventurers_speed");
        PlayerData.UserLegacyItems.Update([new() { Id = 1, LegacyItemId = boots.Id, Level = 5 }]);
        stage.Send(new InGamePartyRunner.UpdateLegacyItemEffectMessage(IsSuccessful: true, boots.Id));
        stage.Step();
        var after = Fight();
        Assert.True(after.Interval < before.Interval);
        Assert.True(after.Damage > before.Damage);
    }

    void AssertAllFree()
    {
        Assert.Empty(WebRequest.Instance.GetRequestApiNames());
        Assert.True(stage.Look<InGameBattleRunner.State>().IsInProgress);
        var gold = stage.Look<PlayerState>().Coin.Value;
        stage.PlayUntil(() => stage.Look<PlayerState>().Coin.Value > gold);
    }
}
