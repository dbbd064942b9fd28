namespace OSTREL.Api;

/// <summary>
/// Whatever moves assets needs a fresh key from <see cref="BGGWalletProof"/>, signed by the wallet. Deposits and
/// transfers come back once more, to be signed and sent.
/// </summary>
public abstract partial class ApiList
{
    public static Task<ApiResult> BCGGetPoint(CancellationToken ct) => Call(ApiTable.BCGGetPoint, ct);

    public static Task<ApiResult> BGGWalletProof(CancellationToken ct, string sign) =>
        Call(ApiTable.BGGWalletProof, ct, body: new BCGWalletProofRequest { WalletMessageSignature = sign });

    public static Task<ApiResult> BCGDepositReady(CancellationToken ct, BCGDepositReadyRequest postData) =>
        Call(ApiTable.BCGDepositReady, ct, body: postData);

    public static Task<ApiResult> BCGDeposit(CancellationToken ct, BCGDepositRequest postData) =>
        Call(ApiTable.BCGDeposit, ct, body: postData);

    public static Task<ApiResult> BCGTransactionResolve(CancellationToken ct) =>
        Call(ApiTable.BCGTransactionResolve, ct);

    /// <param name="type">0 for what is still on its way, anything else for what has arrived.</param>
    public static Task<ApiResult> BCGGetSpendingHistories(CancellationToken ct, int type) =>
        Call(ApiTable.BCGGetSpendingHistories, ct, [type == 0 ? "PENDING" : "CONFIRMED"]);

    public static Task<ApiResult> BCGFTWithdraw(CancellationToken ct, BCGFtWithdrawRequest postData) =>
        Call(ApiTable.BCGFTWithdraw, ct, body: postData);

    public static Task<ApiResult> BCGNFTWithdraw(CancellationToken ct, BCGNftWithdrawRequest postData) =>
        Call(ApiTable.BCGNFTWithdraw, ct, body: postData);

    public static Task<ApiResult> BCGExternalTransferReady(
        CancellationToken ct, BCGExternalTransferReadyRequest postData) =>
        Call(ApiTable.BCGExternalTransferReady, ct, body: postData);

    public static Task<ApiResult> BCGExternalTransfer(CancellationToken ct, BCGExternalTransferRequest postData) =>
        Call(ApiTable.BCGExternalTransfer, ct, body: postData);

    public static Task<ApiResult> BCGOnChainNftIds(CancellationToken ct, string assetName, string sign) =>
        Call(ApiTable.BCGOnChainNftIds, ct, query: [("asset_name", assetName), ("wallet_message_signature", sign)]);

    public static Task<ApiResult> BCGOnChainTokens(CancellationToken ct, string sign) =>
        Call(ApiTable.BCGOnChainTokens, ct, query: [("wallet_message_signature", sign)]);

    public static Task<ApiResult> WalletPreregister(
        string deviceKey, string userAgent, string locale, string systemLanguage, CancellationToken ct) =>
        Call(ApiTable.WalletPreregister, ct, body: new WalletPreRegisterRequest
        {
            DeviceKey = deviceKey, UserAgent = userAgent, Locale = locale, SystemLanguage = systemLanguage,
        });

    public static Task<ApiResult> WalletRegisterConfirmCode(CancellationToken ct, string code) =>
        Call(ApiTable.WalletRegisterConfirmCode, ct,
            body: new WalletRegisterConfirmCodeRequest { AuthentificationCode = code });

    /// <summary>The caller tells the player of a failure, with <see cref="ApiResult.GetErrorContent"/>.</summary>
    public static Task<ApiResult> WalletRegister(CancellationToken ct, string walletAddress, string signature) =>
        Call(ApiTable.WalletRegister, ct,
            body: new WalletRegisterRequest { WalletAddress = walletAddress, Signature = signature });
}
