namespace OSTREL.InGame;

/// <summary>
/// From the fall of a boss to the first enemy behind it. The run is saved, then the server takes it to the next room,
/// and only then is the boss's gold the player's.
/// </summary>
public sealed partial class InGameStageRunner
{
    Updater AdvanceUpdater() => Updater.Batch(
        Updater.CaseOf<RoomUpdateMessage>(OnRoomUpdate),
        Updater.CaseOf<UpdatedDungeonBeforeRoomUpdateMessage>(OnUpdatedDungeonBeforeRoomUpdate),
        Updater.CaseOf<RoomUpdateRequestReadyMessage>(OnRoomUpdateRequestReady),
        Updater.CaseOf<RequestedPlayerFloorAdvanceMessage>(OnRequestedPlayerFloorAdvance),
        Updater.CaseOf<FloorChangeMessage>(OnFloorChange),
        Updater.CaseOf<LoadedFloorMessge>(OnLoadedFloor),
        Updater.CaseOf<RoomChangeMessage>(OnRoomChange),
        Updater.CaseOf<FloorSceneChangeMessage>(OnFloorSceneChange),
        Updater.CaseOf<NextLoadedStageMessage>((_, _) => Dispatch.Just<InGameEnemyRunner.EnemyUpdateMessage>()));

    /// <summary>The room lies beyond the deepest one from which the party has ever returned to town.</summary>
    public static bool CheckChangeDeepestFloor(
        LargeNumber nowFloor, LargeNumber nowRoom, LargeNumber deepestPrestigeFloor, LargeNumber deepestPrestigeRoom) =>
        FloorInfoData.CalculateCurrentRoom(nowFloor, nowRoom)
        > FloorInfoData.CalculateCurrentRoom(deepestPrestigeFloor, deepestPrestigeRoom);

    /// <summary>No party has been deeper.</summary>
    public static bool CheckChangeDeepestRoom(
        LargeNumber nowFloor, LargeNumber nowRoom, LargeNumber deepestReachFloor, LargeNumber deepestReachRoom) =>
        FloorInfoData.CalculateCurrentRoom(nowFloor, nowRoom)
        >= FloorInfoData.CalculateCurrentRoom(deepestReachFloor, deepestReachRoom);

    /// <summary>All earlier parties have turned back before this floor.</summary>
    static bool IsNew(FloorInfoState floor) => floor.Floor > floor.DeepestPrestigeFloor;

    /// <summary>A boss who was beaten as the player left falls once more, maybe before his party is back.</summary>
    static Command OnRoomUpdate(World world, RoomUpdateMessage message)
    {
        var battle = Run.Of(world).Battle;
        if (battle.PrestigeProgress != InGameBattleRunner.PrestigeProgress.None || world.AsReadOnly().HasEnded)
            return Command.None;
        if (!battle.IsInProgress)
            return Dispatch.Just(_ => message);
        return Dispatch.FromTask(async (now, cancel) => new UpdatedDungeonBeforeRoomUpdateMessage(
            (await RunReport.Send("Room_Update", now, cancel)).IsSuccessful, message));
    }

    static Command OnUpdatedDungeonBeforeRoomUpdate(World world, UpdatedDungeonBeforeRoomUpdateMessage message)
    {
        if (!message.IsSuccessful)
            return Command.None;
        var cleared = message.Room;
        world.Entities.InspectFirst<AdvanceState>(
            (ref state) => (state.IsSplash, state.IsTeleport) = (cleared.IsSplash, cleared.IsTeleport));

        var (total, end) = (Run.Of(world).RoomTotal, Run.Of(world).Floor.EndRoomTotal);
        if (total < end)
            return Dispatch.FromTask(async (_, cancel) =>
            {
                await WebRequest.Instance.AllAnswered(cancel);
                return new RoomUpdateRequestReadyMessage(cleared);
            });

        // The dungeon ends here, so the room begins anew.
        UpdateEnemyCountAfterRoomChange(world, CalculateEnemyCountAfterRoomChange(
            total, end, Run.Of(world).Room.MaxEnemyCount, cleared.IsSplash,
            cleared.SplashNextEnemyCount, world.Entities.First<SplashAttackState>()));
        Pay(world, cleared.DropCoin);
        return Check(total, isEnemyUpdate: true);
    }

