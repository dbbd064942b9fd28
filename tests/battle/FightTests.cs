using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The real fight, against the real server.</summary>
public sealed class FightTests : IDisposable
{
    const int StepsToNextEnemy = 32;

    readonly RunStage stage = new();

    public void Dispose() => stage.Dispose();

    EnemyState Enemy => stage.Look<EnemyState>();
    RoomInfoState Room => stage.Look<RoomInfoState>();
    LargeNumber Gold => stage.Look<PlayerState>().Coin.Value;

    void Strike(LargeNumber damage) =>
        stage.Send(new InGameTapRunner.AttackMessage(damage, IsCrit: false, IsMirrorBladeDamage: false));

    bool IsSomebodyOut => stage.Look<StatusEffect.State>().IsOn;

    /// <summary>Nobody strikes but the test.</summary>
    void StartAlone(int room = 1)
    {
        stage.Save($"current_room = {room}");
        stage.Start();
        stage.Change((ref InGameCharacterRunner.AttackState attack) => attack.Interval = float.MaxValue);
    }

    /// <summary>Nobody beats the enemy soon.</summary>
    void Toughen() => stage.Change((ref EnemyState enemy) => enemy.Hp = enemy.MaxHp = 1e9);

    /// <summary>The only fighter is out for so many seconds.</summary>
    uint StrikeDown(int seconds)
    {
        var id = stage.Look<InGameCharacterRunner.CharacterState>().Id;
        var status = MasterData.AdventurerStatuses.GetAll().First(row => row.Duration == seconds);
        stage.Send(new InGameEnemyRunner.EnemyAttackRequestMessage([(status.Id, [id])]));
        stage.Step(3);
        return id;
    }

    /// <summary>The last enemy before the boss falls.</summary>
    /// <param name="isHasty">The player does not wait for the boss, but strikes all the time.</param>
    void CallBoss(bool isHasty = false)
    {
        stage.Change((ref RoomInfoState room) => room.NowEnemyCount = room.MaxEnemyCount);
        Strike(Enemy.Hp);
        stage.PlayUntil(() =>
        {
            if (isHasty)
                stage.Send(new InGameTapRunner.TapMessage());
            return Enemy is { IsBoss: true, Spawned: true };
        });
    }

    /// <summary>The great boss of that room.</summary>
    static void Meet(uint floor, bool isKnown, int room = 7) => new Acquaintance(BossFight.BossOf(
        MasterData.Room.GetAll().First(row => row.FloorId == floor && row.RoomNum == room)).Id).HasMet = isKnown;

    [Fact]
    public void The_next_enemy_can_be_hit_a_second_after_the_last_blow()
    {
        StartAlone();
        Strike(Enemy.Hp); // is felt in the next step, the first one that is looked at here
        var spawned = new List<bool>();
        for (var step = 0; step <= StepsToNextEnemy; step++)
            spawned.Add(Enemy.Spawned);
        Assert.Equal([true, .. Enumerable.Repeat(false, StepsToNextEnemy - 1), true], spawned);
        Assert.Equal((2, 1), (Room.NowEnemyCount, Gold));
    }

    [Fact]
    public void A_strike_that_is_too_strong_for_one_pays_for_all_whom_it_kills()
    {
        StartAlone();
        stage.Give(SkillEffectType.splash_count, 2);
        stage.Give(SkillEffectType.jackpot_chance, 1);
        stage.Give(SkillEffectType.jackpot_gold, 5);
        Strike(Enemy.Hp * 3.5);
        stage.PlayUntil(() => !Enemy.Spawned);
        stage.PlayUntil(() => Enemy.Hp > 0);
        Assert.Equal((false, Enemy.MaxHp), (Enemy.Spawned, Enemy.Hp)); // nothing hits it on its way
        stage.PlayUntil(() => Enemy.Spawned);
        Assert.Equal((4, 3 * 5), (Room.NowEnemyCount, Gold));
        Assert.InRange((double)(Enemy.Hp / Enemy.MaxHp), 0.4, 0.6);
    }

    [Fact]
    public void A_boss_who_is_not_beaten_in_time_gives_way_to_practice()
    {
        StartAlone();
        CallBoss();
        var gold = Gold;
        stage.Play(29);
        Assert.True(Enemy.IsBoss);
        stage.Play(2);
        Assert.Equal((false, true, true), (Enemy.IsBoss, Enemy.Spawned, Room.IsSwitchEnemy));
        Assert.Equal(gold, Gold);
    }

