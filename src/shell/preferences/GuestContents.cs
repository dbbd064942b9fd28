using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>The credentials of a guest: all that proves who owns the guild.</summary>
public static class GuestContents
{
    public const string GuestLoginKey = "GuestLogin";

    sealed record GuestData(uint GuestUserId, string GuestUserHash);

    sealed class State
    {
        public bool IsLoggedIn;
    }

    public static bool IsGuestCache() => CryptoPrefs.HasKey(GuestLoginKey);
    public static bool IsGuestloggedIn() => IsGuestCache() && GameContext.Current.GetOrAdd<State>().IsLoggedIn;
    public static void SetGuestLoggedIn(bool isLoggedIn) =>
        GameContext.Current.GetOrAdd<State>().IsLoggedIn = isLoggedIn;

    public static void SetCryptoPrefs(GuestAuthResponse response) => CryptoPrefs.SetString(
        GuestLoginKey, Json.Write(new GuestData(response.Data.UserId, response.Data.UserHash)));

    /// <summary>Zero and an empty text where nothing readable is stored.</summary>
    public static (uint UserId, string UserHash) GetCryptoPrefs()
    {
        try
        {
            return Json.ReadWire<GuestData?>(CryptoPrefs.GetString(GuestLoginKey)) is { } guest
                ? (guest.GuestUserId, guest.GuestUserHash)
                : (0, "");
        }
        catch (JsonException)
        {
            return (0, "");
        }
    }

    /// <summary>And the sign-in that came with them, or the next player would still be this one.</summary>
    public static void RemoveCryptoPrefs()
    {
        CryptoPrefs.DeleteKey(GuestLoginKey);
        CryptoPrefs.DeleteKey(InGameContents.TOKEN_KEY);
        CryptoPrefs.DeleteKey(InGameContents.TOKEN_DATE_KEY);
    }
}
