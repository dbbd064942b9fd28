/*
 * Takes the player from choosing goods to having them on the market. An adventurer, an item or a
 * box each arrives by its own message, and Open turns it into a popup entity with a SellState.
 * SellPopup fills that window, adds what others ask and sends a SellMessage. OnSell checks the
 * price and asks the server, and OnSold closes windows and tells the player. The SellState stays
 * on the popup's entity all the while, so the messages need to carry only its id and what the
 * player has typed.
 */
namespace OSTREL.InGame;

/// <summary>
/// Putting something up for sale: chosen from a list or the bag, priced in a popup, taken by the server.
/// </summary>
public sealed partial class MyPageTabInfoRunner
{
    /// <summary>
    /// Counts different prices, not offers: offers at 5, 5, 7, 9 and 12 show 5, 7 and 9.
    /// </summary>
    const int ShownOthers = 3;

    Updater SellUpdater() => Updater.Batch(
        Updater.CaseOf<CheckPartyPresetSellMessage>(OnCheckPartyPresetSell),
        Updater.CaseOf<OfferMessage>(OnOffer),
        Updater.CaseOf<OpenAdventurerSellMessage>(OnOpenAdventurerSell),
        Updater.CaseOf<InGameInventoryItemRunner.OpenInventorySellMessage>(OnOpenInventorySell),
        Updater.CaseOf<InGameInventoryItemRunner.OpenItemBoxSellMessage>(OnOpenItemBoxSell),
        Updater.CaseOf<ExplainMessage>(OnExplain),
        Updater.CaseOf<SellMessage>(OnSell),
        Updater.CaseOf<SoldMessage>(OnSold));

