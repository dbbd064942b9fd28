using Dapper;
using OSTREL.InGame;
using OSTREL.Localization;
using static Tests.MarketStage;

namespace Tests;

static class MarketPictures
{
    [Picture("market-guest")]
    static Screen Guest() => OpenAsGuest().Screen;

    [Picture("market-register")]
    static Screen Register() => Tap(OpenAsGuest(), "MARKET_GUEST_REGISTER");

    [Picture("market-people")]
    static Screen People() => Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS").Screen;

    [Picture("market-things")]
    static Screen Things() => Open("SHOP_TAB_MARKET", "SHOP_ITEMS").Screen;

    [Picture("market-favourites")]
    static Screen Favourites() => Open("SHOP_TAB_MARKET", "MARKET_FAVOURITES").Screen;

    [Picture("market-adventurer")]
    static Screen Adventurer() => Look(Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS"), place: 1);

    [Picture("market-item")]
    static Screen Item() => Look(Open("SHOP_TAB_MARKET", "SHOP_ITEMS"), place: 0);

    [Picture("market-welcome")]
    static Screen Newcomer()
    {
        var stage = Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS");
        Look(stage, place: 1);
        Tap(stage, "SHOP_Common_BUY");
        stage.PlayUntil(() => stage.Screen.Shows("GoOn"));
        stage.Play(1);
        return stage.Screen;
    }

    [Picture("market-filter")]
    static Screen Filter() => Tap(Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS"), "MARKET_FILTER");

    [Picture("market-itemfilter")]
    static Screen ItemFilter() => Tap(Open("SHOP_TAB_MARKET", "SHOP_ITEMS"), "MARKET_FILTER");

    [Picture("stall-empty")]
    static Screen Stall() => Open("SHOP_TAB_MINE", "SHOP_ITEMS").Screen;

    [Picture("stall-bag")]
    static Screen Bag() => Tap(Open("SHOP_TAB_MINE", "SHOP_ITEMS"), "MARKET_SELLITEM");

    [Picture("stall-people")]
    static Screen PeopleToSell() => Tap(Open("SHOP_TAB_MINE", "SHOP_ADVENTURERS"), "MARKET_SELLADVENTURER");

    [Picture("stall-sell-item")]
    static Screen SellItem() => Sell("SHOP_ITEMS", "MARKET_SELLITEM", "ITEM_501_NAME", "1.9");

    [Picture("stall-sell-box")]
    static Screen SellBox() =>
        Sell("SHOP_ITEMS", "MARKET_SELLITEM", "INGAME_InventoryInfoUI_ITEMBOX", "ITEMBOX_002_NAME", "8");

    [Picture("stall-sell-adventurer")]
    static Screen SellAdventurer() => Sell("SHOP_ADVENTURERS", "MARKET_SELLADVENTURER", "Rosalind", "2.4");

    [Picture("stall-own")]
    static Screen Own() => OpenStall().Screen;

    [Picture("stall-offer")]
    static Screen Offer() => Look(OpenStall(), place: 0);

    static HallStage OpenStall()
    {
        var stage = Open("SHOP_TAB_MINE", "SHOP_ITEMS");
        stage.Write(db => db.Execute("UPDATE market_product SET user_id = 1"));
        Tap(stage, "SHOP_ADVENTURERS", "SHOP_ITEMS");
        return stage;
    }

    /// <summary>Somebody and something sold, and something that nobody wanted.</summary>
    [Picture("stall-sold")]
    static Screen Sold()
    {
        var stage = Open("SHOP_TAB_MINE", "SHOP_ITEMS");
        Preferences.SetString(InGameContents.READ_MYPAGE_TIME, "2026-12-24T08:30:00Z");
        stage.Write(db => db.Execute(
            """
            INSERT INTO market_trade (market_product_id, seller_id, seller_user_hash, seller_name, buyer_user_hash,
                buyer_name, product_type, product_id, purchase_quantity, price, created_at, name, adventurer)
            SELECT 1, 1, 'a', 'Anna', 'b', 'Berta', 'adventurers', 0, 1, '7.5', '2026-12-24T09:00:00Z', name,
                json_object('name', name, 'adventurer', json(adventurer)) FROM user_adventurer WHERE name = 'Rosalind'
            UNION ALL SELECT 2, 1, 'a', 'Anna', 'c', 'Upper Spiders', 'items', 2, 3, '1.9', '2026-12-24T08:00:00Z',
                'ITEM_002_NAME', NULL
            UNION ALL SELECT 3, 1, 'a', 'Anna', 'a', 'Anna', 'item_boxes', 2, 2, '99', '2026-12-23T08:00:00Z', '', NULL
            """));
        return Tap(stage, "MARKET_SOLDLOG");
    }

    static Screen Sell(string tab, params string[] wayAndPrice)
    {
        var stage = Open("SHOP_TAB_MINE", tab);
        Tap(stage, wayAndPrice[..^1]);
        Type(stage, "UnitPrice", wayAndPrice[^1]);
        return stage.Screen;
    }
}
