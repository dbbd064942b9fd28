using System.Text.Json.Nodes;
using Dapper;
using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

public sealed class ComebackTests
{
    /// <summary>The dungeon of an event does not begin at its door, and the player wonders why.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(1, false)]
    public void Whoever_comes_to_another_dungeon_hears_who_has_been_there(int dungeon, bool hears)
    {
        using var run = new RunStage();
        run.Save("current_room = 29", dungeon);
        run.Start();
        run.Screen.Content = run.Get<InGameLayout>();
        run.Screen.HasMotion = true;
        run.PlayUntil(ScreenManager.IsLoaded);
        run.Play(0.5f);
        Assert.Equal(
            hears, run.Screen.Shows("The neighbours cleared the first 28 rooms and trained your party."));
    }

    /// <summary>He closes the game while his party practises for a boss, and opens it again.</summary>
    [Fact]
    public void Whoever_comes_back_finds_everything_as_he_has_left_it()
    {
        var first = new RunStage(); // the second one takes its server over
        first.Save("gold = '5000', player_level = '50'");
        first.Write(db => db.Execute(
            """
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 2, 5);
            INSERT INTO user_dungeon_skillboard (user_dungeon_id, skillboard_id, level) VALUES (1, 1, 2);
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1);
            INSERT INTO user_adventurer (user_id, name, adventurer)
                SELECT user_id, 'Friend', adventurer FROM user_adventurer;
            INSERT INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id) VALUES (1, 2);
            INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, enable, user_dungeon_adventurer_id)
                VALUES (1, 2, 0, 2)
            """));
        first.Start();
        var lasting = MasterData.AdventurerStatuses.GetAll().Last(status => Recovery.IsNeeded(status.Duration));
        first.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(lasting.Id, [1])]));
        first.Play(1);
        first.Do(world =>
        {
            world.Entities.ForEach<InGamePartyRunner.SlotState>((ref slot) =>
                (slot.IsEnbale, slot.Level) = (slot.IsUnlock, slot.Order * 3));
            world.Entities.ForEach<PlayerActiveSkillState>((ref skill) => skill.Level *= 3);
            world.Entities.InspectFirst<MpState>((ref mp) => mp.Mp = 21);
            world.Entities.InspectFirst<RoomInfoState>((ref room) => (room.NowEnemyCount, room.LoopEnemyCount,
                room.AllNowEnemyCount, room.IsSwitchEnemy) = (room.MaxEnemyCount + 1, 3, room.MaxEnemyCount + 4, true));
        });
        var before = Tell(first);
        Close(first);

        using var second = new RunStage(killed: first).Start();
        Assert.Equal(before, Tell(second));
    }

    /// <summary>
    /// Half an enemy, half a skill, a mimic that nobody has tapped, and five minutes of gold that another one has
    /// brought, also after a look into another dungeon.
    /// </summary>
    [Fact]
    public void A_fight_goes_on_where_it_was_left()
    {
        var first = new RunStage(); // the second one takes its server over
        first.Save(
            $"""
            player_level = '5', current_floor = 2, current_room = 39, current_enemy_num = 3; -- no blow is felt there
            INSERT INTO user_adventurer (user_id, name, adventurer)
                SELECT user_id, 'Friend', adventurer FROM user_adventurer;
            INSERT INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id) VALUES (1, 2);
            INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, enable, user_dungeon_adventurer_id)
                VALUES (1, {InGameContents.MAX_PARTY_ADVENTURER_NUM + 1}, 1, 2)
            """);
        first.Start();
        first.Send(new InGameStageRunner.OnPartyChangeMessage(ChangeParty: true, first.Read(
            world => world.Entities.FirstEntity<InGamePartyRunner.PartyState>((_, party) => party.Order == 2)
                .Unwrap(party => party.Id, EntityId.None))));
        first.Send(new PlayerInfoUIRunner.StartupActiveSkillMessage([(uint)ActiveSkillType.GoldenTouch]));
        first.Do(world => MimicRunner.StartBuff(world, OSTREL.Database.GivenResourceData.RewardType.GoldUp));
        first.Play(9.7f); // so that no time is half way between two seconds
        first.Change((ref EnemyState enemy) => enemy.Hp = enemy.MaxHp / 2);
        first.Send(new MimicRunner.SpawnMimicMsg(
            IsLimit: false, MimicId: 1, [0], IsAdvertisement: false, "mimic", "mimic_icon_gold", GemAmount: ""));
        first.Change((ref AdviceRunner.State adviser) => adviser.UsualPace = 4);
        first.Change((ref EnemyState enemy) => enemy.Winner = (48, 1e30, 2e30));
        first.Step(1);
        var before = TellFight(first);
        Assert.StartsWith("party 2", before);
        Assert.EndsWith("mimics 1", before);
        Close(first);

        var lane = new RunStage(killed: first);
        lane.Save("active_at = active_at", dungeon: 2);
        Close(lane.Start());

        using var second = new RunStage(killed: lane);
        second.Save("active_at = active_at");
        second.Start();
        second.Step(2);
        Assert.Equal(before, TellFight(second));
    }

    /// <summary>He falls once more, this time before his fight has begun: the party takes longer to come in.</summary>
    [Fact]
    public void A_boss_who_fell_as_the_player_left_opens_the_next_room()
    {
        var first = new RunStage(); // the second one takes its server over
        first.Save("current_room = 10, current_enemy_num = 6");
        first.Start();
        first.PlayUntil(() => first.Look<EnemyState>() is { IsBoss: true, Spawned: true });
        first.Change((ref EnemyState enemy) => enemy.Hp = 0);
        first.Send(new InGameEnemyRunner.EnemyDamageMessage());
        Close(first);

        using var second = new RunStage(killed: first);
        second.Begin();
        var arrivals = second.Get<InGameBattleRender>();
        second.PlayUntil(arrivals.GetLastCharacterSpawned);
        arrivals.StartLastCharacterSpawnedCheck(EntityId.None);
        second.Play(5);
        arrivals.CheckLastCharacterEntityId(EntityId.None);
        second.PlayUntil(() => second.Saved<int>("current_room") == 11);
    }

    [Fact]
    public void Whoever_signs_out_finds_what_ran_when_he_signs_in_again()
    {
        var first = new RunStage().Start(); // the second one takes its server over
        first.Do(world => MimicRunner.StartBuff(world, OSTREL.Database.GivenResourceData.RewardType.GoldUp));
        first.Send(new OptionUIRunner.GameExitUpdateDungeonMessage(OptionMainUI.LogOutType.LogOut));
        first.PlayUntil(() => first.Screen.Shows("OK"));
        first.Screen.Tap("OK");
        first.PlayUntil(() => first.Next is not null);

        using var second = new RunStage(killed: first).Start();
        second.Step(2);
        Assert.True(second.Rules.Moment.MimicGoldBonus > 0);
    }

    /// <summary>The game may be closed before he goes down again. Gifts go on.</summary>
    [Fact]
    public void Skills_end_on_the_way_home()
    {
        var first = new RunStage().Start(); // the second one takes its server over
        first.Send(new PlayerInfoUIRunner.StartupActiveSkillMessage([(uint)ActiveSkillType.GoldenTouch]));
        first.Do(world => MimicRunner.StartBuff(world, OSTREL.Database.GivenResourceData.RewardType.GoldUp));
        first.Play(1);
        Close(first);
        first.Write(db => db.Execute("UPDATE user_dungeon SET prestige_num = 1"));

        using var second = new RunStage(killed: first).Start();
        second.Step(2);
        Assert.True(second.Rules.Moment.MimicGoldBonus > 0);
        Assert.False(second.Read(world => world.Entities.Any<PlayerInfoUIRunner.ActiveSkillState>(
            skill => skill.IsActive)));
    }

    [Fact]
    public void What_runs_ends_with_its_season()
    {
        var last = new RunStage(); // each takes the server of the last one over
        last.Save("gold = '100'", dungeon: 2);
        last.Start().Do(
            world => MimicRunner.StartBuff(world, OSTREL.Database.GivenResourceData.RewardType.GoldUp));
        last.Play(1); // or the next season begins in the same second
        Close(last);
        last.Write(db => db.Execute("UPDATE user_dungeon SET created_at = '2026-01-01T00:00:00Z'"));

        var next = new RunStage(killed: last).Start();
        next.Step(2);
        Assert.Equal(0, next.Rules.Moment.MimicGoldBonus);
        next.Do(world => MimicRunner.StartBuff(world, OSTREL.Database.GivenResourceData.RewardType.GoldUp));
        Close(next);

        using var again = new RunStage(killed: next).Start();
        again.Step(2);
        Assert.True(again.Rules.Moment.MimicGoldBonus > 0);
    }

    /// <summary>What ran is not lost, nor does it come back when it is over.</summary>
    [Fact]
    public void Whoever_pulls_the_plug_finds_what_ran_a_minute_ago()
    {
        var first = new RunStage().Start(); // each takes the server of the last one over
        first.Do(world => MimicRunner.StartBuff(world, OSTREL.Database.GivenResourceData.RewardType.GoldUp));
        first.Play(65);
        // An older game knew nothing of mimics that wait, nor of seasons.
        var mark = JsonNode.Parse(Preferences.GetString("FIGHT_1"))!.AsObject();
        Assert.True(mark.Remove("Mimics") && mark.Remove("RunBegan"));
        Preferences.SetString("FIGHT_1", mark.ToJsonString());

        var second = new RunStage(killed: first).Start();
        second.Step(2);
        Assert.True(second.Rules.Moment.MimicGoldBonus > 0);
        second.Change((ref MimicRunner.MimicBounsState bonus) => bonus.StartTime -= MimicRunner.BONUS_TIMER);
        second.Play(65);

        using var third = new RunStage(killed: second).Start();
        third.Step(2);
        Assert.Equal(0, third.Rules.Moment.MimicGoldBonus);
    }

    /// <summary>A run that went on would keep its pictures in memory, and might take the next run elsewhere.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_of_a_run_goes_on_when_it_is_over(bool isNewcomer)
    {
        var line = new Line();
        using var stage = new RunStage(isNewcomer: isNewcomer, line: line);
        stage.Save("current_floor = 2, current_room = 10");
        stage.Start();
        stage.Play(10);
        line.Answer("users/advance_tutorial", 0);
        stage.Change((ref EnemyState enemy) => enemy.Hp = 0);
        stage.Send(new InGameEnemyRunner.EnemyDamageMessage());
        stage.Send(new InGameDungeonSwitchRunner.StartSwitchMessage(2));
        stage.Send(new InGamePrestigeRunner.OnReturnToTownMessage());
        stage.Send(new InGameRunner.SceneChangeMessage(InGameNextSceneType.Boot));
        stage.PlayUntil(() => stage.Next is not null);
        line.Mend();
        stage.Play(60);
        Assert.Equal(0, stage.Frames.WaitCount);
        Assert.Equal((0, 1), (stage.Saved<int>("prestige_num"), stage.Saved<int>("entered_dungeon_id", "user")));
    }

    [Fact]
    public void Who_was_struck_is_told_again_after_a_refusal()
    {
        var line = new Line();
        using var stage = new RunStage(line: line).Start();
        line.Answer("users/me/dungeons/1/update_dungeon", 400);
        var status = MasterData.AdventurerStatuses.LastData.Id;
        stage.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(status, [1])]));
        stage.PlayUntil(() => stage.Screen.Shows("OK"));
        line.Mend();
        stage.PlayUntil(() => status == stage.Saved<uint>("current_adventurer_status_id", "user_dungeon_adventurer"));
    }

    [Fact]
    public void Who_comes_back_reads_once_who_is_out_and_by_whom()
    {
        const uint petrified = 5;
        var first = new RunStage().Start();
        var words = $"{Localizer.GetString(first.Look<EnemyState>().Name)} struck";
        first.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(petrified, [1])]));
        first.Play(1);
        Close(first);

        var second = new RunStage(killed: first);
        Assert.True(IsTold(second));
        Close(second);
        using var third = new RunStage(killed: second);
        Assert.False(IsTold(third));

        bool IsTold(RunStage stage)
        {
            (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>()); // words take time
            stage.Start();
            var hasBeen = false;
            for (var second = 0; second < 12; second++)
            {
                stage.Play(1);
                hasBeen |= stage.Screen.Texts().Any(text => text.StartsWith(words));
            }
            return hasBeen;
        }
    }

    /// <summary>What the game forgets of a run that is over is what the server forgets.</summary>
    [Fact]
    public void Whoever_has_been_home_finds_his_new_run()
    {
        using var stage = new TownStage("gold = '1e9', player_level = '50', mp = 20", write: db => db.Execute(
            """
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 3);
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 2, 5);
            UPDATE user_dungeon_party_slot SET level = '100'
            """));
        stage.GoHomeAndDown();
        var before = Tell(stage.Run);
        Close(stage.Run);
        stage.StartGameAgain();
        Assert.Equal(before, Tell(stage.Run));
    }

    static void Close(RunStage game)
    {
        var closing = Task.CompletedTask;
        game.Frames.Forget(() => closing = game.Get<InGameApplication>().OnAppQuit());
        game.PlayUntil(() => closing.IsCompleted, seconds: 1);
    }

    /// <summary>Times in whole seconds: both fight for some frames before they tell.</summary>
    static string TellFight(RunStage stage)
    {
        var (enemy, timer) = (stage.Look<EnemyState>(), stage.Look<InGameEnemyRunner.TimerState>());
        var (skill, moment) = stage.Read(world => (world.Entities.First<PlayerInfoUIRunner.ActiveSkillState>(
            (_, skill) => skill.IsActive).WithDefault(default), Rules.Of(world).Moment));
        return $"""
            party {stage.Read(world => InGameStageRunner.NumberOfWatchedParty(world.Entities))}
            {enemy.Name}: {enemy.IsBoss}, {(double)(enemy.Hp / enemy.MaxHp):F1}, {timer.Timer:F0} s
            {skill.Type} for {skill.ActiveDuration:F0} of {skill.FullDuration:F0} s
            mimic's for {stage.Read(world => MimicRunner.SecondsOf(
                world.Entities.First<MimicRunner.MimicBounsState>().WithDefault(default))):F0} s
            gold {moment.MimicGoldBonus} and {moment.AllGoldSkillEffect}
            beaten by {enemy.Winner}
            strikes {stage.Look<AdviceRunner.State>().UsualPace:F0} times a second
            mimics {stage.Read(world => MimicRunner.Waiting(world.Entities).Length)}
            """;
    }

    static string Tell(RunStage stage)
    {
        var (player, mp, room) = (stage.Look<PlayerState>(), stage.Look<MpState>(), stage.Look<RoomInfoState>());
        string All<S>(Func<S, string> tell) where S : struct, IState =>
            string.Join(' ', stage.Read(world => world.Entities.ToList(tell)).Where(text => text != "").Order());
        return $"""
            {player.Coin.Value} gold, level {player.Level}, {(int)mp.Mp / 10} tens of {mp.MaxMp} MP
            enemy {room.NowEnemyCount} and {room.LoopEnemyCount} for practice: {room.IsSwitchEnemy}
            skills {All<PlayerActiveSkillState>(skill => $"{skill.SkillId}:{skill.Level}")}
            slots {All<InGamePartyRunner.SlotState>(slot => slot.IsEnbale ? $"{slot.Order}:{slot.Level}" : "")}
            struck {All<StatusEffect.State>(status => status.IsOn ? $"{status.Id}" : "")}
            relics {stage.Rules.AllDamage()}, rooms {stage.Rules.AllAdventureDamage()}
            """;
    }
}
