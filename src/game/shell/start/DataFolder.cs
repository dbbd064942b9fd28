using Engine;
using Loomwork;
using OSTREL.Localization;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>The player's folder belongs to one game at a time, for two would write over each other's guild.</summary>
static class DataFolder
{
    /// <summary>
    /// Holds it until the result is disposed, or until this process ends in whatever way. While another game has it,
    /// the player is told; null when he then gives up.
    /// </summary>
    public static IDisposable? Take(StartOptions options, string content)
    {
        Directory.CreateDirectory(options.Data);
        return TryTake(options.Data) ?? Wait(options, content);
    }

    static FileStream? TryTake(string folder)
    {
        try
        {
            return new(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    static FileStream? Wait(StartOptions options, string content)
    {
        var frames = new Frames();
        // The settings are the other game's: of a copy, nothing gets back to its file.
        var settings = new PreferencesStore();
        settings[InGameContents.GAME_LANGUAGE_KEY] =
            new PreferencesStore(options.SettingsFile)[InGameContents.GAME_LANGUAGE_KEY];
        GameContext.Current = new(frames, settings, Texts.Load(Path.Combine(content, "texts")));
        BootRunner.InitGameLanguage();

        using var assets = new Assets(content);
        using var window = new GameWindow(assets, Game.Name, options.Size);
        if (options.Driver is { } socketFile)
            window.Listen(socketFile);
        window.Screen.Content = new BootUI();
        var folder = default(FileStream);
        window.OnStep = seconds =>
        {
            frames.Step(seconds);
            if (folder is null && (folder = TryTake(options.Data)) is not null)
                window.Close();
        };
        frames.Forget(async () =>
        {
            await new MessageBox(
                Localizer.GetString("START_OpenElsewhere_TITLE"), Localizer.GetString("START_OpenElsewhere_TEXT"),
                Localizer.GetString("COMMON_Common_CLOSE")).Ask(window.Screen);
            window.Close();
        });
        window.Run();
        return folder;
    }
}
