/*
 * Shapes the JSON for listing, opening and checking item boxes, and for present boxes. A box is
 * opened either directly, with or without a key, or by spending UT, and both ways come for a
 * single box and for several of one kind. Starting to open and checking for a trap answer with box
 * records, while opening answers with what was given. Arrays start empty and nested objects start
 * as new instances, so a list or box missing from the JSON does not become null.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record GetUserItemResponse
{
    [JsonProperty("user_items")] public UserItemData[] UserItems { get; init; } = [];
}

public sealed record GetItemBoxResponse
{
    [JsonProperty("user_item_boxes")] public UserItemBox[] UserItemBoxes { get; init; } = [];
}

/// <summary>The trap is the player's guess, or null for none.</summary>
public sealed record ItemBoxOpenRequest
{
    /// <summary>
    /// The body names a dungeon run but no box, so the box has to be identified outside the body.
    /// </summary>
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("select_trap")] public string? SelectTrap { get; init; }
    [JsonProperty("use_key")] public bool UseKey { get; init; }
}

public sealed record ItemBoxOpenByUTRequest
{
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    /// <summary>
    /// Sent as a JSON number, so it has the precision of a double and not exact decimals.
    /// </summary>
    [JsonProperty("consumption_ut")] public double ConsumptionUt { get; init; }
}

/// <summary>Here the box is a kind; the request opens that many of it.</summary>
public sealed record ItemBoxOpenMultipleRequest
{
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
    /// <summary>
    /// A count left out of the JSON reads as 0, not as 1.
    /// </summary>
    [JsonProperty("open_num")] public int OpenNum { get; init; }
    [JsonProperty("use_key")] public bool UseKey { get; init; }
}

public sealed record ItemBoxOpenByUTMultipleRequest
{
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
    [JsonProperty("consumption_ut")] public double ConsumptionUt { get; init; }
    [JsonProperty("open_num")] public int OpenNum { get; init; }
}

public sealed record ItemBoxOpenResponse
{
    [JsonProperty("given_resources")] public GivenResourceData[] GivenResources { get; init; } = [];
    [JsonProperty("effected_user_dungeon_adventurers")]
    public EffectedUserDungeonAdventurerData[] EffectedUserDungeonAdventurers { get; init; } = [];
    [JsonProperty("trap_type")] public string Trap_Type { get; init; } = "";
    [JsonProperty("max_limit_warning")] public bool MaxLimitWarning { get; init; }
}

public sealed record ItemBoxStartOpenResponse
{
    [JsonProperty("user_item_box")] public UserItemBox UserItemBox { get; init; } = new();
}

public sealed record ItemBoxStartOpenMultipleRequest
{
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
    [JsonProperty("open_num")] public int OpenNum { get; init; }
}

public sealed record ItemBoxStartOpenMultipleResponse
{
    /// <summary>
    /// The attribute fixes the JSON key, so renaming the property leaves the format unchanged.
    /// </summary>
    [JsonProperty("user_item_boxes")] public UserItemBox[] UserItemBoxs { get; init; } = [];
}

public sealed record ItemBoxCheckTrapRequest
{
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
}

public sealed record ItemBoxCheckTrapResponse
{
    [JsonProperty("user_item_box")] public UserItemBox UserItemBox { get; init; } = new();
}

public sealed record GetPresentBoxesResponse
{
    [JsonProperty("user_present_boxes")] public UserPresentBoxesData[] UserPresentBoxesDatas { get; init; } = [];
}

public sealed record OpenPresentBoxResponse
{
    [JsonProperty("given_resources")] public GivenResourceData[] GivenResourceDatas { get; init; } = [];
}
