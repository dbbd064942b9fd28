using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// The way home: the party leaves its room, the server turns the run into what lasts, and the next run is made ready
/// while the player looks at what he has brought. What the server has done is all done or not at all; if nobody knows,
/// the dungeon is entered anew and tells.
/// </summary>
public sealed partial class InGamePrestigeRunner(
    IStageTransition rooms, InGameLayout layout, InGameApplication application, FooterUI footer) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Prestige;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<PrestigeReturningState>.Spawn(
                Spawnable.FromTemplate(() => new PrestigeReturningUI(), layout), BindReturning),
            Spawner<PrestigeRewardState>.Spawn(
                Spawnable.FromTemplate(() => new PrestigeRewardUI(), layout), BindReward),
            Render.OnChanged(CanCallFriend, (canCall, _, _) => footer.SetPartyNotificationIcon(canCall)),
            Dispatch.OnChangedIf(
                world =>
                    world.Entities.Any<UnknownRunState>(_ => true) && !world.Entities.Any<PopupRunner.State>(_ => true),
                (isDue, _, _) => isDue ? new EnterAnewMessage() : default(Maybe<EnterAnewMessage>)))),
        Updater.CaseOf<OnReturnToTownMessage>(OnOnReturnToTown),
        Updater.CaseOf<WaitForReadyMessage>(OnWaitForReady),
        Updater.CaseOf<ReturnToTownMessage>(OnReturnToTown),
        Updater.CaseOf<PrestigeReturnMessage>(OnPrestigeReturn),
        Updater.CaseOf<PrestigeReturnedMessage>((_, _) => Dispatch.FromTask(RequestPrestigeData)),
        Updater.CaseOf<RequestedPrestigeDataMsg>(OnRequestedPrestigeData),
        Updater.CaseOf<EnterAnewMessage>(OnEnterAnew),
        Updater.CaseOf<PrestigeRewardMessage>(OnPrestigeReward),
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>(OnSpawned),
        Updater.CaseOf<GoDownMessage>(OnGoDown),
        Updater.CaseOf<ReturnToDungeonMessage>(OnReturnToDungeon),
        Updater.CaseOf<PrestigeCompletedMessage>(OnPrestigeCompleted),
        Updater.CaseOf<ReturnStageTransitionMessage>(OnReturnStageTransition));

    static Command OnOnReturnToTown(World world, OnReturnToTownMessage _)
    {
        if (world.Entities.Count<PrestigeReturningState>() + world.Entities.Count<PrestigeRewardState>() > 0)
            return Command.None;
        world.CreateEntity(new PrestigeReturningState(
            "PRESTIGE_WALK", [.. PartyMembers.Fighters()], HasLeft: false));
        world.Entities.ForEach<PlayerInfoUIRunner.PrestigeState>((ref popup) => popup.IsClose = true);
        return Dispatch.Just<WaitForReadyMessage>();
    }

    /// <summary>As long as no enemy stands in the room, the last one may still lead the party into another.</summary>
    static Command OnWaitForReady(World world, WaitForReadyMessage _) =>
        Run.Of(world).Enemy.Spawned
            ? Dispatch.Just<ReturnToTownMessage>()
            : world.AsReadOnly().HasEnded ? Command.None
            : Command.Batch(Dispatch.Just<InGameEnemyRunner.HurryMessage>(), Dispatch.Just<WaitForReadyMessage>());

    Command OnReturnToTown(World world, ReturnToTownMessage _)
    {
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) =>
            (battle.IsInProgress, battle.PrestigeProgress) = (false, InGameBattleRunner.PrestigeProgress.InProgress));
        application.IsUpdateDungeonLocked = true;
        return Dispatch.FromTask(async (_, _) =>
        {
            await rooms.MoveToPosition(isReturnPos: true).OrWithout();
            return new PrestigeReturnMessage();
        });
    }

    static Command OnPrestigeReturn(World world, PrestigeReturnMessage _)
    {
        LeaveRoom(world);
        return Dispatch.Delay(PrestigeReturningUI.Duration, _ => new PrestigeReturnedMessage());
    }

    /// <summary>The party is out of sight. Whoever was in the room with it forgets it, and it walks home.</summary>
    internal static void LeaveRoom(World world)
    {
        world.Entities.ForEach<EnemyAttackState>((ref attack) => attack.AttackResetExit());
        world.Entities.ForEach<MimicRunner.MimicState>((ref mimic) => mimic.Despawn = true);
        world.Entities.InspectFirst<PrestigeReturningState>((ref way) => way.HasLeft = true);
        Bgm.Play("Town");
    }

    /// <summary>
    /// The last word of the old run, then the return itself. Should the first get lost, the second still pays for the
    /// room that the server knows.
    /// </summary>
    static async Task<RequestedPrestigeDataMsg> RequestPrestigeData(ReadOnlyWorld world, CancellationToken cancel)
    {
        // The player has started over, and may be back in this run already.
        if (world.HasEnded)
            return new(IsSuccess: false, null);
        var run = Run.Of(world).Id;
        var report = RunReport.GetUpdateDungeonRequest(world);
        await WebRequest.Instance.AllAnswered(cancel);
        await ApiList.UpdateDungeon("Prestige", run, report, cancel);
        await WebRequest.Instance.AllAnswered(cancel);
        var result = await ApiList.PlayerPrestige(run, cancel, Command.None);
        return result.Response is PlayerPrestigeResponse reply
            && await PlayerData.UserDungeonPartySlots.SyncFromServer(run, cancel)
                ? new(IsSuccess: true, reply)
                : new(IsSuccess: false, null);
    }

    static Command OnRequestedPrestigeData(World world, RequestedPrestigeDataMsg message)
    {
        // Until the old run is forgotten here, nobody may report it.
        using var unlock = WebRequest.TakeOver();
        if (message.PlayerPrestigeResponse is not { } reply)
        {
            world.CreateEntity(new UnknownRunState());
            return Command.None;
        }
        var before = Run.Of(world).Player;
        StartOver(world, reply);
        var after = Run.Of(world).Player;
        var leaving = PrestigeCharacter(world);
        return Command.Batch(
            Dispatch.Just(_ => new InGameCharacterRunner.DestroyMessage(IsPrestigeKill: true, leaving, Command.None)),
            Dispatch.Just(_ => new PrestigeRewardMessage(
                LargeNumberExtra.Parse(reply.AddUtToken),
                after.ElevatorKey - Math.Min(before.ElevatorKey, after.ElevatorKey), after.Ap - before.Ap,
                after.SkillPoint - before.SkillPoint)));
    }

    Command OnEnterAnew(World world, EnterAnewMessage _)
    {
        application.EnterAnew();
        return Command.None;
    }

    static Command OnPrestigeReward(World world, PrestigeRewardMessage message)
    {
        var party = world.Entities.First<PrestigeReturningState>().Unwrap(way => way.Party, []);
        world.Entities.WithAll<PrestigeReturningState>().ForEachEntity(entity => entity.Destroy());
        world.CreateEntity(new PrestigeRewardState(
            message.PrestigeAddUt, GT: 0,
            [
                new(Localizer.GetString("INGAME_Common_AP"), message.ResultAp),
                new(Localizer.GetString("INGAME_Common_SKILLPOINT"), message.ResultSkillPoint),
                new(Localizer.GetString("INGAME_PopupPrestige_EV"), message.ResultElevatorKey),
            ],
            party, Completed: false, IsFadeInAnim: false));
        return Command.None;
    }

    /// <summary>The first enemy of the new run waits behind the rewards.</summary>
    static Command OnSpawned(World world, InGameEnemyRunner.SpawnedMessage _)
    {
        if (ProgressOf(world) == InGameBattleRunner.PrestigeProgress.Complete)
            world.Entities.ForEach<PrestigeRewardState>((ref reward) => reward.Completed = true);
        return Command.None;
    }

    static Command OnGoDown(World world, GoDownMessage message)
    {
        world.Entities.Get(message.Reward).Inspect<PrestigeRewardState>((ref reward) => reward.IsFadeInAnim = true);
        return Command.None;
    }

    Command OnReturnToDungeon(World world, ReturnToDungeonMessage _)
    {
        application.IsUpdateDungeonLocked = false;
        Bgm.Play(MasterData.Dungeon.GetData(Run.Of(world).DungeonId).BGM);
        return Command.Batch(
            Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>(),
            Dispatch.Delay(PrestigeRewardUI.FadeTime * 2, _ => new PrestigeCompletedMessage()));
    }

    Command OnPrestigeCompleted(World world, PrestigeCompletedMessage _)
    {
        world.Entities.WithAll<PrestigeRewardState>().ForEachEntity(entity => entity.Destroy());
        return Dispatch.FromTask(async (_, _) =>
        {
            await rooms.MoveToPosition(isReturnPos: false).OrWithout();
            return new ReturnStageTransitionMessage();
        });
    }

    Command OnReturnStageTransition(World world, ReturnStageTransitionMessage _)
    {
        if (ProgressOf(world) != InGameBattleRunner.PrestigeProgress.Complete)
            return Command.None;
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) =>
            (battle.IsInProgress, battle.PrestigeProgress) = (true, InGameBattleRunner.PrestigeProgress.None));
        var journey = Run.Of(world).Floor.PrestigeNum + 1;
        return Render.Just(_ => layout.Speech.Say(
            new("relic_lantern", Localizer.GetStringFormat("PRESTIGE_NEXT_JOURNEY", journey)) { Patience = 10 }));
    }

    /// <summary>
    /// Somebody new, or who came along on the last journey, waits at the gate, and the gold for his lamp is there.
    /// </summary>
    static bool CanCallFriend(ReadOnlyWorld world) =>
        AdviceRunner.State.Of(world.Entities).Counsel.Due.Kind is AdviceKind.CallFriends or AdviceKind.OpenPlace;

    static InGameBattleRunner.PrestigeProgress ProgressOf(World world) => Run.Of(world).Battle.PrestigeProgress;

    static Command BindReturning(
        PrestigeReturningState state, ReadOnlyEntity entity, ReadOnlyWorld world, PrestigeReturningUI view)
    {
        view.Invite(state.Party);
        view.Say(TownHost.GreetingOf(state.Words));
        return Render.WithEntity<PrestigeReturningState>(entity.Id).OnChanged(
            (way, _) => way.HasLeft,
            (hasLeft, _, _) =>
            {
                if (hasLeft)
                    view.Run();
            });
    }

    static Command BindReward(
        PrestigeRewardState state, ReadOnlyEntity entity, ReadOnlyWorld world, PrestigeRewardUI view)
    {
        var id = entity.Id;
        var run = Run.Of(world);
        var ut = Journey.Of(world).TryGet(out var journey) && journey.Dungeon.CanObtainUt
            ? new RewardData(Localizer.GetString("INGAME_Common_UT"), state.UT)
            : null as RewardData?;
        view.Initialize(
            ut, state.RewardsCount, new(
                $"{run.Floor.Floor}", $"{run.Room.RoomIndexInFloor}", Numbers.Short(run.Gold.Shown)));
        view.Invite(state.Party);
        // Whoever has no relic yet is home for the first time.
        if (PlayerData.UserLegacyItems.GetCount == 0)
            view.Say(Localizer.GetString("PRESTIGE_FIRST_SOUP"));
        SE.Play(SEType.RetornToTown);
        return Command.Batch(
            Dispatch.OnEvent(view.OnGotoDungeonClick, _ => new GoDownMessage(id)),
            Dispatch.WithEntity<PrestigeRewardState>(id).OnChanged(
                (reward, _) => reward is { Completed: true, IsFadeInAnim: true },
                (isReady, _, _) =>
                {
                    if (!isReady)
                        return default;
                    view.FadeIn();
                    return Maybe.Just(new ReturnToDungeonMessage());
                }));
    }
}