    /// <summary>Asks first if the adventurer stands in a saved party.</summary>
    static Command OnCheckPartyPresetSell(World world, CheckPartyPresetSellMessage message)
    {
        // The same command serves both ways: it is returned at once, or waits behind the OK
        // button. Cancelling therefore opens nothing.
        var open = Dispatch.Just(_ => new OpenAdventurerSellMessage(message.UserAdventurerId));
        if (!PlayerData.UserPartyPresets.IsExistPresetAdventurer(message.UserAdventurerId))
            return open;
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_PartyPresetMarketSellConfirmDialog_TEXT"),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"), isClose: true,
            OkCommand: open);
        return Command.None;
    }

    /// <summary>He is asked once, and not for what is gone by now.</summary>
    static Command OnOffer(World world, OfferMessage message)
    {
        // Cleared before the search, so that goods which cannot be found are not looked for again
        // either.
        world.Entities.InspectFirst<State>((ref state) => state.Wanted = null);
        var id = message.Ware.Id;
        if (message.Ware.Type == GivenResourceData.RewardType.Item)
            return InGameInventoryItemRunner.Find(world, id) is { } thing
                ? Dispatch.Just(_ => new InGameInventoryItemRunner.OpenInventorySellMessage(thing))
                : Command.None;
        // The id names a kind of box, and the player may have several of it. The first in the
        // shelf's order for selling is taken, and an empty result opens nothing.
        return BoxShelf.Sort(
            PlayerData.UserItemBoxes.GetAll(), kind => kind.Id == id, seen: [], isSellMode: true) is [var box, ..]
                ? Dispatch.Just(_ => new InGameInventoryItemRunner.OpenItemBoxSellMessage(box))
                : Command.None;
    }

    static Command OnOpenAdventurerSell(World world, OpenAdventurerSellMessage message)
    {
        // Looked up only now, since the question about the party may have stood open for a while.
        // If the adventurer is gone, no popup opens.
        if (PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out var adventurer))
            Open(world, ProductType.user_adventurer, adventurer.Id, new()
            {
                MarketProductType = MarketProductType.adventurers, Quantity = 1,
                MarketProductDetail = MarketLooks.DetailOf(adventurer),
            });
        return Command.None;
    }

    static Command OnOpenInventorySell(World world, InGameInventoryItemRunner.OpenInventorySellMessage message)
    {
        // Two ids are at work: Id is the row in the bag that is sold, ItemId the kind of thing
        // that buyers see. Quantity is the whole stock and so the upper limit for the sale.
        Open(world, ProductType.user_item, message.UserItemData.Id, new()
        {
            MarketProductType = MarketProductType.items, ProductId = message.UserItemData.ItemId,
            Quantity = LargeNumberExtra.Parse(message.UserItemData.Count),
        });
        return Command.None;
    }

    static Command OnOpenItemBoxSell(World world, InGameInventoryItemRunner.OpenItemBoxSellMessage message)
    {
        var box = message.ItemBoxContent;
        Open(world, ProductType.user_item_box, box.UserItemBoxId, new()
        {
            MarketProductType = MarketProductType.item_boxes, ProductId = box.ItemBoxData.Id, Quantity = box.Value,
        });
        return Command.None;
    }

    /// <summary>
    /// The goods are built as a market offer without price or seller, so that the MarketLooks
    /// functions can name and draw them like any other offer.
    /// </summary>
    static void Open(World world, ProductType type, uint row, MarketProductData goods) => world.CreateEntity(
        new PopupRunner.State
        {
            TitleName = Localizer.GetString(
                type == ProductType.user_adventurer ? "MARKET_SELL_TITLE_PERSON" : "MARKET_SELL_TITLE"),
        },
        new SellState(type, row, goods));

    Command SellPopup() => PopupRunner.SpawnContent<SellState, SellDetailUI>(
        popups, () => new SellDetailUI(), (state, entity, world, view) =>
        {
            var (id, goods, token) = (entity.Id, state.Goods, MarketLooks.TokenOf(state.Goods));
            // The head comes with its own command for the detail button. It has to be part of the
            // batch below, or that button does nothing.
            var (card, binding) = HeadOf(world, state);
            view.Goods = card;
            view.Show(new(
                (int)goods.Quantity, ShopLooks.IconOf(token), MarketRules.FeeOf(token),
                goods.MarketProductDetail is null ? "" : MarketLooks.NameOf(goods)));
            // Dividing the ticks gives the number of the current minute, so ShowTime runs when the
            // minute changes and not on each tick. Quantity, price and duration are read from the
            // view at the press, not when the popup is bound.
            return Command.Batch(
                binding, ReadOthers(world, goods, view),
                Render.OnChanged(_ => GameTimer.Now.Ticks / TimeSpan.TicksPerMinute, (_, _, _) => view.ShowTime()),
                Orders.BindWaiting(id, isWaiting => view.IsWaiting = isWaiting),
                Dispatch.OnEvent(view.OnSellButtonClicked, _ =>
                    new SellMessage(id, view.Quantity, view.Price, view.Duration)));
        });

    static Command OnExplain(World world, ExplainMessage message) => PopupRunner.Open(
        world, message.Goods.MarketProductType == MarketProductType.item_boxes
            ? BoxWords.TitleOf(MasterData.ItemBoxData.GetData(message.Goods.ProductId))
            : "INGAME_InventoryDetailsUI_TITLE",
        new ExplainedState(message.Goods));

    /// <summary>
    /// The window starts as an empty Overlay, because its content can be made only once the state
    /// and the world are known.
    /// </summary>
    Command ExplainedPopup() => PopupRunner.SpawnContent<ExplainedState, Overlay>(
        popups, () => new() { Shrink = 1 }, (state, _, world, window) =>
        {
            var (view, binding) = MarketPopup.Explain(world, state.Goods);
            window.Children = [view];
            return binding;
        });

    /// <summary>The price needs the room. Who wants to know more finds it behind a button.</summary>
    static (Node, Command) HeadOf(ReadOnlyWorld world, SellState state)
    {
        var rules = Rules.Of(world);
        // The goods have no price yet, so the card is made with 0. There is no purse, as nobody is
        // buying here.
        var card = MarketLooks.CardOf(rules, state.Goods with { Price = "0" }, purse: null);
        // A card shows either a thing or a person. Without a thing, the code below relies on
        // Person and on the adventurer's detail being there.
        if (card.Thing is { } thing)
        {
            var line = new MarketHeadUI(card.Name, thing, MarketLooks.HasContent(state.Goods));
            return (line, Dispatch.OnEvent(line.OnDetailClicked, _ => new ExplainMessage(state.Goods)));
        }
        // The damage on the card is replaced by the strength that the rules give this adventurer
        // abroad.
        var head = new MarketHeadUI(card.Name, card.Person! with
        {
            Damage = (double)rules.StrengthAbroad(MarketLooks.AdventurerOf(state.Goods.MarketProductDetail!)),
        });
        // The row id is the adventurer's own id here, as OnOpenAdventurerSell passed it to Open.
        return (head, Dispatch.OnEvent(head.OnDetailClicked, _ => new AdventurerDetailRunner.OpenMsg(
            state.SellProductId, AdventurerDetailUI.OpenType.Sell, ForceDisableEffectBadge: false)));
    }

    /// <summary>Shows what others ask: nobody can name a price who does not know theirs.</summary>
    static Command ReadOthers(ReadOnlyWorld world, MarketProductData goods, SellDetailUI view)
    {
        // Needed to leave out the player's own offers, which say nothing about what others ask.
        var own = world.Entities.First<UserState>().Unwrap(user => user.Hash, "");
        return Command.FromTask(async cancel =>
        {
            // Sold offers are left out whatever the player's switch says. Like asks for the
            // cheapest first, so one page is enough for the lowest prices. Prices are compared as
            // shown text, so two that look the same count once. If the request fails, the view
            // stays as it is.
            var found = await MarketWishes.Like(goods).Search(page: 1, excludesSoldOut: true, cancel);
            if (found.Response is GetMarketProductResponse others)
                view.ShowOthers(
                [
                    .. others.MarketProductDatas.Where(offer => offer.SellerUserHash != own)
                        .Select(offer => ShopLooks.TextOf(MarketLooks.PriceOf(offer))).Distinct().Take(ShownOthers),
                ]);
        });
    }

    Command OnSell(World world, SellMessage message)
    {
        // The popup may have closed since the press. Then there is nothing left to sell.
        if (!world.Entities.Get<SellState>(message.EntityId).TryGet(out var popup))
            return Command.None;
        // Both limits are themselves allowed. Outside them only a message opens: the sale popup
        // stays, and the player can correct his price.
        var isTooLow = message.Price < (double)MarketRules.LowestPrice;
        if (isTooLow || message.Price > (double)MarketRules.HighestPrice)
        {
            PopupRunner.OpenMessagePopup(
                world, "", Localizer.GetString(isTooLow ? "MYPAGE_SELLPRICE_SMALLER" : "MYPAGE_SELLPRICE_GREATER"),
                Localizer.GetString("COMMON_Common_OK"));
            return Command.None;
        }
        return Orders.Place(world, message.EntityId, async cancel =>
        {
            var (delivery, _) = await Orders.Send(ShopMarketInfoUI.TabType.MyPage, cancel, () =>
                ApiList.CreateMarketProduct(
                    cancel, popup.Type, popup.SellProductId, message.Price, message.Quantity, message.Duration));
            // The stall is read before SoldMessage goes out, so it already holds the new offer
            // when the windows close.
            if (delivery == Delivery.Done)
                await SyncStall(cancel);
            // Whoever is for sale does nothing for the guild any more.
            if (delivery == Delivery.Done && popup.Type == ProductType.user_adventurer)
                await PlayerData.UserAdventurer.RequestAllData(cancel);
            // The SellState goes along, because OnSold needs the type and the name of the goods.
            return new SoldMessage(message.EntityId, popup, delivery);
        });
    }

    /// <summary>
    /// After a thing the bag stays open for the next one. After an adventurer all windows close.
    /// </summary>
    Command OnSold(World world, SoldMessage message) =>
        Orders.Receive(world, message.EntityId, message.Delivery, () =>
        {
            SE.Play(SEType.CoinDrop);
            var isPerson = message.Sold.Type == ProductType.user_adventurer;
            var word = Localizer.GetStringFormat(
                isPerson ? "MARKET_SELL_DONE_PERSON" : "MARKET_SELL_DONE", MarketLooks.NameOf(message.Sold.Goods));
            // The three commands run as one batch, so reading the belongings does not wait for the
            // toast.
            return Command.Batch(
                isPerson ? PopupRunner.CloseAll(popups) : PopupRunner.ClosePopup(popups, message.EntityId),
                Command.FromTask(async cancel =>
                {
                    // Once the window is gone, the market has a better place for it than over its sign.
                    var screen = GameContext.Current.Get<Screen>();
                    // For a thing the condition holds at once. The bag is still open then, and
                    // waiting for no windows would hold the toast back until the player closes it.
                    // For an adventurer it waits until the last window has gone.
                    await Frames.Current.WaitUntil(() => !isPerson || screen.Windows.Count == 0, cancel);
                    await screen.ShowToast(word, "sell");
                }),
                ReadBelongings);
        });
}
