/*
 * Gives the two preset windows their content and turns their events into messages for the handlers
 * of this class. OnStart registers a Bind for each window and fetches the saved parties. Bind then
 * ties a window's state to its view; the list is redrawn through LookOf, which joins the client's
 * copy of the presets with the parties and slots in the world. Each redraw reads PlayerData
 * afresh, so a change there shows at the next one.
 */
namespace OSTREL.InGame;

/// <summary>The windows of the saved parties.</summary>
public sealed partial class PartyPresetRunner
{
    Command OnStart(World world) => Command.Batch(
        PopupRunner.SpawnContent<PopupPartyPresetUIState, PopupPartyPresetUI>(
            ui, () => new PopupPartyPresetUI(), Bind),
        PopupRunner.SpawnContent<PopupPartyPresetRenameUIState, PopupPartyPresetRenameUI>(
            ui, () => new PopupPartyPresetRenameUI(
                MasterData.GameIntSetting.GetDataByLabel("PARTY_PRESET_NAME_CHAR_MIN"),
                MasterData.GameIntSetting.GetDataByLabel("PARTY_PRESET_NAME_CHAR_MAX")),
            Bind, width: 1040),
        SyncPresets);

    /// <summary>While the market is closed for repairs, presets are too.</summary>
    static Command SyncPresets => Command.FromTask(async cancel =>
    {
        // Without maintenance data nothing is fetched either, and the client's copy stays as it
        // is.
        if (GameStatus.GetMaintenanceData.TryGet(out var maintenance) && !maintenance.IsMarketPartMaintenance)
            await PlayerData.UserPartyPresets.SyncFromServer(cancel);
    });

    static Command Bind(
        PopupPartyPresetUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupPartyPresetUI view)
    {
        // The view, not the state, holds the chosen number. With 1, 2 and 4 saved, saving starts
        // on 3; otherwise the view keeps the number it came with.
        if (state.ViewType == PopupPartyPresetUI.ViewType.Save)
            view.CurrentPresetNum = FirstFree();
        // The redraw key holds the refresh count, the chosen number and the current second, so the
        // time left of a status runs on while the list is open. The handlers read the chosen
        // number at the event, not at binding. The save button has this window closed before the
        // question comes, because OnOpenPartyPresetList opens nothing while a list is there.
        return Command.Batch(
            Render.WithEntity<PopupPartyPresetUIState>(entity.Id).OnChanged(
                (now, _) => (now.IsRefresh, view.CurrentPresetNum, GameTimer.Now.Second),
                (_, _, now) => view.Show(LookOf(view.CurrentPresetNum, state.ViewType, now))),
            Dispatch.OnEvent(view.OnClickSlot, (adventurer, _) => new AdventurerDetailRunner.OpenMsg(
                adventurer, AdventurerDetailUI.OpenType.Normal, ForceDisableEffectBadge: false)),
            Dispatch.OnEvent(view.OnPartyPresetSaveButton, _ => new PopupRunner.AsyncCloseMessage(
                entity.Id, Dispatch.Just<OpenPartyPresetSaveDialogMessage>())),
            Dispatch.OnEvent(view.OnClickSave, _ => new CheckUpdatePresetMessage(
                PresetWith(view.CurrentPresetNum) is null, view.CurrentPresetNum, NameOf(view.CurrentPresetNum))),
            Dispatch.OnEvent(view.OnClickRename, _ => new OpenPartyPresetRenameDialogMessage(
                NameOf(view.CurrentPresetNum), PresetWith(view.CurrentPresetNum)?.Id ?? 0, view.CurrentPresetNum)),
            Dispatch.OnEvent(view.OnclickLoad, _ => new OpenPartyPreestLoadDialogMessage(
                NameOf(view.CurrentPresetNum), view.CurrentPresetNum)));
    }

    /// <summary>The first number under which nothing is saved, or 1 when all are taken.</summary>
    static int FirstFree() => Enumerable.Range(1, MasterData.GameIntSetting.GetDataByLabel("PARTY_PRESET_NUM_MAX"))
        .FirstOrDefault(number => PresetWith(number) is null, 1);

