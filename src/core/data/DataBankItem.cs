using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A row. Ids count from 1: many columns use 0 for "none".</summary>
public abstract record DataBankItem
{
    [JsonProperty("id")] public uint Id { get; init; }
}
