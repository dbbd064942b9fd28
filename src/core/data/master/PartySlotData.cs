using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A place in a party, its price and its strength.</summary>
public sealed record PartySlotData : DataBankItem
{
    /// <summary>How many make a party.</summary>
    public const int PerParty = 6;

    [JsonProperty("party_num")] public int PartyNum { get; init; }
    [JsonProperty("placement_attribute")] public int PlacementAttribute { get; init; }
    [JsonProperty("gold_cost")] public string GoldCost { get; init; } = "";
    [JsonProperty("dps_multiplier")] public float DPSMultiplier { get; init; }
}

public sealed class PartySlotDataBank : DataBank<PartySlotData>
{
    /// <summary>Which slot this is, counted from 1 over all parties.</summary>
    public int GetOrder(PartySlotData target) => 1 + GetAll().Count(row =>
        row.PartyNum < target.PartyNum || (row.PartyNum == target.PartyNum && row.Id < target.Id));
}
