namespace OSTREL.Server;

/// <summary>The one way in which tokens, items and chests come and go.</summary>
static class Belongings
{
    public const string Ut = "ut", Bt = "bt", Gt = "gt";

    /// <param name="player">Somebody else than the one who asks.</param>
    public static decimal Balance(Call call, string asset, uint? player = null) =>
        call.Db.QuerySingleOrDefault<decimal>(
            "SELECT balance FROM user_point WHERE user_id = @player AND asset = @asset",
            new { player = player ?? call.Player, asset });

    /// <inheritdoc cref="Balance"/>
    public static void AddPoints(Call call, string asset, decimal amount, uint? player = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        SetBalance(call, asset, Balance(call, asset, player) + amount, player);
    }

    /// <summary>Refuses a player who has too little.</summary>
    public static void Pay(Call call, string asset, decimal price)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(price);
        var balance = Balance(call, asset);
        (asset == Bt ? Reasons.NotEnoughBt : Reasons.NotEnoughUt).Unless(balance >= price);
        SetBalance(call, asset, balance - price);
    }

    public static UserItemData[] Items(Call call) =>
    [
        .. call.Db.Query<UserItemData>(
            """
            SELECT id, item_id, CAST(num AS TEXT) AS num FROM user_item
            WHERE user_id = @player AND num > 0 ORDER BY id
            """,
            new { player = call.Player }),
    ];

    /// <summary>Refuses what the player cannot carry.</summary>
    /// <returns>The id of the player's row.</returns>
    public static uint AddItem(Call call, uint item, long count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        Reasons.TooManyItems.Unless(RoomFor(call, GivenResourceData.RewardType.Item, item) >= count);
        return call.Db.ExecuteScalar<uint>(
            """
            INSERT INTO user_item (user_id, item_id, num) VALUES (@player, @item, @count)
            ON CONFLICT DO UPDATE SET num = num + @count RETURNING id
            """,
            new { player = call.Player, item, count });
    }

    /// <summary>The item that a row of the player holds. The row must be his and not empty.</summary>
    public static uint ItemOf(Call call, uint userItem)
    {
        var item = call.Db.ExecuteScalar<uint>(
            "SELECT item_id FROM user_item WHERE id = @userItem AND user_id = @player AND num > 0",
            new { userItem, player = call.Player });
        Reasons.NotEnoughItems.Unless(item != 0);
        return item;
    }

    /// <summary>Refuses a player who has too few.</summary>
    public static void TakeItem(Call call, uint item, long count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        var taken = call.Db.Execute(
            "UPDATE user_item SET num = num - @count WHERE user_id = @player AND item_id = @item AND num >= @count",
            new { player = call.Player, item, count });
        Reasons.NotEnoughItems.Unless(taken == 1 || count == 0);
    }

    /// <summary>Refuses what the player cannot carry.</summary>
    /// <returns>The own id of the last new chest.</returns>
    public static uint AddItemBox(Call call, uint kind, int count = 1)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        Reasons.TooManyBoxes.Unless(RoomFor(call, GivenResourceData.RewardType.ItemBox, kind) >= count);
        return call.Db.ExecuteScalar<uint>(
            """
            WITH RECURSIVE box(number) AS (
                SELECT 1 WHERE @count > 0 UNION ALL SELECT number + 1 FROM box WHERE number < @count)
            INSERT INTO user_item_box (user_id, item_box_id) SELECT @player, @kind FROM box;
            SELECT max(id) FROM user_item_box WHERE user_id = @player
            """,
            new { player = call.Player, kind, count });
    }

    /// <summary>How many more of something the player can carry. Only items and chests take room.</summary>
    public static double RoomFor(Call call, GivenResourceData.RewardType type, uint id)
    {
        var (owned, most) = type switch
        {
            GivenResourceData.RewardType.Item => (
                "SELECT num FROM user_item WHERE user_id = @player AND item_id = @id",
                MasterData.Item.GetData(id).Max),
            GivenResourceData.RewardType.ItemBox => (
                "SELECT count(*) FROM user_item_box WHERE user_id = @player AND item_box_id = @id AND NOT opened",
                MasterData.ItemBoxData.GetData(id).Max),
            _ => ("", 0),
        };
        return owned == ""
            ? double.PositiveInfinity
            : Math.Max(0, most - call.Db.ExecuteScalar<long>(owned, new { player = call.Player, id }));
    }

    public static UserPointData[] Points(Call call) =>
    [
        .. ((string[])[Ut, Bt, Gt]).Select(asset => new UserPointData
        {
            AssetName = asset, Balance = Times.Write(Balance(call, asset)),
        }),
    ];

    static void SetBalance(Call call, string asset, decimal balance, uint? player = null) => call.Db.Execute(
        """
        INSERT INTO user_point (user_id, asset, balance) VALUES (@player, @asset, @balance)
        ON CONFLICT DO UPDATE SET balance = @balance
        """,
        new { player = player ?? call.Player, asset, balance });
}
