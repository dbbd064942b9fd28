using System.Security.Cryptography;
using System.Text;
using DRUSK;
using Nethereum.Signer;
using Nethereum.Signer.EIP712;

namespace Tests;

public class KeyStoreTests
{
    const string Phrase =
        "abandon abandon abandon abandon abandon abandon abandon abandon abandon abandon abandon about";
    const string Address = "0x9858EfFD232B4033E47d90003D41EC34EcaEda94";
    const string Passcode = "Abcd1234";
    const int Rounds = Wallet.ITERATION_COUNT_LOWER_LIMIT;
    const string Payment =
        "0x02f28189808506fc23ac008506fc23ac00825208943535353535353535353535353535353535353535880de0b6b3a764000080c0";
    const string Cheap = "0x02e481898001843b9aca008252089435353535353535353535353535353535353535358080c0";
    const string OldPayment =
        "0xec098504a817c800825208943535353535353535353535353535353535353535880de0b6b3a764000080018080";

    public KeyStoreTests() => GameContext.Current = new(new PreferencesStore());

    [Fact]
    public void It_signs_as_every_other_wallet_with_this_phrase()
    {
        Assert.Equal(Address, Wallet.ActivateWallet(Passcode, Phrase, Rounds));
        Assert.Equal(
            "0x8bfd0f09eeb8ac283218c002e1f632061094e7cf2e5707045f73a01581bbeb7a"
                + "2c1c0522cb4afb602d649c72533c7fb6260e5a2ad8f1d1f96b09077d8c5f2b541c",
            Wallet.SignMessage("123456"));
        Assert.Equal(
            "0xa6ed90fa7ccdd9e0a12d8b145b7b54d310dcc0a3f29a13725a2338a53d0fab77"
                + "35b07d4884788fe39f412bcfeb90d7900bb80851ea3636b8c320c475aac5cf0d1c",
            Wallet.SignMessage(Wallet.GetAddress()));
        Assert.Equal(
            "0x02f8758189808506fc23ac008506fc23ac00825208943535353535353535353535353535353535353535"
                + "880de0b6b3a764000080c080a09a849a30317c2735334de19f7444326713fc58edad56e9a4dceed668911a2fba"
                + "a02038dfca4939c13d0bb14c6bc472e9aba9eb70d0910d458e7d951107992013a3",
            Wallet.SignTransaction(Payment));
        Assert.Equal(
            "ZKzjeeclWeMjAeO1Fysu7sN0l3P/811jKC6b4VAUwPOHULutxdXbyJtGxla6Z/Bu"
                + "0kHem9mpQXh1HATEmDVZYhiI1VpluwweuwhEZ5SJRQo8VHMBCqseHoO/5YCDDtj8",
            Wallet.Encrypt(Passcode, string.Concat(Enumerable.Repeat("0123456789abcdef", 8)), Phrase, Rounds));
    }

    [Fact]
    public void Typed_data_bears_its_signature()
    {
        const string letter =
            """
            {"types":{"EIP712Domain":[{"name":"name","type":"string"}],"Letter":[{"name":"text","type":"string"}]},
            "primaryType":"Letter","domain":{"name":"Guild"},"message":{"text":"Hello"}}
            """;
        Wallet.ActivateWallet(Passcode, Phrase, Rounds);
        Assert.Equal(Address, Eip712TypedDataSigner.Current.RecoverFromSignatureV4(
            letter, Wallet.SignTypedData(letter)));
    }

    [Theory]
    [InlineData(Payment, "0.00063")]
    [InlineData(Cheap, "0.000021")]
    public void A_fee_is_read_to_the_last_digit(string transaction, string fee) =>
        Assert.Equal(fee, Wallet.GetMaxGasPrice(transaction));

