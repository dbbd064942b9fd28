using DRUSK;

namespace OSTREL.Title;

/// <summary>
/// Whose wallet and whose read notices lie on this device. Somebody else finds none, and they are back when he is.
/// </summary>
public static class LastPlayer
{
    const string Key = "LastPlayer";

    static readonly Belongings Things = new(
        [Key, InGameContents.READ_NOTIFICATIONS, InGameContents.READ_NOTIFICATIONS_DAY, .. Wallet.Settings]);

    /// <summary>Whether he signs in with an address.</summary>
    public static bool HasAccount => CryptoPrefs.GetString(Key).Contains('@');

    /// <param name="player">The address of an account, or who a guest is.</param>
    public static void SignsIn(string player)
    {
        if (!Preferences.HasKey(Key) && Preferences.HasKey(InGameContents.LAST_EMAIL))
            Preferences.SetString(Key, Preferences.GetString(InGameContents.LAST_EMAIL)); // all that earlier versions knew
        if (Preferences.HasKey(Key) && !IsHe(Preferences.GetString(Key)))
            MakeWay(things => things.TryGetValue(Key, out var owner) && IsHe(owner));
        GetsAddress(player);

        // The same address, however it was typed, is the same player. Nobody else can read who another server's was.
        bool IsHe(string owner) => player.Equals(CryptoPrefs.Read(owner), StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>The same player, who was a guest until now.</summary>
    public static void GetsAddress(string email) => CryptoPrefs.SetString(Key, email);

    /// <summary>Whoever comes next begins with nothing.</summary>
    public static void Leaves() => MakeWay(_ => false);

    static void MakeWay(Func<IReadOnlyDictionary<string, string>, bool> forWhom)
    {
        Things.ChangeHands(forWhom);
        Wallet.InactivateWallet();
    }
}
