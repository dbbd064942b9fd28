using System.Net.Mail;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>
/// Who somebody is and how he proves it: a guest by a secret, everybody else by address and password.
/// </summary>
public sealed record Account
{
    const int WrongPasswordsAllowed = 10;
    static readonly TimeSpan Lock = TimeSpan.FromMinutes(10);

    [JsonProperty("id")] public uint Id { get; init; }
    [JsonProperty("uid")] public string Uid { get; init; } = "";
    [JsonProperty("email")] public string? Email { get; init; }
    [JsonProperty("password")] public string? Password { get; init; }
    [JsonProperty("wrong_passwords")] public int WrongPasswords { get; init; }
    [JsonProperty("locked_until")] public DateTime? LockedUntil { get; init; }
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdatedAt { get; init; }

    [JsonIgnore] public string Provider => Email is null ? "guest" : "email";

    public static Account? Find(SqliteConnection db, uint id) =>
        db.QuerySingleOrDefault<Account>("SELECT * FROM user WHERE id = @id", new { id });

    public static Account? FindByEmail(SqliteConnection db, string email) =>
        db.QuerySingleOrDefault<Account>("SELECT * FROM user WHERE email = @email", new { email });

    public static Account? FindGuest(SqliteConnection db, string secret) =>
        db.QuerySingleOrDefault<Account>(
            "SELECT * FROM user WHERE guest_digest = @digest", new { digest = Session.Digest(secret) });

    /// <summary>An address that a letter could reach, in the one form in which it is kept.</summary>
    public static string ReadEmail(string text)
    {
        var email = text.Trim().ToLowerInvariant();
        Reasons.BadEmail.Unless(
            email.Length <= 254 && MailAddress.TryCreate(email, out var address) && address.Address == email
            && address.Host.Contains('.'));
        return email;
    }

    public static uint Add(Call call, string? guestSecret = null) => call.Db.ExecuteScalar<uint>(
        """
        INSERT INTO user (uid, user_hash, guest_digest, created_at, updated_at)
        VALUES (@uid, @hash, @guest, @now, @now) RETURNING id
        """,
        new
        {
            uid = Guid.NewGuid().ToString("N"), hash = Session.Secret()[..32],
            guest = guestSecret is null ? null : Session.Digest(guestSecret), now = call.Now,
        });

    /// <summary>
    /// Turns a guest, or somebody new, into the owner of this address. His guild stays as it is. The guest's key fits
    /// until he has signed in with his password: the answer may get lost, and he would stand before a closed door.
    /// </summary>
    /// <param name="password">In the form in which it is kept.</param>
    public static void SetEmail(Call call, uint id, string email, string password) => call.Db.Execute(
        "UPDATE user SET email = @email, password = @password, updated_at = @now WHERE id = @id",
        new { id, email, password, now = call.Now });

    /// <summary>Counts wrong passwords, and after some of them looks at none for a while.</summary>
    public static void CheckPassword(Call call, Account? account, PasswordProof proof, Reason wrong, Reason locked)
    {
        // A clock that was ahead has locked for longer than anybody shall wait.
        locked.Unless(!(account?.LockedUntil > call.Now && account.LockedUntil <= call.Now + Lock));
        var isRight = proof.Holds(account);
        if (account is not null && (isRight ? account.WrongPasswords > 0 : true))
        {
            var count = isRight ? 0 : account.WrongPasswords + 1;
            DateTime? until = count >= WrongPasswordsAllowed ? call.Now + Lock : null;
            call.Db.Execute(
                "UPDATE user SET wrong_passwords = @count, locked_until = @until WHERE id = @Id",
                new { count = until is null ? count : 0, until, account.Id });
            if (until is not null)
                throw new Refusal(locked) { KeepsChanges = true };
        }
        if (!isRight)
            throw new Refusal(wrong) { KeepsChanges = true };
    }
}
