/*
 * Brings a run from the start of the scene to its first fight as a chain of messages, where a
 * handler returns the command that sends the next one. The user is read, a dungeon is chosen and
 * entered, and IdleRewardRunner is asked for the idle reward. The chain goes on here with
 * PreSpawnLoadMessage, which fetches the active skills before RunSetup fills the world. A step
 * without a usable answer ends in GiveUp.
 */
using OSTREL.Cache;

namespace OSTREL.InGame;

/// <summary>From the first frame to the first enemy, one question after the other.</summary>
public sealed partial class InGameRunner
{
    /// <summary>A tab is there so many frames after the fight has begun.</summary>
    const int FramesUntilTab = 6;

    /// <summary>Leads out where the party cannot be read: there would be no fight to wait for.</summary>
    static readonly Command ToStart = Dispatch.Just(_ => new SceneChangeMessage(InGameNextSceneType.Boot));

    Updater StartUpdater() => Updater.Batch(
        Updater.CaseOf<SetupStartMessage>(OnSetupStart),
        Updater.CaseOf<GetUserApiMessage>((_, _) => AskForUser()),
        Updater.CaseOf<GetUserApiResponseMessage>(OnUser),
        Updater.CaseOf<EnterDungeonMessage>(OnEnterDungeon),
        Updater.CaseOf<RequestEnterDungeonMessage>((_, message) => Enter(message.DungeonId)),
        Updater.CaseOf<RequestedEnterDungeonMessage>(OnEntered),
        Updater.CaseOf<PreSpawnLoadMessage>(OnPreSpawnLoad),
        Updater.CaseOf<SpawnLoadMessage>(OnSpawnLoad),
        Updater.CaseOf<SetupActiveSkillStateMessage>(OnSetupActiveSkills),
        Updater.CaseOf<SpawnLoadedMessage>(OnSpawnLoaded));

    static Command OnSetupStart(World world, SetupStartMessage _)
    {
        // Nobody needs to see how the scene is built, and nothing that the last one has left may stay.
        ScreenManager.SetFadePanel(true);
        ApiMask.Off();
        var left = CacheManager.GetOnce<InGameStartCache>(CacheKey.InGameStart);
        var cache = left ?? InGameStartCache.Default();
        // Switching wins when both flags are set. The cache written for the re-enter event gives
        // ReEnter with IsFromWithin true; without a cache the default picks the type and
        // IsFromWithin is false.
        world.CreateEntity(new StartState(
            cache.IsSwitchedDungeon ? DungeonEnterType.Switch
            : cache.IsReEnteredDungeon ? DungeonEnterType.ReEnter
            : DungeonEnterType.Normal)
        {
            IsFromWithin = left is not null,
        });
        return Dispatch.Just<GetUserApiMessage>();
    }

    static Command AskForUser() => Dispatch.FromTask(async (_, cancel) =>
    {
        var user = (await ApiList.GetUser(cancel)).Response as GetUserResponse;
        return new GetUserApiResponseMessage(user is not null, user?.UserTokenData);
    });

    static Command OnUser(World world, GetUserApiResponseMessage message)
    {
        // A failed call and a reply without user data both arrive as null, so one test covers
        // them.
        if (message.UserTokenData is not { } user)
            return GiveUp();
        world.CreateEntity(UserState.Of(user));
        return Dispatch.Just<EnterDungeonMessage>();
    }

    static Command OnEnterDungeon(World world, EnterDungeonMessage _)
    {
        var last = world.Entities.First<UserState>().WithDefault(default).EnteredDungeonId;
        return Dispatch.Just(_ => new RequestEnterDungeonMessage(FixEnterDungeonId(last)));
    }

    /// <summary>The dungeon of an event while the event lasts, else the one that is always open.</summary>
    static int FixEnterDungeonId(int dungeonId)
    {
        // The dungeon must be known and belong to an event that is known and active now. A dungeon
        // without an event therefore falls back to the main one, as does an unknown id.
        var isOpen = MasterData.Dungeon.TryGetData((uint)dungeonId, out var dungeon)
            && dungeon.EventId is { } id
            && MasterData.EventDatas.TryGetData((uint)id, out var happening) && happening.IsActive(GameTimer.Now);
        return isOpen ? dungeonId : (int)MasterData.Dungeon.GetMain().Id;
    }

    static Command Enter(int dungeonId) => Dispatch.FromTask(async (_, cancel) =>
    {
        if ((await ApiList.DungeonEnter(dungeonId, cancel)).Response is not DungeonEnterResponse entered)
            return default;
        var run = entered.UserDungeon;
        PlayerData.UserDungeon.UpdateData(run);
        // ReadRun is asked only after the adventurers have come. If either fails, the default
        // message goes out without a dungeon, and OnEntered gives up.
        var isKnown = await PlayerData.UserAdventurer.RequestAllData(cancel, errorCommand: ToStart)
            && await PlayerDataCalls.ReadRun(run.Id, cancel);
        return isKnown ? new RequestedEnterDungeonMessage(IsSuccessful: true, run) : default;
    });

