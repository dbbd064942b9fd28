namespace OSTREL.Common;

/// <summary>What the player reads while the service or a part of it is closed.</summary>
public static class MaintenanceNotice
{
    /// <summary>The notice of the window that is open now, as the server described it last.</summary>
    public static (string Title, string Text) Current()
    {
        if (!GameStatus.GetMaintenanceData.TryGet(out var window))
            return ("", "");
        var content = window.GetContentData;
        var (title, text) = (content.GetDisplayMode, Localizer.GetLocale()) switch
        {
            (ConvertDateTime.DisplayMode.None, _) => ("", ""),
            (_, Locale.Japanese) => (content.TitleJa, content.TextJa),
            (_, Locale.English) => (content.TitleEn, content.TextEn),
            _ => ("", ""),
        };
        // No format: the text comes from outside and may hold any brace.
        return (title, text
            .Replace("{0}", Local(window.StartAt), StringComparison.Ordinal)
            .Replace("{1}", Local(window.EndAt), StringComparison.Ordinal));

        string Local(DateTime time) =>
            ConvertDateTime.LocalTimeStringFormat(time.ToLocalTime(), content.GetDisplayMode);
    }
}
