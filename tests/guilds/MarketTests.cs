using OSTREL.Database;
using OSTREL.Generator;
using OSTREL.Server;

namespace Tests;

/// <summary>What the other guilds sell and buy, worked out anew at every look.</summary>
public class MarketTests
{
    static readonly DateTime Start = new(2027, 3, 1, 18, 30, 0, DateTimeKind.Utc);
    static readonly Goods Shard = new(MarketProductType.items, 503);

    readonly Market market = new(new Newcomers());

    public MarketTests()
    {
        GameContext.Current = new();
        MasterContent.Load();
    }

    [Fact]
    public void An_offer_stays_what_it_is_and_only_gets_less()
    {
        var known = new Dictionary<uint, MarketOffer>();
        for (var now = Start; now < Start.AddDays(9); now = now.AddHours(7))
        {
            var open = market.Open(now);
            Assert.Equal(open.Count, open.Select(offer => offer.Id).Distinct().Count());
            foreach (var offer in open)
            {
                Assert.True(offer.OpenedAt <= now && now < offer.EndsAt);
                Assert.Equal(offer, market.Find(offer.Id, now));
                if (known.TryGetValue(offer.Id, out var before))
                {
                    Assert.True(offer.Quantity <= before.Quantity);
                    Assert.Equal(before with { Quantity = offer.Quantity }, offer);
                }
                known[offer.Id] = offer;
            }
        }
        Assert.All(known.Keys, id => Assert.Null(market.Find(id, Start.AddDays(20))));
        Assert.Null(market.Find(1, Start)); // a real player's
    }

    [Fact]
    public void An_adventurer_is_the_same_for_every_server()
    {
        var offer = market.Open(Start).First(offer => offer.Goods.Type == MarketProductType.adventurers);
        var (first, second) = (market.PersonOf(offer), new Market(new()).PersonOf(offer));

        Assert.Equal(Json.Write(first), Json.Write(second));
        Assert.Equal(offer.Goods, Goods.Of(first));
        Assert.Equal(
            offer.Goods.Mastery, MasterData.AdventurerProficiency.FindByRarityAndExperience(
                first.Adventurer!.Rarity, first.ProficiencyExperience).ProficiencyNum);
    }

    [Fact]
    public void Pages_hold_every_offer_once_while_time_goes_on()
    {
        var lists = new OpenLists();
        var wanted = MarketProductItemsFilter.GetDefaultData();
        MarketOffer[] Page(int page)
        {
            var moment = lists.MomentOf(1, "items", page, Start.AddSeconds(20 * page));
            return MarketSearch.Page(
                MarketSearch.Items(market.Open(moment), wanted), new() { Price = OrderBy.desc }, page);
        }

        var pages = Enumerable.Range(1, 1000).Select(Page).TakeWhile(page => page.Length > 0).ToArray();

        var all = pages.SelectMany(page => page).ToArray();
        Assert.All(pages[..^1].Take(40), page => Assert.Equal(MarketSearch.PageSize, page.Length));
        Assert.Equal(all.Length, all.Select(offer => offer.Id).Distinct().Count());
        var prices = all.Select(offer => offer.Price).ToArray();
        Assert.Equal(prices.OrderDescending(), prices);
    }

    /// <summary>There are more buttons on the market than keys.</summary>
    [Fact]
    public void Who_comes_for_the_first_time_sees_what_is_of_use()
    {
        var first = MarketSearch.Page(
            MarketSearch.Items(market.Open(Start), MarketProductItemsFilter.GetDefaultData()),
            MarketProductOrderBy.GetDefaultData(), page: 1);
        Assert.DoesNotContain(first, offer => offer.Goods is
        {
            Type: MarketProductType.items, ProductId: >= 601 and <= 607,
        });
    }

    [Fact]
    public void A_filter_finds_exactly_those_who_fit()
    {
        var open = market.Open(Start).Where(offer => offer.Goods.Type == MarketProductType.adventurers).ToArray();
        var wanted = new MarketProductAdvFilter
        {
            Rarity = [Rarity.rare, Rarity.epic], Race = [Race.elf], Job = [Job.nin, Job.mag], Sex = [Sex.female],
            ProficiencyNum = 2, IntroductionNum = 3, AlchemicalPower = 100,
        };

        var found = MarketSearch.Adventurers(open, wanted).Select(offer => offer.Id).ToHashSet();

        Assert.NotEmpty(found);
        Assert.All(open, offer => Assert.Equal(
            market.PersonOf(offer) is
            {
                ProficiencyNum: >= 2, AlchemicalPower: >= 100, introductionNum: <= 2,
                Adventurer: { Rarity: "rare" or "epic", Race: "elf", Job: "nin" or "mag", Sex: "female" },
            },
            found.Contains(offer.Id)));
        Assert.Equal(open.Length, MarketSearch.Adventurers(open, MarketProductAdvFilter.GetDefaultData()).Count());
    }

