namespace OSTREL.Common;

/// <summary>The way out of the game: the system's browser and its clipboard.</summary>
public static class JavaScriptLib
{
    /// <summary>One address opens at most this often, however fast the player taps and whatever he hits.</summary>
    static readonly TimeSpan UrlOpenCooldown = TimeSpan.FromSeconds(0.5);

    sealed class State
    {
        public TimeSpan FreeAt;
    }

    public static string GetDeviceKey() => ApiSettings.Current.DeviceKey;

    /// <summary>Opens an address when the node is pressed, then tells the callback.</summary>
    public static void OpenURL(string url, Node button, Action<string>? callback = null) =>
        button.OnClick = () => OpenURL(url, callback);

    /// <summary>Only web pages: on a desktop, the same command would also start programs.</summary>
    public static void OpenURL(string url, Action<string>? callback = null)
    {
        var state = GameContext.Current.GetOrAdd<State>();
        var now = Loomwork.Frames.Current.RealTime;
        if (now < state.FreeAt)
            return;
        state.FreeAt = now + UrlOpenCooldown;
        if (!IsWebAddress(url))
            Log.Warning("An address was not opened, because it is no web page.");
        else if (!GameContext.Current.GetOrAdd<Browser>().Open(url) && GameContext.Current.Find<Screen>() is { } screen)
        {
            screen.Clipboard.Write(url);
            _ = screen.ShowToast(LocalLocalizer.Localize("COMMON_Common_NOBROWSER"), "copy");
        }
        // Also when no browser came up: what depends on having looked must not stay closed for ever.
        callback?.Invoke(url);
    }

    public static bool IsWebAddress(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    public static void SetClipboard(string text, Node button) =>
        button.OnClick = () => GameContext.Current.Get<Screen>().Clipboard.Write(text);

    public static void GetClipboard(Node button, Action<string> callback) =>
        button.OnClick = () => callback(GameContext.Current.Get<Screen>().Clipboard.Read());
}
