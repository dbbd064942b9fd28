using System.Diagnostics;
using System.Globalization;

namespace Testing;

/// <summary>
/// Kills a program again and again while it changes settings. Whoever reads them afterwards finds all of them, as they
/// were before or after the change that was cut off.
/// </summary>
public static class SettingsTrial
{
    const string Command = "write-settings";

    /// <summary>More than a disk writes at once.</summary>
    static readonly string Secret = new('x', 20_000);

    /// <returns>How often the settings have been changed.</returns>
    public static int Run(int kills, int seed)
    {
        var folder = Directory.CreateTempSubdirectory("settings");
        var (path, dice, changes) = (Path.Combine(folder.FullName, "settings.json"), new Random(seed), 0);
        for (; kills > 0; kills--)
        {
            var start = new ProcessStartInfo("dotnet", [typeof(SettingsTrial).Assembly.Location, Command, path]);
            start.RedirectStandardOutput = true;
            using var writer = Process.Start(start)!;
            var done = writer.StandardOutput.ReadLine();
            for (var more = dice.Next(20); more > 0; more--)
                done = writer.StandardOutput.ReadLine();
            writer.Kill();
            writer.WaitForExit();

            var found = new PreferencesStore(path);
            var (first, second) = (Number(found["First"]), Number(found["Second"]));
            if (found["GuestLogin"] != Secret || first < Number(done) || first - second is not (0 or 1))
                throw new InvalidOperationException($"After {done} changes the settings hold {first} and {second}.");
            changes = first;
        }
        folder.Delete(recursive: true);
        return changes;
    }

    /// <summary>The program to be killed is this one. For its first line: whether it was started for that.</summary>
    public static bool IsWriter(string[] args)
    {
        if (args is not [Command, var path])
            return false;
        var settings = new PreferencesStore(path) { ["GuestLogin"] = Secret };
        for (var number = Number(settings["First"]) + 1; ; number++)
        {
            settings["First"] = $"{number}";
            settings["Second"] = $"{number}";
            Console.WriteLine(number);
        }
    }

    static int Number(string? text) => int.Parse(text ?? "0", CultureInfo.InvariantCulture);
}
