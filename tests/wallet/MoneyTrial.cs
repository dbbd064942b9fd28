using Dapper;
using DRUSK;
using OSTREL.Server;

namespace Testing;

/// <summary>
/// Kills the server, or the game, at random moments while a player moves tokens to and fro. What all safes and wallets
/// hold together must be the same after each death, and the next move must go through.
/// </summary>
public static class MoneyTrial
{
    const string Everything =
        """
        SELECT group_concat(asset || ':' || balance, ' ') FROM (
            SELECT asset, balance FROM user_point WHERE asset <> 'gt'
            UNION ALL SELECT asset, balance FROM ledger_balance)
        """;

    /// <returns>How many moves were made meanwhile.</returns>
    public static async Task<int> Run(int kills, int seed)
    {
        GameContext.Current = new(new PreferencesStore(), new OSTREL.Api.ApiSettings());
        using var server = new ServerProcess();
        var (dice, player) = (new Random(seed), server.NewClient());
        await player.Start();
        await Register(player, server);
        server.Write("INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '1000'), (1, 'bt', '100')");
        var (before, done, isOver) = (Sum(server.Folder), 0, false);

        var game = Task.Run(async () =>
        {
            for (; !isOver; done++)
                await Move(player, dice);
        });
        for (; kills > 0; kills--)
        {
            for (var target = done + 1; done < target && !game.IsCompleted;)
                await Task.Delay(1);
            await Task.Delay(dice.Next(30)); // so that it dies in the middle of something
            server.KillAndStartAgain(_ => Check(before, Sum(server.Folder)));
            if (game.IsFaulted)
                await game;
        }
        isOver = true;
        await game;
        Check(before, Sum(server.Folder));
        return done;
    }

    /// <summary>One of the four ways. Now and then the game is gone before the last step, and begins anew.</summary>
    static async Task Move(PlainClient player, Random dice)
    {
        var (asset, amount) = (dice.Next(2) == 0 ? "asset_ut" : "asset_bt", 1 + dice.Next(3));
        var proof = await Prove(player);
        if (dice.Next(2) == 0)
        {
            await Insist(player, "ft_withdraw", $$"""{"asset_name":"{{asset}}","balance":{{amount}},{{proof}}}""");
            return;
        }
        var isDeposit = dice.Next(2) == 0;
        var to = isDeposit ? "" : $"\"to\":\"{Stranger}\",";
        var ready = await Insist(
            player, isDeposit ? "deposit_ready" : "external_ready",
            $$"""{"asset_name":"{{asset}}","balance":"0.{{amount}}","token_id":"",{{to}}{{proof}}}""");
        if (dice.Next(4) == 0 || ready.Status != 200)
            return;
        var signed = Wallet.SignTransaction((string)ready.Json["unsignedRawTx"]!);
        await Insist(player, isDeposit ? "deposit" : "external", $$"""{"signed_raw_tx":"{{signed}}"}""");
    }

    static string Stranger => "0x3535353535353535353535353535353535353535";

    static async Task<string> Prove(PlainClient player)
    {
        var reply = await Insist(
            player, "wallet_proof",
            $$"""{"wallet_message_signature":"{{Wallet.SignMessage(Wallet.GetAddress())}}"}""");
        var key = (string)reply.Json["walletProofKey"]!;
        return $"\"wallet_proof_key\":\"{key}\",\"wallet_proof_key_signature\":\"{Wallet.SignMessage(key)}\"";
    }

    /// <summary>As the game does it: the same request again until there is an answer.</summary>
    static async Task<PlainClient.Reply> Insist(PlainClient player, string what, string body)
    {
        var hash = OSTREL.Api.ApiHashHelper.GetRequestHash();
        while (true)
            try
            {
                var reply = await player.Send(HttpMethod.Post, $"users/me/bcg/{what}", body, hash);
                // Too little for this move is an answer as well.
                return reply.Status == 200 || reply.Code is "0102" or "0108" or "1808"
                    ? reply
                    : throw new InvalidOperationException($"{what}: {reply}");
            }
            catch (Exception fault) when (PlainClient.IsCut(fault))
            {
                await Task.Delay(10);
            }
    }

    static async Task Register(PlainClient player, ServerProcess server)
    {
        Wallet.ActivateWallet(WalletHolder.Passcode, null, Wallet.ITERATION_COUNT_LOWER_LIMIT);
        await player.Post("users/me/wallets/preregister", "{}");
        var code = server.ReadLetter().Code;
        await player.Post("users/me/wallets/confirm_code", $$"""{"authentification_code":"{{code}}"}""");
        var reply = await player.Post(
            "users/me/wallets/register",
            $$"""{"wallet_address":"{{Wallet.GetAddress()}}","signature":"{{Wallet.SignMessage(code)}}"}""");
        if (reply.Status != 200)
            throw new InvalidOperationException($"{reply}");
    }

    static (decimal Ut, decimal Coins) Sum(string folder)
    {
        using var work = new Database(folder).Begin(isWriting: false).Result;
        var balances = work.Db.ExecuteScalar<string>(Everything)!.Split(' ').Select(text => text.Split(':')).ToArray();
        return (Of("ut"), Of("bt"));

        decimal Of(string asset) =>
            balances.Where(row => row[0] == asset).Sum(row => decimal.Parse(row[1], Times.Plain));
    }

    static void Check((decimal, decimal) before, (decimal, decimal) now)
    {
        if (now != before)
            throw new InvalidOperationException($"There were {before}, and now there are {now}.");
    }
}
