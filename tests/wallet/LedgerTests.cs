using OSTREL.Server;

namespace Tests;

public sealed class LedgerTests : IDisposable
{
    readonly ServerStage server = new();

    public void Dispose() => server.Dispose();

    /// <summary>In the safes of all players and at all addresses, in both tokens.</summary>
    static (decimal, decimal) All(WalletHolder player)
    {
        decimal Sum(string asset) => player.Saved<string>(
            $"""
            SELECT group_concat(balance, '+') FROM (
                SELECT balance FROM user_point WHERE asset = '{asset}'
                UNION ALL SELECT balance FROM ledger_balance WHERE asset = '{asset}')
            """).Split('+').Sum(text => decimal.Parse(text, Times.Plain));
        return (Sum("ut"), Sum("bt"));
    }

    [Fact]
    public void Tokens_go_out_and_on_and_home_and_none_is_lost()
    {
        var player = new WalletHolder(server).Register();
        player.Own(ut: 200, coins: 50);
        var all = All(player);

        player.Withdraw("asset_ut", 150); // 3 %
        player.Withdraw("asset_bt", 10); // 5 %
        Assert.Equal((45.5m, 39.5m), (player.Safe(AssetType.UT), player.Safe(AssetType.MATIC)));

        var friend = player.Chain().Neighbours[0];
        Assert.Equal(friend.Name, player.Send("asset_ut", "20.5", friend.Address.ToLowerInvariant()));
        player.Deposit("asset_ut", "100");
        player.Deposit("asset_bt", "1.25");

        Assert.Equal((145.5m, 40.75m), (player.Safe(AssetType.UT), player.Safe(AssetType.MATIC)));
        var chain = player.Chain();
        Assert.Equal(
            (29.5m, 10 + 0.1m - 1.25m - 3 * 0.003m),
            (chain.GetBalance(AssetType.UT), chain.GetBalance(AssetType.MATIC)));
        Assert.Equal(all, All(player));

        // What is new is on its way for some seconds, then it is history.
        Assert.Equal(5, player.History(0).Length);
        Assert.Empty(player.History(1));
        server.Frames.Step(10);
        Assert.Empty(player.History(0));
        Assert.Equal(
            [
                ("1.25", "", "0.003"), ("100", "", "0.003"), ("-20.5", friend.Name, "0.003"), ("-10", "", "0.5"),
                ("-150", "", "4.5"),
            ],
            player.History(1).Select(entry => (entry.Balance, entry.Partner, entry.Fee)));
    }

    /// <summary>Only the first wallet of a guild holds coins when it is new.</summary>
    [Fact]
    public void Whoever_has_no_coins_for_the_fee_gets_everything_out()
    {
        var first = new WalletHolder(server).Register();
        first.Own(ut: 100, coins: 0);
        first.Withdraw("asset_ut", 50);
        first.Deposit("asset_bt", "0.097");
        Assert.Equal(0, first.Chain().GetBalance(AssetType.MATIC));
        var all = All(first);
        first.Deposit("asset_ut", "30");
        first.Send("asset_ut", "20", first.Chain().Neighbours[0].Address);
        Assert.Equal((77.5m, 0), (first.Safe(AssetType.UT), first.Chain().GetBalance(AssetType.UT)));
        Assert.Equal(all, All(first));
    }

    [Fact]
    public void What_another_player_gets_he_can_use()
    {
        var (giver, receiver) = (new WalletHolder(server).Register(), new WalletHolder(server).Register());
        giver.Own(ut: 100, coins: 0);
        giver.Withdraw("asset_ut", 50);
        giver.Send("asset_ut", "50", receiver.Address);
        receiver.Deposit("asset_ut", "50");
        Assert.Equal(50, receiver.Safe(AssetType.UT));
        Assert.Equal(["50", "50"], receiver.History(0).Select(entry => entry.Balance));
    }

