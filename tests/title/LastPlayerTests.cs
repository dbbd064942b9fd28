using DRUSK;
using OSTREL.InGame;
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

    [Fact]
    public void Whoever_begins_a_guild_of_his_own_is_not_taken_for_the_last_player()
    {
        MasterData.Monster.Add(new() { Id = 7, Name = "MONSTER_007_NAME" });
        LastPlayer.SignsIn("olga@example.com");
        _ = new Acquaintance(7) { IsBeaten = true, Health = 1e9 };

        LastPlayer.SignsIn("Guest 5");
        Assert.Equal((false, 0), (new Acquaintance(7).HasMet, new Acquaintance(7).Health));
        DebutRunner.Begin(); // his lessons are over, and he gets to know one event after the other

        LastPlayer.SignsIn("olga@example.com");
        Assert.Equal(int.MaxValue, DebutRunner.Met); // she knows them all
        Assert.Equal((true, 1e9), (new Acquaintance(7).IsBeaten, new Acquaintance(7).Health));
        LastPlayer.SignsIn("Guest 5");
        Assert.Equal(0, DebutRunner.Met);
    }

    static string NewWallet() => Wallet.ActivateWallet("Abcd1234", null, Wallet.ITERATION_COUNT_LOWER_LIMIT);

    static string Unlock()
    {
        Assert.True(Wallet.HasWallet());
        return NewWallet();
    }
}
