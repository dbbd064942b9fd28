using OSTREL.Api;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Server;

/// <summary>The notices on the guild's board.</summary>
public sealed class NoticeEndpoints : IEndpoints
{
    readonly Lazy<Seasonal<NotificationData[]>> notices = House.ReadSeasons<NotificationData>("notifications");

    public void Map(Routes routes)
    {
        routes.Map(
            ApiTable.GetNotifications, call => new GetNotificationsResponse { Notifications = [.. Current(call)] });
        routes.Map(ApiTable.SpecifiedNotifications, call => new SpecifiedNotificationResponse
        {
            Notification = Current(call).FirstOrDefault(notice => notice.Id == call.Id()) ?? new(),
        });
    }

    IEnumerable<NotificationData> Current(Call call) => notices.Value.At(call.Now).Where(notice =>
        notice.EnableDisplay && notice.StartAt <= call.Now && call.Now <= notice.EndAt);
}
