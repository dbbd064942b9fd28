using System.Globalization;

namespace OSTREL.Server;

/// <summary>The wallet of the player who asks, and the proofs that it is his.</summary>
static class Owner
{
    static readonly TimeSpan ProofLife = TimeSpan.FromMinutes(2);

    public static string? FindAddress(Call call) => call.Db.ExecuteScalar<string>(
        "SELECT address FROM user_wallet WHERE user_id = @player", new { player = call.Player });

    /// <summary>Every read and every proof comes with the wallet's signature of its own address.</summary>
    public static string Check(Call call, string signature)
    {
        var address = FindAddress(call);
        Reasons.OtherWallet.Unless(address is not null && Signatures.SignerOf(address, signature) == address);
        return address;
    }

    public static string NewProof(Call call)
    {
        var key = Session.Secret();
        call.Db.Execute(
            """
            DELETE FROM wallet_proof WHERE expires_at <= @now;
            INSERT INTO wallet_proof VALUES (@digest, @player, @end)
            """,
            new { now = call.Now, digest = Session.Digest(key), player = call.Player, end = call.Now + ProofLife });
        return key;
    }

    /// <summary>Uses up a proof.</summary>
    /// <returns>The address that it stands for.</returns>
    public static string TakeProof(Call call, string key, string signature)
    {
        var address = FindAddress(call);
        Reasons.OtherWallet.Unless(address is not null && Signatures.SignerOf(key, signature) == address);
        Reasons.NotAllowed.Unless(1 == call.Db.Execute(
            "DELETE FROM wallet_proof WHERE digest = @digest AND user_id = @player AND expires_at > @now",
            new { digest = Session.Digest(key), player = call.Player, now = call.Now }));
        return address;
    }

    /// <summary>The name of whoever has this address, or nothing when the ledger knows nobody.</summary>
    public static string NameOf(Call call, string address) =>
        OtherGuild.FindByAddress(address)?.Name ?? call.Db.ExecuteScalar<string>(
            "SELECT name FROM user JOIN user_wallet ON user_id = id WHERE address = @address", new { address }) ?? "";

    /// <summary>Other guilds that a player meets on the market, always the same ones.</summary>
    public static BCGOnChainTokensResponse.Neighbour[] Neighbours(Call call)
    {
        const int count = 6;
        var meetings = Fate.World[Question.Trader][call.Player];
        return
        [
            .. Enumerable.Range(0, 2 * count).Select(meeting => OtherGuild.Somebody(meetings[meeting], call.Now))
                .Distinct().Take(count).Select(guild => new BCGOnChainTokensResponse.Neighbour
                {
                    Name = guild.Name, Address = Signatures.ReadAddress(guild.Address)!,
                }),
        ];
    }

    public static decimal ReadAmount(string text)
    {
        // More decimals than the ledger has would be lost on the way.
        Reasons.NotAllowed.Unless(
            decimal.TryParse(text, NumberStyles.AllowDecimalPoint, Times.Plain, out var amount)
            && amount is > 0 and < 1e12m && amount.Scale <= 18);
        return amount;
    }
}