    static Command OnEntered(World world, RequestedEnterDungeonMessage message) =>
        message.UserDungeonData is { } dungeon
            ? Dispatch.Just(_ => new IdleRewardRunner.RequestIdleRewardReceiveMessage(dungeon))
            : GiveUp();

    static Command OnPreSpawnLoad(World world, PreSpawnLoadMessage message)
    {
        if (!message.IsSuccessfulLastApi || message.UserDungeonData is not { } dungeon)
            return GiveUp();
        return Dispatch.FromTask(async (_, cancel) =>
        {
            // A failed call becomes an empty list with a false flag, so OnSpawnLoad can tell it
            // from a run that has no skills yet.
            var skills = (await ApiList.GetActiveSkills(dungeon.Id, cancel)).Response as GetUserActiveSkillResponse;
            return new SpawnLoadMessage(skills is not null, dungeon, skills?.UserActiveSkills ?? []);
        });
    }

    Command OnSpawnLoad(World world, SpawnLoadMessage message)
    {
        if (!message.IsSuccessfulLastApi || message.UserDungeonData is not { } dungeon)
            return GiveUp();
        // This has to come before the commands below, because OnSetupActiveSkills reads the Rules
        // and the MpState made here.
        RunSetup.CreateEntities(world, dungeon);

        Bgm.FadeIn();
        Bgm.Play(MasterData.Dungeon.GetData(dungeon.DungeonId).BGM);
        var room = FloorInfoData.CalculateCurrentRoom(dungeon.CurrentFloor, dungeon.CurrentRoom);
        return Command.Batch(
            Dispatch.Just<InitMessage>(),
            Dispatch.Just<GetBCGPointMessage>(),
            Dispatch.Just(_ => new InGameStageRunner.FloorMaxCheckMessage(
                IsFloorChange: true, IsEnemyUpdate: false, IsCheckEnemyCount: false, room)),
            Dispatch.Just(_ => new SetupActiveSkillStateMessage(dungeon, message.UserActiveSkills)),
            AwaitFirstFight());
    }

    static Command OnSetupActiveSkills(World world, SetupActiveSkillStateMessage message)
    {
        var (rules, learned) = (Rules.Of(world), 0);
        foreach (var skill in MasterData.ActiveSkill.GetAll())
        {
            // Rows of other runs are passed over, and of several rows for one skill the last
            // counts: levels 3 and then 5 give 5. A skill without a row still gets its entity, at
            // level 0, which RunReport leaves out.
            var level = message.UserActiveSkills.LastOrDefault(row =>
                row.ActiveSkillId == skill.Id && row.UserDungeonId == message.UserDungeonData.Id)?.SkillLevel ?? 0;
            world.CreateEntity(new PlayerActiveSkillState(skill.Id, level));
            if (level > 0)
                learned++;
        }
        world.Entities.InspectFirst<MpState>((ref mp) =>
        {
            mp.UpdateMaxMP(rules, learned);
            mp.UpdateRegenMP(rules);
        });
        return Command.None;
    }

    /// <summary>
    /// It stays dark until there is something to see, and until the tab that was painted ahead has made room for the
    /// first one. Leaving the scene ends the wait and the dark.
    /// </summary>
    Command AwaitFirstFight() => Command.Batch(
        Dispatch.FromTask(async (_, _) =>
        {
            await FirstFight();
            return new SpawnLoadedMessage();
        }),
        Command.FromTask(async _ =>
        {
            // This wait runs beside the one above, so SpawnLoadedMessage need not wait for the
            // extra frames. The using ends the fade even when the wait throws.
            using var fade = await FadeUIScope.Create();
            await FirstFight();
            for (var frame = 0; frame < FramesUntilTab; frame++)
                await Frames.Current.NextFrame(Phase.Update);
        }));

    /// <summary>
    /// The wait listens to ending and not to the token of the task, so Run's finally or Dispose
    /// stops it. StallRunner checks the same two conditions, so change them together.
    /// </summary>
    Task FirstFight() => Frames.Current.WaitUntil(
        () => render.GetIsFirstEnemySpawned() && render.GetLastCharacterSpawned(), ending.Token);

    Command OnSpawnLoaded(World world, SpawnLoadedMessage _)
    {
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = true);
        // Until now RunReport.OnUpdate has only added up seconds and kept a caller waiting; from
        // here it may send.
        application.IsUpdateDungeonLocked = false;
        return Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>();
    }

    /// <summary>Ends the dark, so that the player can read why the dungeon has not opened.</summary>
    static Command GiveUp()
    {
        // Takes back the panel from OnSetupStart. The chain stops here, and StallRunner offers a
        // restart once something has been missing for 20 seconds.
        ScreenManager.SetFadePanel(false);
        return Command.None;
    }
}
