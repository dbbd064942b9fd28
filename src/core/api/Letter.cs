using Newtonsoft.Json;

namespace OSTREL.Api;

/// <summary>
/// A letter with a code. No mail leaves this machine, so a server that runs here hands it to the game's window.
/// </summary>
public sealed record Letter
{
    public enum Kind { Register, ResetPassword, DeleteAccount, Wallet }

    [JsonProperty("kind")] public Kind Reason { get; init; }

    /// <summary>Empty when it went to a player without an e-mail address.</summary>
    [JsonProperty("email")] public string Email { get; init; } = "";

    [JsonProperty("code")] public string Code { get; init; } = "";
}
