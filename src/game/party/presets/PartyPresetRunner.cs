/*
 * Runs the saving, renaming and loading of party presets as chains of messages. A Request message
 * starts a call to the server in a task, and the task's result comes back as a message whose
 * handler goes on with the client's data and windows. The list opens only after FetchAdventurers
 * has brought in those whom the presets name. Saving asks before it overwrites, loading hands the
 * new places to the party runner, and renaming makes its button wait until the answer comes. Open
 * windows are state entities in the world, which the handlers look for, change or close.
 */
namespace OSTREL.InGame;

/// <summary>
/// Saves who stands where in all parties, and calls them back later. The server keeps the saved parties; the client has
/// a copy of them.
/// </summary>
public sealed partial class PartyPresetRunner(PopUpUI ui) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PartyPreset;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<RequestGetPartyPresetAdventurersMessage>(OnRequestGetPartyPresetAdventurers),
        Updater.CaseOf<OpenPartyPresetListMessage>(OnOpenPartyPresetList),
        Updater.CaseOf<OpenPartyPresetSaveDialogMessage>((world, _) => Ask(
            world, Localizer.GetString("INGAME_PartyPresetSaveDialog_TEXT"),
            Dispatch.Just(_ => new RequestGetPartyPresetAdventurersMessage(PopupPartyPresetUI.ViewType.Save)),
            isHarmless: true)),
        Updater.CaseOf<CheckUpdatePresetMessage>(OnCheckUpdatePreset),
        Updater.CaseOf<RequestPartyPresetSaveMessage>(OnRequestPartyPresetSave),
        Updater.CaseOf<RequestedPartyPresetSaveMessage>(OnRequestedPartyPresetSave),
        Updater.CaseOf<OpenPartyPresetRenameDialogMessage>(OnOpenPartyPresetRenameDialog),
        Updater.CaseOf<RequestPartyPresetRenameMessage>(OnRequestPartyPresetRename),
        Updater.CaseOf<RequestedPartyPresetRenameMessage>(OnRequestedPartyPresetRename),
        Updater.CaseOf<OpenPartyPreestLoadDialogMessage>((world, message) => Ask(
            world, Localizer.GetStringFormat("INGAME_PartyPresetLoadDialog_FORMAT", message.PresetName),
            Dispatch.Just(_ => new RequestPartyPresetLoadMessage(message.PresetNum)), isHarmless: true)),
        Updater.CaseOf<RequestPartyPresetLoadMessage>(OnRequestPartyPresetLoad),
        Updater.CaseOf<RequestedPartyPresetLoadMessage>(OnRequestedPartyPresetLoad),
        Updater.CaseOf<RefreshMessage>((world, _) => Refresh(world)));

    static Command OnRequestGetPartyPresetAdventurers(World world, RequestGetPartyPresetAdventurersMessage message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            // The using takes the mask off when the task ends, also when the call throws or is
            // cancelled.
            using var mask = ApiMask.On();
            return new OpenPartyPresetListMessage(
                await FetchAdventurers(Run.Of(now).Id, cancel), message.ViewType);
        });

    static Command OnOpenPartyPresetList(World world, OpenPartyPresetListMessage message)
    {
        // Keeps the list to one window: a second answer, after a double press for instance, finds
        // the state entity and opens nothing. A failed fetch opens nothing either.
        if (message.IsSuccessful && !world.Entities.Any<PopupPartyPresetUIState>(_ => true))
            return PopupRunner.Open(
                world,
                message.ViewType == PopupPartyPresetUI.ViewType.Save
                    ? "INGAME_PartyPreset_WHERE"
                    : "INGAME_PartyPreset_TITLE",
                new PopupPartyPresetUIState(message.ViewType, IsRefresh: 0));
        return Command.None;
    }

    static Command OnCheckUpdatePreset(World world, CheckUpdatePresetMessage message)
    {
        // Only built here, not run: it goes out at once for a free number, and otherwise after OK
        // to the question. That question is not marked harmless, so it comes even when harmless
        // ones are not asked.
        var save = Dispatch.Just(_ => new RequestPartyPresetSaveMessage(message.PresetNum, message.PresetName));
        return message.IsNoPreset
            ? save
            : Ask(world, Localizer.GetString("INGAME_PartyPresetSaveConfirmDialog_TEXT"), save);
    }

    static Command OnRequestPartyPresetSave(World world, RequestPartyPresetSaveMessage message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            // Taken before the first wait, so that the save and the fetch after it speak of the
            // same run.
            var run = Run.Of(now).Id;
            using var mask = ApiMask.On();
            // The server saves the parties as it knows them, so whoever is still on the way must arrive first.
            await WebRequest.Instance.AllAnswered(cancel);
            var result = await ApiList.PartyPresetSave(message.PresetNum, run, cancel);
            // The adventurers are brought in before the preset goes into the copy, because LookOf
            // shows a place as empty when the client does not know its adventurer.
            if (!await FetchAdventurers(run, cancel) || result.Response is not PartyPresetSaveResponse saved)
                return new RequestedPartyPresetSaveMessage(IsSuccessful: false, message.PresetName);
            PlayerData.UserPartyPresets.AddOrUpdateData(saved.UserPartyPreset);
            return new RequestedPartyPresetSaveMessage(IsSuccessful: true, message.PresetName);
        });

    /// <summary>Whoever has saved is done, and needs the list no more.</summary>
    Command OnRequestedPartyPresetSave(World world, RequestedPartyPresetSaveMessage message)
    {
        if (!message.IsSuccessful)
            return Command.None;
        return Command.Batch(
            PopupRunner.Tell(
                world, Localizer.GetStringFormat("INGAME_PartyPresetSaveCompleteDialog_FORMAT", message.PresetName),
                Localizer.GetString("COMMON_Common_OK")),
            Render.Just(now => PopupRunner.ClosePopupWindow<PopupPartyPresetUIState>(now, ui)),
            Complete(BeginnerMissionData.CompletionEnum.SavePreset));
    }

    static Command OnOpenPartyPresetRenameDialog(World world, OpenPartyPresetRenameDialogMessage message)
    {
        // One window at a time, as with the list. The entity needs both states: the first gives
        // the popup its title, and the second is what Bind works from.
        if (!world.Entities.Any<PopupPartyPresetRenameUIState>(_ => true))
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_PartyPresetRename_TITLE") },
                new PopupPartyPresetRenameUIState(
                    message.PresetName, message.PresetId, message.PresetNum, EnableButton: true));
        return Command.None;
    }

    static Command OnRequestPartyPresetRename(World world, RequestPartyPresetRenameMessage message)
    {
        // The button waits from here on. A failure frees it for another try, while success closes
        // the window. The returned command is None, so dropping it loses nothing.
        EnableRename(world, false);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.PartyPresetRename(
                message.PresetId, message.PresetNum, message.UpdatePresetName, cancel);
            return new RequestedPartyPresetRenameMessage(
                result.IsSuccessful, message.UpdatePresetName, message.PresetId);
        });
    }

    Command OnRequestedPartyPresetRename(World world, RequestedPartyPresetRenameMessage message)
    {
        if (!message.IsSuccessful)
            return EnableRename(world, true);
        // The copy takes the very text that was sent. Refresh must come after this, because the
        // redraw reads the names from the copy.
        PlayerData.UserPartyPresets.UpdatePresetName(message.PresetId, message.UpdatedPresetName);
        Refresh(world);
        return Render.Just(now => PopupRunner.ClosePopupWindow<PopupPartyPresetRenameUIState>(now, ui));
    }

    static Command OnRequestPartyPresetLoad(World world, RequestPartyPresetLoadMessage message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.PartyPresetLoad(
                message.PresetNum, Run.Of(now).Id, cancel, lockRequest: true);
            // A missing response, or one of another type, gives an empty array, so the handler
            // needs no check for null.
            return new RequestedPartyPresetLoadMessage(
                result.IsSuccessful, (result.Response as PartyPresetLoadResponse)?.UserDungeonPartySlots ?? []);
        });

    /// <summary>The party runner takes the places over, and then lets later calls to the server go on.</summary>
    Command OnRequestedPartyPresetLoad(World world, RequestedPartyPresetLoadMessage message)
    {
        if (!message.IsSuccessful)
            return Command.None;
        // The copy gets the whole answer, empty places included, before the party runner hears of
        // it. The list below names only the filled ones: of three places with one empty, it holds
        // two.
        PlayerData.UserDungeonPartySlots.UpdateByData(message.UserDungeonPartySlots);
        var places = message.UserDungeonPartySlots.Where(slot => slot.UserDungeonAdventurer is not null)
            .Select(slot => new UpdatePartyRequest.UserDungeonPartySlot
            {
                PartySlotId = slot.SlotId, UserAdventurerId = slot.UserDungeonAdventurer!.UserAdventurerId,
            }).ToList();
        return Command.Batch(
            Render.Just(now => PopupRunner.ClosePopupWindow<PopupPartyPresetUIState>(now, ui)),
            Dispatch.Just(_ => new InGamePartyRunner.RequestedUpdatePartyDataMessage(
                IsSuccessful: true, IsSwap: false, places, Maybe<EntityId>.Nothing)),
            Complete(BeginnerMissionData.CompletionEnum.SwitchPreset));
    }

    /// <summary>Saved parties may name adventurers whom the client has not met yet.</summary>
    static async Task<bool> FetchAdventurers(uint run, CancellationToken cancel)
    {
        // A missing answer, or one of another type, gives false and leaves the client's data
        // untouched.
        var result = await ApiList.GetPresetSlotAdventurers(run, cancel);
        if (result.Response is not GetPartyPresetAdventurersResponse reply)
            return false;
        PlayerData.UserAdventurer.AddOrUpdateData(reply.UserAdventurers);
        PlayerData.UserDungeonAdventurer.AddOrUpdateData(reply.UserDungeonAdventurers);
        return true;
    }

    /// <summary>
    /// Returns the command to run now. That is onYes itself when the question is harmless and such
    /// questions are not asked; otherwise it is None, and onYes is left with the popup as its OK
    /// command.
    /// </summary>
    static Command Ask(World world, string question, Command onYes, bool isHarmless = false)
    {
        if (isHarmless && !HarmlessQuestions.AreAsked)
            return onYes;
        PopupRunner.OpenMessagePopup(
            world, "", question, Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"),
            isClose: true, OkCommand: onYes, isHarmless: isHarmless);
        return Command.None;
    }

    static Command Refresh(World world)
    {
        // A counter and not a flag, since Bind redraws when the value changes: from 0 to 1 to 2
        // each step is a change, where a flag set twice would be none the second time.
        world.Entities.InspectFirst<PopupPartyPresetUIState>((ref state) => state.IsRefresh++);
        return Command.None;
    }

    /// <summary>
    /// Changes only the state; the view follows through OnChanged in Bind, which calls
    /// SetEnableButton.
    /// </summary>
    static Command EnableRename(World world, bool isEnabled)
    {
        world.Entities.InspectFirst<PopupPartyPresetRenameUIState>((ref state) => state.EnableButton = isEnabled);
        return Command.None;
    }

    static Command Complete(BeginnerMissionData.CompletionEnum mission) =>
        Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(mission));
}
