using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A right to buy.</summary>
public sealed record ShopAllowListData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
}
