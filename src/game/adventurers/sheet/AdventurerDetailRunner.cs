/*
 * Opens, changes and closes the sheet of an adventurer and the window for his name. A message
 * creates an entity with a PopupRunner.State and a state for the sheet or the name, and the
 * renderers started by Updater.Init draw it. Later messages find the sheet by its entity id,
 * change its state, or close it and lead on to another window. What shall follow a closed sheet is
 * kept as the popup's OkCommand, so a handler that changes it does so before it asks for the
 * close.
 */
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>The sheet of one adventurer, and his name.</summary>
public sealed partial class AdventurerDetailRunner(PopUpUI ui) : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.AdventurerDetail;
    public MintContentsOrder MintOrder => MintContentsOrder.AdventurerDetail;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(_ => Command.Batch(RenderDetail(), RenderGuest(), RenderRename())),
        Updater.CaseOf<OpenMsg>(OnOpen),
        Updater.CaseOf<OpenGuestMsg>(OnOpenGuest),
        Updater.CaseOf<CloseMsg>((_, _) => Render.Just(
            world => PopupRunner.ClosePopupWindow<AdventurerDetailState>(world, ui))),
        Updater.CaseOf<UpdateDetailMsg>(OnUpdateDetail),
        Updater.CaseOf<ShowAllFactsMsg>(OnShowAllFacts),
        Updater.CaseOf<SwapMsg>(OnSwap),
        Updater.CaseOf<JoinMsg>(OnJoin),
        Updater.CaseOf<ChooseWhoMsg>(OnChooseWho),
        Updater.CaseOf<OpenRenameMsg>(OnOpenRename),
        Updater.CaseOf<RequestRenameMsg>(OnRequestRename),
        Updater.CaseOf<RequestedRenameMsg>(OnRequestedRename));

    static Command OnOpen(World world, OpenMsg message)
    {
        if (!PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out _))
        {
            // The adventurer was pressed in a list that is out of date.
            Tell(world, "ADVENTURER_SHEET_GONE");
            return Command.None;
        }
        // Afterwards waits in the popup and Join in the state of the sheet, so that OnJoin can put
        // the command from Join in place of Afterwards.
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString("INGAME_AdventurerDetailUI_TITLE"), OkCommand = message.Afterwards,
            },
            new AdventurerDetailState(
                message.UserAdventurerId, message.OpenType, message.ForceDisableEffectBadge,
                UpdateUI: 0, message.Join));
        return Command.None;
    }

    static Command OnUpdateDetail(World world, UpdateDetailMsg message)
    {
        // LookOf does not read the number. A state that differs is enough to make RenderDetail
        // draw again, which is needed because it does not watch the adventurer's own data.
        world.Entities.ForEach<AdventurerDetailState>((ref sheet) => sheet.UpdateUI++);
        return Command.None;
    }

    static Command OnShowAllFacts(World world, ShowAllFactsMsg message)
    {
        world.Entities.Get(message.Sheet).Inspect((ref AdventurerDetailState sheet) => sheet.ShowsAll = true);
        return Command.None;
    }

    /// <summary>
    /// The list comes when the sheet has gone. It is about the place where he stands now, from wherever the sheet was
    /// opened.
    /// </summary>
    static Command OnSwap(World world, SwapMsg message) =>
        MemberOf(message.UserAdventurerId) is { } member && world.Entities
            .First<InGamePartyRunner.SlotState>((_, slot) => slot.UserDungeonAdventurerId == member.Id)
            .TryGet(out var place)
            ? Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(
                message.Sheet, Dispatch.Just(_ => new AdventurerListRunner.OpenMsg(
                    AdventurerListGroupUI.OpenType.Swap, place.Order, message.UserAdventurerId))))
            : Command.None;

    static Command OnJoin(World world, JoinMsg message)
    {
        if (Companions.Of(world) is not { } party)
            return Command.None;
        // A sheet that is gone gives the default state, whose Join is null, and so takes the path
        // without Join.
        var sheet = world.Entities.Get<AdventurerDetailState>(message.Sheet).WithDefault(default);
        if (sheet.Join is not { } join)
            return Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(
                message.Sheet, new PlaceTaking(party, message.UserAdventurerId).Take(world, message.Entry)));
        // The command goes into the popup and not into the close message, because it must replace
        // Afterwards; otherwise both could follow.
        world.Entities.Get(message.Sheet).Inspect(
            (ref PopupRunner.State popup) => popup.OkCommand = join(message.Entry));
        return Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(message.Sheet, Command.None));
    }

    /// <summary>
    /// The window that asks for whom takes the place of the sheet, which comes back if nobody is chosen.
    /// </summary>
    static Command OnChooseWho(World world, ChooseWhoMsg message)
    {
        // The state is copied now, since the commands below run when the sheet and its entity may
        // be gone.
        var sheet = world.Entities.Get<AdventurerDetailState>(message.Sheet).WithDefault(default);
        world.Entities.Get(message.Sheet).Inspect((ref PopupRunner.State popup) =>
        {
            // Read before it is overwritten. It travels with the message that opens the sheet
            // again, so it still follows when that sheet closes. ShowsAll does not travel, and the
            // sheet comes back in its short form.
            var afterwards = popup.OkCommand;
            popup.OkCommand = Dispatch.Just(_ => new PlaceChoiceRunner.OpenMessage(
                message.UserAdventurerId, Dispatch.Just(_ => new OpenMsg(
                    message.UserAdventurerId, sheet.OpenType, sheet.ForceDisableEffectBadge, afterwards, sheet.Join)),
                sheet.Join));
        });
        return Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(message.Sheet, Command.None));
    }

    static Command OnOpenRename(World world, OpenRenameMsg message)
    {
        if (!PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out var adventurer))
            return Command.None;
        if (adventurer.Adventurer!.IsCanRename)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("ADVENTURER_SHEET_RENAME") },
                new AdventurerRenameState(adventurer.Id));
        else
            Tell(world, "INGAME_AdventurerRenameUI_SPECIALNAME");
        return Command.None;
    }

    /// <summary>
    /// A blank name ends here without a request.
    /// </summary>
    static Command OnRequestRename(World world, RequestRenameMsg message) => string.IsNullOrWhiteSpace(message.Name)
        ? Command.None
        : Dispatch.FromTask(async (_, cancel) =>
        {
            var result = await ApiList.UserAdventurerUpdateName(message.UserAdventurerId, message.Name, cancel);
            // A failed request and an answer of another type are treated alike: the message says
            // so, and OnRequestedRename then changes nothing.
            if (result is not { IsSuccessful: true, Response: UpdateUserAdventurerResponse reply })
                return new RequestedRenameMsg(message.UserAdventurerId, IsSuccess: false);
            // The reply goes into PlayerData before the message is returned, because
            // OnRequestedRename takes the new name from PlayerData and not from the message.
            PlayerData.UserDungeonAdventurer.UpdateUserAdventurerData([reply.UserAdventurer]);
            return new RequestedRenameMsg(reply.UserAdventurer.Id, IsSuccess: true);
        });

    static Command OnRequestedRename(World world, RequestedRenameMsg message)
    {
        if (!message.IsSuccess || !PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out var adventurer))
            return Command.None;
        // Characters hold their own copy of the name, which does not follow PlayerData.
        world.Entities.ForEach<InGameCharacterRunner.CharacterState>((ref fighter) =>
        {
            if (fighter.AdventurerId == adventurer.Id)
                fighter.Name = adventurer.Name;
        });
        // Party panel, list, open sheets and presets may all show the name, and each has its own
        // message to refresh.
        return Command.Batch(
            Dispatch.Just(_ => new PartyInfoUIRunner.UpdateAdventurerMessage(
                IsImmediatelyReflected: true, adventurer.Id, ShouldUnlockAPI: false)),
            Dispatch.Just<AdventurerListRunner.RefreshMsg>(), Dispatch.Just<UpdateDetailMsg>(),
            Dispatch.Just<PartyPresetRunner.RefreshMessage>());
    }

    static void Tell(World world, string label) => PopupRunner.OpenMessagePopup(
        world, "", Localizer.GetString(label), Localizer.GetString("COMMON_Common_OK"), isClose: true);
}