    static Command OnRoomUpdateRequestReady(World world, RoomUpdateRequestReadyMessage message)
    {
        var floor = Run.Of(world).Floor.Floor;
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var request = CreatePlayerFloorAdvanceRequestData(now, message.Room);
            var result = await ApiList.PlayerFloorAdvance(Run.Of(now).Id, request, cancel);
            return result.Response is PlayerFloorAdvanceResponse reply
                ? new RequestedPlayerFloorAdvanceMessage(
                    IsSuccessful: true, reply.UserDungeon, request.CurrentFloor != floor, message.Room.DropCoin)
                : default;
        });
    }

    static Command OnRequestedPlayerFloorAdvance(World world, RequestedPlayerFloorAdvanceMessage message)
    {
        // No report may tell of the old room once the server has left it.
        using var unlock = WebRequest.TakeOver();
        if (message.UserDungeon is not { } run)
            return Command.None;

        PlayerData.UserDungeon.UpdateData(run);
        world.Entities.InspectFirst<AdvanceState>((ref state) => state.AllReset());
        Pay(world, message.DropCoin);
        if (TutorialRunner.TutorialProgressState.Of(world).IsUnlockTeleport)
            world.Entities.InspectFirst<PlayerBuffState>((ref buff) =>
                buff.Teleport = buff.Teleport with { AppearTeleporter = run.AppearTeleporterInCurrentRoom });
        world.Entities.ForEach<FloorInfoState, RoomInfoState>((ref floor, ref room) =>
        {
            (floor.Floor, room.RoomIndexInFloor) = (run.CurrentFloor, run.CurrentRoom);
            (floor.DeepestReachFloor, floor.DeepestReachRoom) = (run.DeepestReachFloor, run.DeepestReachRoom);
        });
        UpdateEnemyCountAfterRoomChange(world, run.CurrentEnemyNum);
        return Check(FloorInfoData.CalculateCurrentRoom(run.CurrentFloor, run.CurrentRoom), message.IsChangeFloor);
    }

    Command OnFloorChange(World world, FloorChangeMessage message)
    {
        var reach = Run.Of(world).Floor;
        var (floor, group) = (reach.Floor, FloorGroupOf(world));
        var isFirst = IsNew(reach);
        // In the dark before the first fight nobody would see the curtain, only wait for it.
        var hasCurtain = ScreenManager.IsLoaded();
        world.Entities.InspectFirst<InGameStageState>((ref state) => state.IsCurtainClosed = hasCurtain);
        var celebrate = hasCurtain && isFirst
            ? Dispatch.Just(_ => new InGameFooterRunner.StepAsideMessage())
            : Command.None;
        return Command.Batch(celebrate, Dispatch.FromTask(async (_, _) =>
        {
            if (hasCurtain)
                await stage.NextFloor(floor, isFirst ? WholeParty() : []).OrWithout();
            var floorId = MasterData.FloorGroup.NextFloor(group, floor);
            await rooms.SetStages(RoomOf(floorId, message.NowRoom), RoomOf(floorId, message.NowRoom + 1)).OrWithout();
            return new LoadedFloorMessge(floorId, message.NowRoom, IsFloorChange: true);
        }));
    }

    static Command OnLoadedFloor(World world, LoadedFloorMessge message)
    {
        world.Entities.ForEach<FloorInfoState>((ref floor) => floor.FloorId = message.CurrentFloorId);
        return Dispatch.Just(_ => new RoomChangeMessage(message.NowRoom, message.IsFloorChange));
    }

    Command OnRoomChange(World world, RoomChangeMessage message)
    {
        CountEnemies(world);
        CelebrateRecord(world, message.NowRoom);
        if (message.IsFloorChange)
            return Dispatch.Just<FloorSceneChangeMessage>();

        SE.Play(SEType.NextRoom);
        var floor = Run.Of(world).Floor;
        var group = FloorGroupOf(world);
        return Dispatch.FromTask(async (_, _) =>
        {
            await rooms.AnimPlay(
                RoomOf(floor.FloorId, message.NowRoom), RoomOf(floor.FloorId, message.NowRoom + 1)).OrWithout();
            // Painted two rooms ahead, for strong parties rush through the last ones.
            if (RoomOf(floor.FloorId, message.NowRoom + 2) is null)
                rooms.Foresee(RoomOf(MasterData.FloorGroup.NextFloor(group, floor.Floor + 1), 1));
            return new NextLoadedStageMessage();
        });
    }

    /// <summary>
    /// Once in each run, when it goes beyond all earlier ones. Coming back into such a room is no feat.
    /// </summary>
    void CelebrateRecord(World world, LargeNumber room)
    {
        var isArriving = !world.Entities.First<InGameStageState>().WithDefault(default).IsMaxRoomInitialLoaded;
        world.Entities.InspectFirst<InGameStageState>((ref state) => state.IsMaxRoomInitialLoaded = true);
        var floor = Run.Of(world).Floor;
        if (isArriving || !Run.Of(world).HasReturned
            || !CheckChangeDeepestFloor(floor.Floor, room, floor.DeepestPrestigeFloor, floor.DeepestPrestigeRoom))
            return;

        var dungeon = Run.Of(world).DungeonId;
        var key = InGameContents.GetPrestigeHasShownNewRecordOutKey(dungeon);
        if (Preferences.GetInt(key) != 0)
            return;
        Preferences.SetInt(key, 1);
        stage.NewMaxRoom();
    }

    Command OnFloorSceneChange(World world, FloorSceneChangeMessage _)
    {
        if (!world.Entities.First<InGameStageState>().WithDefault(default).IsCurtainClosed)
            return Dispatch.Just<NextLoadedStageMessage>();
        var floor = Run.Of(world).Floor;
        var isFirst = IsNew(floor);
        return Dispatch.FromTask(async (_, _) =>
        {
            // It is seen already while the curtain opens, and holds nobody up.
            if (isFirst)
                stage.NewFloor(floor.Floor);
            await stage.StartFloor().OrWithout();
            return new NextLoadedStageMessage();
        });
    }

    static AdventurerData[] WholeParty() =>
    [
        .. PlayerData.UserDungeonPartySlots.GetAll()
            .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer).OfType<AdventurerData>()
            .Take(InGameContents.MAX_PARTY_ADVENTURER_NUM),
    ];

    static uint FloorGroupOf(World world)
    {
        var dungeon = Run.Of(world).DungeonId;
        return MasterData.Dungeon.GetData(dungeon).DungeonDetailData.FloorDataGroupId;
    }

    /// <summary>Asked in every frame, so it leaves nothing behind.</summary>
    internal static RoomsData? RoomOf(uint floorId, LargeNumber room)
    {
        var rooms = MasterData.Room.GetAll();
        for (var i = 0; i < rooms.Count; i++)
            if (rooms[i].FloorId == floorId && rooms[i].RoomNum == room)
                return rooms[i];
        return null;
    }

    static void Pay(World world, LargeNumber gold) => world.Entities.InspectFirst<PlayerState>(
        (ref player) => player.Coin = player.Coin.WithAdded(gold, CoinChangeReason.EnemyDefeat));
}
