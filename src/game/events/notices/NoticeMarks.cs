/*
 * Decides whether a notice opens by itself, from three strings kept in Preferences: marks of
 * silenced notices, marks of those seen on one day behind its date, and versions of update notices
 * already seen. OpensByItself reads them, and SetSeen writes them once a notice has been shown.
 */
using System.Globalization;
using static OSTREL.Common.InGameContents;

namespace OSTREL.InGame;

/// <summary>Remembers on this computer which notices need not open by themselves any more.</summary>
static class NoticeMarks
{
    public static bool OpensByItself(NotificationData notice)
    {
        // An update title outranks the display setting: the notice opens until its present
        // UpdatedAt is recorded, so a later UpdatedAt opens it again.
        if (LocalizeJsonWithDataTime.TryConvert(notice.Title, out var title) && title.IsUpdate)
            return !Versions.Contains(VersionOf(notice));
        return notice.AutoDisplaySetting switch
        {
            AutoDisplaySettings.one_after_launch or AutoDisplaySettings.every_launch => !IsSilent(notice),
            AutoDisplaySettings.one_everyday_in_period => !IsSilent(notice) && !Today.Contains(MarkOf(notice)),
            _ => false,
        };
    }

    public static bool IsSilent(NotificationData notice) =>
        Preferences.GetString(READ_NOTIFICATIONS).Contains(MarkOf(notice));

    /// <summary>The player's own wish.</summary>
    public static void SetSilent(NotificationData notice, bool isSilent)
    {
        // Taking the mark out first keeps it from being stored twice.
        var others = Preferences.GetString(READ_NOTIFICATIONS).Replace(MarkOf(notice), "");
        Preferences.SetString(READ_NOTIFICATIONS, isSilent ? others + MarkOf(notice) : others);
    }

    /// <summary>The notice is open before the player's eyes.</summary>
    public static void SetSeen(NotificationData notice)
    {
        if (notice.AutoDisplaySetting == AutoDisplaySettings.one_after_launch)
            SetSilent(notice, isSilent: true);
        if (notice.AutoDisplaySetting == AutoDisplaySettings.one_everyday_in_period && !Today.Contains(MarkOf(notice)))
            Preferences.SetString(READ_NOTIFICATIONS_DAY, Today + MarkOf(notice));
        // Drops older versions of this notice before adding the new one; the underscore keeps id 1
        // from matching 12_.
        if (LocalizeJsonWithDataTime.TryConvert(notice.Title, out var title) && title.IsUpdate)
            Preferences.SetString(READ_NOTIFICATION_IS_UPDATE, string.Concat(
                Versions.Where(entry => entry.Length > 0 && !entry.StartsWith($"{notice.Id}_"))
                    .Append(VersionOf(notice)).Select(entry => entry + ',')));
    }

    /// <summary>The marks of earlier days are worth nothing.</summary>
    static string Today
    {
        get
        {
            var day = GameTimer.Now.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture) + "=";
            var marks = Preferences.GetString(READ_NOTIFICATIONS_DAY);
            // Under another date only today's prefix comes back, so the next write in SetSeen
            // discards the old marks.
            return marks.StartsWith(day) ? marks : day;
        }
    }

    static string[] Versions => Preferences.GetString(READ_NOTIFICATION_IS_UPDATE).Split(',');

    /// <summary>
    /// The closing bars keep notice 1 from being found in |12|.
    /// </summary>
    static string MarkOf(NotificationData notice) => $"|{notice.Id}|";

    static string VersionOf(NotificationData notice) =>
        $"{notice.Id}_{notice.UpdatedAt.ToString("M/d/yyyy h:mm:ss tt", CultureInfo.InvariantCulture)}";
}
