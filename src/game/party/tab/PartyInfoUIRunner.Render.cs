/*
 * Ties an opened panel to the game through the commands that Bind batches. In each frame
 * PartyLooks paints the panel from the world, while presses travel the other way, as messages to
 * the party runner and to the runners of other windows. One PartyPrices serves both directions.
 * Two flags of State are watched as well: when one turns true, a message goes out whose handler
 * lowers it again.
 */
namespace OSTREL.InGame;

/// <summary>The panel and the player's hands on it.</summary>
public sealed partial class PartyInfoUIRunner
{
    Command Bind(EntityId tab, uint run, PartyInfoUI view)
    {
        // Made before looks, which takes it, and also caught by the purchase handlers below, so
        // painting and orders work with the same prices object.
        var prices = new PartyPrices(view.Slots.Count);
        var looks = new PartyLooks(view, toolbox, prices);
        return Command.Batch(
            // What the game knows of the slots is enough to begin with. The server only confirms it.
            Command.FromTask(cancel => PlayerData.UserDungeonPartySlots.SyncFromServer(run, cancel)),
            Render.OnEveryFrame((_, world) =>
            {
                looks.Show(world);
                // Copied in each frame into the runner, which outlives the panel:
                // RenderPartyInfoUI gives the last value to the next panel.
                offset = view.Offset;
            }),
            Dispatch.WithEntity<State>(tab).OnChanged(
                (state, _) => state.IsUpdate,
                (isUpdate, _, _) => isUpdate
                    ? new CompleteUpdateAdventurerMessage()
                    : Maybe<CompleteUpdateAdventurerMessage>.Nothing),
            Dispatch.WithEntity<State>(tab).OnChanged(
                (state, _) => state.IsDungeonUpdateLevelChange,
                (isUpdate, _, _) => isUpdate
                    ? new CompleteUpdateDungeonChangeSlotMessage()
                    : Maybe<CompleteUpdateDungeonChangeSlotMessage>.Nothing),
            Command.Just(() => view.OnLeap.Listen(_ => fighters.Cheer())),
            Dispatch.OnEvent(
                view.OnRaiseEverybody, _ => new InGamePartyRunner.RaiseEverybodyMessage(prices.TogetherAsRead)),
            Dispatch.OnEvent(view.OnConsumeEvent, (order, _) =>
                new InGamePartyRunner.SlotCoinConsumeMessage(order, prices.GoldAsRead(order))),
            BindOrders(view));
    }

    /// <summary>
    /// Slot orders count from 1 but the list from 0, so order 3 opens the adventurer of Slots[2],
    /// and an order of 0 would throw.
    /// </summary>
    Command BindOrders(PartyInfoUI view) => Command.Batch(
        Dispatch.OnEvent(view.OnChangePartyEvent, (order, _) => new AdventurerDetailRunner.OpenMsg(
            view.Slots[order - 1].UserAdventurerId, AdventurerDetailUI.OpenType.Edit,
            ForceDisableEffectBadge: false)),
        Dispatch.OnEvent(view.OnGuestEvent, (order, _) => new AdventurerDetailRunner.OpenGuestMsg(order)),
        Dispatch.OnEvent(view.OnAdventurerList, _ => new AdventurerListRunner.OpenMsg(
            AdventurerListGroupUI.OpenType.Normal, TotalSlotOrder: 0, SelecedUserAdventuerId: 0)),
        Dispatch.OnEvent(view.OnCallEverybody, _ => new InGamePartyRunner.CallEverybodyMessage()),
        Dispatch.OnEvent(view.OnAllBCButton, _ => new AdventurerRecoveryRunner.ClickAllMiningPowerMsg()),
        Dispatch.OnEvent(view.OnAllStateButton, _ => new AdventurerRecoveryRunner.ClickAllStatusMsg()),
        Dispatch.OnEvent(
            view.OnPartyAdventurerCompactViewButton, _ => new PartyAdventurerCompactViewRunner.OpenMsg()),
        Dispatch.OnEvent(view.OnAutoPartyButton, _ => new LineupRunner.AskMessage()),
        Dispatch.OnEvent(view.OnPartyPresetListButton, _ =>
            new PartyPresetRunner.RequestGetPartyPresetAdventurersMessage(PopupPartyPresetUI.ViewType.Load)),
        Dispatch.OnEvent(view.OnBuyCountChanged, (count, _) =>
        {
            // Read before the new count is stored. Afterwards it would equal count, and
            // OnBuyCountChanged would see no change. Going from 1 to 10 sends (1, 10).
            var before = InGameContents.GetPartyBuyCount();
            InGameContents.SetBuyCount(InGameContents.BUYCOUNT_PARTYINFO_KEY, count);
            return new OnBuyCountChangedMessage(before, count);
        }));
}
