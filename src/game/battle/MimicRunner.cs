namespace OSTREL.InGame;

/// <summary>
/// Chests that walk through the room. The server decides whether one comes and what it holds; the player has to tap it
/// before it has run off.
/// </summary>
public sealed partial class MimicRunner(IMimicViews views) : IInGameRunner
{
    /// <summary>The server's answer may shorten the wait for the next mimic by so many seconds at most.</summary>
    const float LongestAnswer = 4;

    /// <summary>While they have to wait, no more than so many mimics gather there.</summary>
    const int MostWaiting = 3;

    /// <summary>Whoever comes back from town can look around for so many seconds before a mimic comes.</summary>
    const float SecondsToArrive = 12;

    public InGameOrder Order => InGameOrder.Mimic;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Dispatch.OnEvent(views.OnDisappearComplete, (id, _) => new OnMimicDisappearMsg(id)),
            Dispatch.OnEvent(views.OnOpenStart, (id, _) => new OnMimicOpenMsg(id)),
            Render.OnChanged(PauseOf, (pause, _, _) => views.Wait(pause)),
            Spawner<MimicState>.Spawn(new Chests(views), Bind))),
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit), Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<InGameStageRunner.NextLoadedStageMessage>(OnNextRoom),
        Updater.CaseOf<SpawnMimicMsg>(OnSpawnMimic), Updater.CaseOf<RequestDrawMimicMsg>(OnRequestDrawMimic),
        Updater.CaseOf<RequestedDrawMimicMsg>(OnRequestedDrawMimic),
        Updater.CaseOf<OnMimicDisappearMsg>(OnMimicDisappear), OpeningUpdater());

    static float Now => (float)Frames.Current.RealTime.TotalSeconds;

    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        world.CreateEntity(new MimicManagerState(Now, IsFirst: true));
        return Dispatch.FromTask(async (now, cancel) => new RequestedGetUserMimicsMsg(
            await PlayerData.UserMimics.SyncFromServer(Run.Of(now).Id, cancel)));
    }

    /// <summary>
    /// Nobody can tap a chest that he does not see, and a great boss strikes the party down: the player has his hands
    /// full.
    /// </summary>
    static MimicPause PauseOf(ReadOnlyWorld world) =>
        world.Entities.First<EnemyState>().WithDefault(default).IsGreat ? MimicPause.GreatBoss
        : AttentionRunner.TimeAway(world) > TimeSpan.Zero ? MimicPause.Hidden
        : IsGreatBossNear(world) ? MimicPause.GreatBossNear
        : MimicPause.None;

    /// <summary>Not while the party practises because he was too strong.</summary>
    static bool IsGreatBossNear(ReadOnlyWorld world) => Run.Find(world).Unwrap(
        run => FloorInfoData.HasGreatBoss((int)run.RoomTotal) && run.Room.NowEnemyCount <= run.Room.MaxEnemyCount,
        false);

    static Command OnUpdate(World world, InGameRunner.UpdateMessage _)
    {
        HoldBack(world);
        RemoveMimics(world);
        if (!Run.IsInProgress(world))
        {
            world.Entities.InspectFirst<MimicManagerState>((ref state) => state.StartTime = Math.Max(
                state.StartTime, Now - Setting("MIMIC_APPEAR_CHECK_INTERVAL_SECONDS") + SecondsToArrive));
            return Command.None;
        }
        return EndBuffs(world) ? InGamePartyRunner.TellOfChange(world) : AskForMimic(world);
    }

    /// <summary>
    /// Only the mimic that came first runs out of time, and none while the player cannot tap it. The others keep
    /// their order.
    /// </summary>
    static void HoldBack(World world)
    {
        if (!world.Entities.Any<MimicState>(static _ => true))
            return;
        var turns = world.Entities.ToList<MimicState, DateTime>(static mimic => mimic.EndAt);
        turns.Sort();
        var isWaiting = PauseOf(world) != MimicPause.None;
        world.Entities.ForEach<MimicState>((ref mimic) =>
        {
            var turn = turns.IndexOf(mimic.EndAt);
            turns[turn] = default; // two may have come at once
            if (isWaiting || turn > 0)
                mimic.EndAt = Expiry.AddMilliseconds(turn);
        });
    }

    static Command AskForMimic(World world)
    {
        // Who lets the game run faster does not meet more mimics for it.
        if (Frames.Current.TimeScale > 1 || PauseOf(world) == MimicPause.GreatBoss)
            return Command.None;
        var isDue = false;
        world.Entities.InspectFirst<MimicManagerState>((ref state) =>
        {
            isDue = Now - state.StartTime > Setting("MIMIC_APPEAR_CHECK_INTERVAL_SECONDS");
            if (isDue)
                state.StartTime = Now;
        });
        return isDue ? Dispatch.Just(_ => new RequestDrawMimicMsg(IsTimeBasedDraw: true)) : Command.None;
    }

    /// <summary>Removes the mimics whose time is up, and those that somebody has sent away.</summary>
    static void RemoveMimics(World world)
    {
        if (world.Entities.Any<MimicState>(static mimic => mimic.Despawn || mimic.EndAt < GameTimer.Now))
            world.Entities.ForEachEntity<MimicState>((entity, ref mimic) =>
            {
                if (mimic.Despawn || mimic.EndAt < GameTimer.Now)
                    entity.Destroy();
            });
    }

    /// <summary>With each room comes a chance for a mimic, but for the one in which the party begins.</summary>
    static Command OnNextRoom(World world, InGameStageRunner.NextLoadedStageMessage _)
    {
        var isFirst = world.Entities.First<MimicManagerState>().Unwrap(state => state.IsFirst, true);
        world.Entities.InspectFirst<MimicManagerState>((ref state) => state.IsFirst = false);
        return isFirst ? Command.None : Dispatch.Just(_ => new RequestDrawMimicMsg(IsTimeBasedDraw: false));
    }

    static Command OnRequestDrawMimic(World world, RequestDrawMimicMsg message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            var result = await ApiList.MimicDraw(Run.Of(now).Id, cancel);
            return result.Response is MimicDrawResponse reply
                ? new(
                    message.IsTimeBasedDraw, IsSuccess: true, reply.SelectedMimic, reply.SelectedSkillIds ?? [0],
                    reply.GemAmount)
                : new RequestedDrawMimicMsg(message.IsTimeBasedDraw, IsSuccess: false, null, [], "");
        });

    static Command OnRequestedDrawMimic(World world, RequestedDrawMimicMsg message)
    {
        if (message is { IsSuccess: true, IsTimeBasedDraw: true })
            world.Entities.InspectFirst<MimicManagerState>(
                (ref state) => state.StartTime = Math.Max(state.StartTime, Now - LongestAnswer));
        if (message.DrawMimicData is not { } mimic || mimic.GetRewardType == GivenResourceData.RewardType.Empty
            || (mimic.Advertisement && world.Entities.Any<MimicState>(other => other.IsAdvertisement))
            || (PauseOf(world) != MimicPause.None && world.Entities.Count<MimicState>() >= MostWaiting))
            return Command.None;
        return Dispatch.Just(_ => new SpawnMimicMsg(
            IsLimit: false, mimic.Id, message.SelectedSkillIds, mimic.Advertisement, mimic.GetModelName(),
            mimic.GetImageName(), message.GemAmount));
    }

    static Command OnSpawnMimic(World world, SpawnMimicMsg message)
    {
        if (!message.IsLimit)
            world.CreateEntity(new MimicState(
                message.MimicId, message.SelectedSkillIds, message.ModelName, message.ImageName,
                message.IsAdvertisement, Despawn: false, Expiry, message.GemAmount, IsOpened: false));
        return Command.None;
    }

    /// <summary>The mimics that nobody has tapped yet.</summary>
    public static SpawnMimicMsg[] Waiting(ReadOnlyEntityCollection entities) =>
    [
        .. entities.ToList<MimicState>()
            .Where(static mimic => !mimic.IsOpened && !mimic.Despawn).Select(static mimic => new SpawnMimicMsg(
                IsLimit: false, mimic.MimicId, mimic.SelectedSkillIds, mimic.IsAdvertisement, mimic.ModelName,
                mimic.ImageName, mimic.GemAmount)),
    ];

    static Command OnMimicDisappear(World world, OnMimicDisappearMsg message)
    {
        world.Entities.Get(message.MimicEntityId).Inspect(entity => entity.Destroy());
        return Command.None;
    }

    Command Bind(MimicState mimic, ReadOnlyEntity entity, ReadOnlyWorld _, Chest chest)
    {
        var (id, skill) = (chest.Id = entity.Id, mimic.SelectedSkillIds.FirstOrDefault());
        views.Enter(id, mimic.ModelName, skill == 0 ? mimic.ImageName : $"mimic_icon_activate_skill_{skill:D3}");
        return Command.None;
    }

    /// <summary>When a mimic that comes now will be gone.</summary>
    static DateTime Expiry => GameTimer.Now.AddSeconds(Setting("MIMIC_OPEN_EXPIRE_DURATION_SECONDS"));

    static int Setting(string label) => MasterData.GameIntSetting.GetDataByLabel(label);

    sealed class Chest
    {
        public EntityId Id = EntityId.None;
    }

    sealed class Chests(IMimicViews views) : ISpawnable<Chest>
    {
        public Chest Spawn(ReadOnlyWorld world) => new();
        public void Despawn(Chest instance) => views.Remove(instance.Id);
    }
}