    [Fact]
    public void People_and_things_come_back_as_they_were()
    {
        var player = new WalletHolder(server).Register();
        player.Own(ut: 10, coins: 0);
        player.Write("INSERT INTO user_item (id, user_id, item_id, num) VALUES (7, @Id, 601, 2)");
        player.Write("INSERT INTO user_item_box (id, user_id, item_box_id) VALUES (8, @Id, 2)");
        player.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, proficiency_num, alchemical_power, adventurer) VALUES
                (9, @Id, 'Ulma', 4, 321, '{"rarity":"epic","can_grant":"sale","nft_collection_id":2,"token_id":77}')
            """);

        player.WithdrawToken("item", 7);
        player.WithdrawToken("item_box", 8);
        player.WithdrawToken("adventurer", 9);
        Assert.Equal(7, player.Safe(AssetType.UT)); // one for each
        Assert.Equal((1, 0, 0), Owned());

        foreach (var asset in player.Chain().GetNftsAssetName())
        {
            var token = player.Ask<BCGOnChainNftIdsResponse>(
                () => ApiList.BCGOnChainNftIds(default, asset, player.Sign(player.Address))).TokenIds.Single();
            player.Deposit(asset, "1", token);
        }
        Assert.Equal((2, 1, 1), Owned());
        Assert.Empty(player.Chain().GetNftsAssetName());
        Assert.Equal("Ulma 4 321", player.Saved<string>(
            """
            SELECT name || ' ' || proficiency_num || ' ' || CAST(alchemical_power AS INT)
            FROM user_adventurer WHERE name = 'Ulma'
            """));

        (int, int, int) Owned() => (
            player.Saved<int>("SELECT num FROM user_item WHERE id = 7"),
            player.Saved<int>("SELECT count(*) FROM user_item_box WHERE item_box_id = 2"),
            player.Saved<int>("SELECT count(*) FROM user_adventurer WHERE name = 'Ulma'"));
    }

    [Fact]
    public void Only_the_owners_own_hand_counts()
    {
        var (owner, thief) = (new WalletHolder(server).Register(), new WalletHolder(server));
        owner.Own(ut: 100, coins: 0);
        owner.Withdraw("asset_ut", 50);

        var (heard, forged) = (owner.Sign(owner.Address), thief.Sign(owner.Address));
        Assert.Equal(ApiErrors.WALLET_UNKNOWN, thief.Refused(() => ApiList.BCGOnChainTokens(default, heard)));
        Assert.Equal(ApiErrors.WALLET_UNKNOWN, owner.Refused(() => ApiList.BCGOnChainTokens(default, forged)));
        Assert.Equal(ApiErrors.WALLET_CODE_MISSING, thief.Refused(
            () => ApiList.WalletRegister(default, thief.Address, thief.Sign("123456"))));

        // A deposit that somebody else has signed, one that says something else, and one that comes twice.
        var deposit = owner.PrepareDeposit("asset_ut", "10");
        var other = owner.PrepareDeposit("asset_ut", "20");
        Assert.NotEqual("", owner.Refused(() => ApiList.BCGDeposit(default, deposit))); // only the last one holds
        Assert.NotEqual("", owner.Refused(() => ApiList.BCGDeposit(default, other with { SignedRawTx = "0x02f8" })));
        thief.Register();
        Assert.NotEqual("", thief.Refused(() => ApiList.BCGDeposit(default, other)));
        owner.Ask<BCGDepositResponse>(() => ApiList.BCGDeposit(default, other));
        owner.Ask<BCGDepositResponse>(() => ApiList.BCGDeposit(default, other));
        Assert.Equal((67.5m, 30), (owner.Safe(AssetType.UT), owner.Chain().GetBalance(AssetType.UT)));

        // A proof serves once.
        var withdrawal = owner.Withdrawal("asset_ut", 10);
        owner.Ask<BCGFtWithdrawResponse>(() => ApiList.BCGFTWithdraw(default, withdrawal));
        Assert.NotEqual("", owner.Refused(() => ApiList.BCGFTWithdraw(default, withdrawal with { Balance = 11 })));
        Assert.Equal(57, owner.Safe(AssetType.UT));
    }

    [Fact]
    public void A_wallet_has_one_guild_and_a_guild_its_last_wallet()
    {
        var phrase = DRUSK.Wallet.CreatePhrase();
        var first = new WalletHolder(server, phrase).Register();
        var second = new WalletHolder(server, phrase);
        var code = second.ReadCode();
        second.Ask<WalletRegisterConfirmCodeResponse>(() => ApiList.WalletRegisterConfirmCode(default, code));
        Assert.Equal(ApiErrors.WALLET_OF_ANOTHER, second.Refused(
            () => ApiList.WalletRegister(default, second.Address, second.Sign(code))));
        // The code is not used up by that.
        second.Ask<WalletRegisterConfirmCodeResponse>(() => ApiList.WalletRegisterConfirmCode(default, code));
        Assert.Equal(0.1m, first.Chain().GetBalance(AssetType.MATIC));
    }
}
