using DRUSK;
using OSTREL.InGame;
using OSTREL.SpendingWallet;

namespace OSTREL.Title;

/// <summary>
/// Whose wallet lies on this device, who has read the news, and what his guild has met. Somebody else finds nothing of
/// it, and all is back when he is.
/// </summary>
public static class LastPlayer
{
    const string Key = "LastPlayer";

    sealed class State
    {
        public readonly HashSet<string> RefusedWallets = [];
    }

    static readonly Keepsakes Purse = new([Key, .. Wallet.Settings]);
    static readonly Keepsakes Things = new(
    [
        Key, InGameContents.READ_NOTIFICATIONS, InGameContents.READ_NOTIFICATIONS_DAY, InGameContents.READ_MYPAGE_TIME,
        InGameContents.TOLD_SALE_TIME, SpendingWalletRunner.ToldKey, DebutRunner.Key, PartyToolbox.Key, Pupils.HeardKey,
        "InGame/*", "Fight/*", "Party/*", "Town/*", "Advice/*", "GIFT_*",
        InGameContents.PRESTIGE_HAS_SHOWN_NEW_RECORD + "*", .. Wallet.Settings,
    ]);

    /// <summary>Whether he signs in with an address.</summary>
    public static bool HasAccount => CryptoPrefs.GetString(Key).Contains('@');

    /// <param name="player">The address of an account, or who a guest is.</param>
    public static void SignsIn(string player)
    {
        if (!Preferences.HasKey(Key) && Wallet.HasWallet() && Preferences.HasKey(InGameContents.LAST_EMAIL))
            // That is all that earlier versions knew.
            Preferences.SetString(Key, Preferences.GetString(InGameContents.LAST_EMAIL));
        if (Preferences.HasKey(Key) && !Is(player, Preferences.GetString(Key)))
            MakeWay(Things, things => Owns(player, things));
        GetsAddress(player);
    }

    /// <summary>The same player has an address now, and was a guest until now.</summary>
    public static void GetsAddress(string email) => CryptoPrefs.SetString(Key, email);

    /// <summary>Whoever comes next begins with nothing.</summary>
    public static void Leaves() => MakeWay(Things, _ => false);

    /// <summary>
    /// The server knows another wallet of this player. If that one has ever lain here it is back, and the one that has
    /// to go waits until it is known again.
    /// </summary>
    public static void ChangesWallet()
    {
        var (player, refused) = (CryptoPrefs.GetString(Key), GameContext.Current.GetOrAdd<State>().RefusedWallets);
        refused.Add(Preferences.GetString(Wallet.USER_WALLET_KEY));
        MakeWay(Purse, things => Owns(player, things)
            && things.TryGetValue(Wallet.USER_WALLET_KEY, out var wallet) && !refused.Contains(wallet));
        GetsAddress(player);
    }

    static bool Owns(string player, IReadOnlyDictionary<string, string> things) =>
        things.TryGetValue(Key, out var owner) && Is(player, owner);

    /// <summary>
    /// The same address, however it was typed, is the same player. Nobody can read who it was on another server.
    /// </summary>
    static bool Is(string player, string owner) =>
        player.Equals(CryptoPrefs.Read(owner), StringComparison.OrdinalIgnoreCase);

    static void MakeWay(Keepsakes things, Func<IReadOnlyDictionary<string, string>, bool> forWhom)
    {
        things.ChangeHands(forWhom);
        Wallet.InactivateWallet();
    }
}
