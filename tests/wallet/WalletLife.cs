using DRUSK;

namespace Testing;

/// <summary>Every question about a wallet once, from the first letter to a gift for another guild.</summary>
static class WalletLife
{
    /// <param name="readCode">Waits for the letter that the first step asks for.</param>
    public static (string Name, Func<Task<ApiResult>> Call)[] Steps(Func<string> readCode)
    {
        var (code, key, unsigned) = ("", "", "");
        var friend = new BCGOnChainTokensResponse.Neighbour();
        return
        [
            (nameof(ApiList.WalletPreregister), () => ApiList.WalletPreregister("", "", "", "", default)),
            (nameof(ApiList.WalletRegisterConfirmCode),
                () => ApiList.WalletRegisterConfirmCode(default, code = readCode())),
            (nameof(ApiList.WalletRegister), () => ApiList.WalletRegister(
                default, Wallet.ActivateWallet(WalletHolder.Passcode, null, Wallet.ITERATION_COUNT_LOWER_LIMIT),
                Wallet.SignMessage(code))),
            (nameof(ApiList.BCGOnChainTokens), async () =>
            {
                var result = await ApiList.BCGOnChainTokens(default, Wallet.SignMessage(Wallet.GetAddress()));
                friend = (result.Response as BCGOnChainTokensResponse)?.Neighbours[0] ?? friend;
                return result;
            }),
            (nameof(ApiList.BGGWalletProof), Prove),
            (nameof(ApiList.BCGFTWithdraw), () => ApiList.BCGFTWithdraw(default, new()
            {
                AssetName = "asset_ut", Balance = 10, WalletProofKey = key,
                WalletProofKeySignature = Wallet.SignMessage(key),
            })),
            (nameof(ApiList.BGGWalletProof), Prove),
            (nameof(ApiList.BCGNFTWithdraw), () => ApiList.BCGNFTWithdraw(default, new()
            {
                WithdrawType = "item", WithdrawTargetId = "2", WalletProofKey = key,
                WalletProofKeySignature = Wallet.SignMessage(key),
            })),
            (nameof(ApiList.BCGOnChainNftIds), () => ApiList.BCGOnChainNftIds(
                default, "item_601", Wallet.SignMessage(Wallet.GetAddress()))),
            (nameof(ApiList.BGGWalletProof), Prove),
            (nameof(ApiList.BCGDepositReady), () => Keep(ApiList.BCGDepositReady(default, new()
            {
                AssetName = "asset_ut", Balance = "1", WalletProofKey = key,
                WalletProofKeySignature = Wallet.SignMessage(key),
            }))),
            (nameof(ApiList.BCGDeposit), () => ApiList.BCGDeposit(
                default, new() { SignedRawTx = Wallet.SignTransaction(unsigned) })),
            (nameof(ApiList.BGGWalletProof), Prove),
            (nameof(ApiList.BCGExternalTransferReady), () => Keep(ApiList.BCGExternalTransferReady(
                default, new BCGExternalTransferReadyFTRequest
                {
                    AssetName = "asset_ut", Balance = "2", To = friend.Address, WalletProofKey = key,
                    WalletProofKeySignature = Wallet.SignMessage(key),
                }))),
            (nameof(ApiList.BCGExternalTransfer), () => ApiList.BCGExternalTransfer(
                default, new() { SignedRawTx = Wallet.SignTransaction(unsigned) })),
        ];

        async Task<ApiResult> Prove()
        {
            var result = await ApiList.BGGWalletProof(default, Wallet.SignMessage(Wallet.GetAddress()));
            key = (result.Response as BCGWalletProofResponse)?.WalletProofKey ?? "";
            return result;
        }

        async Task<ApiResult> Keep(Task<ApiResult> asking)
        {
            var result = await asking;
            unsigned = result.Response switch
            {
                BCGDepositReadyResponse ready => ready.UnsignedRawTx,
                BCGExternalTransferReadyResponse ready => ready.UnsignedRawTx,
                _ => "",
            };
            return result;
        }
    }
}
