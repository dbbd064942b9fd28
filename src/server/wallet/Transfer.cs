using System.Numerics;
using Nethereum.Model;
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// One way from address to address. What leaves a wallet is written down as a transaction first, and moves when that
/// comes back signed.
/// </summary>
sealed record Transfer
{
    public const string Deposit = "DEPOSIT", Withdrawal = "CONSUME", Sending = "SEND";

    /// <summary>As much as on the networks that this ledger takes after.</summary>
    static readonly BigInteger Gas = 100_000;

    const string UtContract = "0x00000000000000000000000006011d0f51c00000";
    static readonly BigInteger Unit = BigInteger.Pow(10, 18);

    [JsonProperty("id")] public uint Id { get; init; }
    [JsonProperty("type")] public string Type { get; init; } = "";
    [JsonProperty("sender")] public string Sender { get; init; } = "";
    [JsonProperty("receiver")] public string Receiver { get; init; } = "";

    /// <summary>A token as in <see cref="Belongings"/>, or the name of a collection.</summary>
    [JsonProperty("asset")] public string Asset { get; init; } = "";

    [JsonProperty("balance")] public decimal Balance { get; init; }
    [JsonProperty("token_id")] public uint TokenId { get; init; }

    /// <summary>What the network takes, in coins, or what the safe takes for a withdrawal.</summary>
    [JsonProperty("fee")] public decimal Fee { get; init; }

    /// <summary>The name of an adventurer who moves.</summary>
    [JsonProperty("name")] public string Name { get; init; } = "";

    [JsonProperty("payload")] public string Payload { get; init; } = "";
    [JsonProperty("tx_hash")] public string Hash { get; init; } = "";
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
    [JsonProperty("done_at")] public DateTime? DoneAt { get; init; }

    [JsonIgnore] public bool IsToken => TokenId != 0;

    /// <summary>Nothing moves yet. Whatever was prepared before and not signed is void.</summary>
    public static Transfer Prepare(
        Call call, string type, string sender, string receiver, string assetName, string balance, string tokenId)
    {
        call.Db.Execute(
            "DELETE FROM ledger_transfer WHERE user_id = @player AND done_at IS NULL", new { player = call.Player });
        var transfer = tokenId == ""
            ? new Transfer { Asset = AssetOf(assetName), Balance = Owner.ReadAmount(balance) }
            : new Transfer { Asset = CollectionOf(assetName).AssetName, Balance = 1, TokenId = ReadToken(tokenId) };
        transfer = transfer with
        {
            Type = type, Sender = sender, Receiver = receiver,
            Fee = SpendingWalletContents.NetworkFeeFor(Ledger.Balance(call, sender, Belongings.Bt)),
        };
        transfer = Add(call, transfer.CheckCover(call));
        transfer = transfer with { Payload = transfer.WritePayload() };
        call.Db.Execute("UPDATE ledger_transfer SET payload = @Payload WHERE id = @Id", transfer);
        return transfer;
    }

    public static Transfer Add(Call call, Transfer transfer) => call.Db.QuerySingle<Transfer>(
        """
        INSERT INTO ledger_transfer
            (user_id, type, sender, receiver, asset, balance, token_id, name, fee, tx_hash, created_at, done_at)
        VALUES (
            @player, @Type, @Sender, @Receiver, @Asset, @Balance, @TokenId, @Name, @Fee, @Hash, @now, @DoneAt)
        RETURNING *
        """,
        new
        {
            player = call.Player, transfer.Type, transfer.Sender, transfer.Receiver, transfer.Asset, transfer.Balance,
            transfer.TokenId, transfer.Name, transfer.Fee, transfer.Hash, now = call.Now, transfer.DoneAt,
        });

    /// <summary>Takes what was prepared out of the wallet, if its owner has signed it.</summary>
    /// <param name="deliver">Where it goes. A transaction that comes a second time has been delivered.</param>
    public static Transfer Sign(Call call, string type, string signedRawTx, Action<Transfer, Ledger.Token?> deliver)
    {
        if (Signatures.ReadTransaction(signedRawTx) is not { } signed)
            throw new Refusal(Reasons.UnreadableBody);
        Reasons.OtherWallet.Unless(signed.Signer == Owner.FindAddress(call));
        var transfer = call.Db.QuerySingleOrDefault<Transfer>(
            "SELECT * FROM ledger_transfer WHERE user_id = @player AND type = @type AND payload = @Payload",
            new { player = call.Player, type, signed.Payload })
            ?? throw new Refusal(Reasons.NotAllowed);
        if (transfer.DoneAt is not null)
            return transfer;

        transfer = transfer with { Hash = signed.Hash, DoneAt = call.Now };
        Ledger.Take(call, transfer.Sender, Belongings.Bt, transfer.Fee);
        Ledger.Add(call, Ledger.Safe, Belongings.Bt, transfer.Fee);
        if (!transfer.IsToken)
            Ledger.Take(call, transfer.Sender, transfer.Asset, transfer.Balance);
        deliver(transfer, transfer.IsToken ? transfer.FindToken(call) : null);
        call.Db.Execute("UPDATE ledger_transfer SET tx_hash = @Hash, done_at = @DoneAt WHERE id = @Id", transfer);
        return transfer;
    }

    public static string AssetOf(string assetName) => SpendingWalletContents.ToAssetType(assetName) switch
    {
        AssetType.UT => Belongings.Ut,
        AssetType.MATIC => Belongings.Bt,
        _ => throw new Refusal(Reasons.NotAllowed),
    };

    static NftCollectionData CollectionOf(string assetName) =>
        MasterData.NftCollectionData.GetDataByAssetName(assetName) ?? throw new Refusal(Reasons.NotFound);

    static uint ReadToken(string text) =>
        uint.TryParse(text, Times.Plain, out var id) && id != 0 ? id : throw new Refusal(Reasons.NotFound);

    Ledger.Token FindToken(Call call) => Ledger.Find(call, Sender, CollectionOf(Asset).Id, TokenId);

    Transfer CheckCover(Call call)
    {
        if (IsToken)
            return this with { Name = FindToken(call).ReadAdventurer()?.Name ?? "" };
        Reasons.WalletTooEmpty.Unless(Ledger.Balance(call, Sender, Asset) >= Balance);
        return this;
    }

    /// <summary>The signer signs what moves and where to, not merely a number.</summary>
    string WritePayload()
    {
        var (to, value, data) = (Receiver, BigInteger.Zero, "");
        if (IsToken)
            (to, data) = (CollectionOf(Asset).ContractAddress,
                "0x23b872dd" + Word(Sender) + Word(Receiver) + Word(TokenId));
        else if (Asset == Belongings.Bt)
            value = InUnits(Balance);
        else
            (to, data) = (UtContract, "0xa9059cbb" + Word(Receiver) + Word(InUnits(Balance)));
        var feePerGas = InUnits(Fee) / Gas;
        return Signatures.Write(new Transaction1559(
            Ledger.ChainId, Id, feePerGas, feePerGas, Gas, to, value, data, []));
    }

    static BigInteger InUnits(decimal amount) =>
        (BigInteger)decimal.Truncate(amount) * Unit + (BigInteger)(amount % 1 * (decimal)Unit);

    static string Word(string address) => address[2..].ToLowerInvariant().PadLeft(64, '0');
    static string Word(BigInteger number) => number.ToString("x64", Times.Plain);
}
