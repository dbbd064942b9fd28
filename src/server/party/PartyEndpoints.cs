using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>Opens slots and moves adventurers between them. Every answer holds the whole party.</summary>
public sealed class PartyEndpoints(Rewards rewards) : IEndpoints
{
    /// <summary>This slot opens the door to the hearth, where nobody shall stand before an empty fire.</summary>
    const int LampOfHearth = 7;

    const uint EmberUrn = 401, WelcomeKey = 3;

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetPartySlots, call => new GetPartySlotResponse
        {
            UserDungeonPartySlots = Party.Slots(call, Runs.Find(call).Id),
        });
        routes.Map(ApiTable.GetUserDungeonAdventurers, call => new GetUserDungeonAdventurerResponse
        {
            UserDungeonAdventurers = Party.Adventurers(call, Runs.Find(call).Id), TotalPages = 1,
        });
        routes.Map(ApiTable.UnlockParty, Unlock);
        routes.Map(ApiTable.UpdateParty, Update);
        routes.Map(ApiTable.AutoPartySlot, Organize);
    }

    /// <summary>
    /// The client has just reported its gold and takes the price from it after this. It is taken from the save too, in
    /// case the game ends in between.
    /// </summary>
    UnlockPartyResponse Unlock(Call call)
    {
        var run = Runs.Find(call);
        var party = Party.Slots(call, run.Id);
        var next = MasterData.PartySlots.GetAll().ElementAtOrDefault(party.Length);
        Reasons.NotAllowed.Unless(next is not null);
        var price = Rules.Of(call, run, party).SlotActivationCost(LargeNumber.Parse(next.GoldCost));
        var gold = LargeNumber.Parse(run.Gold);
        Reasons.NotEnoughItems.Unless(gold >= price);
        // Who pays in town is away, and is owed what his party does meanwhile.
        Runs.Save(call, run with { Gold = (gold - price).ToString() }, isPlayed: false);
        Party.Unlock(call, run.Id);
        if (run.Dungeon().IsMain && next.Id == LampOfHearth)
        {
            rewards.Give(call, "item_box", EmberUrn, 1);
            rewards.Give(call, "item", WelcomeKey, 1);
        }
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }

    static UpdatePartyResponse Update(Call call)
    {
        var run = Runs.Find(call);
        var places = Party.Places(call, run.Id);
        foreach (var wanted in call.Read<UpdatePartyRequest>().UserDungeonPartySlots)
        {
            Reasons.NotFound.Unless(places.ContainsKey(wanted.PartySlotId));
            Party.Seat(places, wanted.PartySlotId, Guild.Find(call, wanted.UserAdventurerId).Id);
        }
        Party.Place(call, run.Id, places);
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }

    static GetPartySlotResponse Organize(Call call)
    {
        var run = Runs.Find(call);
        var slots = Party.Slots(call, run.Id);
        var known = Party.Adventurers(call, run.Id).ToDictionary(member => member.UserAdventurerId);
        var best = BestParty.Search(
            Rules.Of(call, run, slots), run.Dungeon(), LargeNumber.Parse(run.PlayerLevel), slots,
            Guild.All(call).Select(one => known.GetValueOrDefault(one.Id) ?? new() { UserAdventurerData = one }),
            new()).Last();
        Party.Place(call, run.Id, best.ToDictionary(
            slot => slot.SlotId, slot => slot.UserDungeonAdventurer!.UserAdventurerId));
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }
}
