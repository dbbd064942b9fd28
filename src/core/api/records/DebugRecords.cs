/*
 * Carries the JSON bodies of the debug calls that grant goods and adventurers, add UT or BT, and
 * hand out or take in a user as base64 text. In the requests the utilities_type key names the
 * action: some records fix it as a default, while others start it empty and rely on the caller to
 * fill it.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record DebugAPIRequest
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "";
    /// <summary>
    /// Typed as object, so the JSON follows the runtime type of what is put in: a DebugAPIItemData
    /// gives item_id and num. Left alone, it is written as {}.
    /// </summary>
    [JsonProperty("contents")] public object Contents { get; init; } = new();
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("user_dungeon_management_id")] public uint UserDungeonManagementId { get; init; }
}

public sealed record DebugAPIContent
{
    [JsonProperty("key")] public string Key { get; init; } = "";
    /// <summary>
    /// The runtime type decides the JSON here too: an int 5 is written as 5, a string as "5". Null
    /// stays null.
    /// </summary>
    [JsonProperty("value")] public object? Value { get; init; }
}

public sealed record DebugAPIItemData
{
    [JsonProperty("item_id")] public uint ItemId { get; init; }
    [JsonProperty("num")] public int Num { get; init; }
}

public sealed record DebugAPIItemBoxData
{
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
    [JsonProperty("num")] public int Num { get; init; }
}

public sealed record DebugAPIAddUT
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "";
    [JsonProperty("value")] public double Value { get; init; }
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
}

public sealed record DebugAPIAddBT
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "";
    [JsonProperty("value")] public double Value { get; init; }
}

public sealed record DebugAPIGrantAdventurersRequest
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "grant_adventurers";
    [JsonProperty("rarity")] public string Rarity { get; init; } = "";
    [JsonProperty("job")] public string Job { get; init; } = "";
    [JsonProperty("race")] public string Race { get; init; } = "";
    [JsonProperty("sex")] public string Sex { get; init; } = "";
    [JsonProperty("alignment")] public string Alignment { get; init; } = "";
    /// <summary>
    /// Text, unlike Num, so the caller formats the number: 3 goes out as "3".
    /// </summary>
    [JsonProperty("proficiency_num")] public string ProficiencyNum { get; init; } = "";
    [JsonProperty("num")] public int Num { get; init; }
}

/// <summary>
/// Sends the same utilities_type as DebugAPIGrantAdventurersRequest; the two differ in their other
/// keys, this one choosing adventurers by label ids rather than by traits.
/// </summary>
public sealed record DebugAPIGrantAdventurersLabelRequest
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "grant_adventurers";
    [JsonProperty("label_ids")] public int[] LabelIds { get; init; } = [];
    [JsonProperty("num")] public int Num { get; init; }
}

public sealed record DebugAPIConvertUserRequest
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "convert_user";
}

public sealed record DebugAPIImportUserRequest
{
    [JsonProperty("utilities_type")] public string UtilitiesType { get; init; } = "import_user";
    [JsonProperty("import_json_base64")] public string? ImportJsonBase64 { get; init; }
}

public sealed record DebugAPICheckParamResponse
{
    [JsonProperty("effect_value")] public string Value { get; init; } = "";
}

public sealed record DebugAPIConvertUserResponse
{
    [JsonProperty("convert_json_base64")] public string ConvertJsonBase64 { get; init; } = "";
}

public sealed record DebugAPIImportUserResponse
{
    [JsonProperty("email")] public string Email { get; init; } = "";
    [JsonProperty("password")] public string Password { get; init; } = "";
}

/// <summary>
/// Has no properties, so whatever keys the reply has are ignored by default; it just gives the call
/// a type.
/// </summary>
public sealed record DebugAPIBeginnerMissionResponse;

public sealed record DebugUpdateResetPrestigeCountResponse
{
    [JsonProperty("user_dungeon_management")]
    public UserDungeonManagementData UserDungeonManagementData { get; init; } = new();
}

public sealed record DebugBCGGetPointsResponse
{
    [JsonProperty("points")] public BCGGetPointsResponse Points { get; init; } = new();
    /// <summary>
    /// False when missing, so check it before Points, which is an object even when the reply has
    /// none and then holds no tokens.
    /// </summary>
    [JsonProperty("is_success")] public bool IsSuccess { get; init; }
}

public sealed record DebugBCGOnChainTokensResponse
{
    [JsonProperty("points")] public BCGOnChainTokensResponse Points { get; init; } = new();
    [JsonProperty("is_success")] public bool IsSuccess { get; init; }
}
