/*
 * Holds a version of the terms and, as a separate row, the player's agreement to one. It has the
 * same shape as the privacy policy pair.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

public sealed record TermsData : DataBankItem
{
    [JsonProperty("term_url")] public string TermsUrl { get; init; } = "";
    [JsonProperty("valid_at")] public DateTime ValidTime { get; init; }
    [JsonProperty("created_at")] public DateTime CreateTime { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdateTime { get; init; }
}

/// <summary>The player's agreement to terms.</summary>
public sealed record UserTermsData : DataBankItem
{
    /// <summary>
    /// Names the terms agreed to; the agreement row has its own Id, which says nothing about them.
    /// </summary>
    [JsonProperty("term_id")] public uint TermsId { get; init; }
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("created_at")] public DateTime CreateTime { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdateTime { get; init; }
}
