using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>What a withdrawal costs, up to an amount: percent for tokens, a flat sum for everything else.</summary>
public sealed record ExportFeesData : DataBankItem
{
    [JsonProperty("category")] public string Category { get; init; } = "";
    [JsonProperty("withdrawal_num")] public float WithdrawalNum { get; init; }
    [JsonProperty("fee_type")] public string FeeType { get; init; } = "";
    [JsonProperty("fee")] public float Fee { get; init; }

    public const float MAX_WITHDRAWAL_NUM = -1;

    /// <summary>Whether this step holds for all amounts above the other steps.</summary>
    [JsonIgnore] public bool IsMaxNumData => WithdrawalNum == MAX_WITHDRAWAL_NUM;
}
