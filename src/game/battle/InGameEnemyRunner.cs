namespace OSTREL.InGame;

/// <summary>
/// The one enemy that all parties fight: who it is, how it comes, and how it ends. A boss who is not beaten in time
/// leaves. Whatever the tables or the pictures lack, somebody always comes.
/// </summary>
public sealed partial class InGameEnemyRunner(IEnemyView view, InGameBattleRender render) : IInGameRunner
{
    const float NoLimit = -1;

    /// <summary>Ends what is being shown of an enemy when another one takes its place.</summary>
    CancellationTokenSource showing = new();

    public InGameOrder Order => InGameOrder.Enemy;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Render.OnChanged(
            LookOf, (look, _, _) => view.Show(look with { Name = Localizer.GetString(look.Name) }))),
        Updater.CaseOf<EnemyUpdateMessage>(OnEnemyUpdate), Updater.CaseOf<SpawnedMessage>(OnSpawned),
        Updater.CaseOf<InGamePlayerRunner.AttackedMessage>(OnAttacked), Updater.CaseOf<DeadMessage>(OnDead),
        Updater.CaseOf<DeathCompulsoryMessage>(OnDeathCompulsory), Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<EnemyDamageMessage>(OnEnemyDamage), Updater.CaseOf<InGameTapRunner.TapMessage>(OnTap),
        Updater.CaseOf<HurryMessage>((_, _) => OnHurry()),
        AttackUpdater());

    Command OnEnemyUpdate(World world, EnemyUpdateMessage _)
    {
        var isBoss = IsBossDue(world);
        var fallen = HearFallen(world);
        var splash = EndLastFight(world);
        var goesOn = TakeBookmark(world, isBoss).TryGet(out var mark);
        var monster = Put(world, isBoss, known: mark.Monster);
        if (Run.Of(world).Enemy.IsGreat)
            Recall(world, monster);
        if (goesOn)
            world.Entities.InspectFirst<EnemyState>((ref enemy) => enemy.Hp = enemy.MaxHp * mark.Health);

        // Nobody greets a fight that goes on.
        var meeting = goesOn ? Meeting.Usual : MeetingOf(world, monster);
        if (meeting == Meeting.First)
        {
            Challenge(world, monster);
            splash = 0; // he begins unhurt
        }
        return Command.Batch(
            Enter(monster, ModelOf(world, monster, meeting), splash),
            meeting == Meeting.Usual ? fallen : Dispatch.Just(_ => new GuestComesMessage(monster, meeting)));
    }

    /// <summary>Returns the damage that the last strike has left over for the next enemy.</summary>
    static LargeNumber EndLastFight(World world)
    {
        var splash = Run.Of(world).Splash.SplashDamange;
        world.Entities.InspectFirst<SplashAttackState>((ref state) => state.EndSplashAttack());
        world.Entities.InspectFirst<InGameStageRunner.AdvanceState>((ref evidence) => evidence.AllReset());
        return splash;
    }

    /// <summary>The fight that the player has left, if it goes on. Only the first one of a scene can.</summary>
    static Maybe<FightBookmark> TakeBookmark(World world, bool isBoss)
    {
        var left = world.Entities.First<FightBookmark>().Filter(mark => mark.Monster > 0 && mark.IsBoss == isBoss);
        world.Entities.InspectFirst<FightBookmark>((ref mark) => mark.Monster = 0);
        return left;
    }

    /// <summary>Makes the next enemy ready to fight, with all its health.</summary>
    /// <param name="known">Who has stood there already; 0 for nobody.</param>
    static MonsterData Put(World world, bool isBoss, uint known)
    {
        var (run, rules, monster) = (Run.Of(world), Rules.Of(world), new MonsterData());
        var (floor, room, place) = (run.Floor.FloorId, run.RoomTotal, run.Room.RoomIndexInFloor);
        var hasTeleporter = isBoss && run.Teleport.AppearTeleporter;
        world.Entities.FirstEntity<EnemyState>().Inspect(
            (ref EnemyState enemy, ref TimerState timer, ref EnemyAttackState attack) =>
            {
                var last = enemy.Id;
                enemy.UpdateStatus(rules, room, isBoss, monsterID: 0);
                monster = MonsterFor(floor, place, enemy, known, last);
                (enemy.Id, enemy.Name, enemy.HaveTeleport) = (monster.Id, monster.Name, hasTeleporter);
                (timer.Timer, timer.TimeOver) = (NoLimit, false);
                Arm(ref attack, monster);
            });
        return monster;
    }

    static EnemyModel ModelOf(World world, MonsterData monster, Meeting meeting)
    {
        var enemy = Run.Of(world).Enemy;
        return new(monster.Design, enemy.IsBoss, enemy.IsMiniBoss)
        {
            Meeting = meeting, GuardsNewRoom = IsRoomNew(world), GetsTired = enemy.IsGreat,
        };
    }

    /// <summary>
    /// The boss comes behind the last ordinary enemy. Once he has been lost, the party practises until the player wants
    /// him again.
    /// </summary>
    static bool IsBossDue(World world)
    {
        var isPossible = Run.Of(world).Battle.BossBattlePossible;
        var isTimeOver = Run.Of(world).BossTimer.TimeOver;
        var (isBoss, isLoop) = (false, false);
        world.Entities.ForEach<FloorInfoState, RoomInfoState>((ref floor, ref room) =>
        {
            if (FloorInfoData.CalculateCurrentRoom(floor.Floor, room.RoomIndexInFloor) >= floor.EndRoomTotal)
                room.IsSwitchEnemy = true;
            else if (isPossible)
                isBoss = !room.IsSwitchEnemy && !isTimeOver;
            else
            {
                isLoop = room.LoopEnemyCount + room.NowEnemyCount > room.MaxEnemyCount + 1;
                isBoss = !isLoop && room.NowEnemyCount == room.MaxEnemyCount + 1;
                if (isLoop || isBoss)
                    room.IsSwitchEnemy = isLoop;
            }
        });
        if (isBoss || isLoop)
            world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.BossBattlePossible = true);
        return isBoss;
    }

    /// <param name="known">Who has stood there already; 0 for nobody.</param>
    /// <param name="last">Who has stood there before.</param>
    static MonsterData MonsterFor(uint floor, LargeNumber place, EnemyState enemy, uint known, uint last)
    {
        if (MasterData.Monster.TryGetData(known, out var monster))
            return monster;
        try
        {
            var group = MasterData.MonsterGroup.GetByFloor(floor, enemy.IsGreat);
            var room = InGameStageRunner.RoomOf(floor, place);
            return MasterData.Monster.GetData(
                enemy.IsBoss ? room?.BossId ?? group.GetBossID() : group.GetMonsterID(room?.RoomNum ?? 1, last));
        }
        catch (Exception fault) when (fault is InvalidOperationException or ArgumentException)
        {
            Log.Error($"The tables have no {(enemy.IsBoss ? "boss" : "monster")} for floor {floor}. {fault.Message}");
            return MasterData.Monster.GetAll().FirstOrDefault() ?? new MonsterData();
        }
    }

    Command OnSpawned(World world, SpawnedMessage message)
    {
        world.Entities.FirstEntity<EnemyState>().Inspect((ref EnemyState enemy, ref TimerState timer) =>
        {
            (enemy.Spawned, enemy.IsDeathCompulsory, enemy.HpAtFirst) = (true, false, enemy.Hp);
            if (message.IsBoss)
                timer.Timer = Rules.Of(world).NemesisTimerDuration(timer.TimeLimit);
        });
        var whole = Run.Of(world).Enemy.Hp;
        world.Entities.InspectFirst<InGameStageRunner.AdvanceState>((ref evidence) => (
            evidence.LastBattleMonsterIsBoss, evidence.LastBattleStartAt, evidence.LastMonsterHp) = (
            message.IsBoss, GameTimer.Now, whole));
        var hp = Wound(world, message.Splash);
        render.CheckFirstEnemySpawned();
        // What was left of the last strike may have been enough for this one too.
        return Command.Batch(
            hp < whole ? Render.Just(_ => view.ShowPartyHit(whole - hp)) : Command.None,
            hp <= 0 ? Dispatch.Just(_ => new EnemyDamageMessage(IsCompulsoryKill: false, hp)) : Command.None);
    }

    static Command OnEnemyDamage(World world, EnemyDamageMessage message)
    {
        if (message.EnemyHp > 0 || !Run.Of(world).Enemy.Spawned)
            return Command.None;
        world.Entities.InspectFirst<EnemyState>((ref enemy) => enemy.Spawned = false);
        return Dispatch.Just<DeadMessage>();
    }

    Command OnDead(World world, DeadMessage _)
    {
        var (death, shown) = (DeathOf(world), ShowNext());
        if (death.IsBoss)
            InGameBattleRunner.LetEverybodyUp(world);
        return Dispatch.FromTask(async (_, _) =>
        {
            await Showing.OrWithout(() => view.Die(death));
            shown.ThrowIfCancellationRequested();
            return new DiedMessage(IsDeathCompulsory: false);
        });
    }

    /// <summary>A return to town ends every enemy, even one that is still coming or already dying.</summary>
    Command OnDeathCompulsory(World world, DeathCompulsoryMessage message)
    {
        // A boss who falls in the last moment counts as beaten.
        var enemy = Run.Of(world).Enemy;
        if ((!enemy.Spawned || enemy.Hp <= 0) && !message.IsPrestigeKill)
            return Command.None;
        world.Entities.InspectFirst<EnemyState>((ref state) =>
            (state.IsDeathCompulsory, state.Spawned) = (state.IsDeathCompulsory || state.Spawned, false));
        if (enemy.IsBoss)
            InGameBattleRunner.LetEverybodyUp(world);
        ShowNext();
        return Command.Batch(
            Render.Just(_ => view.Remove()), Dispatch.Just(_ => new DiedMessage(IsDeathCompulsory: true)));
    }

    static EnemyDeath DeathOf(World world)
    {
        var run = Run.Of(world);
        var (enemy, room) = (run.Enemy, run.Room);
        var isPractice = room.IsSwitchEnemy && run.RoomTotal < run.Floor.EndRoomTotal;
        return new(
            enemy.IsBoss, enemy.IsMiniBoss, HasCoins: enemy.IsBoss || room.HasGold,
            IsSkillActive(world, ActiveSkillType.GoldenTouch), HasEventPoints: !isPractice && IsTreasureHunt(world));
    }

    /// <summary>An event rewards what bursts from enemies and mimics.</summary>
    internal static bool IsTreasureHunt(World world) => EventHelper.ExistsActiveMission(
        EventMissionGroupData.MissionTypeEnum.Treasure,
        Run.Of(world).DungeonId,
        TutorialRunner.TutorialProgressState.Of(world).IsCompleted);

    Command OnAttacked(World world, InGamePlayerRunner.AttackedMessage message)
    {
        view.ShowHit(new(
            message.AtkResult, message.IsCrit, message.IsMirrorBladeDamage,
            IsSkillActive(world, ActiveSkillType.Blaze))
        {
            IsFatal = IsSkillActive(world, ActiveSkillType.FatalAssault),
        });
        return Command.None;
    }

    Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        if (!Run.Find(world).TryGet(out var run) || !run.Enemy.Spawned
            || run.Battle.PrestigeProgress != InGameBattleRunner.PrestigeProgress.None)
            return Command.None;
        var isOver = false;
        world.Entities.InspectFirst<TimerState>((ref timer) =>
        {
            if (timer.Timer <= 0)
                return;
            timer.Timer = Math.Max(timer.Timer - message.Dt, 0);
            isOver = timer.TimeOver = timer.Timer == 0;
        });
        return isOver
            ? Dispatch.Just(_ => new DeathCompulsoryMessage(IsPrestigeKill: false))
            : Command.Batch(GiveWay(world), PrepareAttack(world, message.Dt));
    }

    static EnemyLook LookOf(ReadOnlyWorld world)
    {
        var enemy = world.Entities.First<EnemyState>().WithDefault(default);
        var timer = world.Entities.First<TimerState>().WithDefault(default);
        return new(
            // Until the first enemy comes, its place is held by one that nobody shall see.
            enemy.Id > 0 ? enemy.Name : "",
            enemy.MaxHp > 0 ? (float)(enemy.Hp / enemy.MaxHp) : 0, enemy.Hp, enemy.IsBoss,
            enemy is { Spawned: true, HaveTeleport: true },
            timer.Timer < 0 ? NoLimit : MathF.Round(timer.Timer, 1))
        {
            IsGreat = enemy.IsGreat, Sand = SandOf(world),
        };
    }

    CancellationToken ShowNext()
    {
        showing.Cancel();
        showing = new();
        return showing.Token;
    }

    static bool IsSkillActive(World world, ActiveSkillType type) =>
        world.Entities.Any<PlayerInfoUIRunner.ActiveSkillState>(skill => skill.IsActive && skill.Type == type);
}
