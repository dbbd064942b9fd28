using OSTREL.Shared;

namespace OSTREL.Api;

/// <summary>
/// What client and server must agree on, and where things are. The values here serve a server on this machine; a file
/// named by GUILD_OF_SIX_SETTINGS, which both processes read, replaces any of them.
/// </summary>
public sealed record ApiSettings
{
    /// <summary>Where the API lives. It ends in a slash, as the other addresses do.</summary>
    public string Host { get; init; } = "http://127.0.0.1/";
    public string AssetHost { get; init; } = "http://127.0.0.1/assets/";

    // The four keep requests and replies apart from those that somebody else made up.
    public string RequestSalt { get; init; } = "gT4mWq8ZrKx2VbN7sLc9";
    public string RoundSuffix { get; init; } = "h6Dpe";
    public string ReplySalt { get; init; } = "Yf3JtR5nHw1QaU8kCz6M";
    public string ReplyFiller { get; init; } = "v2Xgo";

    /// <summary>Block explorers by the id of their network; the hash of a transaction completes the address.</summary>
    public Dictionary<uint, string> Explorers { get; init; } = new()
    {
        [137] = "https://explorer.invalid/tx/",
        [80001] = "https://mumbai.explorer.invalid/tx/",
        [80002] = "https://explorer.invalid/explorer/amoy/tx/",
    };

    public Addresses Addresses { get; init; } = new();

    /// <summary>What this build tells the server about itself at each sign-in.</summary>
    public string DeviceKey { get; init; } = "UO_Qurqcux_KYY";

    /// <summary>
    /// Whether ten taps in a corner lead past the notice of a closed service. Its server refuses all the same.
    /// </summary>
    public bool HasMaintenanceSkip { get; init; }

    public static ApiSettings Current => GameContext.Current.GetOrAdd<ApiSettings>();

    public static ApiSettings Read() =>
        Environment.GetEnvironmentVariable("GUILD_OF_SIX_SETTINGS") is { Length: > 0 } file
            ? Json.ReadWire<ApiSettings>(File.ReadAllText(file))
            : new();
}
