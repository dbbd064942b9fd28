using System.Text.RegularExpressions;
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>Notices in the player's language. What cannot be read there says so in plain words.</summary>
static partial class NoticeLooks
{
    public static InformationSlotUI.Look RowOf(NotificationData notice) => new(
        EventOf(notice) != 0 ? "event_treasure" : notice.ShopButtonDisplay ? "tab_shop" : "menu_news", TitleOf(notice),
        TextOf(notice.Content).ReplaceLineEndings(" "),
        TimeOf(notice.StartAt), notice.NotificationType, notice.IsRead);

    public static InformationSlotDetailUI.Look LetterOf(NotificationData notice) => new(
        TitleOf(notice), LinksIn(TextOf(notice.Content)), TimeOf(notice.StartAt), notice.NotificationType,
        PictureOf(notice.Content),
        notice.AutoDisplaySetting is AutoDisplaySettings.one_everyday_in_period or AutoDisplaySettings.every_launch
            ? NoticeMarks.IsSilent(notice)
            : null,
        notice.ShopButtonDisplay);

    /// <summary>The event that it tells of, and 0 for none.</summary>
    public static uint EventOf(NotificationData notice) =>
        LocalizeJsonWithDataTime.TryConvert(notice.Content, out var text) ? text.Event : 0;

    /// <summary>Where in town the player can do what it tells of; nothing where there is no such place.</summary>
    public static MintContentsRunner.ContentsType? PlaceOf(NotificationData notice) =>
        LocalizeJsonWithDataTime.TryConvert(notice.Content, out var text)
        && Enum.TryParse<MintContentsRunner.ContentsType>(text.Place, out var place)
            ? place
            : null;

    /// <summary>Where its event takes place, and 0 for nowhere.</summary>
    public static uint DungeonOf(NotificationData notice)
    {
        var happening = EventOf(notice);
        return MasterData.Dungeon.GetAll().FirstOrDefault(row => row.EventId == happening)?.Id ?? 0;
    }

    static string TitleOf(NotificationData notice)
    {
        var isUpdate = LocalizeJsonWithDataTime.TryConvert(notice.Title, out var title) && title.IsUpdate;
        return (isUpdate
            ? Localizer.GetStringFormat("INGAME_INFOMATION_UPDATE_TITLE_TEXT", TimeOf(notice.UpdatedAt)) + " "
            : "") + TextOf(notice.Title);
    }

    /// <summary>A language that was forgotten borrows from the other.</summary>
    static string TextOf(string json)
    {
        if (!LocalizeJsonWithDataTime.TryConvert(json, out var text))
            return Localizer.GetString("NOTICE_UNREADABLE");
        var own = text.ConvertTimeDatas(Localizer.GetLocale());
        if (string.IsNullOrWhiteSpace(own))
            own = text.ConvertTimeDatas(Localizer.GetLocale() == Locale.English ? Locale.Japanese : Locale.English);
        return string.IsNullOrWhiteSpace(own) ? Localizer.GetString("NOTICE_UNREADABLE") : own;
    }

    /// <summary>The content may name one of our own pictures, and nothing else.</summary>
    static string PictureOf(string json) =>
        LocalizeJsonWithDataTime.TryConvert(json, out var text) && ScenePictures.Keys.Contains(text.Picture)
            ? text.Picture
            : "";

    static string TimeOf(DateTime time) =>
        ConvertDateTime.LocalTimeStringFormat(time.ToLocalTime(), ConvertDateTime.DisplayMode.Data);

    /// <summary>No other markup than that of the addresses.</summary>
    static string LinksIn(string text) => Addresses().Replace(
        text.Replace('<', '‹').Replace('>', '›'), address => $"<link {address.Value}>{address.Value}</>");

    [GeneratedRegex(@"https?://[^\s‹›""、。)]+[^\s‹›""、。).,!?]")]
    private static partial Regex Addresses();
}
