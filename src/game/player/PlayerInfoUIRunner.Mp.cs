using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>A bottle from the inventory fills the magic points. The server opens it.</summary>
public sealed partial class PlayerInfoUIRunner
{
    Updater MpRecoveryUpdater() => Updater.Batch(
        Updater.CaseOf<OpenMpRecoveryUIMessage>(OnOpenMpRecovery),
        Updater.CaseOf<UseMaxMpRecoverItemMessage>(OnUseMaxMpRecoverItem),
        Updater.CaseOf<RequestedMaxRecoverMpMessage>(OnRequestedMaxRecoverMp), DrinksUpdater());

    static uint PotionId => (uint)MasterData.GameIntSetting.GetDataByLabel("MP_MAX_RECOVERY_ITEM_ID");
    static Ware Drink => Ware.Of(MasterData.Item.GetData(PotionId));

    /// <summary>A newcomer is not led past its door.</summary>
    static bool IsShopOpen(ReadOnlyWorld world) =>
        TownDoors.LampsFor(world, MintContentsRunner.ContentsType.Shop) == 0;

    Command MpRecoveryPopup() => PopupRunner.SpawnContent<MpRecoveryUIState, MpRecoveryUI>(
        popups,
        () => new(Localizer.GetString(MasterData.Item.GetData(PotionId).Name)),
        (_, entity, _, view) =>
        {
            var id = entity.Id;
            return Command.Batch(
                Render.OnChanged(MpOf, (look, _, _) => view.MpStatusUI.Show(look)),
                Render.OnChanged(
                    world => new MpRecoveryUI.Look(
                        PotionsOf(ItemsOf(world)).Count, IsFull(world), IsShopOpen(world), PriceOfDrink(world)),
                    (look, _, _) => view.Show(look)),
                Orders.BindWaiting(id, isWaiting => view.IsWaiting = isWaiting),
                Dispatch.OnEvent(view.MpRecoveryEventListenable, _ => new UseMaxMpRecoverItemMessage()),
                Dispatch.OnEvent(view.OnBuy, _ => new BuyDrinkMessage(id)),
                Dispatch.OnEvent(view.OnShop, _ => new TownWays.LeadToMessage(TownPlace.ShopFor(Drink))));
        },
        width: 1040);

    static UserItemData[] ItemsOf(ReadOnlyWorld world) =>
        world.Entities.First<InGameInventoryItemRunner.ItemsState>().Unwrap(state => state.Items, []);

    /// <summary>The player's own row, which the server wants to know, and how many there are.</summary>
    static (uint RowId, int Count) PotionsOf(UserItemData[] items)
    {
        var id = PotionId;
        foreach (var item in items)
            if (item.ItemId == id)
                return (item.Id, CountOf(item));
        return default;
    }

    /// <summary>Something that fills all magic points.</summary>
    public static bool HasDrink(ReadOnlyWorld world) => PotionsOf(ItemsOf(world)).Count > 0;

    internal static int CountOf(UserItemData item) => int.TryParse(item.Count, out var count) ? count : 0;

    static bool IsFull(ReadOnlyWorld world) =>
        world.Entities.First<MpState>().Unwrap(mp => mp.Mp >= mp.MaxMp, true);

    static Command OnOpenMpRecovery(World world, OpenMpRecoveryUIMessage _)
    {
        var needsDrink = NeedsDrink(world);
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_Popup_MpRecovery_Title_TEXT") },
            new MpRecoveryUIState(Offer: null, IsAsked: needsDrink));
        return needsDrink ? AskForDrink : Command.None;
    }

    /// <summary>The server must know what has been spent before it fills up.</summary>
    static Command OnUseMaxMpRecoverItem(World world, UseMaxMpRecoverItemMessage _) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            var (potion, count) = PotionsOf(ItemsOf(now));
            if (count == 0 || IsFull(now))
                return new RequestedMaxRecoverMpMessage(IsSuccess: false);
            using var mask = ApiMask.On();
            var run = Run.Of(now).Id;
            return new RequestedMaxRecoverMpMessage(
                (await RunReport.Send("Mp_Update", now, cancel)).IsSuccessful
                && (await ApiList.MpRecover(potion, run, cancel)).IsSuccessful);
        });

    Command OnRequestedMaxRecoverMp(World world, RequestedMaxRecoverMpMessage message)
    {
        if (!message.IsSuccess)
            return Command.None;
        // The reply has kept all other calls waiting until the points are in their place.
        using var unlock = WebRequest.TakeOver();
        world.Entities.InspectFirst<MpState>((ref mp) => mp.Mp = mp.MaxMp);
        return Command.Batch(
            Render.Just(now => PopupRunner.ClosePopupWindow<MpRecoveryUIState>(now, popups)),
            Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>());
    }
}
