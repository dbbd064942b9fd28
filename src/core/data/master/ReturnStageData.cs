using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>At which part of the deepest room the next run begins.</summary>
public sealed record ReturnStageData : DataBankItem
{
    [JsonProperty("condition_max_stage")] public int ConditionMaxStage { get; init; }
    [JsonProperty("return_factor")] public float ReturnFactor { get; init; }
}

public sealed class ReturnStageDataBank : DataBank<ReturnStageData>
{
    /// <summary>The lowest factor among the rows that reach this room, or null beyond all of them.</summary>
    public ReturnStageData? GetDataByRoomNum(int maxRoomNum) =>
        GetAll().Where(row => row.ConditionMaxStage >= maxRoomNum).OrderBy(row => row.ReturnFactor).FirstOrDefault();
}
