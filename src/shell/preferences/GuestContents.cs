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
        public readonly HashSet<string> Refused = [];
    }

    static readonly Keepsakes Key = new(GuestLoginKey);

    public static bool IsGuestCache() => CryptoPrefs.HasKey(GuestLoginKey);
    public static bool IsGuestloggedIn() => IsGuestCache() && GameContext.Current.GetOrAdd<State>().IsLoggedIn;
    public static void SetGuestLoggedIn(bool isLoggedIn) =>
        GameContext.Current.GetOrAdd<State>().IsLoggedIn = isLoggedIn;

    public static void SetCryptoPrefs(GuestAuthResponse response)
    {
        if (!IsGuestCache())
            Key.ChangeHands(_ => false); // another server's may lie there
        CryptoPrefs.SetString(GuestLoginKey, Json.Write(new GuestData(response.Data.UserId, response.Data.UserHash)));
    }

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

    public static void RemoveCryptoPrefs()
    {
        CryptoPrefs.DeleteKey(GuestLoginKey);
        RememberedSignIn.Forget(); // it came with the key, and the next player would still be this one
    }

    /// <summary>
    /// Takes out the key to this server's guild, which had to make way while the player was elsewhere, or while another
    /// saved game lay here.
    /// </summary>
    public static void FindKey()
    {
        if (!IsGuestCache())
            Key.ChangeHands(FitsHere);
    }

    /// <summary>
    /// This server has never heard of the guest. Another key may fit; his own stays for when he is back.
    /// </summary>
    public static void PutKeyAway()
    {
        GameContext.Current.GetOrAdd<State>().Refused.Add(CryptoPrefs.GetString(GuestLoginKey));
        Key.ChangeHands(FitsHere);
        RememberedSignIn.Forget();
    }

    static bool FitsHere(IReadOnlyDictionary<string, string> things) =>
        things.TryGetValue(GuestLoginKey, out var stored) && CryptoPrefs.Read(stored) is { } guest
        && !GameContext.Current.GetOrAdd<State>().Refused.Contains(guest);
}
