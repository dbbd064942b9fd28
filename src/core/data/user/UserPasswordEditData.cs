using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>The account after a change of its password.</summary>
public sealed record UserPasswordEditData : DataBankItem
{
    [JsonProperty("email")] public string Email { get; init; } = "";
    [JsonProperty("provider")] public string Provider { get; init; } = "";
    [JsonProperty("uid")] public string Uid { get; init; } = "";
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("allow_password_change")] public bool AllowPasswordChange { get; init; }
    [JsonProperty("created_at")] public string CreatedAt { get; init; } = "";
    [JsonProperty("updated_at")] public string UpdateAt { get; init; } = "";
}
