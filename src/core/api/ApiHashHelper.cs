using System.Security.Cryptography;
using System.Text;

namespace OSTREL.Api;

/// <summary>
/// Binds every reply to its request, and the two reports of the run also to the session. The header names say neither:
/// the request's hash travels as "cookie-md5", the reply's as "blockchain_expires".
/// </summary>
public static class ApiHashHelper
{
    public const string RequestHeader = "cookie-md5";
    public const string ReplyHeader = "blockchain_expires";

    /// <summary>The rounds of a secure call's hash: three to five, by the last digit of the id.</summary>
    public static int GetHashCount(uint userDungeonId) => (int)(userDungeonId % 10 % 3) + 3;

    /// <summary>The hash of an ordinary call: nothing but a number that nobody can guess.</summary>
    public static string GetRequestHash() => Convert.ToHexString(RandomNumberGenerator.GetBytes(32));

    /// <summary>The hash of a secure call, over its uncompressed body.</summary>
    public static string GetRequestHash(string body, int hashCount, string sessionToken)
    {
        var settings = ApiSettings.Current;
        var hash = body + settings.RequestSalt + sessionToken;
        for (; hashCount > 0; hashCount--)
            hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(hash + settings.RoundSuffix)));
        return hash;
    }

    /// <summary>What the server must send with a reply, as decimal text.</summary>
    public static uint GetResponseHash(string body, string requestHash)
    {
        var settings = ApiSettings.Current;
        var text = new StringBuilder(body).Append(settings.ReplySalt);
        for (var fillers = body.Length % 10 % 3 + 1; fillers > 0; fillers--)
            text.Append(settings.ReplyFiller);
        return Crc32.Calculate(Encoding.UTF8.GetBytes(text.Append(requestHash).ToString()));
    }
}