    static Command Bind(
        PopupPartyPresetRenameUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupPartyPresetRenameUI view)
    {
        view.SetName(state.PresetName);
        // The id and the number are taken once, at binding; of this state only EnableButton
        // changes later.
        return Command.Batch(
            Dispatch.OnEvent(view.OnClickOk, (name, _) => new RequestPartyPresetRenameMessage(
                name, state.PresetId, state.PresetNum)),
            Render.WithEntity<PopupPartyPresetRenameUIState>(entity.Id).OnChanged(
                (now, _) => now.EnableButton, (isEnabled, _, _) => view.SetEnableButton(isEnabled)));
    }

    static UserPartyPresetData? PresetWith(int number) =>
        PlayerData.UserPartyPresets.GetAll().FirstOrDefault(preset => preset.PresetNum == number);

    static string NameOf(int number) => PresetWith(number) is { Name.Length: > 0 } named
        ? named.Name
        : Localizer.GetStringFormat("INGAME_PartyPresetNameDefault_FORMAT", number);

    static PopupPartyPresetUI.Look LookOf(int number, PopupPartyPresetUI.ViewType type, ReadOnlyWorld world)
    {
        var entities = world.Entities;
        // Keyed by Order, the same number by which a preset names its places as PartySlotId.
        var slots = new Dictionary<int, InGamePartyRunner.SlotState>();
        entities.ForEach<InGamePartyRunner.SlotState>(slot => slots[slot.Order] = slot);
        var names = entities.ToList<InGamePartyRunner.PartyState>()
            .OrderBy(party => party.Order).Select(party => party.Name).ToArray();
        var (rules, dungeon) = (
            Rules.Of(world), Run.Of(entities).DungeonId);
        var (preset, presets) = (PresetWith(number), MasterData.GameIntSetting.GetDataByLabel("PARTY_PRESET_NUM_MAX"));
        // The names cover all numbers even when nothing is saved under the chosen one; only the
        // parties are left out then. Parties count from 0 here but from 1 in PartyPlace, hence the
        // added one.
        return new(
            type, [.. Enumerable.Range(1, presets).Select(NameOf)],
            preset is null
                ? []
                : [.. names.Select((name, party) => (name, Enumerable.Range(
                    PartyPlace.FirstOf(party + 1).Order, InGameContents.MAX_PARTY_ADVENTURER_NUM)
                    .Select(order => LookOf(rules, preset, slots.GetValueOrDefault(order), order, dungeon))
                    .ToArray()))]);
    }

    static PartyPresetAdventurerSlot.Look LookOf(
        Rules rules, UserPartyPresetData preset, InGamePartyRunner.SlotState slot, int order, uint dungeon)
    {
        var id = preset.PresetInfos.FirstOrDefault(info => info.PartySlotId == order)?.UserAdventurerId ?? 0;
        // When the client has no adventurer under the id, the place counts as empty. It then shows
        // as random if it is open now, and as blank if it is closed or has no slot in the world.
        if (!PlayerData.UserAdventurer.TryGetData(id, out var user) || user.Adventurer is not { } born)
            return slot is { IsUnlock: true, IsEnbale: true }
                ? PartyPresetAdventurerSlot.Look.Random
                : PartyPresetAdventurerSlot.Look.Blank;

        // Only an adventurer with a row here brings a status along; the others get the default
        // state.
        var member = PlayerData.UserDungeonAdventurer.GetAll().FirstOrDefault(row => row.UserAdventurerId == id);
        var status = member is null ? default : new StatusEffect.State(member);
        // The number of skills follows the level that the place has now, not the one it had when
        // the party was saved.
        return new(
            born, id, user.Name, user.GetUIProficiencyNum(), (double)rules.StrengthOf(user),
            [.. SlotSkills.Of(born, ..SlotSkills.CountAt(slot.Level)).Select(skill => skill.IconName)],
            status.IsOn ? MasterData.AdventurerStatuses.GetData(status.Id).IconName : "",
            status.IsOn ? status.TimeLeft : "", AdventurerUtility.HasDungeonEffect(dungeon, born));
    }
}
