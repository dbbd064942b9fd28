using DRUSK;

namespace Testing;

/// <summary>
/// A player of a <see cref="ServerStage"/> with a wallet of his own, who signs what the server asks for.
/// </summary>
sealed class WalletHolder
{
    public const string Passcode = "Abcd1234";

    readonly ServerStage server;
    readonly GameContext game;

    public WalletHolder(ServerStage server, string? phrase = null)
    {
        (this.server, game) = (server, server.Game = server.NewGame());
        Id = server.SignIn().Data.UserId;
        Play(() => Wallet.ActivateWallet(Passcode, phrase, Wallet.ITERATION_COUNT_LOWER_LIMIT));
    }

    public uint Id { get; }
    public string Address => Play(Wallet.GetAddress);

    public string Sign(string message) => Play(() => Wallet.SignMessage(message));

    public string SignTransaction(string unsigned) => Play(() => Wallet.SignTransaction(unsigned));

    public T Ask<T>(Func<Task<ApiResult>> call) => Play(() => server.Ask<T>(call));

    public string Refused(Func<Task<ApiResult>> call) => Play(() => server.Refused(call));

    /// <summary>With the code of a letter.</summary>
    public WalletHolder Register()
    {
        var code = ReadCode();
        Ask<WalletRegisterConfirmCodeResponse>(() => ApiList.WalletRegisterConfirmCode(default, code));
        Ask<WalletRegisterResponse>(() => ApiList.WalletRegister(default, Address, Sign(code)));
        return this;
    }

    public string ReadCode()
    {
        var code = "";
        void Note(Letter letter) => code = letter.Code;
        server.Mailbox.Delivered += Note;
        Ask<WalletPreregisterResponse>(() => ApiList.WalletPreregister("", "", "", "", default));
        server.Mailbox.Delivered -= Note;
        return code;
    }

    public (string Key, string Signature) Prove()
    {
        var key = Ask<BCGWalletProofResponse>(() => ApiList.BGGWalletProof(default, Sign(Address))).WalletProofKey;
        return (key, Sign(key));
    }

    public BCGFtWithdrawRequest Withdrawal(string asset, decimal amount)
    {
        var (key, signature) = Prove();
        return new() { AssetName = asset, Balance = amount, WalletProofKey = key, WalletProofKeySignature = signature };
    }

    public void WithdrawToken(string type, uint row)
    {
        var (key, signature) = Prove();
        Ask<BCGNftWithdrawResponse>(() => ApiList.BCGNFTWithdraw(default, new()
        {
            WithdrawType = type, WithdrawTargetId = $"{row}", WalletProofKey = key, WalletProofKeySignature = signature,
        }));
    }

    public void Withdraw(string asset, decimal amount)
    {
        var request = Withdrawal(asset, amount);
        Ask<BCGFtWithdrawResponse>(() => ApiList.BCGFTWithdraw(default, request));
    }

    public BCGDepositRequest PrepareDeposit(string asset, string amount, string token = "")
    {
        var (key, signature) = Prove();
        var ready = Ask<BCGDepositReadyResponse>(() => ApiList.BCGDepositReady(default, new()
        {
            AssetName = asset, Balance = amount, TokenId = token, WalletProofKey = key,
            WalletProofKeySignature = signature,
        }));
        return new()
        {
            AssetName = asset, DepositTransactionId = $"{ready.Transaction.Id}",
            IdentifyKey = ready.Transaction.IdentifyKey, SignedRawTx = SignTransaction(ready.UnsignedRawTx),
        };
    }

    public void Deposit(string asset, string amount, string token = "")
    {
        var request = PrepareDeposit(asset, amount, token);
        Ask<BCGDepositResponse>(() => ApiList.BCGDeposit(default, request));
    }

    public string Send(string asset, string amount, string to)
    {
        var (key, signature) = Prove();
        var ready = Ask<BCGExternalTransferReadyResponse>(() => ApiList.BCGExternalTransferReady(
            default, new BCGExternalTransferReadyFTRequest
            {
                AssetName = asset, Balance = amount, To = to, WalletProofKey = key, WalletProofKeySignature = signature,
            }));
        var signed = SignTransaction(ready.UnsignedRawTx);
        Ask<BCGExternalTransferResponse>(() => ApiList.BCGExternalTransfer(default, new() { SignedRawTx = signed }));
        return ready.Receiver;
    }

    public BCGOnChainTokensResponse Chain() =>
        Ask<BCGOnChainTokensResponse>(() => ApiList.BCGOnChainTokens(default, Sign(Address)));

    public decimal Safe(AssetType type) =>
        Ask<BCGGetPointsResponse>(() => ApiList.BCGGetPoint(default)).GetBalance(type);

    public BCGGetSpendingHistoriesResponse.Transaction[] History(int type) =>
    [
        .. Ask<BCGGetSpendingHistoriesResponse>(() => ApiList.BCGGetSpendingHistories(default, type))
            .Histories.Select(entry => entry.Transaction),
    ];

    public void Own(decimal ut, decimal coins) => Write(
        "INSERT OR REPLACE INTO user_point VALUES (@Id, 'ut', @ut), (@Id, 'bt', @coins)",
        new { Id, ut = $"{ut}", coins = $"{coins}" });

    public void Write(string sql, object? values = null) => server.Write(sql, values ?? new { Id });
    public T Saved<T>(string sql) => server.Saved<T>(sql, new { Id });

    T Play<T>(Func<T> play)
    {
        GameContext.Current = server.Game = game;
        return play();
    }
}
