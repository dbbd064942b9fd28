using System.Collections.Immutable;

namespace OSTREL.InGame;

/// <summary>Furnishing rooms, and clearing the whole house again. Both happen as a whole or not at all.</summary>
public sealed partial class InGameSkillBoardRunner
{
    Updater LevelUpUpdater() => Updater.Batch(
        Updater.CaseOf<OnApllyMsg>(OnAplly),
        Updater.CaseOf<RequestedLevelUpSkillBoardMsg>(OnRequestedLevelUpSkillBoard));

    static Updater ResetUpdater() => Updater.Batch(
        Updater.CaseOf<ClearAllStatusMsg>(OnClearAllStatus),
        Updater.CaseOf<CheckCancelActiveSkillMessage>(OnCheckCancelActiveSkill),
        Updater.CaseOf<CheckedResetSkillBoardMessage>((_, _) => Dispatch.FromTask(Reset)),
        Updater.CaseOf<RequestedResetSkillBoardMessage>(OnRequestedResetSkillBoard));

    static float ResetCost => MasterData.GameFloatSetting.GetDataByLabel("SKILLBOARD_RESET_COST");

    /// <summary>Who has planned nothing wants the next level of the chosen room.</summary>
    static Command OnAplly(World world, OnApllyMsg _)
    {
        var board = world.Entities.First<SkillBoardState>().WithDefault(default);
        if (board.Plan is not { } plan)
            return Command.None;
        if (plan.IsEmpty)
        {
            plan = plan.Add(board.SkillBoardId, SkillBoardLooks.LevelOf(board.SkillBoardId) + 1);
            if (!SkillBoardLooks.CanPlan(board.SkillBoardId, plan, world.Entities))
                return Command.None;
        }
        return Furnish(plan);
    }

    static Command Furnish(ImmutableDictionary<uint, int> plan) => Dispatch.FromTask(async (now, cancel) =>
    {
        var cost = SkillBoardLooks.CostOf(plan);
        using var mask = ApiMask.On();
        var result = await ApiList.LevelUpSkillBoard(
            Run.Of(now).Id, cost,
            [
                .. plan.Select(cell =>
                    new RequestUserDungeonSkillBoardData { SkillBoardId = cell.Key, Level = cell.Value }),
            ],
            cancel);
        return new RequestedLevelUpSkillBoardMsg(
            result.IsSuccessful, cost, result.Response as LevelUpSkillBoardResponse);
    });

    Command OnRequestedLevelUpSkillBoard(World world, RequestedLevelUpSkillBoardMsg message)
    {
        if (message.Response is not { } reply)
            return Command.None;
        PlayerData.UserDungeonSkillBoards.UpdateAllData(reply.UserDungeonSkillBoards);
        world.Entities.InspectFirst<PlayerState>((ref player) => player.SkillPoint -= message.TotalCost);
        Forget(world);
        SE.Play(SEType.LevelUpSuccess);
        var changed = reply.UserDungeonSkillBoards.Select(cell => cell.SkillboardId).ToArray();
        return Command.Batch(
            Changed(world, changed),
            world.Entities.Count<SkillBoardState>() > 0 ? Command.None : Tell(reply.UserDungeonSkillBoards[0]));
    }

    static Command OnClearAllStatus(World world, ClearAllStatusMsg _)
    {
        var points = Run.Of(world).Player.SkillPoint;
        if (world.Entities.First<UserState>().Unwrap(user => user.Ut, 0) < ResetCost)
        {
            PopupRunner.OpenMessagePopup(
                world, "", Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR"),
                Localizer.GetString("COMMON_Common_OK"),
                isClose: true);
            return Command.None;
        }
        var planned = world.Entities.First<SkillBoardState>().Unwrap(board => SkillBoardLooks.CostOf(board.Plan), 0);
        var isActive = world.Entities.Any<PlayerInfoUIRunner.ActiveSkillState>(skill => skill.IsActive);
        Ask(
            world, Localizer.GetStringFormat(
                "IMGAME_PopupMessage_CLEARSKILLATTENTION", ResetCost, points - planned,
                points + SkillBoardLooks.AllocatedSkillPoint()),
            isActive
                ? Dispatch.Just<CheckCancelActiveSkillMessage>()
                : Dispatch.Just<CheckedResetSkillBoardMessage>());
        return Command.None;
    }

    static Command OnCheckCancelActiveSkill(World world, CheckCancelActiveSkillMessage _)
    {
        Ask(world, Localizer.GetString("IMGAME_PopupMessage_CANCELACTIVESKILL"), Command.Batch(
            Dispatch.Just<CheckedResetSkillBoardMessage>(),
            Dispatch.Just<PlayerInfoUIRunner.CancelAllActiveSkillMessage>()));
        return Command.None;
    }

    static void Ask(World world, string question, Command yes) => PopupRunner.OpenMessagePopup(
        world, Localizer.GetString("INGAME_PopupMessage_ATTENTION"), question, Localizer.GetString("COMMON_Common_OK"),
        Localizer.GetString("COMMON_Common_CANCEL"), isClose: true, OkCommand: yes);

    static async Task<RequestedResetSkillBoardMessage> Reset(ReadOnlyWorld world, CancellationToken cancel)
    {
        var run = Run.Of(world).Id;
        using var mask = ApiMask.On();
        var reply = (await ApiList.ResetSkillBoard(run, cancel)).Response as ResetSkillBoardResponse;
        return new(reply is not null, reply?.AddSkillPoint ?? 0);
    }

    static Command OnRequestedResetSkillBoard(World world, RequestedResetSkillBoardMessage message)
    {
        if (!message.IsSuccessful)
            return Command.None;
        PlayerData.UserDungeonSkillBoards.ResetData(Run.Of(world).Id);
        world.Entities.InspectFirst<PlayerState>((ref player) => player.SkillPoint += message.AddSkillPoint);
        Forget(world);
        return Command.Batch(
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.SkillBoardReset)),
            Changed(world, [.. PlayerData.UserDungeonSkillBoards.GetAll().Select(cell => cell.SkillboardId)]));
    }

    static Command Changed(World world, uint[] cells)
    {
        world.Set(Rules.Of(world).WithBoard(PlayerData.UserDungeonSkillBoards.GetAll()));
        return Command.Batch(
            Dispatch.Just(_ => new UpdateSkillBoardEffectMessage(cells)),
            Dispatch.Just(_ => new InGamePartyRunner.CalculationAdventurerParameterMessage(
                InGamePartyRunner.UpdateType.UpdateSkillBoard)));
    }
}
