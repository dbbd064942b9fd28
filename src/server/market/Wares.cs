using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>What is traded, apart from how much of it. It belongs to a player, or it lies on the market.</summary>
/// <param name="ProductId">An item or a chest.</param>
/// <param name="Name">Of the adventurer, or the label of a thing.</param>
sealed record Wares(MarketProductType Type, uint ProductId, string Name, UserAdventurerData? Adventurer = null)
{
    public string Asset =>
        MarketRules.TokenOf(Type, ProductId) == AssetType.UT ? Belongings.Ut : Belongings.Bt;

    public Goods Goods => Adventurer is { } person ? Goods.Of(person) : new(Type, ProductId);

    public double UsualPrice =>
        Adventurer is { } person ? UsualPrices.Of(person) : UsualPrices.Of(Type, ProductId) ?? 0;

    public static Wares Of(UserAdventurerData adventurer) =>
        new(MarketProductType.adventurers, 0, adventurer.Name, adventurer);

    public static Wares Of(MarketProductType type, uint id) => new(type, id, type == MarketProductType.items
        ? MasterData.Item.GetData(id).Name
        : MasterData.ItemBoxData.GetData(id).Name);

    /// <summary>Takes them from the player who asks.</summary>
    /// <param name="row">The row that holds them, or one of several chests.</param>
    public static Wares Take(Call call, ProductType type, uint row, int count)
    {
        switch (type)
        {
            case ProductType.user_adventurer:
                Reasons.NotAllowed.Unless(count == 1);
                return Of(Tokens.TakeAdventurer(call, row).Item2!);
            case ProductType.user_item:
                var item = MasterData.Item.GetData(Belongings.ItemOf(call, row));
                Reasons.NotAllowed.Unless(item.IsNft);
                Belongings.TakeItem(call, item.Id, count);
                return Of(MarketProductType.items, item.Id);
            default:
                return Of(MarketProductType.item_boxes, Tokens.TakeItemBoxes(call, row, count).Id);
        }
    }

    /// <summary>Gives them to the player who asks. He has to have room for them.</summary>
    public void Give(Call call, int count)
    {
        if (Adventurer is { } person)
            Guild.Return(call, person);
        else if (Type == MarketProductType.items)
            Belongings.AddItem(call, ProductId, count);
        else
            Belongings.AddItemBox(call, ProductId, count);
    }

    /// <summary>Gives them back. Nobody loses what was his, even if he has filled its place meanwhile.</summary>
    public void GiveBack(Call call, uint owner, int count)
    {
        if (Adventurer is { } person)
            Guild.Return(call, person, owner);
        else if (Type == MarketProductType.items)
            call.Db.Execute(
                """
                INSERT INTO user_item (user_id, item_id, num) VALUES (@owner, @ProductId, @count)
                ON CONFLICT DO UPDATE SET num = num + @count
                """,
                new { owner, ProductId, count });
        else
            for (; count > 0; count--)
                call.Db.Execute(
                    "INSERT INTO user_item_box (user_id, item_box_id) VALUES (@owner, @ProductId)",
                    new { owner, ProductId });
    }

    public static MarketProductDetail Describe(UserAdventurerData adventurer, uint product = 0) => new()
    {
        Adventurer = adventurer.Adventurer,
        MarketAdventurer = new()
        {
            Id = product, AdventurerId = adventurer.Adventurer!.Id, MarketProductId = product, Name = adventurer.Name,
            IntroductionNum = adventurer.introductionNum, ProficiencyNum = adventurer.ProficiencyNum,
            ProficiencyExperience = adventurer.ProficiencyExperience, AlchemicalPower = adventurer.AlchemicalPower,
            MiningPower = adventurer.MiningPower,
        },
    };
}
