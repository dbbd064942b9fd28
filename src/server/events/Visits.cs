using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>What waits for a player who looks in.</summary>
public sealed class Visits(Presents presents, Rankings rankings)
{
    public void Begin(Call call, uint player)
    {
        WrongClock.Correct(call);
        rankings.Pay(call, player);
        if (!presents.SendDaily(call, player))
            return;
        if (Missions.TakeForgotten(call, player) is { Length: > 0 } forgotten)
            presents.Send(call, player, Presents.MissionEnd, forgotten);
        Missions.Add(call, EventMissionGroupData.MissionTypeEnum.Login, 1, player: player);
        Rest(call, player);
    }

    /// <summary>While a campaign lasts, everybody wakes up as if he had slept so much longer.</summary>
    static void Rest(Call call, uint player)
    {
        var minutes = MasterData.EventPrtDatas.GetAll()
            .Where(campaign => MasterData.EventDatas.GetData((uint)campaign.EventId).IsActive(call.Now))
            .Sum(campaign => RestCampaign.MinutesOf(campaign, RestCampaign.ValueOf(Guild.All(call, player))) ?? 0);
        if (minutes > 0)
            call.Db.Execute(
                """
                UPDATE user_adventurer SET last_updated_mining_power_at =
                    strftime('%Y-%m-%dT%H:%M:%SZ', last_updated_mining_power_at, @earlier)
                WHERE user_id = @player AND last_updated_mining_power_at IS NOT NULL
                """,
                new { player, earlier = $"-{minutes} minutes" });
    }
}
