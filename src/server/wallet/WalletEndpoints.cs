using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>
/// Says whose wallet is whose. Only somebody who reads the player's letters can register one for him.
/// </summary>
public sealed class WalletEndpoints(Codes codes) : IEndpoints
{
    /// <summary>Pays for the first transfers: a new address has nothing to pay their fees with.</summary>
    const decimal Welcome = 0.1m;

    /// <summary>Choosing a passcode comes between the code and the registration.</summary>
    static readonly TimeSpan CodeLife = TimeSpan.FromMinutes(15);

    sealed record ConfirmedCode
    {
        [JsonProperty("code")] public string Code { get; init; } = "";
        [JsonProperty("expires_at")] public DateTime ExpiresAt { get; init; }
    }

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.WalletPreregister, call =>
        {
            codes.Send(
                call, Letter.Kind.Wallet, Times.Write(call.Player), Account.Find(call.Db, call.Player)!.Email ?? "");
            return new WalletPreregisterResponse();
        });
        routes.Map(ApiTable.WalletRegisterConfirmCode, ConfirmCode);
        routes.Map(ApiTable.WalletRegister, Register);
    }

    /// <summary>The same code is good until a wallet is registered, for the player may need a second attempt.</summary>
    static WalletRegisterConfirmCodeResponse ConfirmCode(Call call)
    {
        var code = call.Read<WalletRegisterConfirmCodeRequest>().AuthentificationCode;
        if (Confirmed(call)?.Code != code)
            Codes.Take(call, Letter.Kind.Wallet, code, Times.Write(call.Player));
        call.Db.Execute(
            """
            INSERT INTO wallet_code VALUES (@player, @code, @end)
            ON CONFLICT DO UPDATE SET code = @code, expires_at = @end
            """,
            new { player = call.Player, code, end = call.Now + CodeLife });
        return new();
    }

    /// <summary>
    /// The new wallet takes the place of an earlier one. What lies there stays with whoever has its words.
    /// </summary>
    static WalletRegisterResponse Register(Call call)
    {
        var request = call.Read<WalletRegisterRequest>();
        var code = Confirmed(call) ?? throw new Refusal(Reasons.CodeNotConfirmed);
        var address = Signatures.ReadAddress(request.WalletAddress);
        Reasons.OtherWallet.Unless(
            address is not null && Signatures.SignerOf(code.Code, request.Signature) == address);
        Reasons.ForeignWallet.Unless(!call.Db.ExecuteScalar<bool>(
            "SELECT EXISTS (SELECT 1 FROM user_wallet WHERE address = @address AND user_id <> @player)",
            new { address, player = call.Player }));

        if (Owner.FindAddress(call) is null)
            Ledger.Add(call, address, Belongings.Bt, Welcome);
        call.Db.Execute(
            """
            INSERT INTO user_wallet VALUES (@player, @address) ON CONFLICT (user_id) DO UPDATE SET address = @address;
            DELETE FROM wallet_code WHERE user_id = @player
            """,
            new { player = call.Player, address });
        return new();
    }

    static ConfirmedCode? Confirmed(Call call) => call.Db.QuerySingleOrDefault<ConfirmedCode>(
        "SELECT code, expires_at FROM wallet_code WHERE user_id = @player AND expires_at > @now",
        new { player = call.Player, now = call.Now });
}
