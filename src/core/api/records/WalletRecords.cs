/*
 * Shapes the JSON for wallet proof, deposits, withdrawals, transfers to outside addresses and
 * wallet registration. A move of assets begins with the proof: a signature is exchanged for a key,
 * and that key goes back with its own signature in the deposit, withdrawal or transfer request.
 * Deposits and outside transfers then take two steps, in which the first reply holds an unsigned
 * transaction and the next request returns it signed. Withdrawals take a single request.
 * Registration runs from pre-registration through the confirmation code to the wallet's address
 * and signature.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>The signature is the wallet's own, over its address.</summary>
public sealed record BCGWalletProofRequest
{
    [JsonProperty("wallet_message_signature")] public string WalletMessageSignature { get; init; } = "";
}

/// <summary>The key that the next move of assets must carry, signed.</summary>
public sealed record BCGWalletProofResponse
{
    /// <summary>
    /// This key is in camel case, while the requests that send the value back use
    /// "wallet_proof_key". Both spellings belong to the format.
    /// </summary>
    [JsonProperty("walletProofKey")] public string WalletProofKey { get; init; } = "";
}

public sealed record BCGDepositReadyRequest
{
    [JsonProperty("asset_name")] public string AssetName { get; init; } = "";
    /// <summary>
    /// Amount and token id are both present here, unlike in outside transfers, which have a record
    /// for each. The one that doesn't apply stays empty.
    /// </summary>
    [JsonProperty("balance")] public string Balance { get; init; } = "";
    [JsonProperty("token_id")] public string TokenId { get; init; } = "";
    [JsonProperty("wallet_proof_key")] public string WalletProofKey { get; init; } = "";
    [JsonProperty("wallet_proof_key_signature")] public string WalletProofKeySignature { get; init; } = "";
}

public sealed record BCGDepositReadyResponse
{
    [JsonProperty("transaction")] public TransactionClass Transaction { get; init; } = new();
    /// <summary>
    /// To be signed by the wallet and returned as the signed transaction of the deposit request.
    /// </summary>
    [JsonProperty("unsignedRawTx")] public string UnsignedRawTx { get; init; } = "";

    /// <summary>
    /// The id comes from DataBankItem. The deposit reply nests a type of the same name that also
    /// has receipts, and the two are separate types.
    /// </summary>
    public sealed record TransactionClass : DataBankItem
    {
        [JsonProperty("identifyKey")] public string IdentifyKey { get; init; } = "";
        [JsonProperty("type")] public string Type { get; init; } = "";
    }
}

public sealed record BCGDepositRequest
{
    [JsonProperty("asset_name")] public string AssetName { get; init; } = "";
    /// <summary>
    /// Ties the signed transaction to the one prepared before it, so it has to be the identify key
    /// from that reply, unchanged.
    /// </summary>
    [JsonProperty("identify_key")] public string IdentifyKey { get; init; } = "";
    [JsonProperty("deposit_transaction_id")] public string DepositTransactionId { get; init; } = "";
    [JsonProperty("signed_raw_tx")] public string SignedRawTx { get; init; } = "";
}

public sealed record BCGDepositResponse
{
    [JsonProperty("transaction")] public TransactionClass Transaction { get; init; } = new();

    public sealed record TransactionClass : DataBankItem
    {
        [JsonProperty("identifyKey")] public string IdentifyKey { get; init; } = "";
        [JsonProperty("type")] public string Type { get; init; } = "";
        /// <summary>
        /// Empty when the JSON has none, so looping over it needs no null check.
        /// </summary>
        [JsonProperty("receipts")] public BCGReceipt[] Receipts { get; init; } = [];
    }
}

/// <summary>
/// Shared by the deposit and the withdrawal replies, so a change to a key here affects both.
/// </summary>
public sealed record BCGReceipt
{
    [JsonProperty("state")] public string State { get; init; } = "";
    [JsonProperty("assetName")] public string AssetName { get; init; } = "";
    [JsonProperty("balance")] public string Balance { get; init; } = "";
    [JsonProperty("note")] public string Note { get; init; } = "";
    [JsonProperty("txHash")] public string TxHash { get; init; } = "";
}

public sealed record BCGTransactionResolveResponse
{
    /// <summary>
    /// Three lists with the same row type; the key alone tells deposits, consumption and rewards
    /// apart.
    /// </summary>
    [JsonProperty("user_bcg_deposit_transactions")] public Transaction[] UserBCGDepositTransactions { get; init; } = [];
    [JsonProperty("user_bcg_consume_transactions")] public Transaction[] UserBCGConsumeTransactions { get; init; } = [];
    [JsonProperty("user_bcg_consume_reward_transactions")]
    public Transaction[] UserBCGConsumeRewardTransactions { get; init; } = [];

    /// <summary>
    /// Adds no field of its own, so a reader learns no more about a transaction than what
    /// DataBankItem holds.
    /// </summary>
    public sealed record Transaction : DataBankItem;
}

public sealed record BCGFtWithdrawRequest
{
    [JsonProperty("asset_name")] public string AssetName { get; init; } = "";
    /// <summary>
    /// A decimal written as a JSON number, whereas the other balances here are text. It keeps
    /// decimal fractions exact: 0.1 stays 0.1.
    /// </summary>
    [JsonProperty("balance")] public decimal Balance { get; init; }
    [JsonProperty("wallet_proof_key")] public string WalletProofKey { get; init; } = "";
    [JsonProperty("wallet_proof_key_signature")] public string WalletProofKeySignature { get; init; } = "";
}

/// <summary>
/// The reply is itself the transaction, with no "transaction" object around it as deposits have.
/// </summary>
public sealed record BCGFtWithdrawResponse : DataBankItem
{
    [JsonProperty("identifyKey")] public string IdentifyKey { get; init; } = "";
    [JsonProperty("type")] public string Type { get; init; } = "";
    [JsonProperty("receipts")] public BCGReceipt[] Receipts { get; init; } = [];
    [JsonProperty("walletAddress")] public string WalletAddress { get; init; } = "";
}

public sealed record BCGNftWithdrawRequest
{
    [JsonProperty("withdraw_type")] public string WithdrawType { get; init; } = "";
    /// <summary>
    /// Means something just together with the withdraw type, so the two have to be set as a pair.
    /// </summary>
    [JsonProperty("withdraw_target_id")] public string WithdrawTargetId { get; init; } = "";
    [JsonProperty("wallet_proof_key")] public string WalletProofKey { get; init; } = "";
    [JsonProperty("wallet_proof_key_signature")] public string WalletProofKeySignature { get; init; } = "";
}

public sealed record BCGNftWithdrawResponse;

/// <summary>A transfer to an address outside the game, of an amount or of one token.</summary>
public abstract record BCGExternalTransferReadyRequest
{
    /// <summary>
    /// Holds what both kinds of transfer need. Json.NET writes these fields and those of the
    /// derived record into one flat object.
    /// </summary>
    [JsonProperty("asset_name")] public string AssetName { get; init; } = "";
    [JsonProperty("to")] public string To { get; init; } = "";
    [JsonProperty("wallet_proof_key")] public string WalletProofKey { get; init; } = "";
    [JsonProperty("wallet_proof_key_signature")] public string WalletProofKeySignature { get; init; } = "";
}

public sealed record BCGExternalTransferReadyFTRequest : BCGExternalTransferReadyRequest
{
    /// <summary>
    /// The amount to send, as text; this kind of transfer has no token id.
    /// </summary>
    [JsonProperty("balance")] public string Balance { get; init; } = "";
}

public sealed record BCGExternalTransferReadyNFTRequest : BCGExternalTransferReadyRequest
{
    [JsonProperty("token_id")] public string TokenId { get; init; } = "";
}

public sealed record BCGExternalTransferReadyResponse
{
    /// <summary>
    /// The wallet signs this, and the signed form goes into the transfer request that follows.
    /// </summary>
    [JsonProperty("unsignedRawTx")] public string UnsignedRawTx { get; init; } = "";
    [JsonProperty("walletAddress")] public string WalletAddress { get; init; } = "";

    /// <summary>The guild that has the address, or empty when the ledger knows none.</summary>
    [JsonProperty("receiver")] public string Receiver { get; init; } = "";
}

public sealed record BCGExternalTransferRequest
{
    /// <summary>
    /// The asset, amount and receiver are not repeated, so they have to come from the signed
    /// transaction itself.
    /// </summary>
    [JsonProperty("signed_raw_tx")] public string SignedRawTx { get; init; } = "";
}

public sealed record BCGExternalTransferResponse
{
    /// <summary>
    /// The result sits one level down, under "external", so the hash can't be read from the top of
    /// the reply.
    /// </summary>
    [JsonProperty("external")] public Data External { get; init; } = new();

    public sealed record Data
    {
        [JsonProperty("txHash")] public string TxHash { get; init; } = "";
    }
}

public sealed record BCGOnChainNftIdsResponse
{
    /// <summary>
    /// Index i here belongs to index i in the names, so sort or filter both arrays together.
    /// </summary>
    [JsonProperty("tokenIds")] public string[] TokenIds { get; init; } = [];
    /// <summary>
    /// The key has a single d, unlike "walletAddress" in other replies. With another spelling the
    /// address would stay empty.
    /// </summary>
    [JsonProperty("walletAdress")] public string WalletAddress { get; init; } = "";

    /// <summary>The names of adventurers, in the order of the token ids.</summary>
    [JsonProperty("names")] public string[] Names { get; init; } = [];
}

public sealed record WalletPreRegisterRequest
{
    /// <summary>
    /// The device and its language settings are sent first; the wallet address follows in the last
    /// step.
    /// </summary>
    [JsonProperty("device_key")] public string DeviceKey { get; init; } = "";
    [JsonProperty("user_agent")] public string UserAgent { get; init; } = "";
    [JsonProperty("locale")] public string Locale { get; init; } = "";
    [JsonProperty("system_language")] public string SystemLanguage { get; init; } = "";
}

public sealed record WalletPreregisterResponse;

public sealed record WalletRegisterConfirmCodeRequest
{
    /// <summary>
    /// The code alone; neither the device nor the wallet is named in this body.
    /// </summary>
    [JsonProperty("authentification_code")] public string AuthentificationCode { get; init; } = "";
}

public sealed record WalletRegisterConfirmCodeResponse
{
    [JsonProperty("message")] public string Message { get; init; } = "";
}

/// <summary>The signature is over the confirmation code, or empty when none was asked for.</summary>
public sealed record WalletRegisterRequest
{
    [JsonProperty("wallet_address")] public string WalletAddress { get; init; } = "";
    [JsonProperty("signature")] public string Signature { get; init; } = "";
}

public sealed record WalletRegisterResponse;
