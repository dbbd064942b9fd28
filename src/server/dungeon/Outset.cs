using OSTREL.Common;
using OSTREL.InGame;

namespace OSTREL.Server;

/// <summary>
/// Where a party begins that comes along into the dungeon of an event: as deep as its first gold carries it. In the
/// first rooms, a strong one would meet nobody worth a fight for ten minutes.
/// </summary>
static class Outset
{
    /// <summary>The party begins as deep as it beats a boss in so many seconds, once its gold is spent.</summary>
    const double BossSeconds = 2;

    /// <summary>So many great bosses stand before the way home opens: a good quarter of an hour.</summary>
    const int GreatBosses = 4;

    public static UserDungeonData Take(Call call, UserDungeonData run)
    {
        var party = Party.Slots(call, run.Id);
        var (rules, dungeon) = (Rules.Of(call, run, party), run.Dungeon());
        var (room, start) = (1, party);
        while (true)
        {
            var next = room + FloorInfoData.RoomsPerGreatBoss;
            var raised = Raise(rules, party, rules.OutsetGold(next) / party.Length);
            if (!Beats(rules, raised, dungeon, next))
                break;
            (room, start) = (next, raised);
        }
        return room == 1 ? run : Begin(call, run, room, start, rules.OutsetGold(room));
    }

    /// <summary>The party has levels already. The player finds as much gold again, for his own taste.</summary>
    static UserDungeonData Begin(
        Call call, UserDungeonData run, int room, UserDungeonPartySlotData[] party, LargeNumber gold)
    {
        foreach (var slot in party)
            call.Db.Execute("UPDATE user_dungeon_party_slot SET level = @Level WHERE id = @Id", slot);
        var (floor, place) = FloorInfoData.CalculateCurrentFloorRoom(room);
        return Runs.Save(call, run with
        {
            Gold = gold.ToString(),
            CurrentFloor = (int)floor,
            CurrentRoom = (int)place,
            DeepestReachFloor = (int)floor,
            DeepestReachRoom = (int)place,
            MinimamPrestigeSumOfRoomNum = room + GreatBosses * FloorInfoData.RoomsPerGreatBoss,
        });
    }

    static bool Beats(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon, int room)
    {
        var damage = Pace.DamageOfParty(
            rules.WithParty(Fighter.In(party), dungeon.Id), party, dungeon, isBoss: true);
        return rules.EnemyHp(room, isBoss: true) <= damage * BossSeconds;
    }

    /// <param name="share">The gold for each slot.</param>
    static UserDungeonPartySlotData[] Raise(Rules rules, UserDungeonPartySlotData[] party, LargeNumber share) =>
    [
        .. from slot in party
        let price = LargeNumber.Parse(MasterData.PartySlots.GetData((uint)slot.SlotId).GoldCost)
        let levels = rules.LevelUpNum(share, price, 1, rules.AdvUpgradeCost(0), rules.AllUpgradeCost(0))
        let most = MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL")
        select slot with { Level = LargeNumber.Min(1 + levels, most).ToString() },
    ];
}
