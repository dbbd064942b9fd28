using System.Collections.Immutable;

namespace OSTREL.InGame;

/// <summary>
/// The guild house below the town: each room is furnished with skill points and helps in every run. The player plans
/// first and buys then; the server decides.
/// </summary>
public sealed partial class InGameSkillBoardRunner(PopUpUI popups, Screen screen) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.SkillBoard;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<SkillBoardState, SkillBoardUI>(
            popups, () => new SkillBoardUI(), BindBoard)),
        Updater.CaseOf<OpenMsg>((_, _) => Dispatch.FromTask(async (world, cancel) =>
        {
            using var mask = ApiMask.On();
            return new RequestedGetSkillboardsMsg(
                await PlayerData.UserDungeonSkillBoards.SyncFromServer(Run.Of(world).Id, cancel));
        })),
        Updater.CaseOf<RequestedGetSkillboardsMsg>(OnRequestedGetSkillboards),
        Updater.CaseOf<SelectedMsg>(OnSelected),
        Updater.CaseOf<MinusAndPlusMsg>(OnMinusAndPlus),
        Updater.CaseOf<OnRevertMsg>((world, _) => Forget(world)),
        Updater.CaseOf<OnCloseMsg>(OnClose),
        LevelUpUpdater(), ResetUpdater(), ChoiceUpdater());

    /// <summary>Keeps the entrance in the player tab current and hears its button.</summary>
    public static Command Bind(PlayerSkillBoardUI view) => Command.Batch(
        Render.OnChanged(
            world => (
                Run.Of(world).Player.SkillPoint,
                SkillBoardLooks.AllocatedSkillPoint(),
                SkillBoardLooks.CurrentDeepestFloor(world.Entities)),
            (points, _, world) =>
            {
                view.SetSkillPointValue(points.Item1, points.Item1 + points.Item2);
                view.CanFurnish = SkillBoardLooks.CanFurnish(world.Entities);
            }),
        Dispatch.OnEvent(view.OnOpenClick, _ => new OpenMsg()));

    static Command OnRequestedGetSkillboards(World world, RequestedGetSkillboardsMsg message)
    {
        if (!message.IsSuccessful || world.Entities.Count<SkillBoardState>() > 0)
            return Command.None;
        var entities = world.Entities.AsReadOnly();
        var shown = SkillBoardLooks.Payable(entities).FirstOrDefault() ?? SkillBoardLooks.CellsOf(entities)[0];
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_SkillBoardUI_TITLE") },
            new SkillBoardState(shown.Id, ImmutableDictionary<uint, int>.Empty));
        return HasSeenBoard();
    }

    static Command HasSeenBoard() => Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
        BeginnerMissionData.CompletionEnum.TransitionToSkillBoard));

    Command BindBoard(SkillBoardState state, ReadOnlyEntity entity, ReadOnlyWorld world, SkillBoardUI view)
    {
        var id = entity.Id;
        var asked = new Emitter<Unit>();
        if (popups.FindPopupWindowMap(id).TryGet(out var window))
            window.CloseButton.OnClick = window.OnBackground = asked.Emit;
        return Command.Batch(
            Render.OnChanged(
                now => (
                    now.Entities.Get<SkillBoardState>(id).WithDefault(state), SkillBoardLooks.AllocatedSkillPoint(),
                    Run.Of(now).Player.SkillPoint,
                    now.Entities.First<UserState>().Unwrap(user => user.Ut, 0),
                    SkillBoardLooks.CurrentDeepestFloor(now.Entities)),
                (known, _, now) => view.Show(SkillBoardLooks.Of(known.Item1, now))),
            Dispatch.OnEvent(view.OnSelectedSkillCellEvent, (cell, _) => new SelectedMsg(cell)),
            Dispatch.OnEvent(view.OnMinusEvent, _ => new MinusAndPlusMsg(IsPlus: false)),
            Dispatch.OnEvent(view.OnPlusEvent, _ => new MinusAndPlusMsg(IsPlus: true)),
            Dispatch.OnEvent(view.OnRevertEvent, _ => new OnRevertMsg()),
            Dispatch.OnEvent(view.OnApllyEvent, _ => new OnApllyMsg()),
            Dispatch.OnEvent(view.OnClearClick, _ => new ClearAllStatusMsg()),
            Dispatch.OnEvent((Listenable<Unit>)asked, _ => new OnCloseMsg()));
    }

    static Command OnSelected(World world, SelectedMsg message)
    {
        world.Entities.InspectFirst<SkillBoardState>((ref board) => board.SkillBoardId = message.SkillBoardId);
        return Command.None;
    }

    static Command OnMinusAndPlus(World world, MinusAndPlusMsg message)
    {
        var board = world.Entities.First<SkillBoardState>().WithDefault(default);
        if (board.Plan is null)
            return Command.None;
        var (cell, level) = (board.SkillBoardId, SkillBoardLooks.LevelOf(board.SkillBoardId));
        var planned = board.Plan.GetValueOrDefault(cell, level) + (message.IsPlus ? 1 : -1);
        var plan = planned > level ? board.Plan.SetItem(cell, planned) : board.Plan.Remove(cell);
        if (planned >= level && SkillBoardLooks.CanPlan(cell, plan, world.Entities))
            world.Entities.InspectFirst<SkillBoardState>((ref state) => state.Plan = plan);
        return Command.None;
    }

    static Command Forget(World world)
    {
        world.Entities.InspectFirst<SkillBoardState>((ref board) => board.Plan = board.Plan.Clear());
        return Command.None;
    }

    Command OnClose(World world, OnCloseMsg _)
    {
        var close = Render.Just(now => now.Entities.FirstEntity<SkillBoardState>().Inspect<SkillBoardState>(_ =>
            popups.Close(
                now.Entities.FirstEntity<SkillBoardState>().Unwrap(board => board.Id, EntityId.None),
                PopUpUI.CloseType.OK)));
        if (world.Entities.First<SkillBoardState>().WithDefault(default).Plan is null or { IsEmpty: true })
            return close;
        PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("INGAME_PopupMessage_ATTENTION"),
            Localizer.GetString("INGAME_PopupMessage_SKILLPOINTATTENTION"), Localizer.GetString("COMMON_Common_OK"),
            Localizer.GetString("COMMON_Common_CANCEL"), isClose: true, OkCommand: close);
        return Command.None;
    }
}
