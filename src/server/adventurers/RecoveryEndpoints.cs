using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// Cures and rest, for one adventurer or the whole party. Whoever has become well by himself in the meantime costs
/// nothing.
/// </summary>
public sealed class RecoveryEndpoints : IEndpoints
{
    /// <summary>Pays for the cure of all these adventurers.</summary>
    delegate void Payment(Call call, UserDungeonAdventurerData[] struck);

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.RecoverAdventurerByUT, call => CureOne(call, PayCureInUt));
        routes.Map(ApiTable.RecoverAdventurerByItem, call => CureOne(call, PayCureInItems));
        routes.Map(ApiTable.RecoverPartyAdventurerByUT, call => CureParty(call, PayCureInUt));
        routes.Map(ApiTable.RecoverPartyAdventurerByItem, CurePartyByItems);
        routes.Map(ApiTable.UserAdventurerMiningPowerRecoverByUT, RestOneByUt);
        routes.Map(ApiTable.UserAdventurerMiningPowerRecoverByItem, RestOneByItem);
        routes.Map(ApiTable.MiningPowerRecoverPartyAdventurerByUT, RestPartyByUt);
        routes.Map(ApiTable.MiningPowerRecoverPartyAdventurerByItem, RestPartyByItems);
    }

    static RecoverAdventurerResponse CureOne(Call call, Payment pay)
    {
        var run = Runs.Find(call);
        var member = Party.Adventurers(call, run.Id).FirstOrDefault(row => row.Id == call.Id(1))
            ?? throw new Refusal(Reasons.NotFound);
        return new() { UserDungeonAdventurerData = Cure(call, [member], pay).FirstOrDefault() ?? member };
    }

    static RecoverPartyAdventurerResponse CureParty(Call call, Payment pay) => new()
    {
        UserDungeonAdventurerData = Cure(call, Members(call), pay),
    };

    /// <summary>Where the items do not last for all, they cure those who would be missed most.</summary>
    static RecoverPartyAdventurerResponse CurePartyByItems(Call call)
    {
        var owned = CountOf(call, Recovery.CureItem);
        var run = Runs.Find(call);
        var rules = Rules.Of(call, run);
        var missed = Party.Slots(call, run.Id).Where(slot => slot.UserDungeonAdventurer?.StatusId is not null)
            .OrderByDescending(slot => LossOf(rules, slot)).Select(slot => slot.UserDungeonAdventurer!)
            .Where((_, place) => place == 0 || place < owned);
        return new() { UserDungeonAdventurerData = Cure(call, missed, PayCureInItems) };
    }

    /// <summary>What the party misses of a struck adventurer until he is well.</summary>
    static LargeNumber LossOf(Rules rules, UserDungeonPartySlotData slot)
    {
        var (member, place) = (slot.UserDungeonAdventurer!, MasterData.PartySlots.GetData((uint)slot.SlotId));
        var fighter = member.UserAdventurerData!;
        return new StatusEffect.State(member).GetCurrentDuration() * Pace.StrikeOfSlot(
            rules, place, LargeNumber.Parse(slot.Level), fighter.Adventurer!, fighter.ProficiencyNum);
    }

    static UserDungeonAdventurerData[] Cure(Call call, IEnumerable<UserDungeonAdventurerData> members, Payment pay)
    {
        var struck = members.Where(member => member.StatusId is not null).ToArray();
        if (struck.Length == 0)
            return [];
        pay(call, struck);
        call.Db.Execute(
            """
            UPDATE user_dungeon_adventurer
            SET current_adventurer_status_id = NULL, current_adventurer_status_enable_at = '' WHERE id = @Id
            """,
            struck.Select(member => new { member.Id }));
        return [.. struck.Select(member => member with { StatusId = null, StatusAt = "" })];
    }

    static void PayCureInUt(Call call, UserDungeonAdventurerData[] struck) => PayUt(
        call, struck.Sum(member => Recovery.CurePrice(new(member))),
        // The client's clock may be a minute ahead by the time this arrives.
        struck.Sum(member => Prices.Exact(MasterData.AdventurerStatuses.GetData(member.StatusId!.Value).TokenCost)));

    static void PayCureInItems(Call call, UserDungeonAdventurerData[] struck)
    {
        var item = ChosenItem(call);
        Reasons.NotAllowed.Unless(item.Id == Recovery.CureItem);
        Belongings.TakeItem(call, item.Id, struck.Length);
    }

    static UserAdventurerMiningPowerRecoverResponse RestOneByUt(Call call)
    {
        var adventurer = FindWhoCanRest(call);
        if (adventurer.MiningPower >= Recovery.Rested)
            return new() { UserAdventurerData = adventurer };
        PayUt(call, Recovery.RestPrice(adventurer.MiningPower));
        return new() { UserAdventurerData = Rest(call, adventurer, Recovery.Rested) };
    }

    static UserAdventurerMiningPowerRecoverResponse RestOneByItem(Call call)
    {
        var (adventurer, tonic) = (FindWhoCanRest(call), TonicOf(call));
        if (Recovery.RestWith(tonic, adventurer.MiningPower) is not { } rested || rested <= adventurer.MiningPower)
            return new() { UserAdventurerData = adventurer };
        Belongings.TakeItem(call, tonic.Id, 1);
        return new() { UserAdventurerData = Rest(call, adventurer, rested) };
    }

    static UserAdventurerData FindWhoCanRest(Call call)
    {
        var adventurer = Guild.Find(call, call.Id());
        Reasons.NotAllowed.Unless(adventurer.Adventurer!.CanRest());
        return adventurer;
    }

    static MiningPowerRecoverPartyAdventurerResponse RestPartyByUt(Call call)
    {
        var tired = Tired(call);
        if (tired.Length == 0)
            return new();
        PayUt(call, tired.Sum(adventurer => Recovery.RestPrice(adventurer.MiningPower)));
        return new() { UserAdventurers = [.. tired.Select(adventurer => Rest(call, adventurer, Recovery.Rested))] };
    }

    /// <summary>Where the items do not last for all, the answer leaves out whoever they did not reach.</summary>
    static MiningPowerRecoverPartyAdventurerResponse RestPartyByItems(Call call)
    {
        var tired = Tired(call);
        if (tired.Length == 0)
            return new();
        var tonic = TonicOf(call);
        var (powers, used) = Recovery.Share(tonic, tired, CountOf(call, tonic.Id));
        Belongings.TakeItem(call, tonic.Id, used);
        return new()
        {
            UserAdventurers =
            [
                .. tired.Zip(powers).Where(one => one.Second > one.First.MiningPower)
                    .Select(one => Rest(call, one.First, one.Second)),
            ],
        };
    }

    static ItemData TonicOf(Call call)
    {
        var item = ChosenItem(call);
        Reasons.NotAllowed.Unless(item.Effect == "mining_power");
        return item;
    }

    static ItemData ChosenItem(Call call) =>
        MasterData.Item.GetData(Belongings.ItemOf(call, call.Read<RecoverRequestByItem>().UserItemId));

    static UserAdventurerData[] Tired(Call call) =>
        Recovery.Tired(Members(call).Select(member => member.UserAdventurerData!));

    static int CountOf(Call call, uint item) => (int)LargeNumberExtra.Parse(
        Belongings.Items(call).FirstOrDefault(row => row.ItemId == item)?.Count);

    static UserAdventurerData Rest(Call call, UserAdventurerData adventurer, float power) =>
        Guild.Save(call, adventurer.WithMiningPower(power));

    static IEnumerable<UserDungeonAdventurerData> Members(Call call) =>
        Party.Slots(call, Runs.Find(call).Id).Select(slot => slot.UserDungeonAdventurer!);

    /// <summary>Takes the price, but never more than the player was shown.</summary>
    static void PayUt(Call call, double price, decimal tolerance = 0)
    {
        var shown = call.Read<RecoverRequestByUT>().ConsumptionUt;
        var exact = Math.Round((decimal)price, 2);
        // Somebody else may have been struck while the player made up his mind.
        Reasons.PriceChanged.Unless(Prices.IsCovered(exact, shown, tolerance));
        Belongings.Pay(call, Belongings.Ut, Math.Clamp((decimal)shown, exact - tolerance, exact));
    }
}
