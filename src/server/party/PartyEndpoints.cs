using Dapper;
using OSTREL.Api;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Server;

/// <summary>Opens slots and moves adventurers between them. Every answer holds the whole party.</summary>
public sealed class PartyEndpoints : IEndpoints
{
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

    /// <summary>The client has just reported its gold and takes the price from it after this.</summary>
    static UnlockPartyResponse Unlock(Call call)
    {
        var run = Runs.Find(call);
        PlayerRules.Load(call, run);
        var next = MasterData.PartySlots.GetAll().ElementAtOrDefault(PlayerData.UserDungeonPartySlots.GetCount);
        Reasons.NotAllowed.Unless(next is not null);
        var price = LogicCalculations.CalculateSlotActivationCost(LargeNumber.Parse(next.GoldCost));
        Reasons.NotEnoughItems.Unless(LargeNumber.Parse(run.Gold) >= price);
        Party.Unlock(call, run.Id);
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }

    static UpdatePartyResponse Update(Call call)
    {
        var run = Runs.Find(call);
        var places = Party.Places(call, run.Id);
        foreach (var wanted in call.Read<UpdatePartyRequest>().UserDungeonPartySlots)
        {
            Reasons.NotFound.Unless(places.ContainsKey(wanted.PartySlotId));
            var adventurer = Guild.Find(call, wanted.UserAdventurerId).Id;

            // Who comes from another slot changes places with the one who stands here.
            var former = places.FirstOrDefault(place => place.Value == adventurer).Key;
            if (former != 0)
                places[former] = places[wanted.PartySlotId];
            places[wanted.PartySlotId] = adventurer;
        }
        Party.Place(call, run.Id, places);
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }

    /// <summary>The strongest adventurers into the strongest slots, the healthy ones first.</summary>
    static GetPartySlotResponse Organize(Call call)
    {
        var run = Runs.Find(call);
        PlayerRules.Load(call, run);
        var ill = Party.Adventurers(call, run.Id).Where(member => member.StatusId is not null)
            .Select(member => member.UserAdventurerId).ToHashSet();
        var best = Guild.All(call)
            .OrderBy(adventurer => ill.Contains(adventurer.Id))
            .ThenByDescending(adventurer => AdventurerGrowth.CalcCharacterDps(
                adventurer.Adventurer!.Rarity, adventurer.ProficiencyNum, adventurer.Adventurer.Dps))
            // Among equals, whoever strikes slowly strikes hard: otherwise the player would see his damage fall.
            .ThenByDescending(adventurer => adventurer.Adventurer!.AttackInterval)
            .ThenBy(adventurer => adventurer.Id);
        var slots = PlayerData.UserDungeonPartySlots.GetAll()
            .OrderByDescending(slot => slot.Enable).ThenByDescending(slot => SlotDps(slot)).Select(slot => slot.SlotId);
        Party.Place(call, run.Id, slots.Zip(best).ToDictionary(pair => pair.First, pair => pair.Second.Id));
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }

    static LargeNumber SlotDps(UserDungeonPartySlotData slot)
    {
        var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
        return LogicCalculations.CalculateSlotDPS(
            LargeNumber.Parse(place.GoldCost), LargeNumber.Parse(slot.Level), MasterData.PartySlots.GetOrder(place),
            place.DPSMultiplier);
    }
}
