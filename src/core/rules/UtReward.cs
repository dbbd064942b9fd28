using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>
/// The UT that a return to town earns. The screen shows it at both ends of the random factor, the server pays it.
/// </summary>
public static class UtReward
{
    /// <summary>Only rooms that no earlier return has counted earn anything.</summary>
    public static LargeNumber GetUtRoom(LargeNumber roomCount, LargeNumber deepestRoomCount) =>
        LargeNumber.Max(roomCount - deepestRoomCount, 0);

    /// <summary>Whether the adventurer earns UT. One who is too tired does not, and keeps his strength.</summary>
    public static bool CanEarn(UserAdventurerData adventurer, bool isEventDungeon) =>
        adventurer is { AlchemicalPower: > 0, Adventurer: { } born }
        && adventurer.MiningPower >= GetTokenDecline(born, isEventDungeon);

    /// <summary>What the party earns for so many rooms.</summary>
    /// <param name="party">Those in the fight who can earn.</param>
    public static LargeNumber GetUtRate(
        IEnumerable<UserAdventurerData> party, int progressRoom, bool isTokenEventDungeon)
    {
        var sum = 0f;
        foreach (var adventurer in party)
            if (GetPaidRooms(adventurer, progressRoom, isTokenEventDungeon) is >= 1 and var rooms)
                sum += MasterData.RoomInfluenceValueData.GetInfluenceValue(
                    rooms) * AdventurerGrowth.CalcCharacterUtRate(
                    adventurer.Adventurer!.Rarity, adventurer.ProficiencyNum, isTokenEventDungeon);
        return sum;
    }

    /// <summary>The rooms that an adventurer's alchemical power lasts for.</summary>
    public static int GetPaidRooms(UserAdventurerData adventurer, int progressRoom, bool isTokenEventDungeon)
    {
        if (adventurer.Adventurer?.isNormalNft() != true || adventurer.AlchemicalPower <= 0)
            return 0;
        var lasting = MathF.Floor(adventurer.AlchemicalPower / GetLifeDecline(isTokenEventDungeon));
        return float.IsFinite(lasting) ? (int)Math.Min(lasting, progressRoom) : 0;
    }

    /// <summary>The alchemical power that one room takes.</summary>
    public static float GetLifeDecline(bool isTokenEventDungeon) => Setting("RETURN_LIFE_DECLINE")
        * (isTokenEventDungeon ? Setting("TOKEN_EVENT_DECREASE_ALCHEMICAL_POWER_COEFFICIENT") : 1);

    /// <summary>The mining power that an adventurer needs to earn anything, and then spends.</summary>
    public static float GetTokenDecline(AdventurerData adventurer, bool isEventDungeon) =>
        Setting("RETURN_TOKEN_DECLINE") * (isEventDungeon && adventurer.Rarity != "genesis"
            ? Setting("TOKEN_EVENT_DECREASE_MINING_POWER_COEFFICIENT")
            : 1);

    public static LargeNumber CalculateUtTokenRewardNum(
        IEnumerable<UserAdventurerData> party, LargeNumber roomCount, LargeNumber deepestRoomCount,
        float masterRandomUt, bool isTokenEventDungeon)
    {
        var rooms = (double)GetUtRoom(roomCount, deepestRoomCount);
        return rooms is >= 1 and <= int.MaxValue
            ? GetUtRate(party, (int)rooms, isTokenEventDungeon) * masterRandomUt * Setting("RETURN_ECONOMY_BALANCE")
            : 0;
    }

    /// <summary>What a return pays whoever fights now, even without luck.</summary>
    public static LargeNumber Least(IEnumerable<UserAdventurerData> party, DungeonData dungeon, int newRooms)
    {
        if (!dungeon.CanObtainUt)
            return 0;
        var earners = party.Where(adventurer => CanEarn(adventurer, dungeon.IsEvent)).ToArray();
        return CalculateUtTokenRewardNum(
            earners, newRooms, deepestRoomCount: 0, Setting("RETURN_UT_RAND_MIN"), dungeon.IsTokenEvent)
            + GetGenesisUT(earners, GamePhase.None);
    }

    /// <summary>Each genesis adventurer earns the same, however far the party came.</summary>
    public static LargeNumber GetGenesisUT(IEnumerable<UserAdventurerData> party, GamePhase phase) =>
        party.Count(adventurer => adventurer is { Adventurer.Rarity: "genesis", AlchemicalPower: > 0 })
        * Setting(phase == GamePhase.None ? "GENESIS_RETURN_UT" : "GENESIS_RETURN_UT_BETA");

    static float Setting(string label) => MasterData.GameFloatSetting.GetDataByLabel(label);
}
