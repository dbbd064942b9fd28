using OSTREL.Common;
using OSTREL.InGame;

namespace OSTREL.Server;

/// <summary>
/// Where a party begins that comes along into the dungeon of an event: as deep as its first gold carries it. From the
/// first room on, a strong one would meet nobody worth a fight for ten minutes.
/// </summary>
static class Outset
{
    /// <summary>So long the first boss may stand, once that gold is spent.</summary>
    const double BossSeconds = 3;

    /// <summary>Between the first room and the way home.</summary>
    const int GreatBosses = 5;

    static int RoomsPerGreatBoss => MasterData.GameIntSetting.GetDataByLabel("DREAD_NEMESIS_PER_ROOM");

    public static UserDungeonData Take(Call call, UserDungeonData run)
    {
        var party = Party.Slots(call, run.Id);
        var rules = Rules.Of(call, run, party);
        var room = 1;
        while (CanBegin(rules, party, run.Dungeon(), room + RoomsPerGreatBoss))
            room += RoomsPerGreatBoss;
        if (room == 1)
            return run;

        var (floor, place) = FloorInfoData.CalculateCurrentFloorRoom(room);
        return Runs.Save(call, run with
        {
            Gold = rules.StartGold(room).ToString(),
            CurrentFloor = (int)floor,
            CurrentRoom = (int)place,
            DeepestReachFloor = (int)floor,
            DeepestReachRoom = (int)place,
            MinimamPrestigeSumOfRoomNum = room + GreatBosses * RoomsPerGreatBoss,
        });
    }

    static bool CanBegin(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon, int room)
    {
        var share = rules.StartGold(room) / party.Length;
        UserDungeonPartySlotData[] raised =
            [.. party.Select(slot => slot with { Level = LevelFor(rules, slot, share).ToString() })];
        var damage = Pace.DamageOfParty(
            rules.WithParty(Fighter.In(raised), dungeon.Id), raised, dungeon, isBoss: true);
        return rules.EnemyHp(room, isBoss: true) <= damage * BossSeconds;
    }

    /// <summary>What the slot is raised to with its share of the gold.</summary>
    static LargeNumber LevelFor(Rules rules, UserDungeonPartySlotData slot, LargeNumber gold)
    {
        var price = LargeNumber.Parse(MasterData.PartySlots.GetData((uint)slot.SlotId).GoldCost);
        return LargeNumber.Min(
            1 + rules.LevelUpNum(gold, price, 1, rules.AdvUpgradeCost(0), rules.AllUpgradeCost(0)),
            MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL"));
    }
}
