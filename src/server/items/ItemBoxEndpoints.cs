using static OSTREL.Database.Master.TrapData;

namespace OSTREL.Server;

/// <summary>
/// The player's boxes and all ways to open them: at once, with a key, past a trap, by waiting, for UT.
/// </summary>
public sealed class ItemBoxEndpoints(ItemBoxes boxes) : IEndpoints
{
    /// <summary>What the player may know of his boxes.</summary>
    const string Known = "id, item_box_id, opened, checked_trap, confirmed_trap, openable_at";

    const string IsUnchecked = "checked_trap = ''", IsWaiting = "openable_at = ''",
        IsTicking = "openable_at > @soon", IsDue = "openable_at <> '' AND openable_at <= @soon";

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetItemBox, call => new GetItemBoxResponse
        {
            UserItemBoxes = Read(call, "user_id = @player AND NOT opened ORDER BY item_box_id, id"),
        });
        routes.Map(ApiTable.ItemBoxOpen, Open);
        routes.Map(ApiTable.ItemBoxOpenMultiple, OpenMultiple);
        routes.Map(ApiTable.ItemBoxOpenByUT, OpenByUT);
        routes.Map(ApiTable.ItemBoxOpenByUTMultiple, OpenByUTMultiple);
        routes.Map(ApiTable.ItemBoxStartOpen, StartOpen);
        routes.Map(ApiTable.ItemBoxStartOpenMultiple, StartOpenMultiple);
        routes.Map(ApiTable.ItemBoxCheckTrap, CheckTrap);
    }

    /// <summary>Opens one box past its trap, with the key or with the player's guess.</summary>
    ItemBoxOpenResponse Open(Call call)
    {
        var request = call.Read<ItemBoxOpenRequest>();
        var (box, run) = (ItemBoxes.Find(call), Runs.Find(call, request.UserDungeonId));
        var kind = MasterData.ItemBoxData.GetData(box.Kind);
        if (request.UseKey || !kind.HaveTrap())
            return OpenAll(call, kind, [box], run, request.UseKey);

        Reasons.NotAllowed.Unless(!kind.IsTimed);
        var trap = box.RealTrap == "" ? Traps.Draw(kind, call.Dice) : StringToType(box.RealTrap);
        var isDisarmed = StringToType(request.SelectTrap ?? "") == trap;
        var victims = isDisarmed ? [] : Traps.Spring(call, run, trap);
        return Answer(boxes.Open(call, [box], run)) with
        {
            Trap_Type = TypeToString(trap),
            EffectedUserDungeonAdventurers = victims,
        };
    }

    ItemBoxOpenResponse OpenMultiple(Call call)
    {
        var request = call.Read<ItemBoxOpenMultipleRequest>();
        var kind = KindOf(request.ItemBoxId);
        var owned = ItemBoxes.Take(call, kind, request.OpenNum, kind.IsTimed ? IsDue : IsUnchecked);
        return OpenAll(call, kind, owned, Runs.Find(call, request.UserDungeonId), request.UseKey);
    }

    ItemBoxOpenResponse OpenAll(
        Call call, ItemBoxData kind, ItemBoxes.Owned[] owned, UserDungeonData run, bool usesKey)
    {
        Reasons.NotAllowed.Unless(kind.IsTimed
            ? owned.All(box => ItemBoxes.IsDue(call, box))
            : usesKey == kind.NeedsKey && (usesKey || !kind.HaveTrap()));
        if (kind.NeedsKey)
            Belongings.TakeItem(call, kind.KeyItemId!.Value, owned.Length);
        return Answer(boxes.Open(call, owned, run));
    }

    /// <summary>Skips what is left of one box's time.</summary>
    ItemBoxOpenResponse OpenByUT(Call call)
    {
        var request = call.Read<ItemBoxOpenByUTRequest>();
        var box = ItemBoxes.Find(call);
        Reasons.NotAllowed.Unless(box.OpenableAt != "");
        return Skip(call, [box], request.UserDungeonId, request.ConsumptionUt);
    }

    /// <summary>Opens the boxes that were wound up last: the client has just done so.</summary>
    ItemBoxOpenResponse OpenByUTMultiple(Call call)
    {
        var request = call.Read<ItemBoxOpenByUTMultipleRequest>();
        var owned = ItemBoxes.Take(
            call, KindOf(request.ItemBoxId), request.OpenNum, IsTicking, order: "openable_at DESC, id");
        return Skip(call, owned, request.UserDungeonId, request.ConsumptionUt);
    }

    ItemBoxOpenResponse Skip(Call call, ItemBoxes.Owned[] owned, uint run, double shown)
    {
        var kind = MasterData.ItemBoxData.GetData(owned[0].Kind);
        var left = Math.Max(0, (int)(Times.Read(owned[0].OpenableAt) - call.Now).TotalSeconds);
        var price = (decimal)kind.CalculateTokenCost(left, owned.Length);
        // Between its clock and ours a minute may have begun.
        var minute = (decimal)kind.CalculateTokenCost(1, owned.Length);
        Prices.Check(price, shown, minute);
        Belongings.Pay(call, Belongings.Ut, Math.Clamp((decimal)shown, 0, price));
        return Answer(boxes.Open(call, owned, Runs.Find(call, run)));
    }

    static ItemBoxStartOpenResponse StartOpen(Call call)
    {
        var box = ItemBoxes.Find(call);
        Reasons.NotAllowed.Unless(box.OpenableAt == "");
        return new() { UserItemBox = WindUp(call, [box]).Single() };
    }

    static ItemBoxStartOpenMultipleResponse StartOpenMultiple(Call call)
    {
        var request = call.Read<ItemBoxStartOpenMultipleRequest>();
        return new()
        {
            UserItemBoxs = WindUp(
                call, ItemBoxes.Take(call, KindOf(request.ItemBoxId), request.OpenNum, IsWaiting)),
        };
    }

    static UserItemBox[] WindUp(Call call, ItemBoxes.Owned[] owned)
    {
        var kind = MasterData.ItemBoxData.GetData(owned[0].Kind);
        Reasons.NotAllowed.Unless(kind.IsTimed);
        var ids = owned.Select(box => box.Id).ToArray();
        call.Db.Execute(
            "UPDATE user_item_box SET openable_at = @end WHERE id IN @ids",
            new { end = call.Now + TimeSpan.FromSeconds(kind.OpenTime!.Value), ids });
        return Read(call, "id IN @ids ORDER BY id", ids);
    }

    /// <summary>The party may look once. It sees which trap it is, or at least a true sign of it.</summary>
    static ItemBoxCheckTrapResponse CheckTrap(Call call)
    {
        var (box, run) = (ItemBoxes.Find(call), Runs.Find(call, call.Read<ItemBoxCheckTrapRequest>().UserDungeonId));
        var kind = MasterData.ItemBoxData.GetData(box.Kind);
        Reasons.NotAllowed.Unless(kind.HaveTrap() && !kind.IsTimed);
        if (box.CheckedTrap == "")
        {
            var real = Traps.Draw(kind, call.Dice);
            var (seen, known) = Traps.IsRecognized(call, run) ? (real, real) : (Traps.SignOf(real), TrapType.None);
            call.Db.Execute(
                """
                UPDATE user_item_box SET real_trap = @real, checked_trap = @seen, confirmed_trap = @known WHERE id = @Id
                """,
                new { real = TypeToString(real), seen = TypeToString(seen), known = TypeToString(known), box.Id });
        }
        return new() { UserItemBox = Read(call, "id IN @ids", box.Id).Single() };
    }

    static UserItemBox[] Read(Call call, string where, params uint[] ids) =>
    [
        .. call.Db.Query<UserItemBox>(
            $"SELECT {Known} FROM user_item_box WHERE {where}", new { player = call.Player, ids }),
    ];

    static ItemBoxData KindOf(uint id) =>
        MasterData.ItemBoxData.TryGetData(id, out var kind) ? kind : throw new Refusal(Reasons.NotFound);

    static ItemBoxOpenResponse Answer(ItemBoxes.Content content) =>
        new() { GivenResources = content.Resources, MaxLimitWarning = content.IsCut };
}
