using OSTREL.Common;
using static OSTREL.Api.BCGGetSpendingHistoriesResponse;

namespace OSTREL.Server;

/// <summary>Reads the ledger: what the player's wallet holds, and what came and went.</summary>
public sealed class LedgerEndpoints : IEndpoints
{
    const int HistoryLength = 100;

    /// <summary>The client takes the server's clock for a Japanese one.</summary>
    const int JapanSeconds = 9 * 3600;

    /// <summary>
    /// Everything has moved at once, but a transfer counts as on its way for so long. It gives the list some life.
    /// </summary>
    static readonly TimeSpan Settling = TimeSpan.FromSeconds(8);

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.BCGGetSpendingHistories, Histories);
        routes.Map(ApiTable.BCGOnChainTokens, Balances);
        routes.Map(ApiTable.BCGOnChainNftIds, TokenIds);
        routes.Map(ApiTable.GetAdventurerData, Adventurer);
    }

    static BCGOnChainTokensResponse Balances(Call call)
    {
        var address = Owner.Check(call, call.Query("wallet_message_signature"));
        return new()
        {
            WalletAddress = address, Neighbours = Owner.Neighbours(call),
            Tokens =
            [
                .. ((AssetType[])[AssetType.UT, AssetType.MATIC]).Select(type => Balance(
                    SpendingWalletContents.AssetTypeToInputString(type),
                    Ledger.Balance(call, address, type == AssetType.UT ? Belongings.Ut : Belongings.Bt))),
                .. Ledger.Tokens(call, address).GroupBy(token => token.CollectionId).Select(same => Balance(
                    MasterData.NftCollectionData.GetData(same.Key).AssetName, same.Count())),
            ],
        };

        static BCGOnChainTokensResponse.Data Balance(string asset, decimal balance) =>
            new() { AssetName = asset, Balance = SpendingWalletContents.Write(balance) };
    }

    static BCGOnChainNftIdsResponse TokenIds(Call call)
    {
        var address = Owner.Check(call, call.Query("wallet_message_signature"));
        var collection = MasterData.NftCollectionData.GetDataByAssetName(call.Query("asset_name"))
            ?? throw new Refusal(Reasons.NotFound);
        Ledger.Token[] tokens = [.. Ledger.Tokens(call, address).Where(token => token.CollectionId == collection.Id)];
        return new()
        {
            WalletAddress = address,
            TokenIds = [.. tokens.Select(token => Times.Write(token.Id))],
            Names = [.. tokens.Select(token => token.ReadAdventurer()?.Name ?? "")],
        };
    }

    /// <summary>Who an adventurer is that lies in some wallet, or belongs to the player.</summary>
    static AdventurerDataResponse Adventurer(Call call)
    {
        _ = uint.TryParse(call.Query("token_id"), Times.Plain, out var token);
        var text = call.Db.ExecuteScalar<string>(
            "SELECT adventurer FROM ledger_token WHERE token_id = @token AND adventurer IS NOT NULL", new { token });
        var born = text is null
            ? Guild.All(call).Select(owned => owned.Adventurer!).FirstOrDefault(born => born.TokenId == token)
            : Json.ReadWire<UserAdventurerData>(text).Adventurer;
        // The client keeps them by their id, and these have none but their token's.
        return new() { AdventurerDatas = born is null ? [] : [born with { Id = token }] };
    }

    /// <summary>
    /// A transfer between safe and wallet has its sign as the safe sees it, any other as the wallet does.
    /// </summary>
    static BCGGetSpendingHistoriesResponse Histories(Call call)
    {
        var own = Owner.FindAddress(call) ?? "";
        var transfers = call.Db.Query<Transfer>(
            $"""
            SELECT * FROM ledger_transfer
            WHERE (user_id = @player OR receiver = @own) AND done_at IS NOT NULL
                AND done_at {(call.Query("state") == "PENDING" ? ">" : "<=")} @settled
            ORDER BY id DESC LIMIT {HistoryLength}
            """,
            new { player = call.Player, own, settled = call.Now - Settling });
        return new()
        {
            ChainID = Ledger.ChainId, Histories = [.. transfers.Select(transfer => Show(call, own, transfer))],
        };
    }

    static History Show(Call call, string own, Transfer transfer)
    {
        var isSending = transfer.Type == Transfer.Sending;
        var comesIn = transfer.Type == Transfer.Deposit || (isSending && transfer.Receiver == own);
        var isSettled = transfer.DoneAt <= call.Now - Settling;
        return new()
        {
            Id = transfer.Id,
            CreatedAtTime = Times.Write(new DateTimeOffset(transfer.DoneAt!.Value).ToUnixTimeSeconds() + JapanSeconds),
            Transaction = new()
            {
                ID = transfer.Id, IdentifyKey = Times.Write(transfer.Id), Type = transfer.Type,
                State = isSettled ? "SUCCESS" : "SENDING", TxHash = transfer.Hash,
                AssetName = transfer.IsToken ? transfer.Asset : $"asset_{transfer.Asset}",
                Balance = (comesIn ? "" : "-") + SpendingWalletContents.Write(transfer.Balance),
                TokenId = transfer.IsToken ? Times.Write(transfer.TokenId) : "",
                Name = transfer.Name,
                Fee = isSending && comesIn ? "" : SpendingWalletContents.Write(transfer.Fee), // the sender pays
                Wallet = transfer.Type == Transfer.Withdrawal || (isSending && comesIn)
                    ? transfer.Receiver
                    : transfer.Sender,
                Partner = isSending ? Owner.NameOf(call, comesIn ? transfer.Sender : transfer.Receiver) : "",
            },
        };
    }
}
