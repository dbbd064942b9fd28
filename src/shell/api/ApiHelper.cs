namespace OSTREL.Api;

public static class ApiHelper
{
    public const string EndPointBase = "api/v1/";

    /// <summary>The address of the server, or the one to which it has sent this version of the game.</summary>
    public static string HostName =>
        GameStatus.ReviewUrl is { Length: > 0 } review ? review : ApiSettings.Current.Host;

    /// <summary>Only this machine may be asked without encryption: the requests carry secrets.</summary>
    public static Uri CreateUri(string apiName)
    {
        var address = new Uri(HostName + EndPointBase + apiName);
        return address.Scheme == Uri.UriSchemeHttps || address.IsLoopback
            ? address
            : throw new InvalidOperationException($"{address.Host} must be asked over HTTPS.");
    }

    public static Uri IconAssetsHostName(string hash) =>
        new($"{ApiSettings.Current.AssetHost}Thumbnail/InGameAdventurerThumbnail/{Uri.EscapeDataString(hash)}.png");
}
