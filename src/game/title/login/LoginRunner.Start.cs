/*
 * Takes a signed-in player through a chain of messages to the game or to the wallet. LoginResult
 * sends CheckPhaseMsg, and OnCheckPhase turns to maintenance, straight to NextSceneMsg, or to the
 * popup of AskWhereTo, whose buttons send NextSceneMsg too. OnNextScene then opens the wallet or
 * lets StartGame gather what the game needs, and OnStartGame decides the scene. The steps work
 * behind a closed curtain, so a branch that leaves the player on the title has to call Lighten.
 */
namespace OSTREL.Title;

/// <summary>The last steps, behind a black screen: is the game open to this player, and where does he go?</summary>
public sealed partial class LoginRunner
{
    /// <summary>The tables load while the player's agreements are looked at: he does not wait for both.</summary>
    Task<bool> tables = Task.FromResult(false);

    public record struct PhaseCheckPopupState(string Content, bool IsStartEnable, bool IsSpendingEnable) : IState;

    public readonly record struct CheckPhaseMsg : IMessage;
    public readonly record struct GetUserAdbenturerMsg(bool IsSuccess) : IMessage;
    /// <summary>
    /// False stands for the wallet, not for staying here.
    /// </summary>
    public readonly record struct NextSceneMsg(bool IsStartGame) : IMessage;
    public readonly record struct StartGameMsg(bool IsSuccess, bool IsToStory) : IMessage;

    Updater StartUpdater() => Updater.Batch(
        Updater.CaseOf<CheckPhaseMsg>(OnCheckPhase),
        Updater.CaseOf<GetUserAdbenturerMsg>(OnAdventurers),
        Updater.CaseOf<NextSceneMsg>(OnNextScene),
        Updater.CaseOf<StartGameMsg>(OnStartGame),
        Updater.FromCommand(PopupRunner.SpawnContent<PhaseCheckPopupState, PhaseCheckUI>(
            ui, () => new PhaseCheckUI(), BindPhase, _ => false, width: 1160)));

    /// <summary>Everything is there and agreed to.</summary>
    public static Command LoginResult() => Dispatch.FromTask(async (_, cancel) =>
    {
        await GateCurtain.Close();
        Letters.OnSignedIn();
        // The answer is not looked at: a refusal also leads on to CheckPhaseMsg.
        await ApiList.BCGTransactionResolve(cancel);
        return new CheckPhaseMsg();
    });

    /// <summary>
    /// The order counts: maintenance goes before the wallet, and the wallet before the phase, so
    /// that a player who came for the wallet gets there in whatever phase the game is.
    /// </summary>
    Command OnCheckPhase(World world, CheckPhaseMsg _)
    {
        if (GameStatus.GetMaintenanceData.Unwrap(window => window.IsAllMaintenance, false)
            && !IsMaintenanceSkipped(world))
        {
            // A successful sign-in leaves IsLogining set, and OnButton drops each Login while it
            // is.
            Change(world, (ref state) => state.IsLogining = false);
            RememberedSignIn.Forget();
            return Command.Batch(Lighten(), Dispatch.Just<MaintenanceCheckMsg>());
        }
        if (opening.IsOpenWallet)
            return Dispatch.Just(_ => new NextSceneMsg(IsStartGame: false));
        switch (GameStatus.GetGameFase)
        {
            case GamePhase.None:
                return Dispatch.Just(_ => new NextSceneMsg(IsStartGame: true));
            case GamePhase.Beta:
                return Dispatch.FromTask(async (_, cancel) =>
                    new GetUserAdbenturerMsg(await PlayerData.UserAdventurer.RequestAllData(cancel)));
            // A phase without a case of its own lands here: the popup opens with its start choice
            // off.
            default:
                return AskWhereTo(world, "PHASE_UNPLAYABLE_CONTENT", canStart: false);
        }
    }

    static Command OnAdventurers(World world, GetUserAdbenturerMsg message)
    {
        if (!message.IsSuccess)
            return Command.Batch(Lighten(), Dispatch.Just(_ => new StartButtonActiveMessage(true)));
        // An owned entry without an Adventurer compares null with "genesis" and does not count.
        // With an empty list hasGenesis is false, and the popup opens with start off.
        var hasGenesis = PlayerData.UserAdventurer.Any(
            owned => owned.Adventurer?.Rarity == nameof(AdventurerType.Rarity.genesis));
        return AskWhereTo(world, "PHASE_GENESIS_CONTENT", hasGenesis);
    }

    static Command AskWhereTo(World world, string content, bool canStart)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = "" },
            new PhaseCheckPopupState(Text(content), canStart, IsSpendingEnable: true));
        return Lighten();
    }

    Command BindPhase(PhaseCheckPopupState state, ReadOnlyEntity entity, ReadOnlyWorld world, PhaseCheckUI view)
    {
        var id = entity.Id;
        // Read once, when the view is bound: a later change of the state would not reach the view.
        view.Initialize(state.Content, state.IsStartEnable, state.IsSpendingEnable);
        return Dispatch.OnEvent(view.OnButtonClick, (isStart, _) =>
        {
            ui.Close(id, PopUpUI.CloseType.OK);
            return new NextSceneMsg(isStart);
        });
    }

    Command OnNextScene(World world, NextSceneMsg message)
    {
        loading.SetStartButtonInteractable(true);
        return message.IsStartGame ? StartGame() : OpenWallet();
    }

    static Command OpenWallet() => Command.FromTask(async _ =>
    {
        await ScreenManager.FadePanelClose();
        await SceneLoader.LoadSceneAdditive("SpendingWallet");
    });

    Command StartGame() => Dispatch.FromTask(async (_, cancel) =>
    {
        // Whoever chose in the popup comes from a lightened screen, so it is closed once more.
        await GateCurtain.Close();
        // If no load was ever begun, this is the finished false that the field starts with, and
        // OnStartGame takes the way to Boot.
        var hasTables = await tables;
        var runs = (await ApiList.GetUserDungeon(cancel)).Response as GetUserDungeonResponse;
        // Runs that came but are empty give IsToStory true, hence hasGuild false in OnStartGame.
        // Without a proper response IsSuccess is false, and IsToStory is not read.
        return new StartGameMsg(hasTables && runs is not null, runs?.IsNullOrEmptyUserDungeonData() ?? false);
    });

    static Command OnStartGame(World world, StartGameMsg message)
    {
        if (!message.IsSuccess)
        {
            TitleRunner.Decide(world, TitleRunner.NextScene.Boot);
            return Lighten();
        }
        GameStatus.SetIsBootApiFailed(false);
        TitleRunner.Decide(world, TitleRunner.AfterSignIn(hasGuild: !message.IsToStory));
        // The next scene is decided first, while the loop of this world still runs.
        world.ExitGameLoop();
        return Command.None;
    }

    /// <summary>Popups under a black screen help nobody.</summary>
    static Command Lighten() => Command.FromTask(_ => ScreenManager.FadePanelClose());
}