    /// <summary>A boss who comes back tired has less to lose in the same time.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0.4)]
    public void A_boss_wins_while_more_of_him_than_of_the_sand_is_left(double begun)
    {
        StartAlone();
        CallBoss();
        stage.Change((ref EnemyState enemy) => (enemy.Hp, enemy.MaxHp) = (begun * 1e9, 1e9));
        stage.Send(new InGameEnemyRunner.SpawnedMessage(IsBoss: true, IsMiniBoss: true));
        stage.Play(15);
        Strike(begun * 4e8);
        stage.Step(3);
        Assert.True(stage.Read(InGameEnemyRunner.IsBossWinning));
        Strike(begun * 2e8);
        stage.Step(3);
        Assert.False(stage.Read(InGameEnemyRunner.IsBossWinning));
    }

    /// <summary>Only the first great boss waits until he has been seen.</summary>
    [Theory]
    [InlineData(1, false, "window")]
    [InlineData(1, false, "curtain")]
    [InlineData(7, true, "window")]
    [InlineData(7, true, "film")]
    public void A_boss_waits_for_whoever_cannot_see_him_but_not_for_long(int room, bool isGreat, string cover)
    {
        StartAlone(room);
        stage.PlayUntil(ScreenManager.IsLoaded);
        stage.Act(() =>
        {
            if (cover == "curtain")
                ScreenManager.SetFadePanel(true);
            else if (cover == "film")
                stage.Screen.Covers.Add(new LongFilm());
            else
                _ = stage.Screen.Open(new());
        });
        CallBoss();
        stage.Play(170);
        Assert.True(Enemy.IsBoss);
        stage.Play(40);
        Assert.Equal(isGreat, Enemy.IsBoss);
    }

