namespace OSTREL.InGame;

/// <summary>
/// Decides what comes after each enemy: the next one, the boss, practice for it, another room or another floor. All
/// that the stage view shows follows from the state of the run; nobody has to keep it up to date.
/// </summary>
public sealed partial class InGameStageRunner(IStageView stage, IStageTransition rooms) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Stage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InitMessage>(OnInit),
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>(OnSpawned),
        Updater.CaseOf<InGameEnemyRunner.DiedMessage>(OnDied),
        Updater.CaseOf<EnemyNumUpdateMessage>(OnEnemyNumUpdate),
        Updater.CaseOf<LoopEnemyNumUpdateMessage>(OnLoopEnemyNumUpdate),
        Updater.CaseOf<LoopEnemyUpdatedDungeonMessage>(OnLoopEnemyUpdatedDungeon),
        Updater.CaseOf<FloorMaxCheckMessage>(OnFloorMaxCheck),
        Updater.CaseOf<OnSwitchEnemyClickMessage>(OnSwitchEnemyClick),
        Updater.CaseOf<ChangeSwitchEnemyMessage>(OnChangeSwitchEnemy),
        Updater.CaseOf<InGameSkillBoardRunner.UpdateSkillBoardEffectMessage>(OnSkillBoardChanged),
        AdvanceUpdater(),
        PartyUpdater(),
        Updater.CaseOf<BossFailedCountMessage>(OnBossFailed),
        Updater.CaseOf<HeldUpMessage>(OnHeldUp));

    /// <summary>The enemy at which a room begins: the first, or as far as leftover damage has come.</summary>
    public static int CalculateEnemyCountAfterRoomChange(
        LargeNumber afterRoomTotal, LargeNumber endRoomTotal, int maxEnemyCount, bool isSplash,
        int splashNextEnemyCount, Maybe<SplashAttackState> splash)
    {
        var goesPastTheEnd = afterRoomTotal >= endRoomTotal
            && splash.Unwrap(state => state.KillBoss.Count > 0 && state.NextEnemyCount > maxEnemyCount, false);
        return !isSplash ? 1 : goesPastTheEnd ? maxEnemyCount + 1 : splashNextEnemyCount;
    }

    /// <summary>Another room: whatever was decided about the boss of the last one is over.</summary>
    public static void UpdateEnemyCountAfterRoomChange(World world, int nowEnemyCount)
    {
        world.Entities.ForEach<RoomInfoState>((ref room) =>
        {
            (room.LoopEnemyCount, room.IsSwitchEnemy) = (0, false);
            room.NowEnemyCount = room.AllNowEnemyCount = Math.Max(nowEnemyCount, 1);
        });
        SetBossBattlePossible(world, false);
    }

    Command OnStart(World world) => Command.Batch(
        Dispatch.Just<InitMessage>(),
        Render.OnChanged(StageLooks.Of, (look, _, _) =>
        {
            if (look.TryGet(out var known))
                stage.Show(known);
        }),
        Dispatch.OnEvent(stage.OnSwitchEnemyClick, (isOn, _) => new OnSwitchEnemyClickMessage(isOn)),
        Dispatch.OnEvent(stage.OnWakeOthers, _ => new InGameBattleRunner.WakeOthersMessage()),
        Dispatch.OnEvent(stage.OnPartyChangeClick, OnPartyChangeClick));

    static Command OnInit(World world, InitMessage _)
    {
        world.CreateEntity(new InGameStageState());
        world.CreateEntity(new UpdateDungeonTaskState(new()));
        return Command.None;
    }

    /// <summary>The player has asked for the boss while this one was still on its way.</summary>
    static Command OnSpawned(World world, InGameEnemyRunner.SpawnedMessage message)
    {
        var room = Run.Of(world).Room;
        var isBossWanted = room.NowEnemyCount > room.MaxEnemyCount && !room.IsSwitchEnemy
            && Run.Of(world).Battle.BossBattlePossible;
        return isBossWanted && !message.IsBoss
            ? Dispatch.Just(_ => new InGameEnemyRunner.DeathCompulsoryMessage(IsPrestigeKill: false))
            : Command.None;
    }

    static Command OnDied(World world, InGameEnemyRunner.DiedMessage message)
    {
        var progress = Run.Of(world).Battle.PrestigeProgress;
        if (progress == InGameBattleRunner.PrestigeProgress.InProgress)
            return Command.None;
        // The last enemy of the old run is gone: the new one begins behind the curtain.
        if (progress == InGameBattleRunner.PrestigeProgress.Complete)
            return Check(Run.Of(world).RoomTotal, isFloorChange: true);

        var isBoss = Run.Of(world).Enemy.IsBoss;
        if (message.IsDeathCompulsory)
            return OnLost(world, isBoss);

        var room = Run.Of(world).Room;
        var isLoop = room.NowEnemyCount > room.MaxEnemyCount && room.IsSwitchEnemy;
        if (isBoss && !isLoop)
            SetBossBattlePossible(world, false);
        return isLoop && !room.HasGold
            ? Dispatch.Just<InGameEnemyRunner.EnemyUpdateMessage>()
            : Dispatch.Just(_ => new InGamePlayerRunner.RewardCalculationMessage(isBoss, isLoop));
    }

    /// <summary>The enemy had to go without being beaten. If it was the boss, the party practises first.</summary>
    static Command OnLost(World world, bool isBoss)
    {
        var isTimeOver = Run.Of(world).BossTimer.TimeOver;
        if (isBoss)
            world.Entities.ForEach<RoomInfoState>((ref room) => room.IsSwitchEnemy = true);
        if (isTimeOver)
            LoseTeleporter(world);
        var (floor, room) = (Run.Of(world).Floor.Floor, Run.Of(world).Room.RoomIndexInFloor);
        return Command.Batch(
            Dispatch.Just<InGameEnemyRunner.EnemyUpdateMessage>(),
            isBoss || isTimeOver ? Dispatch.Just(_ => new BossFailedCountMessage(floor, room)) : Command.None);
    }

    static Command OnEnemyNumUpdate(World world, EnemyNumUpdateMessage message)
    {
        world.Entities.ForEach<RoomInfoState>((ref room) =>
        {
            var next = message.IsSplash ? message.SplashNextEnemyCount : room.NowEnemyCount + 1;
            room.NowEnemyCount = room.AllNowEnemyCount = Math.Min(next, room.MaxEnemyCount + 1);
            room.LoopEnemyCount = 0;
        });
        return Check(Run.Of(world).RoomTotal, isEnemyUpdate: true);
    }

    static Command OnLoopEnemyNumUpdate(World world, LoopEnemyNumUpdateMessage message)
    {
        var perReport = MasterData.GameIntSetting.GetDataByLabel("LOOP_BATTLE_UPDATE_USER_DUNGEON_NEED_COUNT");
        var isDue = false;
        world.Entities.ForEach<RoomInfoState>((ref room) =>
        {
            if (!room.HasGold)
                return;
            var before = room.LoopEnemyCount;
            room.LoopEnemyCount += message.IsSplash ? message.SplashKillEnemy : 1;
            room.AllNowEnemyCount = room.NowEnemyCount + room.LoopEnemyCount;
            isDue = perReport > 0 && room.LoopEnemyCount / perReport > before / perReport;
        });
        if (!isDue)
            return Check(Run.Of(world).RoomTotal, isEnemyUpdate: true);
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var result = await RunReport.Send("LoopEnemy_Update", now, cancel);
            return new LoopEnemyUpdatedDungeonMessage(
                result.IsSuccessful, (result.Response as UpdateDungeonResponse)?.UserDungeonData);
        });
    }

    static Command OnLoopEnemyUpdatedDungeon(World world, LoopEnemyUpdatedDungeonMessage message)
    {
        if (message.UserDungeon is not { } run)
            return Command.None;
        PlayerData.UserDungeon.UpdateData(run);
        return Check(Run.Of(world).RoomTotal, isEnemyUpdate: true);
    }

    static Command OnFloorMaxCheck(World world, FloorMaxCheckMessage message)
    {
        if (message.IsCheckEnemyCount)
            return CallOrDismissBoss(world, message.RoomTotal);
        if (message.IsEnemyUpdate)
            return Dispatch.Just<InGameEnemyRunner.EnemyUpdateMessage>();
        var (_, room) = FloorInfoData.CalculateCurrentFloorRoom(message.RoomTotal);
        return message.IsFloorChange
            ? Dispatch.Just(_ => new FloorChangeMessage(room))
            : Dispatch.Just(_ => new RoomChangeMessage(room, IsFloorChange: false));
    }

    /// <summary>
    /// The room may have fewer enemies now than were beaten already: then the boss comes. Or it has more again, and he
    /// has to wait.
    /// </summary>
    static Command CallOrDismissBoss(World world, LargeNumber roomTotal)
    {
        var enemy = Run.Of(world).Enemy;
        var room = Run.Of(world).Room;
        var isBoss = enemy.IsBoss;
        var isLastRoom = roomTotal >= Run.Of(world).Floor.EndRoomTotal;
        if (room.NowEnemyCount <= room.MaxEnemyCount)
        {
            SetBossBattlePossible(world, false);
            return isBoss && enemy.Spawned
                ? Dispatch.Just(_ => new ChangeSwitchEnemyMessage(WithoutNotify: false, IsOn: false))
                : Command.None;
        }
        if (isLastRoom || (room.IsSwitchEnemy && !isBoss))
            return Command.None;
        SetBossBattlePossible(world, true);
        return Dispatch.Just(_ => new ChangeSwitchEnemyMessage(WithoutNotify: isBoss, IsOn: true));
    }

    static Command OnChangeSwitchEnemy(World world, ChangeSwitchEnemyMessage message)
    {
        world.Entities.ForEach<RoomInfoState>((ref room) => room.IsSwitchEnemy = !message.IsOn);
        return message.WithoutNotify
            ? Command.None
            : Dispatch.Just(_ => new OnSwitchEnemyClickMessage(message.IsOn));
    }

    /// <summary>The present enemy gives way to the one that is wanted.</summary>
    static Command OnSwitchEnemyClick(World world, OnSwitchEnemyClickMessage message)
    {
        world.Entities.ForEach<RoomInfoState>((ref room) => room.IsSwitchEnemy = !message.IsOn);
        LoseTeleporter(world);
        return Dispatch.Just(_ => new InGameEnemyRunner.DeathCompulsoryMessage(IsPrestigeKill: false));
    }

    static Command OnSkillBoardChanged(World world, InGameSkillBoardRunner.UpdateSkillBoardEffectMessage _)
    {
        CountEnemies(world);
        return Dispatch.Just(now => new FloorMaxCheckMessage(
            IsFloorChange: false, IsEnemyUpdate: false, IsCheckEnemyCount: true, Run.Of(now).RoomTotal));
    }

    static void CountEnemies(World world)
    {
        var rules = Rules.Of(world);
        var enemies = rules.MaxEnemyCount(Run.Of(world).RoomTotal, rules.MonstersPerStage(0));
        world.Entities.ForEach<RoomInfoState>((ref room) => room.MaxEnemyCount = enemies);
    }

    static void SetBossBattlePossible(World world, bool isPossible) =>
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.BossBattlePossible = isPossible);

    static void LoseTeleporter(World world) => world.Entities.InspectFirst<PlayerBuffState>(
        (ref buff) => buff.Teleport = buff.Teleport with { AppearTeleporter = false });

    static Command Check(LargeNumber roomTotal, bool isFloorChange = false, bool isEnemyUpdate = false) =>
        Dispatch.Just(_ => new FloorMaxCheckMessage(isFloorChange, isEnemyUpdate, IsCheckEnemyCount: false, roomTotal));
}
