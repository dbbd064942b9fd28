/*
 * Derives an account from a recovery phrase and signs messages, typed data and type 2 transactions
 * with its private key. The public signing methods take the account that ActivateWallet put in
 * Active, so they throw until the wallet is unlocked; reading a fee or checking an address needs
 * no key. AccountOf leaves Active alone, which lets PrepareNextWallet and GetAddressByPhrase work
 * on a phrase without unlocking anything. Transactions pass through Decode, and OrFormatError
 * gives library failures one exception type.
 */
using System.Globalization;
using System.Numerics;
using NBitcoin;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Model;
using Nethereum.Signer;
using Nethereum.Signer.EIP712;
using Nethereum.Util;

namespace DRUSK;

public enum ValidateAddressFormatResult { Invalid, EthereumAddressEIP55, EthereumAddressNotEIP55 }

/// <summary>From the phrase to the key, and from the key to signatures.</summary>
/// <remarks>
/// The libraries appear in bodies of methods only: whoever never opens his wallet never loads them.
/// </remarks>
public static partial class Wallet
{
    /// <summary>
    /// Another path would give every stored phrase a different address.
    /// </summary>
    const string FirstAccount = "m/44'/60'/0'/0/0";
    const int Ether = 18;
    const byte Type2 = 0x02;

    sealed record Account(byte[] PrivateKey, string Address);

    public static string SignMessage(string message) => Sign(GetActive(), message);

    public static string SignTransaction(string unsignedRawTx)
    {
        // This and the text check stay outside OrFormatError, so a locked wallet still shows as
        // InvalidOperationException and an empty text as ArgumentException.
        var account = GetActive();
        CheckText(unsignedRawTx, "unsignedRawTx");
        return OrFormatError(() =>
        {
            var transaction = Decode(unsignedRawTx);
            // The signature is set on the transaction itself, so the encoding has to follow this
            // call.
            new Transaction1559Signer().SignTransaction(new EthECKey(account.PrivateKey, true), transaction);
            return transaction.GetRLPEncoded().ToHex(prefix: true);
        });
    }

    /// <summary>What the network may take for the transaction at the most, in whole coins.</summary>
    public static string GetMaxGasPrice(string unsignedRawTx)
    {
        CheckText(unsignedRawTx, "unsignedRawTx");
        return OrFormatError(() =>
        {
            var transaction = Decode(unsignedRawTx);
            // Both factors count in the smallest unit: 50,000,000,000 per gas times 21,000 gas is
            // 1,050,000,000,000,000, which comes out as 0.00105 coins.
            var price = (transaction.MaxFeePerGas ?? throw new FormatException("No fee."))
                * (transaction.GasLimit ?? throw new FormatException("No gas limit."));
            var unit = BigInteger.Pow(10, Ether);
            return price / unit > new BigInteger(decimal.MaxValue)
                ? "0"
                : ((decimal)(price / unit) + (decimal)(price % unit) / (decimal)unit)
                    .ToString(CultureInfo.InvariantCulture);
        });
    }

    public static string SignTypedData(string typedDataJson)
    {
        var account = GetActive();
        CheckText(typedDataJson, "typedDataJson");
        return OrFormatError(() =>
            Eip712TypedDataSigner.Current.SignTypedDataV4(typedDataJson, new EthECKey(account.PrivateKey, true)));
    }

    public static ValidateAddressFormatResult ValidateAddressFormat(string address)
    {
        // Takes exactly 42 characters with a lowercase x; null and surrounding spaces do not
        // match.
        if (address is not ['0', 'x', .. { Length: 40 } digits] || !digits.All(char.IsAsciiHexDigit))
            return ValidateAddressFormatResult.Invalid;
        if (AddressUtil.Current.IsChecksumAddress(address))
            return ValidateAddressFormatResult.EthereumAddressEIP55;
        // Mixed case claims a checksum, and that has just failed, so one mistyped letter ends here
        // as Invalid. Digits in a single case claim none and pass.
        return digits.Any(char.IsAsciiLetterUpper) && digits.Any(char.IsAsciiLetterLower)
            ? ValidateAddressFormatResult.Invalid
            : ValidateAddressFormatResult.EthereumAddressNotEIP55;
    }

    /// <summary>Twelve English words.</summary>
    public static string CreatePhrase() => new Mnemonic(Wordlist.English, WordCount.Twelve).ToString();

    static Account AccountOf(string phrase)
    {
        CheckText(phrase, "phrase");
        try
        {
            var words = new Mnemonic(phrase, Wordlist.English);
            // The library takes any words in any order.
            if (words.IsValidChecksum)
            {
                var key = words.DeriveExtKey().Derive(new KeyPath(FirstAccount)).PrivateKey.ToBytes();
                return new(key, new EthECKey(key, true).GetPublicAddress());
            }
        }
        catch (Exception)
        {
            // What the library says names the word that it does not know, and some log might keep that.
        }
        // A failed checksum and a library exception both end here. An empty phrase has left
        // earlier as ArgumentException, hence the two types that GetAddressByPhrase catches.
        throw new FormatException("These are no recovery words.");
    }

    static string Sign(Account account, string message)
    {
        CheckText(message, "message");
        return new EthereumMessageSigner().EncodeUTF8AndSign(message, new EthECKey(account.PrivateKey, true));
    }

    static Account GetActive() => Active ?? throw new InvalidOperationException("Wallet not activated");

    static Transaction1559 Decode(string unsignedRawTx)
    {
        var bytes = unsignedRawTx.HexToByteArray();
        // Another type would be read as this one, and come out as nonsense.
        return bytes is [Type2, ..]
            ? Transaction1559Encoder.Current.Decode(bytes)
            : throw new FormatException("This is no transaction of type 2.");
    }

    /// <summary>
    /// A FormatException passes unchanged, so the texts thrown by Decode reach the caller
    /// unwrapped.
    /// </summary>
    static T OrFormatError<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception fault) when (fault is not FormatException)
        {
            throw new FormatException(fault.Message, fault);
        }
    }
}
