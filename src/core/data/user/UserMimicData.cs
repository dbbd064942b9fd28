/*
 * Keeps the player's mimics, with whether each can be opened and how often it was opened today.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

public sealed record UserMimicData : DataBankItem
{
    /// <summary>
    /// Separate from the inherited Id of the row.
    /// </summary>
    [JsonProperty("mimic_id")] public int Mimic_Id { get; init; }
    [JsonProperty("can_open")] public bool CanOpen { get; init; }
    [JsonProperty("today_open_num")] public int Today_Open_Num { get; init; }
}

public sealed class UserMimicDataBank : DataBank<UserMimicData>
{
    public void AddUserMimicData(UserMimicData row) => AddOrUpdateData(row);
}
