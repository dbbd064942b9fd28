using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>All that the player has for the places of the town, to look at.</summary>
public sealed partial class MintContentsRunner
{
    /// <summary>So many things need no second page.</summary>
    const int AtOneLook = 12;

    /// <summary>The bag as the town shows it.</summary>
    public record struct MintContentsInventoryState : IState;

    public readonly record struct OpenMintContentsInventoryUIMessage : IMessage;

    /// <summary>A thing, or boxes.</summary>
    readonly record struct Slot(UserItemData? Item, ItemBoxContent? Box)
    {
        public InventorySlotUI.Look LookFor(bool knowsTrade) =>
            Item is not null ? SlotLooks.Of(Item, knowsTrade) : SlotLooks.Of(Box!, knowsTrade);
    }

    readonly record struct OnMintContentsInventorySlotClickedMessage(Slot Slot) : IMessage;

    /// <summary>Nobody shall stand before an empty shelf while his chests wait on another.</summary>
    static Command OnOpenMintContentsInventory(World world, OpenMintContentsInventoryUIMessage message) =>
        SlotsOf(world.AsReadOnly()).Length == 0 && BoxShelf.Count() > 0
            ? Dispatch.Just<InGameInventoryItemRunner.OpenItemBoxUIMessage>()
            : PopupRunner.Open(world, "INGAME_InventoryInfoUI_INVENTORY", new MintContentsInventoryState());

    static Command OnMintContentsInventorySlotClicked(World world, OnMintContentsInventorySlotClickedMessage message) =>
        message.Slot.Item is { } item
            ? Dispatch.Just(_ => new InGameInventoryItemRunner.OnClickSlotItemMessage(item))
            : Dispatch.Just(_ => new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(
                message.Slot.Box!, HideOpenButton: true));

    Command Inventory() => PopupRunner.SpawnContent<MintContentsInventoryState, InventoryItemUI>(
        popups, () => new(), (_, _, world, view) =>
        {
            var knowsTrade = TownDoors.HasTrade(world);
            var (slots, hasAny) = (Array.Empty<Slot>(), false);
            view.ShowSlot = (slot, place) => slot.Show(slots[place].LookFor(knowsTrade));
            return Command.Batch(
                // A chest opened from here may bring what belongs here.
                Render.OnChanged(
                    now => (InGameInventoryItemRunner.ItemsOf(now), PlayerData.UserItemBoxes.Edition),
                    (_, _, now) =>
                    {
                        var (hadAny, chests) = (hasAny, BoxShelf.Count());
                        slots = SlotsOf(now);
                        hasAny = slots.Length + chests > 0;
                        // Whoever has used the last thing has nothing left to do here.
                        if (hadAny && !hasAny)
                            PopupRunner.ClosePopupWindow<MintContentsInventoryState>(now, popups);
                        view.Show(slots.Length, areItems: true, elsewhere: chests, inBag: CountAll(now, slots));
                    }),
                Dispatch.OnEvent(view.OnAllBoxes, _ => new InGameInventoryItemRunner.OpenItemBoxUIMessage()),
                Dispatch.OnEvent(
                    view.OnAllItems, _ => new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: false)),
                Dispatch.OnEvent(
                    view.OnSlotClicked, (place, _) => new OnMintContentsInventorySlotClickedMessage(slots[place])));
        });

    /// <summary>The whole bag, as the dungeon counts it. 0 when nothing is in it but what lies here.</summary>
    static int CountAll(ReadOnlyWorld world, Slot[] slots)
    {
        var items = ItemsOf(world);
        return items.Select(item => item.ItemId).Except(slots.Select(slot => slot.Item?.ItemId ?? 0)).Any()
            ? items.Sum(PlayerInfoUIRunner.CountOf)
            : 0;
    }

    static UserItemData[] ItemsOf(ReadOnlyWorld world) =>
    [
        .. InGameInventoryItemRunner.ItemsOf(world)
            .Where(item => InGameInventoryItemRunner.CountOf(world, item.ItemId) >= 1),
    ];

    /// <summary>What is of use in town, and all other things as long as they are few.</summary>
    static Slot[] SlotsOf(ReadOnlyWorld world)
    {
        var slots = OfTown(world).ToArray();
        var others = ItemsOf(world).ExceptBy(slots.Select(slot => slot.Item?.ItemId), item => item.ItemId)
            .Select(item => new Slot(item, null)).ToArray();
        return slots.Length == 0 || slots.Length + others.Length <= AtOneLook ? [.. slots, .. others] : slots;
    }

    /// <summary>Letters and shards first, then each kind of box with the keys for it.</summary>
    static IEnumerable<Slot> OfTown(ReadOnlyWorld world)
    {
        var items = ItemsOf(world);
        foreach (var item in items)
            if (MasterData.Item.GetData(item.ItemId).ItemType
                is ItemData.ItemTypeEnum.introduction_letter or ItemData.ItemTypeEnum.adventurer_skill_shard)
                yield return new(item, null);

        var seen = InGameInventoryItemRunner.SeenBy(world);
        foreach (var same in PlayerData.UserItemBoxes.GetAll().GroupBy(box => box.Item_Box_Id))
        {
            // A kind that this game does not know yet waits for the next version.
            if (!MasterData.ItemBoxData.TryGetData(same.Key, out var kind))
                continue;
            var mode = BoxShelf.GetItemBoxMode("", kind, isTown: true);
            if (mode == ItemBoxMode.None)
                continue;
            yield return new(null, new(
                mode, kind, same.First().Id, Value: same.Count(), IsNew: same.Any(box => !seen.Contains(box.Id))));
            if (items.FirstOrDefault(item => item.ItemId == kind.KeyItemId) is { } key)
                yield return new(key, null);
        }
    }
}
