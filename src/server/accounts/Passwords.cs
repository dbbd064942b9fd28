using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace OSTREL.Server;

/// <summary>Whether somebody knows the password of an account. Finding out takes long, on purpose.</summary>
public sealed class PasswordProof(Account? account, string password)
{
    readonly bool isRight = Passwords.IsRight(password, account?.Password);

    /// <summary>Whether the password was right and has not been changed meanwhile.</summary>
    public bool Holds(Account? now) => isRight && now?.Password == account?.Password;
}

/// <summary>Keeps passwords in a form that takes long to guess and cannot be turned back.</summary>
static partial class Passwords
{
    const int Rounds = 600_000, Size = 32;

    /// <summary>The rounds of older hashes, which were kept without their number.</summary>
    const int EarlierRounds = 120_000;

    /// <summary>What the game's own field lets through.</summary>
    public static bool IsAllowed(string password) => Allowed().IsMatch(password);

    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(Size);
        return $"{Convert.ToHexString(salt)}:{Convert.ToHexString(Derive(password, salt, Rounds))}:{Rounds}";
    }

    public static bool IsRight(string password, string? hash)
    {
        hash ??= $"{new string('0', 2 * Size)}::{Rounds}"; // an unknown address takes as long as a known one
        var parts = hash.Split(':');
        var rounds = parts.Length > 2 ? int.Parse(parts[2], Times.Plain) : EarlierRounds;
        var derived = Derive(password, Convert.FromHexString(parts[0]), rounds);
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromHexString(parts[1]));
    }

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA256, Size);

    [GeneratedRegex("""^[A-Za-z0-9"!()*+,\-./:;<=>?\[\\\]_{|}]{8,20}\z""")]
    private static partial Regex Allowed();
}
