namespace OSTREL.InGame;

/// <summary>The panel and the player's hands on it.</summary>
public sealed partial class PartyInfoUIRunner
{
    Command Bind(EntityId tab, PartyInfoUI view)
    {
        var looks = new PartyLooks(view);
        return Command.Batch(
            Dispatch.Just(world => new RequestGetPartyDataMessage(
                world.Entities.Get<State>(tab).WithDefault(default).LevelCap)),
            Render.OnEveryFrame((_, world) => looks.Show(world)),
            Dispatch.OnChanged(
                world => Run.Of(world).Gold,
                (_, _, _) => new RecalculateMessage()),
            Dispatch.OnChanged(
                world => world.Entities.First<InGamePartyRunner.LogicUpdateState>().WithDefault(default).IsUpdate,
                (_, _, _) => new RecalculateMessage()),
            Dispatch.WithEntity<State>(tab).OnChanged(
                (state, _) => state.IsReady,
                (isReady, _, _) => isReady
                    ? new ReadToGoMessage(view.AutoPartyButtonTrans)
                    : Maybe<ReadToGoMessage>.Nothing),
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
            BindOrders(view));
    }

    Command BindOrders(PartyInfoUI view) => Command.Batch(
        Dispatch.OnEvent(view.OnConsumeEvent, Buy),
        Dispatch.OnEvent(view.OnChangePartyEvent, (order, _) => new AdventurerDetailRunner.OpenMsg(
            view.Slots[order - 1].UserAdventurerId, order, AdventurerDetailUI.OpenType.Edit,
            ForceDisableEffectBadge: false)),
        Dispatch.OnEvent(view.OnAdventurerList, _ => new AdventurerListRunner.OpenMsg(
            AdventurerListGroupUI.OpenType.Normal, TotalSlotOrder: 0, SelecedUserAdventuerId: 0)),
        Dispatch.OnEvent(view.OnCallEverybody, _ => new CallEverybodyMessage()),
        Dispatch.OnEvent(view.OnAllBCButton, _ => new AdventurerRecoveryRunner.ClickAllMiningPowerMsg()),
        Dispatch.OnEvent(view.OnAllStateButton, _ => new AdventurerRecoveryRunner.ClickAllStatusMsg()),
        Dispatch.OnEvent(
            view.OnPartyAdventurerCompactViewButton, _ => new PartyAdventurerCompactViewRunner.OpenMsg()),
        Dispatch.OnEvent(view.OnAutoPartyButton, _ => new AutoPartyRunner.OnClickAutoPartyMessage()),
        Render.OnEvent(view.OnAutoPartyButton, _ => footer.LoadDisplay(true)),
        Dispatch.OnEvent(view.OnPartyPresetListButton, _ =>
            new PartyPresetRunner.RequestGetPartyPresetAdventurersMessage(PopupPartyPresetUI.ViewType.Load)),
        Dispatch.OnEvent(view.OnPartyPresetSaveButton, _ => new PartyPresetRunner.OpenPartyPresetSaveDialogMessage()),
        Dispatch.OnEvent(view.OnBuyCountChanged, (count, _) =>
        {
            var before = InGameContents.GetPartyBuyCount();
            Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, count);
            return new OnBuyCountChangedMessage(before, count);
        }));

    static OnCoinConsumeMessage Buy(int order, ReadOnlyWorld world)
    {
        var entities = world.Entities;
        var found = entities.FirstEntity<SlotCoinConsumeState>((_, other) => other.Order == order);
        var offer = found.Get<SlotCoinConsumeState>().WithDefault(default);
        var level = entities.First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == order)
            .Unwrap(slot => slot.Level, 0) + offer.CalculateBuyCount;
        var isTooHigh = offer.CoinConsumType == CoinConsumType.SlotLevelUp
            && level > entities.First<State>().Unwrap(tab => tab.LevelCap, 0);
        var isTooDear = Run.Of(entities).Gold < offer.Cost;
        return new(
            Blocking: isTooHigh || isTooDear || offer.ProgressType != CoinConsumeProgressType.None,
            found.Unwrap(entity => entity.Id, EntityId.None), level, IsAutoDebug: false);
    }
}
