using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>What lies at which address. Every change is a part of the transaction that moves it elsewhere.</summary>
static class Ledger
{
    /// <summary>No explorer knows this network: it is the game's own and ends at this machine.</summary>
    public const uint ChainId = 6011;

    /// <summary>Deposits go here, and so do all fees: the sum of everything stays the same.</summary>
    public const string Safe = "0x0000000000000000000000000000006011d0f51c";

    public sealed record Token
    {
        [JsonProperty("nft_collection_id")] public uint CollectionId { get; init; }
        [JsonProperty("token_id")] public uint Id { get; init; }
        [JsonProperty("adventurer")] public string? Adventurer { get; init; }

        public UserAdventurerData? ReadAdventurer() =>
            Adventurer is { } text ? Shared.Json.ReadWire<UserAdventurerData>(text) : null;
    }

    public static decimal Balance(Call call, string address, string asset) => call.Db.QuerySingleOrDefault<decimal>(
        "SELECT balance FROM ledger_balance WHERE address = @address AND asset = @asset", new { address, asset });

    public static void Add(Call call, string address, string asset, decimal amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        SetBalance(call, address, asset, Balance(call, address, asset) + amount);
    }

    /// <summary>Refuses whoever has too little there.</summary>
    public static void Take(Call call, string address, string asset, decimal amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        var balance = Balance(call, address, asset);
        Reasons.WalletTooEmpty.Unless(balance >= amount);
        SetBalance(call, address, asset, balance - amount);
    }

    public static Token[] Tokens(Call call, string address) =>
    [
        .. call.Db.Query<Token>(
            "SELECT * FROM ledger_token WHERE address = @address ORDER BY nft_collection_id, token_id",
            new { address }),
    ];

    /// <summary>Refuses a token that lies elsewhere.</summary>
    public static Token Find(Call call, string address, uint collection, uint token) =>
        call.Db.QuerySingleOrDefault<Token>(
            """
            SELECT * FROM ledger_token
            WHERE nft_collection_id = @collection AND token_id = @token AND address = @address
            """,
            new { collection, token, address })
        ?? throw new Refusal(Reasons.NotFound);

    public static void AddToken(Call call, string address, uint collection, uint token, string? adventurer) =>
        call.Db.Execute(
            "INSERT INTO ledger_token VALUES (@collection, @token, @address, @adventurer)",
            new { collection, token, address, adventurer });

    public static void RemoveToken(Call call, Token token) => call.Db.Execute(
        "DELETE FROM ledger_token WHERE nft_collection_id = @CollectionId AND token_id = @Id", token);

    public static void MoveToken(Call call, Token token, string address) => call.Db.Execute(
        "UPDATE ledger_token SET address = @address WHERE nft_collection_id = @CollectionId AND token_id = @Id",
        new { address, token.CollectionId, token.Id });

    static void SetBalance(Call call, string address, string asset, decimal balance) => call.Db.Execute(
        """
        INSERT INTO ledger_balance VALUES (@address, @asset, @balance) ON CONFLICT DO UPDATE SET balance = @balance
        """,
        new { address, asset, balance });
}
