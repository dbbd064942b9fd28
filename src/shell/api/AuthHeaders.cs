namespace OSTREL.Api;

/// <summary>What tells the server who asks. The sign-in's answer fills it.</summary>
sealed class AuthHeaders
{
    /// <summary>The last contact is noted only so often: each time is a write to the disk.</summary>
    static readonly TimeSpan TokenDateInterval = TimeSpan.FromMinutes(1);

    static readonly string[] Names =
    [
        "access-token", "expiry", "token-type", "client", "uid", "Master-Version", WebRequest.ClientSessionTokenKeyName,
    ];

    readonly Dictionary<string, string> values = Names.ToDictionary(name => name, _ => "");
    DateTime nextTokenDate;

    public IEnumerable<(string Name, string Value)> All => Names.Select(name => (name, values[name]));
    public bool IsSignedIn => values["uid"] != "";

    /// <summary>The name of this sign-in: each has its own.</summary>
    public string Client => values["client"];

    public string SessionToken
    {
        get => values[WebRequest.ClientSessionTokenKeyName];
        set => values[WebRequest.ClientSessionTokenKeyName] = value;
    }

    /// <summary>Takes over all headers that are not empty.</summary>
    public void Set(IReadOnlyDictionary<string, string> headers, bool isSavePrefs)
    {
        foreach (var name in Names)
            if (headers.TryGetValue(name, out var value) && value != "")
                values[name] = value;

        // An answer to somebody who has not signed in is nothing to remember.
        if (isSavePrefs && IsSignedIn)
            CryptoPrefs.SetString(InGameContents.TOKEN_KEY, Json.Write(values));
    }

    public void ResetUser()
    {
        foreach (var name in Names.Where(name => name != "Master-Version"))
            values[name] = "";
    }

    /// <summary>Nobody is signed in. A remembered sign-in stays, for whoever opens the game again.</summary>
    public void Reset()
    {
        foreach (var name in Names)
            values[name] = "";
    }

    /// <summary>When the server last answered, which tells how old a remembered sign-in is.</summary>
    public void RememberContact(string serverTime)
    {
        if (CryptoPrefs.EncrypterKey is null || GameTimer.Now < nextTokenDate)
            return;
        nextTokenDate = GameTimer.Now + TokenDateInterval;
        CryptoPrefs.SetString(InGameContents.TOKEN_DATE_KEY, serverTime);
    }
}
