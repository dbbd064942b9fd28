using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>A box that may be trapped: the party looks, the player names what he fears, or takes the key.</summary>
public sealed partial class InGameInventoryItemRunner
{
    Updater TrapUpdater() => Updater.Batch(
        Updater.CaseOf<OnTrapItemBoxDetailsOpenMessage>(OnTrapItemBoxDetailsOpen),
        Updater.CaseOf<OnSelectTrapMessage>(OnSelectTrap),
        Updater.CaseOf<OnCheckTrapMessage>(OnCheckTrap),
        Updater.CaseOf<RequestedItemBoxCheckTrapMessage>(OnRequestedItemBoxCheckTrap));

    static Command OnTrapItemBoxDetailsOpen(World world, OnTrapItemBoxDetailsOpenMessage message)
    {
        var box = message.ItemBoxContent;
        // Nobody likes to hear after a good guess that he may not open it.
        return CountOf(world, box.ItemBoxData.KeyItemId) == 0 && WarnIfNobodyIsUp(world)
            ? Command.None
            : PopupRunner.Open(world, box.ItemBoxData.Name, new ItemBoxTrapOpenState(
                box, TrapSearch.Predict(Searchers(world)), AnswerTo(box.ConfirmedTrapType)));
    }

    /// <summary>Somebody has to stand before a chest that may be trapped.</summary>
    /// <returns>Whether nobody can, and the player has been told.</returns>
    static bool WarnIfNobodyIsUp(World world)
    {
        if (InGameBattleRunner.IsAllPartyCharacterStatusEffect(world))
            return false;
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_PopupMessage_NOACTIONADVENTURERSERROR"),
            Localizer.GetString("COMMON_Common_OK"));
        return true;
    }

    /// <summary>What a clue means is for the player to find out, unless there is no trap.</summary>
    static TrapData.TrapType AnswerTo(TrapData.TrapType known) =>
        known == TrapData.TrapType.Nothing ? known : TrapData.TrapType.None;

    /// <summary>Whoever stands in the party and is well. Those who wait for their turn help too.</summary>
    static IEnumerable<UserAdventurerData> Searchers(World world)
    {
        var hurt = new HashSet<uint>();
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>((ref fighter, ref status) =>
        {
            if (status.Kind != StatusEffect.Kind.None)
                hurt.Add(fighter.Id);
        });
        return PlayerData.UserDungeonPartySlots.Where(slot => !hurt.Contains(slot.UserDungeonAdventurerId))
            .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData).OfType<UserAdventurerData>();
    }

    Command TrapWindow() => PopupRunner.SpawnContent<ItemBoxTrapOpenState, ItemBoxTrapOpenUI>(
        popups, () => new(), (state, entity, _, view) =>
        {
            var (id, kind) = (entity.Id, state.ItemBoxContent.ItemBoxData);
            var traps = TrapData.GetShowTrapTypes();
            Foresee(kind);
            ItemBoxOpenResult Result(ReadOnlyWorld world, bool useKey)
            {
                var now = world.Entities.Get<ItemBoxTrapOpenState>(id).WithDefault(state);
                return new(
                    now.ItemBoxContent.BoxMode, kind, now.ItemBoxContent.UserItemBoxId, OpenValue: 1, useKey,
                    UseUT: false, CostUT: 0, now.SelectTrap);
            }
            return Command.Batch(
                Render.OnChanged(
                    world => (
                        world.Entities.Get<ItemBoxTrapOpenState>(id).WithDefault(state),
                        CountOf(world, kind.KeyItemId)),
                    (now, _, world) => view.Show(LookOf(now.Item1, now.Item2, CanBuyKeys(world), traps))),
                Dispatch.OnEvent(view.OnCheckTrap, _ => new OnCheckTrapMessage()),
                Dispatch.OnEvent(view.OnShop, _ => new TownWays.LeadToMessage(
                    TownPlace.ShopFor(Ware.Of(MasterData.Item.GetData(kind.KeyItemId!.Value))))),
                Dispatch.OnEvent(view.OnTrapSelect, (place, _) => new OnSelectTrapMessage(traps[place])),
                Dispatch.OnEvent(view.OnTrapOpen, world => new OnItemBoxOpenCheckMessage(Result(world, useKey: false))),
                Dispatch.OnEvent(view.OnKeyOpen, world => new OnItemBoxOpenCheckMessage(Result(world, useKey: true))));
        });

    /// <summary>A newcomer finds the shop still shut.</summary>
    static bool CanBuyKeys(ReadOnlyWorld world) =>
        TownDoors.LampsFor(world, MintContentsRunner.ContentsType.Shop) == 0;

    static ItemBoxTrapOpenUI.Look LookOf(
        ItemBoxTrapOpenState popup, int keys, bool canBuy, List<TrapData.TrapType> traps)
    {
        var kind = popup.ItemBoxContent.ItemBoxData;
        return new(
            kind.IconName, popup.TrapPredict, ClueOf(popup.ItemBoxContent),
            [.. traps.Select(trap => (SlotLooks.TrapIcons[trap], Localizer.GetString(TrapData.TypeToLabel(trap))))],
            traps.IndexOf(popup.SelectTrap), popup.SelectTrap != TrapData.TrapType.None,
            kind.NeedsKey ? MasterData.Item.GetData(kind.KeyItemId!.Value).IconName : "",
            keys, canBuy);
    }

    /// <summary>What a look has shown; empty before.</summary>
    static string ClueOf(ItemBoxContent box)
    {
        return box switch
        {
            { CheckedTrapType: TrapData.TrapType.None } => "",
            { ConfirmedTrapType: TrapData.TrapType.None } =>
                $"{Read($"BOXTRAP_{(int)box.CheckedTrapType:000}_SIGN")}\n{Localizer.GetString("TRAP_EITHER")}",
            _ => Read($"BOXTRAP_{(int)box.ConfirmedTrapType:000}_PREDICTION"),
        };

        // Each chest keeps to one of the lines.
        string Read(string label)
        {
            var words = Localizer.GetString(label).Split('\n');
            return words[box.UserItemBoxId % words.Length];
        }
    }

    static Command OnSelectTrap(World world, OnSelectTrapMessage message)
    {
        world.Entities.InspectFirst<ItemBoxTrapOpenState>((ref popup) => popup.SelectTrap = message.SelectTrap);
        return Command.None;
    }

    static Command OnCheckTrap(World world, OnCheckTrapMessage _) => Dispatch.FromTask(async (now, cancel) =>
    {
        using var mask = ApiMask.On();
        var box = now.Entities.First<ItemBoxTrapOpenState>().WithDefault(default).ItemBoxContent;
        var run = RunOf(now);
        await Report("ItemBox_Check_Trap", now, cancel);
        var reply = (await ApiList.ItemBoxCheckTrap(run, box.UserItemBoxId, cancel)).Response;
        return new RequestedItemBoxCheckTrapMessage((reply as ItemBoxCheckTrapResponse)?.UserItemBox);
    });

    /// <summary>
    /// This box now lies apart from the others, so the window from which he came no longer tells the truth.
    /// </summary>
    Command OnRequestedItemBoxCheckTrap(World world, RequestedItemBoxCheckTrapMessage message)
    {
        if (message.UserItemBox is not { } box)
            return Command.None;
        PlayerData.UserItemBoxes.UpdateUserItemBox(box);
        var known = box.KnownTrap;
        world.Entities.InspectFirst<ItemBoxTrapOpenState>((ref popup) => (popup.ItemBoxContent, popup.SelectTrap) = (
            popup.ItemBoxContent with
            {
                BoxMode = ItemBoxMode.TrapKeyHaveChecked, CheckedTrapType = TrapData.StringToType(box.Checked_Trap),
                ConfirmedTrapType = known,
            }, AnswerTo(known)));
        return Command.Batch(
            BoxesChanged, Render.Just(now => PopupRunner.ClosePopupWindow<ItemBoxDetailsState>(now, popups)));
    }
}
