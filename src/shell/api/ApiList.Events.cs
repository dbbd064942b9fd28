/*
 * Builds the calls for notifications, read events, event missions, beginner missions and event
 * rankings. Each method keeps no state: it wraps its arguments in a request body or an argument
 * list, hands them to Call with its row of ApiTable, and returns that task. Reading progress,
 * clearing a mission and receiving its reward are separate calls, so the caller decides their
 * order.
 */
namespace OSTREL.Api;

public abstract partial class ApiList
{
    public static Task<ApiResult> GetNotifications(CancellationToken ct) => Call(ApiTable.GetNotifications, ct);

    public static Task<ApiResult> SpecifiedNotifications(uint notificationId, CancellationToken ct) =>
        Call(ApiTable.SpecifiedNotifications, ct, [notificationId]);

    public static Task<ApiResult> GetReadEvent(CancellationToken ct) => Call(ApiTable.GetReadEvent, ct);

    public static Task<ApiResult> PostReadEvent(uint eventId, CancellationToken ct) =>
        Call(ApiTable.PostReadEvent, ct, body: new ReadEventRequest { EventId = eventId });

    public static Task<ApiResult> GetUserEventMissionGroups(CancellationToken ct) =>
        Call(ApiTable.GetUserEventMissionGroups, ct);

    /// <summary>
    /// Copies the list into a new array before the call, so adding to or removing from the list
    /// afterwards does not change the request. A null list throws here, before any task exists.
    /// </summary>
    public static Task<ApiResult> PostEventMissionGroupsReceiveReward(
        List<ReceiveEventMissionRewardData> datas, CancellationToken ct) =>
        Call(ApiTable.PostEventMissionGroupsReceiveReward, ct,
            body: new ReceiveEventMissionRewardRequest { ReceiveEventMissionRewardDatas = [.. datas] });

    /// <summary>
    /// Shares its body type with PostEventMissionGroupsReceiveReward but goes to another operation.
    /// The array is not copied: it must stay unchanged until the request has been written.
    /// </summary>
    public static Task<ApiResult> PostEventMissionReward(
        ReceiveEventMissionRewardData[] rewardDatas, CancellationToken ct) =>
        Call(ApiTable.PostEventMissionReward, ct,
            body: new ReceiveEventMissionRewardRequest { ReceiveEventMissionRewardDatas = rewardDatas });

    public static Task<ApiResult> GetReceivedEventMissionReward(CancellationToken ct) =>
        Call(ApiTable.GetReceivedEventMissionReward, ct);

    public static Task<ApiResult> GetUserBeginnerMissions(CancellationToken ct) =>
        Call(ApiTable.GetUserBeginnerMissions, ct);

    public static Task<ApiResult> BeginnerMissionClear(uint[] beginnerMissionIds, CancellationToken ct) =>
        Call(ApiTable.BeginnerMissionClear, ct,
            body: new BeginnerMissionClearRequest { BeginnerMissionIds = beginnerMissionIds });

    public static Task<ApiResult> BeginnerMissionReceiveReward(uint[] beginnerMissionIds, CancellationToken ct) =>
        Call(ApiTable.BeginnerMissionReceiveReward, ct,
            body: new BeginnerMissionReceiveRewardRequest { BeginnerMissionIds = beginnerMissionIds });

    /// <summary>
    /// The order in the list counts: page first, then ranking. Page 2 of ranking 7 gives [2, 7].
    /// </summary>
    public static Task<ApiResult> GetEventRankingResult(CancellationToken ct, int pageNum, uint eventRankingId) =>
        Call(ApiTable.GetEventRankingResult, ct, [pageNum, eventRankingId]);

    public static Task<ApiResult> GetEventRankingNyResult(CancellationToken ct, uint eventRankingId) =>
        Call(ApiTable.GetEventRankingNyResult, ct, [eventRankingId]);
}
