using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>How often training is a great success, and when that holds.</summary>
public sealed record AdventurerProficiencyTrainingBonusData : DataBankItem
{
    [JsonProperty("great_success_rate")] public int GreatSuccessRate { get; init; }
    [JsonProperty("great_success_bonus_multiplier")] public float GreatSuccessBonusMultiplier { get; init; }
    [JsonProperty("is_campaign")] public bool IsCampaign { get; init; }
    [JsonProperty("campaign_label")] public string CampaignLabel { get; init; } = "";
    [JsonProperty("start_at")] public DateTime StartAt { get; init; }
    [JsonProperty("end_at")] public DateTime EndAt { get; init; }
}

public sealed class AdventurerProficiencyTrainingBonusDataBank : DataBank<AdventurerProficiencyTrainingBonusData>
{
    /// <summary>What holds now, campaigns first. Null in a gap between two periods: no bonus then.</summary>
    public AdventurerProficiencyTrainingBonusData? Current()
    {
        var now = GameTimer.Now;
        return GetAll()
            .Where(row => row.StartAt <= now && now <= row.EndAt)
            .OrderByDescending(row => row.IsCampaign)
            .FirstOrDefault();
    }
}
