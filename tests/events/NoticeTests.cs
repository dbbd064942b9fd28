using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>Whatever somebody hangs up on the board, the player gets a notice that he can read.</summary>
public sealed class NoticeTests : IDisposable
{
    const string Unreadable = "The rain has washed this one out. We will hang up a new one.";

    readonly ViewThread thread = new();

    [Theory]
    [InlineData("""{ "en": "Soup", "ja": "スープ" }""", "Soup", "スープ")]
    [InlineData("""{ "ja": "スープ" }""", "スープ", "スープ")] // one language was forgotten
    [InlineData(
        """{ "en": "Until {0}, {1}", "ja": "", "times": [{ "mode": "localdate", "at": "2026-12-31T12:00:00Z" }] }""",
        "Until Dec 31 2026 (Thu), {1}", "Until 2026/12/31(木), {1}")]
    [InlineData("""{ "en": "100 % {of <b>it" }""", "100 % {of ‹b›it", "100 % {of ‹b›it")]
    [InlineData("plain words", Unreadable, "雨で字がにじんで読めません。書きなおします。")]
    [InlineData("", Unreadable, "雨で字がにじんで読めません。書きなおします。")]
    [InlineData("[1, 2]", Unreadable, "雨で字がにじんで読めません。書きなおします。")]
    [InlineData("""{ "en": "Look", "ja": "見て", "picture": "../../secret" }""", "Look", "見て")]
    [InlineData("""{ "en": "See https://guild.example/a?b=1.", "ja": "https://guild.example。" }""",
        "See <link https://guild.example/a?b=1>https://guild.example/a?b=1</>.",
        "<link https://guild.example>https://guild.example</>。")]
    public void A_notice_can_always_be_read(string content, string english, string japanese)
    {
        var notice = new NotificationData { Id = 1, Title = content, Content = content };
        Assert.Equal((english, ""), Read(notice));
        Localizer.SetLocale(Locale.Japanese);
        Assert.Equal((japanese, ""), Read(notice));
        NoticeLooks.RowOf(notice);
    }

    [Theory]
    [InlineData(AutoDisplaySettings.nothing, false, false, false)]
    [InlineData(AutoDisplaySettings.one_after_launch, true, false, false)]
    [InlineData(AutoDisplaySettings.one_everyday_in_period, true, false, true)]
    [InlineData(AutoDisplaySettings.every_launch, true, true, true)]
    public void A_notice_opens_by_itself_as_often_as_it_should(
        AutoDisplaySettings setting, bool first, bool again, bool nextDay)
    {
        var notice = new NotificationData { Id = 12, AutoDisplaySetting = setting };
        GameContext.Current.Set<TimeProvider>(new Clock(new(2027, 1, 5, 12, 0, 0, TimeSpan.Zero)));
        Assert.Equal(first, NoticeMarks.OpensByItself(notice));
        NoticeMarks.SetSeen(notice);
        Assert.Equal(again, NoticeMarks.OpensByItself(notice));
        GameContext.Current.Set<TimeProvider>(new Clock(new(2027, 1, 6, 12, 0, 0, TimeSpan.Zero)));
        Assert.Equal(nextDay, NoticeMarks.OpensByItself(notice));

        NoticeMarks.SetSilent(notice, isSilent: true);
        Assert.False(NoticeMarks.OpensByItself(notice));
    }

    [Fact]
    public void An_update_opens_again_with_each_new_version()
    {
        var notice = new NotificationData
        {
            Id = 7, Title = """{ "en": "News", "is_update": true }""", UpdatedAt = new(2024, 1, 5, 15, 4, 5),
        };
        NoticeMarks.SetSeen(notice);
        Assert.False(NoticeMarks.OpensByItself(notice));
        Assert.Equal(
            "7_1/5/2024 3:04:05 PM,", Preferences.GetString(InGameContents.READ_NOTIFICATION_IS_UPDATE));
        Assert.True(NoticeMarks.OpensByItself(notice with { UpdatedAt = notice.UpdatedAt.AddDays(1) }));
    }

    public void Dispose() => thread.Dispose();

    static (string Text, string Picture) Read(NotificationData notice)
    {
        var letter = NoticeLooks.LetterOf(notice);
        return (letter.Text, letter.Picture);
    }
}
