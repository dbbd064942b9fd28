using System.Globalization;

namespace OSTREL.Common;

/// <summary>What was said at the start: <c>--data DIR --size 720x1280 --server URL --mute</c>.</summary>
/// <param name="Data">Saved games, settings and the diary.</param>
/// <param name="Driver">A socket file through which tests play.</param>
/// <param name="Server">Without an address the game brings its own server.</param>
public sealed record StartOptions(
    string Data, SKSizeI? Size = null, string? Server = null, bool IsMute = false, string? Driver = null)
{
    public string SettingsFile => Path.Combine(Data, "settings.json");

    public static StartOptions Parse(IEnumerable<string> args)
    {
        var home = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        var options = new StartOptions(Path.Combine(home, "guild-of-six"));
        using var words = args.GetEnumerator();
        while (words.MoveNext())
            options = words.Current switch
            {
                "--data" => options with { Data = Path.GetFullPath(Next(words)) },
                "--size" => options with { Size = ToSize(Next(words)) },
                "--server" => options with { Server = ToAddress(Next(words)) },
                "--driver" => options with { Driver = Next(words) },
                "--mute" => options with { IsMute = true },
                var other => throw new ArgumentException($"There is no option {other}."),
            };
        return options;
    }

    static string Next(IEnumerator<string> words)
    {
        var option = words.Current;
        return words.MoveNext() ? words.Current : throw new ArgumentException($"{option} wants a value.");
    }

    static string ToAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? text.TrimEnd('/') + "/"
            : throw new ArgumentException($"{text} is no address like http://guild.example:8080.");

    /// <summary>Others cannot be opened, or nobody could find the button that closes them.</summary>
    static bool IsWindow(int pixels) => pixels is >= 100 and <= 8000;

    static SKSizeI ToSize(string text) =>
        text.Split('x') is [var width, var height]
        && int.TryParse(width, CultureInfo.InvariantCulture, out var wide)
        && int.TryParse(height, CultureInfo.InvariantCulture, out var high)
        && IsWindow(wide) && IsWindow(high)
            ? new(wide, high)
            : throw new ArgumentException($"{text} is no size like 720x1280.");
}
