using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace OSTREL.Common;

/// <summary>AES in CBC mode. The start value is random and travels in front of the cipher.</summary>
public static class AESEncrypter
{
    /// <summary>Tells our own cipher texts from plain ones under the same key.</summary>
    const string Mark = "aes:";

    public static string Encrypt(string key, string data)
    {
        using var aes = Aes.Create();
        aes.Key = StringToBytesKey(key);
        return Mark + Convert.ToBase64String([.. aes.IV, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(data), aes.IV)]);
    }

    public static bool IsCipher(string data) => data.StartsWith(Mark, StringComparison.Ordinal);

    public static bool TryDecrypt(string key, string data, [NotNullWhen(true)] out string? text)
    {
        text = null;
        try
        {
            var bytes = Convert.FromBase64String(data[Mark.Length..]);
            if (bytes.Length < 32)
                return false;
            using var aes = Aes.Create();
            aes.Key = StringToBytesKey(key);
            var plain = aes.DecryptCbc(bytes[16..], bytes[..16]);
            text = new UTF8Encoding(false, throwOnInvalidBytes: true).GetString(plain);
            return true;
        }
        catch (Exception fault) when (fault is FormatException or CryptographicException or ArgumentException)
        {
            return false;
        }
    }

    public static bool IsLegalKey(string key) => Encoding.UTF8.GetByteCount(key) is 16 or 24 or 32;

    public static byte[] StringToBytesKey(string key) => IsLegalKey(key)
        ? Encoding.UTF8.GetBytes(key)
        : throw new ArgumentException("encrypt fail : the length of key or iv is not equal to 128,192,256");
}
