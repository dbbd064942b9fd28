using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// From the press on "open" to the server's answer. The run is reported first and everything else waits until what was
/// in the box counts in it, so no later report can undo a find.
/// </summary>
public sealed partial class InGameInventoryItemRunner
{
    Updater OpeningUpdater() => Updater.Batch(
        Updater.CaseOf<OnItemBoxOpenMessage>(OnItemBoxOpen),
        Updater.CaseOf<OpenAtOnceMessage>(OnOpenAtOnce),
        Updater.CaseOf<ForeseeOpeningMessage>((_, message) =>
        {
            Foresee(message.Kind);
            return Command.None;
        }),
        Updater.CaseOf<OnItemBoxOpenCheckMessage>(OnItemBoxOpenCheck),
        Updater.CaseOf<RequestedItemBoxStartOpenMultipleMessage>(OnRequestedItemBoxStartOpenMultiple),
        Updater.CaseOf<RequestedItemBoxOpenMessage>(OnRequestedItemBoxOpen));

    static Command OnItemBoxOpen(World world, OnItemBoxOpenMessage message)
    {
        var result = message.OpenResult;
        if (!message.OpenCheck)
            return Dispatch.Just(_ => new OnItemBoxOpenCheckMessage(result));
        if (result is { BoxMode: ItemBoxMode.TrapKey, OpenValue: 1 })
            return Dispatch.Just(_ => new OnTrapItemBoxDetailsOpenMessage(
                new(result.BoxMode, result.ItemBoxData, result.UserItemBoxId)));
        return PopupRunner.Open(world, "", new ItemBoxOpenState(result));
    }

    /// <summary>Where there is more than one way, or something is missing, its window tells.</summary>
    static Command OnOpenAtOnce(World world, OpenAtOnceMessage message)
    {
        var box = message.ItemBoxContent;
        var choices = ChoicesOf(
            new(box, IsActiveOpenButton: true, message.Count), CountOf(world, box.ItemBoxData.KeyItemId),
            UtOf(world));
        return choices is [{ Way.Obstacle: "" } only]
            ? Dispatch.Just(now => new OnItemBoxOpenMessage(
                only.Result, OpenCheck: !TownWays.IsTown(now) && NeedsYes(only.Result)))
            : Dispatch.Just(_ => new OnItemBoxDetailsOpenMessage(box));
    }

    Command OpeningQuestion() => PopupRunner.SpawnContent<ItemBoxOpenState, ItemBoxOpenUI>(
        popups, () => new(), (state, entity, world, view) =>
        {
            var (id, result) = (entity.Id, state.OpenResult);
            view.Show(QuestionOf(result, CountOf(world, result.ItemBoxData.KeyItemId), (double)UtOf(world)) with
            {
                IsHarmless = IsHarmless(result), Luck = LuckNoteOf(result.ItemBoxData),
            });
            void Close(ReadOnlyWorld _) => popups.Close(id, PopUpUI.CloseType.OK);
            return Command.Batch(
                Render.OnEvent(view.OnOk, Close), Render.OnEvent(view.OnCancel, Close),
                Dispatch.OnEvent(view.OnOk, _ => new OnItemBoxOpenCheckMessage(result)));
        },
        width: 1040);

    static ItemBoxOpenUI.Look QuestionOf(ItemBoxOpenResult result, int keys, double ut)
    {
        var (kind, count) = (result.ItemBoxData, result.OpenValue);
        var boxes = Several(kind.Name, count);
        string Spend(string price) => Localizer.GetStringFormat("INGAME_ItemBoxOpenUI_TOKEN", price, boxes);
        if (result.UseUT)
            return new(
                Spend(FormattableString.Invariant($"{result.CostUT:0.##} {Localizer.GetString("INGAME_Common_UT")}")),
                kind.IconName, "token_ut", ut, result.CostUT);
        if (!result.UseKey)
            return new(
                string.Format(null, TownHost.GreetingOf("INGAME_ItemBoxOpenUI_NORMAL"), boxes),
                kind.IconName, "", 0, 0);
        var key = MasterData.Item.GetData(kind.KeyItemId!.Value);
        return new(Spend(Several(key.Name, count)), kind.IconName, key.IconName, keys, count);
    }

    /// <summary>"Wooden Chest", and "Wooden Chest ×3".</summary>
    static string Several(string name, int count) =>
        count > 1 ? $"{Localizer.GetString(name)} ×{count}" : Localizer.GetString(name);