    [Theory]
    [InlineData(0.3, 0, 0, 0.2)]
    [InlineData(1, 0, 0.2, 1)]
    [InlineData(1, 9, 2, 10)] // nobody gets rich by dividing his goods into many offers
    [InlineData(1.06, 0, 9999, 9999)]
    [InlineData(99999, 0, 9999, 9999)]
    public void The_price_says_how_long_it_takes(double share, int own, double least, double most)
    {
        var usual = MarketGoods.Find(Shard)!.Price;
        var pull = market.PullOf(Shard, usual, (decimal)(share * usual), own, Start);
        var hours = Enumerable.Range(0, 301).Select(number =>
            Buyers.Visits(Fate.World[number], pull, 1, 1).Select(visit => visit.After * 24)
                .DefaultIfEmpty(9999).First());
        Assert.InRange(hours.Order().ElementAt(150), least, most);
    }

    [Fact]
    public void Nobody_buys_at_the_market_to_sell_there()
    {
        Assert.All(market.Open(Start), offer =>
        {
            var usual = offer.Goods.Type == MarketProductType.adventurers
                ? UsualPrices.Of(market.PersonOf(offer))
                : UsualPrices.Of(offer.Goods.Type, offer.Goods.ProductId);
            Assert.True((double)offer.Price > 0.95 * UsualPrices.MostPaid * usual, $"{offer} usually costs {usual}.");
        });
    }

    [Fact]
    public void Only_what_may_be_traded_is_traded()
    {
        var all = MarketGoods.All;
        Assert.Equal(all.Length, all.Select(goods => goods.Id).Distinct().Count());
        Assert.All(all, goods =>
        {
            Assert.InRange(goods.Id, 1u, MarketStall.LastGoods);
            Assert.InRange(goods.Stalls, 1, MarketStall.Most);
            Assert.True(goods.Type switch
            {
                MarketProductType.items => MasterData.Item.GetData(goods.ProductId!.Value).IsNft,
                MarketProductType.item_boxes => MasterData.ItemBoxData.GetData(goods.ProductId!.Value).IsNft,
                _ => goods.Rarity is not (null or AdventurerType.Rarity.common or AdventurerType.Rarity.genesis),
            });
        });
        Assert.Equal(MarketProductItemsFilter.GoodsCount, all.Count(goods => goods.ProductId is not null));
    }

    [Fact]
    public void Nobody_gets_rich_by_carrying_things_to_the_market()
    {
        // What a caravan coin is worth to whoever wants union tokens.
        const double UtOfBt = 10;

        // After the fee. What the market does not know brings nothing.
        static double Worth(string type, uint id, double number) => number * (type switch
        {
            "ut" => 1,
            "item" => 0.95 * MarketGoods.Find(new(MarketProductType.items, id))?.Price ?? 0,
            "item_box" => 0.95 * MarketGoods.Find(new(MarketProductType.item_boxes, id))?.Price ?? 0,
            _ => 0,
        });

        var shop = House.Read<ShopProductData>("shop_products").Value.Where(product => product.LimitQuantity == 0);
        Assert.All(shop, product =>
        {
            var worth = product.RewardType != "bundle"
                ? Worth(product.RewardType, product.RewardId, 1)
                : MasterData.ShopBundlesData.GetAll().Where(part => part.GroupId == product.RewardId)
                    .Sum(part => Worth(part.RewardType, part.RewardId, (double)part.Num));
            var price = double.Parse(product.SalePrice == "" ? product.Price : product.SalePrice, Times.Plain)
                * (product.ShopFtType == "bt" ? UtOfBt : 1);
            Assert.True(worth < price, $"Shop product {product.Id} costs {price} and is worth {worth:0.00}.");
        });

        // A chest at its cheapest, with its key, against what the luckiest party finds in it.
        var lots = MasterData.ItemBoxLotWeight.GetAll().GroupBy(lot => (uint)lot.LotGroup).ToDictionary(
            group => group.Key, group => group.Sum(lot => lot.Weight * Worth(lot.RewardType, lot.RewardId, lot.Num))
                / group.Sum(lot => lot.Weight));
        Assert.All(MarketGoods.All.Where(goods => goods.Type == MarketProductType.item_boxes), goods =>
        {
            var box = MasterData.ItemBoxData.GetData(goods.ProductId!.Value);
            var best = box.LotteryType switch
            {
                "weight" => lots[box.LotteryGroupId],
                "luck" => MasterData.ItemBoxLotLucks.GetAll().Where(row => row.LotGroup == box.LotteryGroupId)
                    .Max(row => lots[row.LotTableId]),
                _ => 0,
            };
            var key = box.HaveTrap() ? 0 : Worth("item", box.KeyItemId ?? 0, 1);
            Assert.True(0.85 * goods.Price + key > best, $"Chest {box.Id} costs {goods.Price} and brings {best:0.00}.");
        });
    }
}
