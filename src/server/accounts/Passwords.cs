using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace OSTREL.Server;

/// <summary>Keeps passwords in a form that takes long to guess and cannot be turned back.</summary>
static partial class Passwords
{
    const int Rounds = 120_000, Size = 32;

    /// <summary>What the game's own field lets through.</summary>
    public static bool IsAllowed(string password) => Allowed().IsMatch(password);

    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(Size);
        return $"{Convert.ToHexString(salt)}:{Convert.ToHexString(Derive(password, salt))}";
    }

    public static bool IsRight(string password, string? hash)
    {
        hash ??= $"{new string('0', 2 * Size)}:"; // an unknown address takes as long as a known one
        var parts = hash.Split(':');
        var derived = Derive(password, Convert.FromHexString(parts[0]));
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromHexString(parts[1]));
    }

    static byte[] Derive(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, Size);

    [GeneratedRegex("""^[A-Za-z0-9"!()*+,\-./:;<=>?\[\\\]_{|}]{8,20}\z""")]
    private static partial Regex Allowed();
}
