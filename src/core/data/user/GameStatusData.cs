using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>What the game asks before anything else.</summary>
public sealed record GameStatusData : DataBankItem
{
    [JsonProperty("android_app_version_latest")] public string LatestAndroidAppVersion { get; init; } = "";
    [JsonProperty("android_app_version_lowest")] public string LowestAndroidAppVersion { get; init; } = "";
    [JsonProperty("ios_app_version_latest")] public string LatestIosAppVersion { get; init; } = "";
    [JsonProperty("ios_app_version_lowest")] public string LowestIosAppVersion { get; init; } = "";
    [JsonProperty("webgl_app_version_latest")] public string LatestWebGLAppVersion { get; init; } = "";
    [JsonProperty("webgl_app_version_lowest")] public string LowestWebGLAppVersion { get; init; } = "";
    [JsonProperty("crypto_key")] public string CryptoKey { get; init; } = "";
    [JsonProperty("review_url")] public string ReviewUrl { get; init; } = "";

    [JsonProperty("master_version")] public uint MasterVersion { get; init; } = 1;

    /// <summary>The version of each master table.</summary>
    [JsonProperty("master_version_list")] public Dictionary<string, uint> MasterVersionList { get; init; } = [];
}
