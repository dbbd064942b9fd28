using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// Moves things between the guild's safe and the player's wallet, and from there to others. Each move is one
/// transaction, so nothing is ever half-way, and asking again moves nothing twice.
/// </summary>
public sealed class TransferEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.BGGWalletProof, call =>
        {
            Owner.Check(call, call.Read<BCGWalletProofRequest>().WalletMessageSignature);
            return new BCGWalletProofResponse { WalletProofKey = Owner.NewProof(call) };
        });
        routes.Map(ApiTable.BCGDepositReady, PrepareDeposit);
        routes.Map(ApiTable.BCGDeposit, Deposit);
        routes.Map(ApiTable.BCGExternalTransferReady, PrepareSending);
        routes.Map(ApiTable.BCGExternalTransfer, Send);
        routes.Map(ApiTable.BCGFTWithdraw, Withdraw);
        routes.Map(ApiTable.BCGNFTWithdraw, WithdrawToken);
        // Every transfer ends within its own call, so there is nothing that could still hang in the air.
        routes.Map(ApiTable.BCGTransactionResolve, _ => new BCGTransactionResolveResponse());
    }

    static BCGDepositReadyResponse PrepareDeposit(Call call)
    {
        var request = call.Read<BCGDepositReadyRequest>();
        var owner = Owner.TakeProof(call, request.WalletProofKey, request.WalletProofKeySignature);
        var transfer = Transfer.Prepare(
            call, Transfer.Deposit, owner, Ledger.Safe, request.AssetName, request.Balance, request.TokenId);
        return new()
        {
            Transaction = new() { Id = transfer.Id, IdentifyKey = $"{transfer.Id}", Type = transfer.Type },
            UnsignedRawTx = transfer.Payload,
        };
    }

    static BCGDepositResponse Deposit(Call call)
    {
        var transfer = Transfer.Sign(
            call, Transfer.Deposit, call.Read<BCGDepositRequest>().SignedRawTx, (transfer, token) =>
            {
                if (token is null)
                    Belongings.AddPoints(call, transfer.Asset, transfer.Balance);
                else
                    Tokens.TakeIn(call, token);
            });
        return new() { Transaction = new() { Id = transfer.Id, IdentifyKey = $"{transfer.Id}", Type = transfer.Type } };
    }

    static BCGExternalTransferReadyResponse PrepareSending(Call call)
    {
        // Two kinds of request come here: one names an amount, the other a token.
        var (amount, token) = (
            call.Read<BCGExternalTransferReadyFTRequest>(), call.Read<BCGExternalTransferReadyNFTRequest>());
        var owner = Owner.TakeProof(call, amount.WalletProofKey, amount.WalletProofKeySignature);
        var receiver = Signatures.ReadAddress(amount.To);
        Reasons.NotAllowed.Unless(receiver is not null && receiver != owner);
        var transfer = Transfer.Prepare(
            call, Transfer.Sending, owner, receiver, amount.AssetName, amount.Balance, token.TokenId);
        return new()
        {
            UnsignedRawTx = transfer.Payload, WalletAddress = owner, Receiver = Owner.NameOf(call, receiver),
        };
    }

    static BCGExternalTransferResponse Send(Call call)
    {
        var transfer = Transfer.Sign(
            call, Transfer.Sending, call.Read<BCGExternalTransferRequest>().SignedRawTx, (transfer, token) =>
            {
                if (token is null)
                    Ledger.Add(call, transfer.Receiver, transfer.Asset, transfer.Balance);
                else
                    Ledger.MoveToken(call, token, transfer.Receiver);
            });
        return new() { External = new() { TxHash = transfer.Hash } };
    }

    static BCGFtWithdrawResponse Withdraw(Call call)
    {
        var request = call.Read<BCGFtWithdrawRequest>();
        var owner = Owner.TakeProof(call, request.WalletProofKey, request.WalletProofKeySignature);
        var asset = Transfer.AssetOf(request.AssetName);
        var type = SpendingWalletContents.ToAssetType(request.AssetName);
        var amount = Owner.ReadAmount(SpendingWalletContents.Write(request.Balance));
        Reasons.NotAllowed.Unless(amount >= SpendingWalletContents.WithdrawalMinimum(type));

        var fee = SpendingWalletContents.WithdrawalFee(type, amount);
        PayFee(call, asset, fee);
        Belongings.Pay(call, asset, amount);
        Ledger.Add(call, owner, asset, amount);
        var transfer = Note(call, new() { Receiver = owner, Asset = asset, Balance = amount, Fee = fee });
        return new() { Id = transfer.Id, IdentifyKey = $"{transfer.Id}", Type = transfer.Type, WalletAddress = owner };
    }

    static BCGNftWithdrawResponse WithdrawToken(Call call)
    {
        var request = call.Read<BCGNftWithdrawRequest>();
        var owner = Owner.TakeProof(call, request.WalletProofKey, request.WalletProofKeySignature);
        Reasons.NotFound.Unless(uint.TryParse(request.WithdrawTargetId, Times.Plain, out var row));
        var fee = SpendingWalletContents.WithdrawalFee(AssetType.None, 1);
        PayFee(call, Belongings.Ut, fee);

        var (collection, adventurer) = SpendingWalletContents.ToAssetType(request.WithdrawType) switch
        {
            AssetType.Adventurer => Tokens.TakeAdventurer(call, row),
            AssetType.Item => (Tokens.TakeItem(call, row), null),
            AssetType.ItemBox => (Tokens.TakeItemBox(call, row), null),
            _ => throw new Refusal(Reasons.NotAllowed),
        };
        var transfer = Note(call, new()
        {
            Receiver = owner, Asset = collection.AssetName, Balance = 1, Fee = fee, Name = adventurer?.Name ?? "",
        });
        Tokens.Mint(call, owner, collection, transfer.Id, adventurer);
        return new();
    }

    static void PayFee(Call call, string asset, decimal fee)
    {
        Belongings.Pay(call, asset, fee);
        Ledger.Add(call, Ledger.Safe, asset, fee);
    }

    static Transfer Note(Call call, Transfer withdrawal) => Transfer.Add(call, withdrawal with
    {
        Type = Transfer.Withdrawal,
        Sender = Ledger.Safe,
        DoneAt = call.Now,
        Hash = $"0x{Session.Secret()}",
    });
}