    Command OnItemBoxOpenCheck(World world, OnItemBoxOpenCheckMessage message)
    {
        var result = message.OpenResult;
        if (result is { BoxMode: ItemBoxMode.Timing, UseUT: false }
            or { BoxMode: ItemBoxMode.Preview or ItemBoxMode.None })
            return Command.None;
        var isTrap = result.BoxMode is ItemBoxMode.TrapKey or ItemBoxMode.TrapKeyHaveChecked;
        if (isTrap && !result.UseKey && WarnIfNobodyIsUp(world))
            return Command.None;
        return Command.Batch(
            Render.Just(now =>
            {
                PopupRunner.ClosePopupWindow<ItemBoxTrapOpenState>(now, popups);
                PopupRunner.ClosePopupWindow<ItemBoxDetailsState>(now, popups);
            }),
            result.BoxMode == ItemBoxMode.WaitStart ? StartTimers(result) : OpenBoxes(result));
    }

    static Command StartTimers(ItemBoxOpenResult result) => Dispatch.FromTask(async (now, cancel) =>
    {
        using var mask = ApiMask.On();
        await Report("ItemBox_Start_Open_Multiple", now, cancel);
        var reply = await ApiList.ItemBoxStartOpenMultiple(result.ItemBoxData.Id, result.OpenValue, cancel);
        await PlayerData.UserItemBoxes.SyncFromServer(cancel);
        return new RequestedItemBoxStartOpenMultipleMessage(reply.IsSuccessful, result);
    });

    static Command OnRequestedItemBoxStartOpenMultiple(World world, RequestedItemBoxStartOpenMultipleMessage message) =>
        !message.IsSuccessful ? BoxesChanged
        : message.OpenResult.UseUT ? OpenBoxes(message.OpenResult)
        : Command.Batch(BoxesChanged, ShowTicking(message.OpenResult.ItemBoxData));

    /// <summary>Shows the box that has been wound up: only its clock tells that something has happened.</summary>
    static Command ShowTicking(ItemBoxData kind) =>
        BoxShelf.Sort(PlayerData.UserItemBoxes.GetAll(), box => box.Id == kind.Id, seen: [])
            .LastOrDefault(box => box.BoxMode == ItemBoxMode.Timing) is { } ticking
            ? Dispatch.Just(_ => new OnItemBoxDetailsOpenMessage(ticking))
            : Command.None;

    static Command OpenBoxes(ItemBoxOpenResult result) => Dispatch.FromTask(async (now, cancel) =>
    {
        using var mask = ApiMask.On();
        var run = RunOf(now);
        await Report(
            "ItemBox_Open" + (result.UseUT ? "_By_UT" : "") + (IsOne(result) ? "" : "_Multiple"), now, cancel);
        var answer = await Ask(result, run, cancel);
        // Also after a no: somebody may have opened them elsewhere.
        await PlayerData.UserItemBoxes.SyncFromServer(cancel);
        if (answer.Response is not ItemBoxOpenResponse reply)
            return new RequestedItemBoxOpenMessage(result, Response: null, Items: null);
        await PlayerData.UserDungeon.SyncFromServer(cancel);
        return new RequestedItemBoxOpenMessage(result, reply, await ReadItems(cancel));
    });

    /// <summary>It matters which box is opened: it ticks, or its trap is known or feared.</summary>
    static bool IsOne(ItemBoxOpenResult result) =>
        result.BoxMode is ItemBoxMode.Timing or ItemBoxMode.TrapKeyHaveChecked
        || (result.BoxMode == ItemBoxMode.TrapKey && !result.UseKey);

    static Task<ApiResult> Ask(ItemBoxOpenResult result, uint run, CancellationToken cancel)
    {
        var (kind, count) = (result.ItemBoxData.Id, result.OpenValue);
        return (IsOne(result), result.UseUT) switch
        {
            (true, true) => ApiList.ItemBoxOpenByUT(
                run, result.UserItemBoxId, result.CostUT, cancel, lockRequest: true),
            (true, _) => ApiList.ItemBoxOpen(
                run, result.UserItemBoxId, TrapData.TypeToString(result.SelectTrap), result.UseKey, cancel,
                lockRequest: true),
            (_, true) => ApiList.ItemBoxOpenByUTMultiple(run, kind, count, result.CostUT, cancel, lockRequest: true),
            _ => ApiList.ItemBoxOpenMultiple(run, kind, count, result.UseKey, cancel, lockRequest: true),
        };
    }

    /// <summary>In town nobody plays, and there is nothing to report.</summary>
    static Task Report(string caller, ReadOnlyWorld world, CancellationToken cancel) =>
        TownWays.IsTown(world) ? Task.CompletedTask : RunReport.Send(caller, world, cancel);

    static uint RunOf(ReadOnlyWorld world) =>
        TownWays.IsTown(world) ? PlayerData.UserDungeon.GetMainDungeonData().Id : Run.Of(world).Id;
}