    [Theory]
    [InlineData(Address, ValidateAddressFormatResult.EthereumAddressEIP55)]
    [InlineData("0x9858effd232b4033e47d90003d41ec34ecaeda94", ValidateAddressFormatResult.EthereumAddressNotEIP55)]
    [InlineData("0x9858EFFD232B4033E47D90003D41EC34ECAEDA94", ValidateAddressFormatResult.EthereumAddressNotEIP55)]
    [InlineData("0x9858efFD232B4033E47d90003D41EC34EcaEda94", ValidateAddressFormatResult.Invalid)]
    [InlineData("9858EfFD232B4033E47d90003D41EC34EcaEda9400", ValidateAddressFormatResult.Invalid)]
    [InlineData("0x", ValidateAddressFormatResult.Invalid)]
    [InlineData("", ValidateAddressFormatResult.Invalid)]
    public void A_mistyped_address_is_noticed(string address, ValidateAddressFormatResult result) =>
        Assert.Equal(result, Wallet.ValidateAddressFormat(address));

    [Fact]
    public void What_cannot_be_done_changes_nothing()
    {
        Refuses<ArgumentException>(
            "cipherIterationCount is too small", () => Wallet.ActivateWallet(Passcode, null, 12999));
        Refuses<InvalidOperationException>("Wallet not activated", () => Wallet.SignMessage("123456"));
        Refuses<InvalidOperationException>("Wallet not exists", () => Wallet.GetMnemonicPhrase(Passcode, Rounds));
        Refuses<FormatException>(
            null, () => Wallet.ActivateWallet(Passcode, Phrase.Replace("about", "abandon"), Rounds));
        Assert.False(Wallet.HasWallet());

        Wallet.ActivateWallet(Passcode, Phrase, Rounds);
        Refuses<InvalidOperationException>(
            "Wallet already exist", () => Wallet.ActivateWallet(Passcode, Phrase, Rounds));
        Refuses<FormatException>(null, () => Wallet.SignTransaction(OldPayment));
        Refuses<FormatException>(null, () => Wallet.GetMaxGasPrice(OldPayment));
        Wallet.InactivateWallet();
        for (var guess = 0; guess < 300; guess++) // one in 256 comes through the cipher, as rubbish
            Assert.ThrowsAny<Exception>(() => Wallet.ActivateWallet($"wrong{guess:000}", null, Rounds));
        Assert.Equal("", Wallet.GetAddress());
        Assert.Equal(Address, Wallet.ActivateWallet(Passcode, null, Rounds));
    }

    /// <summary>Whoever has no copy of this game reads it with a few lines of any language.</summary>
    [Fact]
    public void A_new_wallet_opens_with_nothing_but_standard_ciphers()
    {
        var address = Wallet.ActivateWallet(Passcode, null, Rounds);

        var salt = Encoding.UTF8.GetBytes(Preferences.GetString("DRUSK.Nacl"));
        Assert.Matches("^[0-9a-f]{128}$", Encoding.UTF8.GetString(salt));
        using var aes = Aes.Create();
        aes.Key = Rfc2898DeriveBytes.Pbkdf2(Passcode, salt, 13000, HashAlgorithmName.SHA256, 32);
        var phrase = Encoding.UTF8.GetString(
            aes.DecryptCbc(Convert.FromBase64String(Preferences.GetString("DRUSK.Wallet")), MD5.HashData(salt)));

        Assert.Equal(12, phrase.Split(' ').Length);
        Assert.Equal(phrase, Wallet.GetMnemonicPhrase(Passcode, Rounds));
        Assert.Equal(address, Wallet.GetAddressByPhrase(phrase));
    }

    [Fact]
    public void The_old_wallet_stays_until_the_next_one_is_accepted()
    {
        var old = Wallet.ActivateWallet(Passcode, null, Rounds);
        var (next, signature) = Wallet.PrepareNextWallet("Another8", Phrase, "123456");
        Assert.Equal(next, new EthereumMessageSigner().EncodeUTF8AndEcRecover("123456", signature));
        Assert.Equal((old, old), (Wallet.GetAddress(), Wallet.ActivateWallet(Passcode, null, Rounds)));

        Assert.True(Wallet.AcceptNextWallet());
        Assert.Equal(Address, Wallet.ActivateWallet("Another8", null, Rounds));
        Assert.False(Wallet.AcceptNextWallet());
    }

    static void Refuses<T>(string? message, Action action) where T : Exception
    {
        var fault = Assert.Throws<T>(action);
        if (message is not null)
            Assert.Equal(message, fault.Message);
    }
}
