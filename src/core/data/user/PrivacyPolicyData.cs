/*
 * Holds a privacy policy and, as a separate row, the player's agreement to one. The two are tied
 * together by the policy's id.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

public sealed record PrivacyPolicyData : DataBankItem
{
    [JsonProperty("privacy_policy_url")] public string PrivacyPolicyUrl { get; init; } = "";
    [JsonProperty("valid_at")] public DateTime ValidTime { get; init; }
    [JsonProperty("created_at")] public DateTime CreateTime { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdateTime { get; init; }
}

/// <summary>The player's agreement to a privacy policy.</summary>
public sealed record UserPrivacyPolicyData : DataBankItem
{
    /// <summary>
    /// Names the policy agreed to. It is not the Id of the agreement row itself, so compare this
    /// one when looking for a policy's agreement.
    /// </summary>
    [JsonProperty("privacy_policy_id")] public uint PrivacyPolicyId { get; init; }
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("created_at")] public DateTime CreateTime { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdateTime { get; init; }
}
