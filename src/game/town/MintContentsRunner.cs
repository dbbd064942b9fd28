using OSTREL.Cache;
using OSTREL.InGame;
using OSTREL.Title;

namespace OSTREL.Town;

/// <summary>
/// The root of the town's loop: reads who the player is, leads him from the hall to the places behind its doors, and
/// back down to the dungeon. All other runners of the scene hear each message before it.
/// </summary>
public sealed partial class MintContentsRunner
{
    /// <summary>How long the popup with the error takes to appear.</summary>
    static readonly TimeSpan TimeToOpen = TimeSpan.FromSeconds(0.5);

    readonly MintContentsTopUI hall;
    readonly ITownPainter painter;
    readonly PopUpUI popups;
    readonly Dictionary<ContentsType, IMintContentsTab> tabs;
    readonly Updater updater;

    public MintContentsRunner(
        IEnumerable<IMintContentsRunner> children, MintContentsLayout layout, ITownPainter painter, PopUpUI popups)
    {
        (hall, this.painter, this.popups) = (layout.Hall, painter, popups);
        tabs = children.OfType<IMintContentsTab>().ToDictionary(tab => tab.Contents);
        updater = Updater.Batch(
        [
            .. children.OrderBy(child => child.MintOrder).Select(child => child.GetUpdater()),
            Updater.Init(OnStart),
            Updater.CaseOf<RequestMainRunMessage>((_, _) => RequestMainRun()),
            Updater.CaseOf<RequestedMainRunMessage>(OnRequestedMainRun),
            Updater.CaseOf<RequestUserDataMessage>((_, _) => RequestUserData()),
            Updater.CaseOf<RequestedUserDataMessage>(OnRequestedUserData),
            Updater.CaseOf<TransitionContentsMessage>(OnTransitionContents),
            Updater.CaseOf<TransitionExitMessage>(OnTransitionExit),
            Updater.CaseOf<OpenPopupItemBoxListMessage>(OnOpenPopupItemBoxList),
            Updater.CaseOf<OpenMintContentsInventoryUIMessage>(OnOpenMintContentsInventory),
            Updater.CaseOf<OnMintContentsInventorySlotClickedMessage>(OnMintContentsInventorySlotClicked),
            Updater.CaseOf<ReturnToDungeonMessage>((_, message) => ReturnToDungeon(message.Other)),
            Updater.CaseOf<SceneChangeMessage>(OnSceneChange),
        ]);
    }

    /// <summary>Ends with the name of the next scene.</summary>
    public async Task<string> Run(CancellationToken cancel)
    {
        var world = await GameLoop.Run(updater, cancel);
        return world.Entities.First<NextSceneState>().Unwrap(next => next.NextScene, SceneLoader.FirstScene);
    }

    Command OnStart(World world)
    {
        // Nobody needs to see how the scene is built, and nothing that the last one has left may stay.
        ScreenManager.SetFadePanel(true);
        ApiMask.Off();
        Bgm.FadeIn();
        Bgm.Play(InGameContents.MINT_CONTENTS_SCENE_BGM);
        world.CreateEntity(new MintContentsState());
        // Up here everything is as in the main dungeon. Whoever comes from another one has to ask how it is there.
        var rules = CacheManager.GetOnce<Rules>(CacheKey.Rules);
        world.Set(rules ?? new());
        // The shop sells what refills them.
        if (CacheManager.GetOnce<object>(CacheKey.Mp) is MpState mp)
            world.CreateEntity(mp);
        return Command.Batch(
            Dispatch.Just<InitMessage>(),
            rules is null ? RequestMainRun() : Enter(),
            Dispatch.OnEveryFrame((deltaTime, _) => new UpdateMessage(deltaTime)),
            Render.OnChanged(
                world => hall.IsVisible ? NewsIn(world) : default(MintContentsTopUI.Look?),
                (news, _, _) => hall.Show(news ?? default)),
            // Whoever has just come through the gate stands there too, perhaps in somebody's place.
            Render.OnChanged(
                _ => (PlayerData.UserDungeonPartySlots.Edition, PlayerData.UserAdventurer.Edition),
                (_, _, _) => ShowParty()),
            ItemBoxList(), Inventory(), TownSounds.Play(),
            Dispatch.OnEvent(hall.OnClickInventory, _ => new OpenMintContentsInventoryUIMessage()),
            Dispatch.OnEvent(hall.OnClickReturnToDungeon, _ => new ReturnToDungeonMessage()),
            Dispatch.OnEvent(
                hall.OnChangeContents, (next, _) => new TransitionContentsMessage(ContentsType.Top, next)));
    }

