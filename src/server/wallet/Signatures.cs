using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Model;
using Nethereum.Signer;
using Nethereum.Util;

namespace OSTREL.Server;

/// <summary>
/// Finds out who has signed something. Texts from outside may hold anything and lead to no signer then.
/// </summary>
/// <remarks>The library appears in bodies of methods only, so it is loaded when the first wallet asks.</remarks>
static class Signatures
{
    const byte Type2 = 0x02;

    /// <summary>The address in checksum case, or nothing when this is none.</summary>
    public static string? ReadAddress(string text) =>
        text is ['0', 'x' or 'X', .. { Length: 40 } digits] && digits.All(char.IsAsciiHexDigit)
            && (!(digits.Any(char.IsAsciiLetterUpper) && digits.Any(char.IsAsciiLetterLower))
                || AddressUtil.Current.IsChecksumAddress(text))
            ? AddressUtil.Current.ConvertToChecksumAddress(text)
            : null;

    public static string? SignerOf(string message, string signature) => OrNothing(() =>
        new EthereumMessageSigner().EncodeUTF8AndEcRecover(message, signature));

    /// <summary>Who has signed a transaction, and what it was before.</summary>
    public static (string Signer, string Payload, string Hash)? ReadTransaction(string signedHex) => OrNothing(() =>
    {
        var bytes = signedHex.HexToByteArray();
        if (bytes is not [Type2, ..])
            throw new FormatException("This is no transaction of type 2.");
        return ((string, string, string)?)(
            TransactionVerificationAndRecovery.GetSenderAddress(signedHex),
            Write(Transaction1559Encoder.Current.Decode(bytes)), Sha3Keccack.Current.CalculateHash(bytes).ToHex(true));
    });

    public static string Write(Transaction1559 unsigned) =>
        Transaction1559Encoder.Current.EncodeRaw(unsigned).ToHex(prefix: true);

    static T? OrNothing<T>(Func<T?> read)
    {
        try
        {
            return read();
        }
        catch (Exception)
        {
            // The library has no end of ways to say that a text makes no sense.
            return default;
        }
    }
}
