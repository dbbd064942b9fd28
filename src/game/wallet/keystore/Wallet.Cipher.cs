using System.Security.Cryptography;
using System.Text;

namespace DRUSK;

/// <summary>
/// How the phrase lies on the disk: any program can read it with the passcode and the standard ciphers.
/// </summary>
public static partial class Wallet
{
    public const int SALT_HALF_LENGTH = 64;

    static string CreateRandomText(int halfLength) =>
        Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(halfLength));

    internal static string Encrypt(string password, string salt, string plainText, int iterationCount)
    {
        CheckText(plainText, "plainText");
        return WithCipher(password, salt, iterationCount, (aes, vector) =>
            Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), vector)));
    }

    static string Decrypt(string password, string salt, string cipherText, int iterationCount)
    {
        CheckText(cipherText, "cipherText");
        return WithCipher(password, salt, iterationCount, (aes, vector) =>
            Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(cipherText), vector)));
    }

    static string WithCipher(string password, string salt, int iterationCount, Func<Aes, byte[], string> work)
    {
        CheckPassword(password);
        try
        {
            using var aes = CreateAes(password, salt, iterationCount);
            // Each salt serves one text only, so a vector made from it does as well as a random one.
            return work(aes, MD5.HashData(Encoding.UTF8.GetBytes(salt)));
        }
        catch (Exception fault) when (fault is CryptographicException or FormatException)
        {
            throw new ArgumentException(fault.Message, fault);
        }
    }

    /// <summary>The salt is the text with its 128 characters, not the 64 bytes that they spell.</summary>
    static Aes CreateAes(string password, string salt, int iterationCount)
    {
        var aes = Aes.Create();
        aes.Key = Rfc2898DeriveBytes.Pbkdf2(
            Encoding.UTF8.GetBytes(password), Encoding.UTF8.GetBytes(salt), iterationCount, HashAlgorithmName.SHA256,
            outputLength: 32);
        return aes;
    }

    static void CheckText(string text, string name)
    {
        if (string.IsNullOrEmpty(text))
            throw new ArgumentException(name);
    }
}