    [Fact]
    public void A_small_boss_says_what_helps_and_strikes_back()
    {
        GameContext.Current.Set<Random>(new Murphy());
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>()); // words take time
        StartAlone(room: 13);
        CallBoss();
        var advice = FirstSightRunner.AdviceOn(MasterData.Monster.GetData(Enemy.Id));
        stage.PlayUntil(() => stage.Screen.Shows(advice), seconds: 6);
        stage.PlayUntil(() => IsSomebodyOut, seconds: 21);
    }

    /// <param name="room">With a small boss, or a great one.</param>
    [Theory, InlineData(13), InlineData(7)]
    public void Nobody_is_asked_to_wake_friends_who_are_up_again(int room)
    {
        GameContext.Current.Set<Random>(new Murphy());
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>()); // words take time
        StartAlone(room);
        CallBoss();
        var advice = FirstSightRunner.AdviceOn(MasterData.Monster.GetData(Enemy.Id));
        stage.PlayUntil(() => IsSomebodyOut, seconds: 21);
        stage.Play(0.3f);
        stage.Do(world => InGameBattleRunner.ClearStatusEffect(world));
        stage.Play(0.5f);
        var wake = Localizer.GetString("INGAME_AdventurerSpeechBalloon_WAKE");
        Assert.DoesNotContain(stage.Screen.Texts(), text => text == advice || text == wake);
    }

    [Fact]
    public void What_helps_against_a_boss_is_not_said_over_his_coins()
    {
        (stage.Screen.HasMotion, stage.Screen.Content) = (true, stage.Get<InGameLayout>()); // words take time
        StartAlone(room: 13);
        CallBoss();
        var advice = FirstSightRunner.AdviceOn(MasterData.Monster.GetData(Enemy.Id));
        stage.PlayUntil(() => stage.Screen.Shows(advice), seconds: 6);
        Strike(Enemy.MaxHp);
        stage.PlayUntil(() => !Enemy.Spawned);
        stage.Play(0.5f);
        Assert.False(stage.Screen.Shows(advice));
    }

    [Fact]
    public void Nobody_gathers_strength_while_a_great_boss_waits()
    {
        GameContext.Current.Set<Random>(new Murphy());
        stage.Save(
            """
            gold = gold;
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1)
            """);
        StartAlone(room: 7);
        CallBoss();
        stage.PlayUntil(() => IsSomebodyOut, seconds: 5);
        stage.Change((ref MpState mp) => mp.Mp = 2);
        stage.Act(() => _ = stage.Screen.Open(new()));
        stage.Play(20);
        Assert.True(IsSomebodyOut);
        Assert.Equal(2, stage.Look<MpState>().Mp);
        stage.Act(() => _ = stage.Screen.Windows[^1].Close());
        stage.PlayUntil(() => !IsSomebodyOut, seconds: 8);
    }

    [Fact]
    public void Nobody_stays_down_when_the_boss_has_won_and_gone()
    {
        GameContext.Current.Set<Random>(new Murphy());
        StartAlone(room: 7);
        CallBoss();
        stage.PlayUntil(() => IsSomebodyOut, seconds: 5);
        stage.Change((ref InGameEnemyRunner.TimerState timer) => timer.Timer = 0.1f);
        stage.PlayUntil(() => !Enemy.IsBoss, seconds: 3);
        Assert.False(IsSomebodyOut);
    }

    [Fact]
    public void A_teleporter_takes_the_party_along_as_far_as_it_has_ever_been()
    {
        stage.Save(
            """
            current_floor = 2, deepest_reach_floor = 2, deepest_reach_room = 9;
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 29, 9999)
            """);
        StartAlone();
        Meet(floor: 2, isKnown: true);
        var gains = new List<LargeNumber>();
        foreach (var next in new[] { 2, 2 + 5, 9 })
        {
            var before = Gold;
            CallBoss();
            Strike(Enemy.Hp);
            stage.PlayUntil(() => Enemy is { IsBoss: false, Spawned: true });
            Assert.Equal(next, Room.RoomIndexInFloor);
            gains.Add(Gold - before);
        }
        Assert.True(gains[1] > 5 * gains[0]); // the rooms that it skips pay too
    }

    void StartAtGreatBoss(bool isKnown, int room = 7)
    {
        StartAlone(room);
        Meet(floor: 1, isKnown, room);
    }

    /// <summary>
    /// A party that has met the great boss need not watch his blow again, and a hasty player sees only a moment of it.
    /// </summary>
    [Theory]
    [InlineData(false, false, 6, 9)]
    [InlineData(true, false, 2, 5)]
    [InlineData(false, true, 2.5, 3.5)]
    public void Nobody_can_strike_a_great_boss_before_he_has_shown_his_blow(
        bool isKnown, bool isHasty, double least, double most)
    {
        StartAtGreatBoss(isKnown);
        var start = stage.Frames.Time;
        CallBoss(isHasty);
        Assert.InRange((stage.Frames.Time - start).TotalSeconds, least, most);
        Assert.Equal(Enemy.MaxHp, Enemy.HpAtFirst);
    }

    /// <summary>
    /// He grows with the party. Whoever just rests his hand shall not find him weaker than the last one.
    /// </summary>
    [Theory]
    [InlineData(5e4, 5e4, 5e4)]
    [InlineData(1e9, 1e5, 1e7)]
    public void A_great_boss_has_no_less_than_the_one_before_him_if_he_can_be_beaten(
        double last, double least, double most)
    {
        StartAtGreatBoss(isKnown: false, room: 14);
        stage.Change((ref InGamePartyRunner.SlotParameterState slot) => slot.DPS *= 1e4);
        new Acquaintance(BossFight.BossOf(7).Id).Health = last;
        CallBoss();
        Assert.InRange((double)Enemy.MaxHp, least, most);
    }

    [Fact]
    public void The_entrance_of_a_great_boss_takes_no_time_from_a_skill()
    {
        StartAtGreatBoss(isKnown: false);
        stage.Send(new PlayerInfoUIRunner.StartupActiveSkillMessage([(uint)ActiveSkillType.Rally]));
        stage.Step(3);
        var before = SecondsLeft();
        CallBoss();
        Assert.InRange(before - SecondsLeft(), 0, 1);

        float SecondsLeft() => stage.Read(world => world.Entities.First<PlayerInfoUIRunner.ActiveSkillState>(
            (_, skill) => skill.IsActive)).WithDefault(default).ActiveDuration;
    }

    /// <summary>Such a boss falls at the first blow. Whoever has seen it pose wants to get on.</summary>
    [Theory]
    [InlineData(false, 1.5, 2)]
    [InlineData(true, 0, 0.2)]
    public void Whom_the_party_would_not_notice_may_say_once_who_it_is(bool hasPosed, double least, double most)
    {
        double SecondsUntilBoss()
        {
            var start = stage.Frames.Time;
            CallBoss();
            return (stage.Frames.Time - start).TotalSeconds;
        }

        StartAlone(room: 11);
        var usual = SecondsUntilBoss();
        Strike(Enemy.MaxHp);
        stage.PlayUntil(() => Enemy is { IsBoss: false, Spawned: true });
        stage.Change((ref InGamePartyRunner.SlotParameterState slot) => slot.DPS *= 1e9);
        var boss = BossFight.BossOf(MasterData.Room.GetAll().First(row => row.RoomNum == 12));
        var known = new Acquaintance(boss.Id) { HasPosed = hasPosed };
        Assert.False(known.HasMet);
        Assert.InRange(Math.Round(SecondsUntilBoss() - usual, 3), least, most);
        Assert.Equal(!hasPosed, known.HasMet);
    }

    [Theory]
    [InlineData(7, 7, false, 5, 7)]
    [InlineData(14, 14, false, 5, 7)]
    [InlineData(14, 14, true, 5, 7)]
    [InlineData(13, 13, true, 1.5, 2)]
    [InlineData(13, 14, true, 0, 1)]
    public void A_boss_stands_for_a_while_before_a_party_that_has_never_beaten_him(
        int room, int deepest, bool isKnown, double least, double most)
    {
        stage.Save($"deepest_reach_room = {deepest}");
        StartAtGreatBoss(isKnown, room);
        CallBoss();
        var start = stage.Frames.Time;
        Strike(Enemy.MaxHp); // once is enough
        stage.PlayUntil(() => !Enemy.Spawned);
        Assert.InRange((stage.Frames.Time - start).TotalSeconds, least, most);
    }

    /// <summary>
    /// With all his health back the boss would win again. What the player was told counts, also when the party has
    /// grown.
    /// </summary>
    [Theory]
    [InlineData(1, 0.9, 0.92)]
    [InlineData(1, 0.05, 0.24)]
    [InlineData(10, 0.5, 0.6)]
    [InlineData(1, 0.05, 0.24, 1)] // no stronger than any boss so deep
    public void A_great_boss_is_as_strong_as_ever_but_tired_when_he_comes_back(
        double growth, double left, double expected, double party = 1e9)
    {
        void Grow(double times) =>
            stage.Change((ref InGamePartyRunner.SlotParameterState slot) => slot.DPS *= times);

        StartAtGreatBoss(isKnown: false, room: 14);
        stage.Change((ref InGameCharacterRunner.AttackState attack) => attack.Interval = 1);
        Grow(party);
        CallBoss();
        var health = Enemy.MaxHp;
        stage.Change((ref EnemyState enemy) => (enemy.Hp, enemy.IsStranger) = (health * left, false));
        stage.Change((ref InGameEnemyRunner.TimerState timer) => timer.Timer = 0.1f);
        stage.PlayUntil(() => Enemy is { IsBoss: false, Spawned: true });
        Grow(growth);
        stage.Send(new InGameStageRunner.OnSwitchEnemyClickMessage(true));
        stage.PlayUntil(() => Enemy is { IsBoss: true, Spawned: true });
        Assert.Equal(health, Enemy.MaxHp);
        var begun = Enemy.Hp;
        Assert.Equal(expected, (double)(begun / health), 3);
        Assert.True(Enemy.IsMatch); // and has kept his savings
        Strike(begun * 0.1);
        Assert.True(Enemy.Hp <= begun * 0.9); // however proud he is, he feels each blow
        Strike(begun);
        stage.PlayUntil(() => !Enemy.Spawned, seconds: 2); // few hit points do not last
    }

    [Fact]
    public void A_great_boss_whom_the_party_has_beaten_comes_with_a_full_bar_until_he_wins()
    {
        StartAtGreatBoss(isKnown: true);
        _ = new Acquaintance(BossFight.BossOf(7).Id) { IsBeaten = true, Health = 1e30 };
        CallBoss();
        Assert.Equal(Enemy.MaxHp, Enemy.Hp);

        var health = Enemy.MaxHp;
        stage.Change((ref EnemyState enemy) => enemy.Hp = health * 0.5);
        stage.Change((ref InGameEnemyRunner.TimerState timer) => timer.Timer = 0.1f);
        stage.PlayUntil(() => Enemy is { IsBoss: false, Spawned: true });
        stage.Send(new InGameStageRunner.OnSwitchEnemyClickMessage(true));
        stage.PlayUntil(() => Enemy is { IsBoss: true, Spawned: true });
        Assert.Equal((health, 0.6), (Enemy.MaxHp, Math.Round((double)(Enemy.Hp / health), 2)));
    }

    /// <summary>The party rests, and nothing helps.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(8)]
    public void However_fast_the_hand_is_a_stranger_keeps_it_busy_nearly_to_the_end(int taps)
    {
        stage.Save("player_level = 100");
        StartAtGreatBoss(isKnown: false, room: 14);
        stage.Change((ref EnemyState enemy) => enemy.Hp = enemy.MaxHp = 1e30);
        void Tap()
        {
            stage.Send(new InGameTapRunner.TapMessage());
            stage.Play(1f / taps);
        }

        for (var tap = 0; tap < 10 * taps; tap++)
            Tap();
        CallBoss();
        var start = stage.Frames.Time;
        while (Enemy is { IsBoss: true, Spawned: true })
            Tap();
        Assert.InRange((stage.Frames.Time - start).TotalSeconds, 25, 30.5);
    }

    [Fact]
    public void Every_seventh_room_belongs_to_a_great_boss()
    {
        StartAlone(room: 7);
        CallBoss();
        var floor = stage.Look<FloorInfoState>().FloorId;
        Assert.Equal(
            (false, MasterData.MonsterGroup.GetByFloor(floor, isGreatBoss: true).GetBossID()),
            (Enemy.IsMiniBoss, Enemy.Id));
    }

    [Fact]
    public void A_room_may_have_a_boss_of_its_own()
    {
        var room = MasterData.Room.GetAll().First(row => row.BossId is not null);
        StartAlone((int)room.RoomNum);
        CallBoss();
        Assert.Equal((room.FloorId, room.BossId), (stage.Look<FloorInfoState>().FloorId, Enemy.Id));
    }

    [Fact]
    public void The_mirror_blade_strikes_by_itself()
    {
        StartAlone();
        Toughen();
        stage.Do(world => world.CreateEntity(new InGameBattleRunner.MiirrorBladeTimerState(Interval: 1, Time: 0)));
        stage.Play(0.9f);
        Assert.Equal(1e9, Enemy.Hp);
        stage.Play(0.5f);
        var once = 1e9 - Enemy.Hp;
        Assert.True(once > 0);
        stage.Play(3);
        Assert.True(1e9 - Enemy.Hp >= once * 2);
        Assert.NotEqual("0", stage.Read(stage.Look<InGameStageRunner.AdvanceState>().Evidence.Write)
            .MirrorBladeDamageData.MaxDps);
    }

    /// <summary>The fight goes on, and the log tells what was missing.</summary>
    [Theory]
    [InlineData("monsters")]
    [InlineData("adventurers")]
    [InlineData("pictures")]
    public void Whatever_is_missing_the_fight_goes_on(string missing)
    {
        using var poor = new RunStage(change: services =>
        {
            if (missing == "pictures")
                services.AddSingleton<IEnemyView, BrokenView>().AddSingleton<ICharacterViews, BrokenView>();
        });
        if (missing == "monsters")
            GameContext.Current.Set(new MonsterGroupDataBank());
        if (missing == "adventurers")
            poor.Save("gold = '0'; UPDATE user_dungeon_party_slot SET enable = 0");
        poor.Start();
        poor.Send(new InGameTapRunner.TapMessage());
        poor.Step(2);
        var enemy = poor.Look<EnemyState>();
        Assert.True(enemy.Hp < enemy.MaxHp);
        poor.Send(new InGameTapRunner.AttackMessage(enemy.Hp, IsCrit: false, IsMirrorBladeDamage: false));
        poor.PlayUntil(() => poor.Look<RoomInfoState>().NowEnemyCount == 2 && poor.Look<EnemyState>().Spawned);
    }

    [Fact]
    public void Who_is_struck_rests_until_his_time_is_over()
    {
        stage.Start();
        Toughen();
        var status = MasterData.AdventurerStatuses.GetAll()[0];
        StrikeDown(status.Duration);
        Assert.Equal(status.Id, (uint)stage.Saved<long>("current_adventurer_status_id", "user_dungeon_adventurer"));

        var hp = Enemy.Hp;
        stage.Play(status.Duration - 2);
        Assert.Equal(hp, Enemy.Hp);
        stage.Play(10);
        Assert.True(Enemy.Hp < hp);
    }

    [Fact]
    public void Nobody_stays_on_the_floor_because_the_clock_is_set_back()
    {
        stage.Start();
        StrikeDown(seconds: 60);
        GameContext.Current.Set<TimeProvider>(new Clock(GameTimer.Now.AddSeconds(-2))); // a late answer does so
        Assert.True(IsSomebodyOut);
        GameContext.Current.Set<TimeProvider>(new Clock(GameTimer.Now.AddHours(-6)));
        stage.Step(2);
        Assert.Equal((false, StatusEffect.Kind.None), (IsSomebodyOut, stage.Look<StatusEffect.State>().Kind));
    }

    /// <summary>A cure is paid for, so taps do not take its place.</summary>
    [Theory]
    [InlineData(9, 3, true)]
    [InlineData(9, 0, false)]
    [InlineData(60, 3, false)]
    public void Taps_wake_whoever_is_out_for_a_moment(int duration, int taps, bool isUp)
    {
        stage.Start();
        var id = StrikeDown(duration);
        for (; taps > 0; taps--)
            stage.Send(new InGameBattleRunner.WakeMessage(id));
        stage.Play(4);
        Assert.Equal(isUp, !IsSomebodyOut);
    }

    [Fact]
    public void Nothing_strikes_down_at_once_whom_the_player_has_woken()
    {
        stage.Start();
        Toughen();
        var id = StrikeDown(seconds: 8);
        Assert.True(IsSomebodyOut);
        for (var tap = 0; tap < 2; tap++)
            stage.Send(new InGameBattleRunner.WakeMessage(id));
        stage.Play(1);
        StrikeDown(seconds: 8);
        Assert.False(IsSomebodyOut);
        stage.Play((float)InGameBattleRunner.Breath.TotalSeconds);
        StrikeDown(seconds: 8);
        Assert.True(IsSomebodyOut);
    }

    /// <summary>By presses on their own button, and by the noise of taps on the enemy.</summary>
    [Theory]
    [InlineData(true, 2, 0)]
    [InlineData(false, 2, 0)]
    [InlineData(true, 0, 16)]
    [InlineData(false, 0, 16)]
    public void Only_people_of_another_party_are_woken_from_afar(bool isWatched, int presses, int taps)
    {
        stage.Start();
        Toughen();
        StrikeDown(seconds: 8);
        if (!isWatched)
            stage.Change((ref InGameBattleRunner.State battle) => battle.SelectPartyEntityId = EntityId.None);
        for (; presses > 0; presses--)
            stage.Send(new InGameBattleRunner.WakeOthersMessage());
        for (; taps > 0; taps--)
            stage.Send(new InGameTapRunner.AttackMessage(1, IsCrit: false, IsMirrorBladeDamage: false));
        stage.Play(1);
        Assert.Equal(isWatched, IsSomebodyOut);
    }

    [Fact]
    public void A_return_to_town_ends_a_dying_enemy_once()
    {
        StartAlone();
        Strike(Enemy.Hp);
        stage.Step(5);
        stage.Send(new InGameEnemyRunner.DeathCompulsoryMessage(IsPrestigeKill: true));
        stage.PlayUntil(() => Enemy.Spawned);
        // The first death would be over by now, and would bring another enemy.
        var now = Room.NowEnemyCount;
        for (var step = 0; step < StepsToNextEnemy; step++)
            Assert.True(Enemy.Spawned);
        Assert.Equal(now, Room.NowEnemyCount);
    }

    /// <summary>Whatever can happen happens.</summary>
    sealed class Murphy : Random
    {
        public override int Next(int end) => 0;
        public override int Next(int first, int end) => first;
    }

    sealed class BrokenView : IEnemyView, ICharacterViews
    {
        public Listenable<Unit> OnCure { get; } = new Emitter<Unit>();
        public Listenable<EntityId> OnWake { get; } = new Emitter<EntityId>();
        public Listenable<EntityId> OnAsk { get; } = new Emitter<EntityId>();
        public Task Enter(EnemyModel enemy) => throw new FileNotFoundException("model");
        public Task Die(EnemyDeath death) => throw new FileNotFoundException("model");
        public void Remove() { }
        public void Show(EnemyLook look) { }
        public void ShowHit(EnemyHit hit) { }
        public void ShowPartyHit(LargeNumber damage) { }
        public void AnnounceAttack(string name, float seconds) { }
        public void Strike() { }
        public void ShowMiss() { }
        public Task Enter(EntityId id, int place, CharacterModelData.ModelData model, bool isNew) =>
            throw new FileNotFoundException("model");
        public void Leave(EntityId id) { }
        public void Attack(EntityId id) { }
        public void ShowStatus(EntityId id, uint statusId, bool isNews) { }
        public void ShowRest(EntityId id, float seconds) { }
        public void Grow(EntityId id) { }
        public void Cheer() { }
    }

    sealed class LongFilm : OSTREL.Films.Film
    {
        protected override bool IsReady => true;
        protected override bool WaitsForButton => true;
        protected override void Pose(float time) { }
    }
}
