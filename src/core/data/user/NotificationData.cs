/*
 * Carries one notice as the server sends it, together with the two enums that sort it under a tab
 * and say when it opens by itself. Nothing is computed here; the rows are only filled from JSON.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>
/// Json.NET by default reads an enum from its number or its name, so both order and spelling belong
/// to the wire format. A row without tab_type becomes important, the zero value.
/// </summary>
public enum NotificationType { important, updated, normal }
/// <summary>
/// The zero value is nothing, so a notice that comes without this setting does not ask to be shown
/// by itself.
/// </summary>
public enum AutoDisplaySettings { nothing, one_after_launch, one_everyday_in_period, every_launch }

/// <summary>A notice. Its title is plain, or JSON with a text for each language and dates.</summary>
public sealed record NotificationData : DataBankItem
{
    [JsonProperty("title")] public string Title { get; init; } = "";
    [JsonProperty("enable_display")] public bool EnableDisplay { get; init; }
    [JsonProperty("tab_type")] public NotificationType NotificationType { get; init; }
    [JsonProperty("start_at")] public DateTime StartAt { get; init; }
    [JsonProperty("end_at")] public DateTime EndAt { get; init; }
    [JsonProperty("auto_display_setting")] public AutoDisplaySettings AutoDisplaySetting { get; init; }
    [JsonProperty("shop_button_display")] public bool ShopButtonDisplay { get; init; }
    [JsonProperty("content")] public string Content { get; init; } = "";
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdatedAt { get; init; }
    [JsonProperty("is_read")] public bool IsRead { get; init; }
}
