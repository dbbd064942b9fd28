using System.Globalization;
using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>What came in and went out, in the server's order.</summary>
public sealed record BCGGetSpendingHistoriesResponse
{
    [JsonProperty("chainId")] public uint ChainID { get; init; }
    [JsonProperty("histories")] public History[] Histories { get; init; } = [];

    /// <summary>Where a transaction can be looked up; its hash completes the address.</summary>
    public string GetScanLink() => ApiSettings.Current.Explorers.GetValueOrDefault(ChainID, "");

    public sealed record History : DataBankItem
    {
        [JsonProperty("transaction")] public Transaction Transaction { get; init; } = new();

        /// <summary>Seconds since 1970, nine hours ahead of UTC.</summary>
        [JsonProperty("createdAtTime")] public string CreatedAtTime { get; init; } = "";

        [JsonProperty("errorMessage")] public string ErrorMessage { get; init; } = "";

        public DateTime GetCreatedAtTime()
        {
            _ = double.TryParse(CreatedAtTime, CultureInfo.InvariantCulture, out var seconds);
            return DateTime.UnixEpoch.AddSeconds(seconds).AddHours(-9).ToLocalTime();
        }
    }

    public sealed record Transaction
    {
        public enum StateType { None, Success, Spending, Ready, Failed, Validating }
        public enum TransactionType { None, Consume, Deposit }

        [JsonProperty("id")] public uint ID { get; init; }
        [JsonProperty("identifyKey")] public string IdentifyKey { get; init; } = "";
        [JsonProperty("type")] public string Type { get; init; } = "";
        [JsonProperty("state")] public string State { get; init; } = "";
        [JsonProperty("txHash")] public string TxHash { get; init; } = "";
        [JsonProperty("assetName")] public string AssetName { get; init; } = "";
        [JsonProperty("balance")] public string Balance { get; init; } = "";
        [JsonProperty("tokenId")] public string TokenId { get; init; } = "";

        /// <summary>The guild on the other side, for a move that neither left nor reached the safe.</summary>
        [JsonProperty("partner")] public string Partner { get; init; } = "";

        /// <summary>The adventurer's name when he moved.</summary>
        [JsonProperty("name")] public string Name { get; init; } = "";

        /// <summary>The price of the move, in the token that paid it.</summary>
        [JsonProperty("fee")] public string Fee { get; init; } = "";

        /// <summary>The player's wallet at that time.</summary>
        [JsonProperty("wallet")] public string Wallet { get; init; } = "";

        public AssetType GetAssetType() => SpendingWalletContents.ToAssetType(AssetName);

        public StateType GetStateType() => State switch
        {
            "SENDING" => StateType.Spending,
            "READY" => StateType.Ready,
            "SUCCESS" => StateType.Success,
            "FAILURE" => StateType.Failed,
            "VALIDATING" => StateType.Validating,
            _ => StateType.None,
        };

        public TransactionType GetTransactionType() => Type switch
        {
            "CONSUME" => TransactionType.Consume,
            "DEPOSIT" => TransactionType.Deposit,
            _ => TransactionType.None,
        };

        public string GetTransactionTypeIconPath() => GetTransactionType() == TransactionType.None
            ? "Icon_SpendingWalletExternal_01"
            : "Icon_SpendingWalletTransfer_01";
    }
}
