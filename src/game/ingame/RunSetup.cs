/*
 * Turns the server's record of a run into the entities that the runners read and change.
 * OnSpawnLoad calls CreateEntities once the dungeon and its skills have been fetched, and before
 * it sends the messages that look these entities up. The rules come first because the room's
 * monster count is worked out from them. The battle starts halted, and OnSpawnLoaded sets it in
 * progress when the first enemy and the party are there.
 */
namespace OSTREL.InGame;

/// <summary>Makes what all runners share of a run, from what the server remembers of it.</summary>
static class RunSetup
{
    const float BossSeconds = 30;

    public static void CreateEntities(World world, UserDungeonData run)
    {
        var rules = new Rules().WithBelongings(run.DungeonId);
        world.Set(rules);
        world.CreateEntity(new InGameBattleRunner.State(
            run.Id, run.DungeonId, EntityId.None, IsInProgress: false, BossBattlePossible: false,
            InGameBattleRunner.PrestigeProgress.None));
        world.CreateEntity(new SplashAttackState { NextEnemyCount = 0 });
        world.CreateEntity(new StatusEffect.EventState());
        CreatePlayer(world, run);
        world.CreateEntity(new InGameInventoryItemRunner.ItemsState([]));
        world.CreateEntity(
            EnemyState.GenerateRandEnemyState(run.CurrentFloor),
            new InGameEnemyRunner.TimerState(BossSeconds, Timer: -1, TimeOver: false),
            new EnemyAttackState());
        CreateRoom(rules, world, run);
        world.CreateEntity(InGameStageRunner.BossFailedCountState.Load(run.Id, run.CurrentFloor, run.CurrentRoom));
        world.CreateEntity(new InGameStageRunner.AdvanceState());
        world.CreateEntity(new InGameEnemyRunner.UpdateDungeonStatusAdventurerState([]));
    }

    static void CreatePlayer(World world, UserDungeonData run)
    {
        // A run without a recorded level starts at 1. The level is also the attack: "250" gives a
        // Level, BaseAtk and Atk of 250.
        var level = run.PlayerLevel == "" ? 1 : LargeNumber.Parse(run.PlayerLevel);
        var buff = new TeleportBuff(
            MasterData.GameIntSetting.GetDataByLabel("TELEPORT_ROOM"), run.AppearTeleporterInCurrentRoom);
        // Only the remembered MP is set here. Maximum and regeneration follow in
        // OnSetupActiveSkills, once the learned skills are counted.
        world.CreateEntity(
            new PlayerState
            {
                Level = (uint)level, BaseAtk = level, Atk = level, Coin = new(LargeNumberExtra.Parse(run.Gold)),
                Ap = LargeNumberExtra.SafeMantissaParse(run.Ap), SkillPoint = run.SkillPoint, CritMultipler = 1,
                CritChance = 1000, ElevatorKey = run.ElevatorKey,
            },
            new MpState { TempMp = run.Mp },
            new PlayerBuffState(buff));
    }

    static void CreateRoom(Rules rules, World world, UserDungeonData run)
    {
        var dungeon = MasterData.Dungeon.GetData(run.DungeonId);
        var group = dungeon.DungeonDetailData.FloorDataGroupId;
        var room = FloorInfoData.CalculateCurrentRoom(run.CurrentFloor, run.CurrentRoom);
        var monsters = rules.MaxEnemyCount(room, rules.MonstersPerStage(0));
        // Enemies counted beyond the boss were beaten in practice.
        var number = Math.Max(1, run.CurrentEnemyNum);
        // With 10 monsters the boss is number 11. A count of 14 gives practice 3 and leaves 11 as
        // the enemy number; a count of 0 becomes 1 with practice 0. So the number stored below
        // does not go beyond the boss.
        var practice = Math.Max(0, number - (monsters + 1));
        var floor = new FloorInfoState
        {
            FloorId = MasterData.FloorGroup.GetAll().First(row => row.GroupId == group).FloorId,
            EndRoomTotal = LargeNumber.Floor(
                MasterData.GameIntSetting.GetDataByLabel("FLOOR_MAX") * FloorInfoData.ROOMS_PER_FLOOR),
        };
        floor.UpdatePreStigeFloor(run);
        world.CreateEntity(floor, new RoomInfoState(
            run.CurrentRoom, PrestigeInfoData.PRESTIGE_ROOM, EntityId.None, monsters, number - practice,
            isSwitchEnemy: false, practice, MasterData.GameIntSetting.GetDataByLabel("LOOP_BATTLE")));
    }
}
