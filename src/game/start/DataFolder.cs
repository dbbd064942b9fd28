namespace OSTREL.Common;

/// <summary>The player's folder belongs to one game at a time, for two would write over each other's guild.</summary>
static class DataFolder
{
    /// <summary>What Linux says of a file that another process has locked.</summary>
    const int WouldBlock = 11;

    /// <summary>
    /// Holds it until the result is disposed, or until this process ends in whatever way. While another game has it,
    /// or nobody may write there, the player is told; null when he then gives up.
    /// </summary>
    public static IDisposable? Take(StartOptions options, string content) =>
        TryTake(options, out var isOpenElsewhere) ?? Wait(options, content, isOpenElsewhere);

    static FileStream? TryTake(StartOptions options, out bool isOpenElsewhere)
    {
        isOpenElsewhere = false;
        try
        {
            Directory.CreateDirectory(options.Data);
            // Whoever cannot read his settings would begin anew, and lose the way to his guild.
            if (File.Exists(options.SettingsFile))
                File.Open(options.SettingsFile, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
            return new(Path.Combine(options.Data, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            isOpenElsewhere = fault.HResult == WouldBlock;
            return null;
        }
    }

    static FileStream? Wait(StartOptions options, string content, bool isOpenElsewhere)
    {
        var frames = new Frames();
        // The settings are the other game's: of a copy, nothing gets back to its file.
        var settings = new PreferencesStore();
        if (isOpenElsewhere)
            settings[InGameContents.GAME_LANGUAGE_KEY] =
                new PreferencesStore(options.SettingsFile)[InGameContents.GAME_LANGUAGE_KEY];
        GameContext.Current = new(frames, settings, Texts.Load(Path.Combine(content, "texts")));
        BootRunner.InitGameLanguage();

        using var assets = new Assets(content);
        using var window = new GameWindow(assets, GameStatus.GameName, options.Size);
        if (options.Driver is { } socketFile)
            window.Listen(socketFile);
        window.Screen.Content = new BootUI();
        var folder = default(FileStream);
        window.OnStep = seconds =>
        {
            frames.Step(seconds);
            if (folder is null && (folder = TryTake(options, out _)) is not null)
                window.Close();
        };
        frames.Forget(async () =>
        {
            var (title, text) = isOpenElsewhere
                ? ("START_OpenElsewhere_TITLE", "START_OpenElsewhere_TEXT")
                : ("ERROR_Title_9011", "ERORR_Message_9011");
            await new MessageBox(
                Localizer.GetString(title), Localizer.GetString(text), Localizer.GetString("COMMON_Common_CLOSE"))
                .Ask(window.Screen);
            window.Close();
        });
        window.Run();
        return folder;
    }
}