    /// <summary>By now the party, the relics and the rules of the main dungeon are known.</summary>
    Command Enter()
    {
        ShowHall();
        if (CacheManager.GetOnce<TownPlace>(CacheKey.TownPlace) is { } place)
            return Command.Batch(
                RequestUserData(),
                Dispatch.Just(_ => new TransitionContentsMessage(ContentsType.Top, place.Contents, place)));
        Greet();
        return Command.Batch(RequestUserData(), OpenCurtain());
    }

    MintContentsTopUI.Look NewsIn(ReadOnlyWorld world)
    {
        MintContentsTopUI.Behind In(ContentsType contents) =>
            !tabs.TryGetValue(contents, out var tab) ? default
            : new(
                TownDoors.IsNew(world, contents) ? -1 : tab.News(world), tab.IsIdle(world),
                tab.KeepsSomething(world) ? 0 : TownDoors.LampsFor(world, contents));
        return new(
            In(ContentsType.Shop), In(ContentsType.Candidate), In(ContentsType.Ashe), In(ContentsType.Farewell),
            In(ContentsType.Monument), TownDoors.HasTrade(world), TownDoors.Lit);
    }

    /// <summary>The party stands before the gate.</summary>
    void ShowParty() => painter.Show(hall.Place, "hall", [.. TownGallery.Party, .. TownGallery.AtHome]);

    void ShowHall()
    {
        ShowParty();
        foreach (var (contents, door) in hall.Doors)
        {
            painter.ShowGlimpse(door.Place, TownPlaces.KeyOf(contents));
            painter.Foresee(TownPlaces.KeyOf(contents), TownPageUI.FormatOf(contents));
        }
    }

    /// <summary>Also whoever comes back from another place is greeted, and with other words.</summary>
    void Greet() => hall.Say(TownHost.GreetingOf(
        TownDoors.Lit == TownDoors.OneParty ? "TOWN_WELCOME"
        : TownDoors.Lit > TownDoors.OneParty || TownGallery.AtHome.Length > 0 ? "TOWN_WELCOME_HOME"
        : "TOWN_WELCOME_FEW"));

    static Command RequestMainRun() => Dispatch.FromLoopTask(async cancel =>
    {
        using var mask = ApiMask.On();
        var main = MasterData.Dungeon.GetMain().Id;
        // A guild that has never gone down has no run yet.
        return new RequestedMainRunMessage(
            await PlayerData.UserDungeon.SyncFromServer(cancel)
            && (PlayerData.UserDungeon.GetAll().FirstOrDefault(run => run.DungeonId == main) is not { } run
                || await PlayerDataCalls.ReadRun(run.Id, cancel)));
    });

    Command OnRequestedMainRun(World world, RequestedMainRunMessage message)
    {
        if (!message.IsSuccessful)
            return Command.Batch(OpenCurtain(), AskAgain<RequestMainRunMessage>());
        var main = MasterData.Dungeon.GetMain().Id;
        world.Set(new Rules().WithBelongings(main)
            .WithParty(Fighter.In(PlayerData.UserDungeonPartySlots.GetAll()), main));
        return Enter();
    }

