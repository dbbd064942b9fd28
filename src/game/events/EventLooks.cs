using static OSTREL.InGame.InGameEventRunner;

namespace OSTREL.InGame;

/// <summary>Which events have a button, in which order, and what they are called.</summary>
static class EventLooks
{
    /// <summary>What has a deadline stands before what has time.</summary>
    public static IEnumerable<EventData> Shown()
    {
        var now = GameTimer.Now;
        return MasterData.EventDatas.GetAll()
            .Where(row => row.Display && row.StartTime <= now && now < row.EndTime)
            .OrderByDescending(row => row.Priority).ThenBy(row => row.EndTime).ThenByDescending(row => row.StartTime);
    }

    /// <summary>An event of several kinds counts as the first one here.</summary>
    public static EventName KindOf(EventData happening) =>
        MasterData.BeginnerMissionDatas.GetAll().Any(row => row.EventId == happening.Id) ? EventName.BeginnerMission
        : MasterData.EventPrtDatas.GetAll().Any(row => row.EventId == happening.Id) ? EventName.Campaign
        : MasterData.EventRankingDatas.GetAll().Any(row => row.EventId == happening.Id) ? EventName.Ranking
        : GroupOf(happening) is not null ? EventName.Mission
        : EventName.None;

    public static EventMissionGroupData? GroupOf(EventData happening) =>
        MasterData.EventMissionGroupDatas.GetAll().FirstOrDefault(row => row.EventId == happening.Id);

    public static bool IsTreasureHunt(EventData happening) =>
        GroupOf(happening)?.GetMissionTypeEnum == EventMissionGroupData.MissionTypeEnum.Treasure;

    public static string IconOf(EventData happening) => KindOf(happening) switch
    {
        EventName.Mission when IsTreasureHunt(happening) => "Event_Mission_Treasure_Icon",
        EventName.Mission when GroupOf(happening)!.GetResetTypeEnum == EventMissionGroupData.ResetTypeEnum.Weekly =>
            "Event_Mission_Weekly_Icon",
        var kind => $"Event_{kind}_Icon",
    };

    /// <summary>
    /// What the event is good for. What was done before the player heard of it is no goal any more, but a present.
    /// </summary>
    public static string GreetingOf(EventData happening, UserEventState known) =>
        RewardsOf(happening, known) is var waiting and > 0
            ? Localizer.GetStringFormat("EVENT_HINT_DONE", waiting)
            : HintOf(happening);

    static string HintOf(EventData happening) => Localizer.GetString(GroupOf(happening) is { } group
        ? $"EVENT_HINT_{group.GetMissionTypeEnum}"
        : $"EVENT_HINT_{KindOf(happening)}");

    public static EventSideButtonUI.Look ButtonOf(EventData happening, UserEventState known) =>
        new(
            happening.Id, IconOf(happening), Localizer.GetString(happening.Label), HintOf(happening),
            NewsOf(happening, known));

    /// <summary>The rewards that wait, or -1 for an event that the player has not looked at.</summary>
    static int NewsOf(EventData happening, UserEventState known) =>
        RewardsOf(happening, known) is var waiting and > 0 ? waiting
        : known.Read.Any(row => row.EventId == happening.Id) ? 0
        : -1;

    /// <summary>How many the player can take now.</summary>
    public static int RewardsOf(EventData happening, UserEventState known) =>
        MissionRow.Of(happening, known).Count(row => row.IsReceivable && row.Look.HasButton);

    /// <summary>The event's own words, with the moment when it ends.</summary>
    public static string TextOf(EventData happening, DateTime end) => Localizer.GetStringFormat(
        happening.DescriptionText,
        ConvertDateTime.LocalTimeStringFormat(end.ToLocalTime(), ConvertDateTime.DisplayMode.All));
}
