using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL;

/// <summary>A time in which the service, or a part of it, is closed.</summary>
public sealed record MaintenanceData
{
    [JsonProperty("enable")] public bool Enable { get; init; }
    [JsonProperty("all_maintenance")] public bool IsAllMaintenance { get; init; }
    [JsonProperty("shop_part_maintenance")] public bool IsShopPartMaintenance { get; init; }
    [JsonProperty("market_part_maintenance")] public bool IsMarketPartMaintenance { get; init; }
    [JsonProperty("trade_part_maintenance")] public bool IsTradePartMaintenance { get; init; }
    [JsonProperty("priority")] public int Priority { get; init; }
    [JsonProperty("start_at")] public DateTime StartAt { get; init; }
    [JsonProperty("end_at")] public DateTime EndAt { get; init; }
    [JsonProperty("content")] public ContentData? Content { get; init; }
    [JsonProperty("labels")] public string[] Labels { get; init; } = [];

    [JsonIgnore] public ContentData GetContentData => Content ?? ContentData.DefaultContent();

    /// <summary>Nothing is closed.</summary>
    public static MaintenanceData Default() =>
        new() { StartAt = GameTimer.Now, EndAt = GameTimer.Now, Content = ContentData.UnKnownContent() };

    /// <summary>Nobody could say whether the service is open, so it counts as closed.</summary>
    public static MaintenanceData UnknownMaintenance() => new()
    {
        Enable = true, IsAllMaintenance = true, Content = ContentData.UnKnownContent(),
        StartAt = GameTimer.Now, EndAt = GameTimer.Now.AddDays(7),
    };

    /// <summary>The phase that a label such as "ino_phase:beta" names. The first label that names one counts.</summary>
    public GamePhase GetPhase()
    {
        foreach (var label in Labels.Where(label => label.Contains("ino_phase")))
            if (label.Split(':') is [_, var name, ..]
                && Enum.TryParse<GamePhase>(name, ignoreCase: true, out var phase) && Enum.IsDefined(phase))
                return phase;
        return GamePhase.None;
    }

    /// <summary>What the player reads meanwhile: {0} stands for the start and {1} for the end.</summary>
    public sealed record ContentData
    {
        [JsonProperty("ja")] public string TextJa { get; init; } = "";
        [JsonProperty("en")] public string TextEn { get; init; } = "";
        [JsonProperty("mode")] public string Mode { get; init; } = "";
        [JsonProperty("ja_title")] public string TitleJa { get; init; } = "";
        [JsonProperty("en_title")] public string TitleEn { get; init; } = "";

        public static ContentData DefaultContent() => new()
        {
            TitleJa = "Maintenance", TitleEn = "Maintenance",
            TextJa = "Welcome", TextEn = "Welcome", Mode = "localtime",
        };

        public static ContentData UnKnownContent() => DefaultContent() with
        {
            TextJa = "通信に失敗しました、もう一度やり直してください。\n閉じるボタンを押すと再起動します。",
            TextEn = "Network error. Please try again.",
        };
    }
}
