namespace OSTREL.Server;

/// <summary>The notices on the guild's board, and which of them the player has read.</summary>
public sealed class NoticeEndpoints : IEndpoints
{
    readonly Lazy<Seasonal<NotificationData[]>> notices = House.ReadSeasons<NotificationData>("notifications");

    public void Map(Routes routes)
    {
        routes.Map(
            ApiTable.GetNotifications, call => new GetNotificationsResponse { Notifications = Current(call) });
        routes.Map(ApiTable.SpecifiedNotifications, Read);
    }

    /// <summary>Whoever asks for a notice has read it.</summary>
    SpecifiedNotificationResponse Read(Call call)
    {
        var notice = Array.Find(Current(call), notice => notice.Id == call.Id());
        Reasons.NotFound.Unless(notice is not null);
        call.Db.Execute(
            """
            INSERT INTO user_notification (user_id, notification_id, read_at) VALUES (@player, @Id, @now)
            ON CONFLICT DO UPDATE SET read_at = @now
            """,
            new { player = call.Player, notice.Id, now = call.Now });
        return new() { Notification = notice with { IsRead = true } };
    }

    /// <summary>
    /// A notice that has changed since, or comes back, is unread again. What hung there before the guild was founded is
    /// no news to it.
    /// </summary>
    NotificationData[] Current(Call call)
    {
        var read = call.Db.Query<(uint Id, string At)>(
            "SELECT notification_id, read_at FROM user_notification WHERE user_id = @player",
            new { player = call.Player }).ToDictionary(row => row.Id, row => Times.Read(row.At));
        var founded = Account.Find(call.Db, call.Player)!.CreatedAt;
        return
        [
            .. notices.Value.At(call.Now)
                .Where(notice => notice.EnableDisplay && notice.StartAt <= call.Now && call.Now <= notice.EndAt)
                .Select(notice => notice with
                {
                    IsRead = read.GetValueOrDefault(notice.Id, founded) >= Latest(notice.StartAt, notice.UpdatedAt),
                }),
        ];
    }

    static DateTime Latest(DateTime one, DateTime other) => one > other ? one : other;
}