    /// <summary>While the curtain opens, nothing can be pressed that needs to know.</summary>
    static Command RequestUserData() => Dispatch.FromLoopTask(async cancel =>
    {
        using var mask = ApiMask.On();
        var user = (await ApiList.GetUser(cancel)).Response as GetUserResponse;
        var items = (await ApiList.GetUserItems(cancel)).Response as GetUserItemResponse;
        // The party may have come up from another dungeon than the main one, whose run opens all boxes here.
        var isKnown = await PlayerData.UserItemBoxes.SyncFromServer(cancel)
            && await PlayerData.UserDungeon.SyncFromServer(cancel);
        cancel.ThrowIfCancellationRequested(); // the title would hear that nobody is signed in
        var points = await InGameRunner.RequestGetBCGPoint(ChangeUtType.None, default, cancel);
        return new RequestedUserDataMessage(
            isKnown && points.IsSuccessful && user is not null && items is not null,
            user?.UserTokenData, items?.UserItems ?? [], points);
    });

    Command OnRequestedUserData(World world, RequestedUserDataMessage message)
    {
        if (message is not { IsSuccesful: true, UserTokenData: { } user })
            return AskAgain<RequestUserDataMessage>();
        world.CreateEntity(UserState.Of(user));
        world.CreateEntity(TutorialRunner.ProgressOf(user));
        world.CreateEntity(new InGameInventoryItemRunner.ItemsState(message.UserItems));
        return Dispatch.Just(_ => message.Points);
    }

    /// <summary>The player reads why. Then we try once more.</summary>
    Command AskAgain<M>() where M : struct, IMessage => Dispatch.FromLoopTask(async cancel =>
    {
        await Frames.Current.RealDelay(TimeToOpen, cancel);
        await Frames.Current.WaitUntil(() => popups.IsEmpty, cancel);
        return new M();
    });

    /// <summary>Opens the curtain as soon as the place is painted. Nobody waits long for a picture.</summary>
    /// <param name="frames">Until the view is there.</param>
    Command OpenCurtain(int frames = 0) => Command.FromTask(async cancel =>
    {
        for (; frames > 0; frames--)
            await Frames.Current.NextFrame(Phase.Update);
        await painter.Finish(cancel);
        await ScreenManager.FadePanelClose();
    });

    /// <summary>Who is on his way already opens no second door.</summary>
    static Command OnTransitionContents(World world, TransitionContentsMessage message)
    {
        var place = world.Entities.First<MintContentsState>().WithDefault(default).Contents;
        if (message.PrevContentsType != place || message.NextContentsType == place)
            return Command.None;
        world.Entities.InspectFirst<MintContentsState>(
            (ref state) => state = new(message.NextContentsType, message.Place));
        return Dispatch.FromTask(async (_, _) =>
        {
            await ScreenManager.FadePanelOpen();
            return new TransitionExitMessage(message.PrevContentsType, message.NextContentsType);
        });
    }

    Command OnTransitionExit(World world, TransitionExitMessage message)
    {
        if (tabs.TryGetValue(message.PrevContentsType, out var last))
            last.Close(world);
        var isHall = !tabs.TryGetValue(message.NextContentsType, out var next);
        if (isHall)
            Greet();
        return Command.Batch(
            Render.Just(_ => hall.IsVisible = isHall),
            next?.Open(world) ?? Command.None,
            OpenCurtain(frames: 2));
    }

    /// <summary>The next run reads everything anew, so nothing of the last one may be left.</summary>
    static Command ReturnToDungeon(uint? other) => Dispatch.FromTask(async (_, cancel) =>
    {
        Bgm.FadeOut(); // it ends while the dungeon is opened
        await GateCurtain.Close();
        var isSwitched = other is { } dungeon && (await ApiList.DungeonEnter((int)dungeon, cancel)).IsSuccessful;
        CacheManager.Set(CacheKey.InGameStart, new InGameStartCache(isSwitched, false));
        PlayerData.AllClearData();
        return new SceneChangeMessage();
    });

    static Command OnSceneChange(World world, SceneChangeMessage _)
    {
        world.CreateEntity(new NextSceneState("InGame"));
        world.ExitGameLoop();
        return Command.None;
    }
}
