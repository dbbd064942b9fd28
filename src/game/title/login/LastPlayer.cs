using DRUSK;

namespace OSTREL.Title;

/// <summary>
/// Whose wallet and whose read notices this device holds. They stay as long as he comes back; somebody else finds none.
/// </summary>
public static class LastPlayer
{
    const string Key = "LastPlayer";

    /// <param name="player">The address of an account, or who a guest is.</param>
    public static void SignsIn(string player)
    {
        var last = CryptoPrefs.GetString(Key);
        if (last == "")
            last = CryptoPrefs.GetString(InGameContents.LAST_EMAIL); // all that earlier versions knew
        // The same address, however it was typed, is the same player.
        if (last != "" && !last.Equals(player, StringComparison.OrdinalIgnoreCase))
            ForgetBelongings();
        GetsAddress(player);
    }

    /// <summary>The same player, who was a guest until now.</summary>
    public static void GetsAddress(string email) => CryptoPrefs.SetString(Key, email);

    public static void ForgetBelongings()
    {
        CryptoPrefs.DeleteKey(InGameContents.READ_NOTIFICATIONS);
        CryptoPrefs.DeleteKey(InGameContents.READ_NOTIFICATIONS_DAY);
        Wallet.DeleteWallet();
    }
}
