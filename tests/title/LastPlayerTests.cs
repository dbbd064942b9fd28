using DRUSK;
using OSTREL.Title;

namespace Tests;

public sealed class LastPlayerTests
{
    public LastPlayerTests()
    {
        GameContext.Current = new(new PreferencesStore());
        CryptoPrefs.SetKey("0123456789ab");
    }

    [Fact]
    public void Everybody_finds_his_own_wallet_whoever_has_played_meanwhile()
    {
        LastPlayer.SignsIn("olga@example.com");
        var olgas = NewWallet();

        LastPlayer.SignsIn("Guest 5");
        Assert.False(Wallet.HasWallet() || Wallet.GetAddress() != "");
        var guests = NewWallet();
        LastPlayer.GetsAddress("ben@example.com");

        CryptoPrefs.SetString(InGameContents.LAST_EMAIL, "ben@example.com");
        LastPlayer.Leaves(); // and the game ends before anybody else has come
        LastPlayer.SignsIn("Guest 6");
        LastPlayer.SignsIn("Olga@Example.com");
        Assert.Equal(olgas, Unlock());
        CryptoPrefs.DeleteAll(); // hers, as her account
        CryptoPrefs.SetKey("another key!");
        LastPlayer.SignsIn("ben@example.com"); // on another server
        Assert.False(Wallet.HasWallet());
        CryptoPrefs.SetKey("0123456789ab");
        LastPlayer.SignsIn("ben@example.com");
        Assert.Equal(guests, Unlock());
        LastPlayer.SignsIn("olga@example.com");
        Assert.False(Wallet.HasWallet());
    }

    [Fact]
    public void A_wallet_that_the_server_no_longer_knows_waits_until_it_does()
    {
        LastPlayer.SignsIn("Guest 5");
        var first = NewWallet();
        LastPlayer.ChangesWallet();
        Assert.False(Wallet.HasWallet());
        NewWallet();

        GameContext.Current = new(GameContext.Current.Get<PreferencesStore>());
        CryptoPrefs.SetKey("0123456789ab");
        LastPlayer.SignsIn("Guest 5");
        LastPlayer.ChangesWallet();
        Assert.Equal(first, Unlock());
        LastPlayer.ChangesWallet();
        Assert.False(Wallet.HasWallet()); // neither is right
    }

    static string NewWallet() => Wallet.ActivateWallet("Abcd1234", null, Wallet.ITERATION_COUNT_LOWER_LIMIT);

    static string Unlock()
    {
        Assert.True(Wallet.HasWallet());
        return NewWallet();
    }
}
