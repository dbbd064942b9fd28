using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;

namespace OSTREL.Common;

/// <summary>What it takes to cure adventurers, and to give them rest.</summary>
public static class Recovery
{
    /// <summary>Each of these items cures one adventurer.</summary>
    public const uint CureItem = 101;

    /// <summary>
    /// An adventurer who is well again within so many seconds needs no cure: it takes as long to choose one.
    /// </summary>
    const int SecondsToCure = 10;

    /// <summary>An adventurer whose stamina lasts for so many ways home needs no rest.</summary>
    const int WaysAhead = 3;

    public static bool IsNeeded(double secondsLeft) => secondsLeft > SecondsToCure;

    /// <summary>
    /// Whether an adventurer will soon be too tired to bring UT home. That passes by itself, and nobody should pay for
    /// it early.
    /// </summary>
    public static bool NeedsRest(UserAdventurerData one) => one.Adventurer!.CanRest()
        && one.MiningPower < WaysAhead * UtReward.GetTokenDecline(one.Adventurer!, isEventDungeon: false);

    /// <summary>The stamina to which rest brings an adventurer back.</summary>
    public static int Rested => MasterData.GameIntSetting.GetDataByLabel("MINING_POWER_RECOVERY_LIMITS");

    /// <summary>Every minute of the condition that has begun costs.</summary>
    public static double CurePrice(StatusEffect.State status) =>
        Math.Round(status.GetRecoveryCost(MasterData.AdventurerStatuses.GetData(status.Id).TokenCost), 2);

    public static double RestPrice(float power) =>
        Math.Max(Rested - power, 0) * MasterData.GameFloatSetting.GetDataByLabel("MINING_POWER_RECOVERY_COST");

    /// <summary>An adventurer's stamina after one of these items; null when it does nothing.</summary>
    public static float? RestWith(ItemData item, float power)
    {
        if (item.Id != MasterData.GameIntSetting.GetDataByLabel("MINING_POWER_RECOVERY_MAX_ITEM_ID"))
            return power < Rested ? Math.Min(power + item.EffectParam1, Rested) : null;
        var most = MasterData.GameIntSetting.GetDataByLabel("MINING_POWER_RECOVERY_USER_LIMITS");
        return power >= Rested && power < most ? most : null;
    }

    /// <summary>Everybody in a party who could do with some rest, the most tired first.</summary>
    public static UserAdventurerData[] Tired(IEnumerable<UserAdventurerData> party) =>
    [
        .. party.Where(one => one.Adventurer!.CanRest() && one.MiningPower < Rested).OrderBy(one => one.MiningPower),
    ];

    /// <summary>Gives each item to whoever is the most tired by then, until all are rested.</summary>
    /// <param name="most">So many of these items are there.</param>
    /// <returns>The stamina of everybody afterwards, and how many items that takes.</returns>
    public static (float[] Powers, int Used) Share(ItemData item, IEnumerable<UserAdventurerData> tired, int most)
    {
        var powers = tired.Select(one => one.MiningPower).ToArray();
        var used = 0;
        for (; used < most && powers.Length > 0; used++)
        {
            var weakest = Array.IndexOf(powers, powers.Min());
            if (RestWith(item, powers[weakest]) is not { } better)
                break;
            powers[weakest] = better;
        }
        return (powers, used);
    }
}
