using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>An event that lets the guild rest faster: the more and the rarer its people, the more minutes.</summary>
public static class RestCampaign
{
    /// <summary>What these adventurers count together.</summary>
    public static int ValueOf(IEnumerable<UserAdventurerData> guild) => guild.Sum(adventurer =>
        MasterData.EventPrtAdventurersDatas.GetAll()
            .FirstOrDefault(row => row.Rarity == adventurer.Adventurer?.Rarity)?.Value ?? 0);

    /// <summary>Null when the guild does not count enough for any.</summary>
    public static int? MinutesOf(GetEventPrtData campaign, int value) => MasterData.EventPrtMinutesDatas.GetAll()
        .LastOrDefault(row => row.GroupId == campaign.GroupId && row.NeedAdventuerValue <= value)?.RecoverMinutes;
}
