using System.Security.Cryptography;
using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>
/// Codes that prove who reads a letter. Each is random, works once and for a while, and bears few wrong guesses.
/// </summary>
public sealed class Codes(Mailbox mailbox)
{
    const int Tries = 5;

    /// <summary>Letters and digits that nobody takes for one another.</summary>
    const string ClearLetters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    /// <summary>The client counts down this time before it lets the player ask again.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(600);

    static readonly TimeSpan Life = TimeSpan.FromSeconds(900);

    sealed record Row
    {
        [JsonProperty("address")] public string Address { get; init; } = "";
        [JsonProperty("tries")] public int Tries { get; init; }
        [JsonProperty("expires_at")] public DateTime ExpiresAt { get; init; }
    }

    /// <param name="owner">An e-mail address, or the id of a player.</param>
    /// <param name="isKnown">Nobody gets a letter about an account that does not exist; all else is the same.</param>
    /// <returns>When the code ends.</returns>
    public DateTime Send(Call call, Letter.Kind purpose, string owner, string email, bool isKnown = true)
    {
        var code = NewCode(purpose);
        var expires = call.Now + Life;
        call.Db.Execute("DELETE FROM code WHERE expires_at < @now", new { now = call.Now });
        var sent = call.Db.Execute(
            """
            INSERT INTO code (purpose, address, digest, sent_at, expires_at)
            VALUES (@purpose, @owner, @digest, @now, @expires)
            ON CONFLICT DO UPDATE SET digest = @digest, tries = 0, sent_at = @now, expires_at = @expires
            WHERE sent_at <= @lately OR sent_at > @now -- by a clock that was ahead
            """,
            new
            {
                purpose = purpose.ToString(), owner, digest = Session.Digest(code), now = call.Now, expires,
                lately = call.Now - Pause,
            });
        Reasons.CodeTooSoon.Unless(sent == 1);
        if (isKnown)
            mailbox.Put(new() { Reason = purpose, Email = email, Code = code });
        return expires;
    }

    /// <summary>Uses up the code and says whose it was.</summary>
    /// <param name="owner">Nothing where the code alone tells.</param>
    public static string Take(Call call, Letter.Kind purpose, string code, string? owner = null)
    {
        var wanted = new
        {
            purpose = purpose.ToString(), owner, digest = Session.Digest(code.Trim().ToUpperInvariant()),
        };
        var row = call.Db.QueryFirstOrDefault<Row>(
            """
            SELECT * FROM code
            WHERE purpose = @purpose AND digest = @digest AND (@owner IS NULL OR address = @owner)
            """,
            wanted);
        if (row is null)
        {
            // A guess at nobody's code in particular spoils nobody's.
            call.Db.Execute("UPDATE code SET tries = tries + 1 WHERE purpose = @purpose AND address = @owner", wanted);
            throw new Refusal(Reasons.WrongCode) { KeepsChanges = true };
        }
        Reasons.CodeExpired.Unless(row.ExpiresAt > call.Now && row.Tries < Tries);
        call.Db.Execute(
            "DELETE FROM code WHERE purpose = @purpose AND address = @Address", new { wanted.purpose, row.Address });
        return row.Address;
    }

    /// <summary>
    /// Six digits are easily typed. Whoever forgot his password is found by the code alone, so his is too long to be
    /// hit by chance however many of them are out.
    /// </summary>
    static string NewCode(Letter.Kind purpose) => purpose == Letter.Kind.ResetPassword
        ? RandomNumberGenerator.GetString(ClearLetters, 8)
        : RandomNumberGenerator.GetInt32(1_000_000).ToString("D6", Times.Plain);
}
