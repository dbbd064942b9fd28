namespace OSTREL.Database;

public static class NotificationDataHelper
{
    /// <summary>The label of a notice's badge. Ordinary notices have none.</summary>
    public static string GetNotificationTypeToLocalizeKey(NotificationType type) => type switch
    {
        NotificationType.important => "INGAME_Common_INPORTANT",
        NotificationType.updated => "INGAME_Common_UPDATE",
        NotificationType.normal => "",
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
