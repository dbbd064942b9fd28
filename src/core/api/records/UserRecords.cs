/*
 * Shapes the JSON for reading and renaming the user and for advancing the tutorial; user data sits
 * under a "user" key in requests and replies alike.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record GetUserResponse
{
    [JsonProperty("user")] public UserTokenData UserTokenData { get; init; } = new();
}

public sealed record UpdateUserReauest
{
    [JsonProperty("user")] public UserNameData UserNameData { get; init; } = new();
}

public sealed record UserNameData
{
    /// <summary>
    /// Null when no name was given, which stays distinct from an empty name.
    /// </summary>
    [JsonProperty("name")] public string? Name { get; init; }
}

public sealed record UpdateUserResponse
{
    [JsonProperty("user")] public UserTokenData UserTokenData { get; init; } = new();
}

public sealed record UserAdvanceTutorialRequest
{
    [JsonProperty("tutorial_id")] public uint TutorialId { get; init; }
}
