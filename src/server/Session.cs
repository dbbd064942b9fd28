using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>One sign-in of a player: what proves it, and what was last answered to it.</summary>
public sealed record Session
{
    /// <summary>For so long after his last call a player stays signed in.</summary>
    public static readonly TimeSpan Life = TimeSpan.FromDays(30);

    [JsonProperty("id")] public long Id { get; init; }
    [JsonProperty("user_id")] public uint UserId { get; init; }

    /// <summary>Part of the hash of the next report, so that nobody can leave one out or send one twice.</summary>
    [JsonProperty("report_token")] public string ReportToken { get; init; } = "";

    /// <summary>
    /// The token of the last report. A client that never heard the answer still has it, and its next report tells all
    /// that the lost one did. Empty after anything but a mere report.
    /// </summary>
    [JsonProperty("heard_token")] public string HeardToken { get; init; } = "";

    [JsonProperty("last_hash")] public string LastHash { get; init; } = "";
    [JsonProperty("last_reply")] public string LastReply { get; init; } = "";

    /// <summary>Text that nobody guesses: 256 bits.</summary>
    public static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    /// <summary>What is kept of a secret. Whoever reads the file cannot sign in with it.</summary>
    public static string Digest(string secret) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>
    /// Whether the player has signed in elsewhere since. Each window reports the whole run, so two would undo each
    /// other's purchases.
    /// </summary>
    [JsonProperty("is_replaced")] public bool IsReplaced { get; init; }

    public static Session? Find(SqliteConnection db, string token, string client, string uid, DateTime now) =>
        token == "" ? null : db.QuerySingleOrDefault<Session>(
            """
            SELECT session.id, user_id, report_token, heard_token, last_hash, last_reply,
                EXISTS (SELECT 1 FROM session AS later WHERE later.user_id = user.id AND later.id > session.id)
                    AS is_replaced
            FROM session JOIN user ON user.id = user_id
            WHERE token_digest = @digest AND client = @client AND uid = @uid AND expires_at > @now
            """,
            new { digest = Digest(token), client, uid, now });

    /// <summary>
    /// Keeps what was answered, in the transaction of the change itself. Whoever plays on stays signed in. A later end
    /// stays: the clock may be wrong now, or was ahead before, which <see cref="WrongClock"/> sees by it.
    /// </summary>
    public void Save(Call call) => call.Db.Execute(
        """
        UPDATE session SET report_token = @ReportToken, heard_token = @HeardToken, last_hash = @LastHash,
            last_reply = @LastReply, expires_at = max(expires_at, @end)
        WHERE id = @Id
        """,
        new { ReportToken, HeardToken, LastHash, LastReply, end = call.Now + Life, Id });

    /// <summary>Signs the player in through the headers of the answer.</summary>
    public static void Start(Call call, uint player)
    {
        var (token, client, reportToken) = (Secret(), Guid.NewGuid().ToString("N"), Secret());
        var end = call.Now + Life;
        var uid = call.Db.ExecuteScalar<string>("SELECT uid FROM user WHERE id = @player", new { player })!;
        call.Db.Execute(
            """
            DELETE FROM session WHERE expires_at <= @now;
            INSERT INTO session (user_id, client, token_digest, report_token, expires_at)
            VALUES (@player, @client, @digest, @reportToken, @end)
            """,
            new { player, client, digest = Digest(token), reportToken, end, now = call.Now });

        call.Headers["access-token"] = token;
        call.Headers["token-type"] = "Bearer";
        call.Headers["client"] = client;
        call.Headers["expiry"] = new DateTimeOffset(end).ToUnixTimeSeconds().ToString(Times.Plain);
        call.Headers["uid"] = uid;
        call.Headers["client-session-token"] = reportToken;
    }
}
