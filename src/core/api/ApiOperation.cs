using static OSTREL.Api.ApiErrors;

namespace OSTREL.Api;

/// <summary>What follows when the server refuses a call.</summary>
public enum AfterRefusal
{
    /// <summary>A message; unless it was an ordinary mistake, the game starts over and all waiting calls end.</summary>
    EndsSession,

    /// <summary>The same, but calls that wait are still sent.</summary>
    ReturnsToBoot,

    /// <summary>A message, and the player goes on.</summary>
    Stays,

    /// <summary>The wallet's own message, whose button also takes up the wallet again.</summary>
    Wallet,

    /// <summary>The wallet's own message and nothing else.</summary>
    WalletStays,

    /// <summary>Nothing: the caller looks at the result.</summary>
    Quiet,
}

/// <summary>One thing that the game can ask of the server. All of them stand in <see cref="ApiTable"/>.</summary>
/// <param name="Path">Below the API's address, with {0} and {1} for ids.</param>
/// <param name="Body">The record that is sent, or null when the path says it all.</param>
/// <param name="Reply">The record of a success; text for the master tables, which are kept as they came.</param>
public sealed record ApiOperation(
    string Name, string Method, string Path, Type? Body, Type Reply, ClientErrorCode Code, AfterRefusal AfterRefusal)
{
    /// <summary>Needs no sign-in and sends none.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Bound to the session token, which every success replaces.</summary>
    public bool IsSecure { get; init; }

    /// <summary>
    /// Begins a run anew, or goes on with it in another window. Reports written before it come too late.
    /// </summary>
    public bool IsNewRun { get; init; }

    /// <summary>The reply brings another session token.</summary>
    public bool RenewsToken => IsSecure || IsNewRun;

    /// <summary>Later calls wait until the caller has taken over the reply, see WebRequest.</summary>
    public bool IsLocking { get; init; }

    /// <summary>The key that holds the rows of a master table.</summary>
    public string? RowsKey { get; init; }

    /// <summary>Reads go out at once, everything else waits for its turn.</summary>
    public bool IsRead => Method == "GET";

    /// <summary>A read that uses up what it asks with, such as a code.</summary>
    public bool IsOnce { get; init; }

    /// <summary>A read that the server remembers. Asking twice does no harm.</summary>
    public bool IsRemembered { get; init; }

    /// <summary>The path without its query, and without the slash that some paths begin with.</summary>
    public string Route => Path.Split('?')[0].Trim('/');
}
