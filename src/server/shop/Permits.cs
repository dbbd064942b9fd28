namespace OSTREL.Server;

/// <summary>Rights to buy what is not for everybody. Missions and rankings give them, purchases use them up.</summary>
static class Permits
{
    static readonly TimeSpan Life = TimeSpan.FromDays(14);

    /// <summary>For so long the player still sees permits that have ended.</summary>
    static readonly TimeSpan Memory = TimeSpan.FromDays(14);

    public static UserAllowListElementData[] All(Call call) =>
    [
        .. call.Db.Query<UserAllowListElementData>(
            "SELECT * FROM user_shop_allow_list_element WHERE user_id = @player AND end_at > @oldest ORDER BY id",
            new { player = call.Player, oldest = call.Now - Memory }),
    ];

    /// <param name="num">So many purchases it allows.</param>
    /// <returns>The id of the player's row.</returns>
    public static uint Give(Call call, uint kind, int num) => call.Db.ExecuteScalar<uint>(
        """
        INSERT INTO user_shop_allow_list_element
            (user_id, shop_allow_list_element_id, purchasable_num, max_purchasable_num, end_at, created_at)
        VALUES (@player, @kind, @num, @num, @end, @now) RETURNING id
        """,
        new { player = call.Player, kind, num, end = call.Now + Life, now = call.Now });

    /// <summary>Uses up first what would end first. Refuses a player who has too few.</summary>
    public static void Use(Call call, uint kind, int count)
    {
        var usable = All(call).Where(one => one.ShopAllowListElementId == kind && one.CanBeUsed(call.Now));
        foreach (var permit in usable.OrderBy(one => one.EndAt))
        {
            var used = Math.Min(count, permit.PurchasableNum);
            call.Db.Execute(
                "UPDATE user_shop_allow_list_element SET purchasable_num = purchasable_num - @used WHERE id = @Id",
                new { used, permit.Id });
            count -= used;
        }
        Reasons.AllowanceUsedUp.Unless(count == 0);
    }
}
