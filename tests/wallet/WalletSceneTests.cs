using DRUSK;

namespace Tests;

/// <summary>The wallet as its owner taps through it.</summary>
public sealed class WalletSceneTests
{
    const string OtherAddress = "0x9858EfFD232B4033E47d90003D41EC34EcaEda94";

    [Fact]
    public void Only_the_passcode_opens_it_and_leaving_locks_it()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '12.5')");
        Bgm.Play("Town");
        stage.Open().WaitFor("12.50").Unlock("Abcd1235").WaitFor("Wrong passcode.");
        Assert.Equal("", Wallet.GetAddress());
        stage.Unlock().Tap("My purse").WaitFor("0.10");
        Assert.Equal(OtherAddress, Wallet.GetAddress());

        stage.Leave();
        Assert.Equal(("", 1, "Town"), (Wallet.GetAddress(), stage.Closed, Bgm.CurrentName));
        // Whoever closes the question leaves as well.
        stage.Open().Tap("Close");
        stage.Step(5);
        Assert.False(stage.IsOpen);
    }

    [Fact]
    public void The_guild_safe_needs_no_wallet_and_no_slip_leads_out_of_it()
    {
        using var stage = new WalletStage();
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '12.5')");
        stage.Open().WaitFor("Safe");
        stage.Screen.Windows[^1].OnOutside?.Invoke();
        stage.Tap("Safe").WaitFor("12.50").Tap("Move").Tap("Close");
        stage.Step(5);
        Assert.True(stage.IsOpen);
        stage.Leave();
    }

    [Fact]
    public void It_goes_with_the_scene_below()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Open().Unlock().WaitFor("Move");
        SceneLoader.LoadScene("Elsewhere");
        stage.Step(60);
        Assert.Equal((false, ""), (stage.IsOpen, Wallet.GetAddress()));
    }

    [Fact]
    public void Whoever_forgot_the_passcode_comes_back_with_his_words()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Open().Tap("Forget").Tap("Next").Tap("Remove").Tap("Import");
        Assert.False(Wallet.HasWallet());

        // A first attempt that is wrong, then a list with two blanks and a capital letter.
        stage.Type("Phrase", WalletStage.Phrase.Replace("about", "abandon"));
        stage.Step(600 * 30); // the next letter may be asked for only then
        stage.Tap("SendCode").Type("Code", stage.Code).Tap("ImportWallet").Tap("OK");
        stage.Type("Phrase", WalletStage.Phrase.Replace(' ', '\n').Replace("about", "  About\n")).Tap("ImportWallet");
        stage.Tap("Confirm");
        stage.Choose("new+passcode", "new+passcodf").WaitFor("The two passcodes differ. Please choose again.");
        stage.Choose("new+passcode", "new+passcode").Tap("OK").WaitFor("Purse imported").Tap("Confirm");
        stage.Tap("My purse").WaitFor("0.10");
        stage.Leave().Open().Unlock("new+passcode").Tap("My purse").WaitFor("0.10");
    }

    [Fact]
    public void A_refused_wallet_takes_nobodys_place()
    {
        using var stage = new WalletStage(Wallet.CreatePhrase());
        stage.Write("INSERT INTO user (id, uid, user_hash, created_at, updated_at) VALUES (9, 'b', 'b', '', '')");
        stage.Write($"INSERT INTO user_wallet VALUES (9, '{OtherAddress}')");
        stage.Open().Unlock();
        var own = Wallet.GetAddress();
        Import(stage).WaitFor("This purse belongs to another guild.");
        Assert.Equal(own, Wallet.ActivateWallet(WalletStage.Passcode, null, Wallet.ITERATION_COUNT_LOWER_LIMIT));
    }

    /// <summary>The game ended after the server's yes to a new wallet, and before it was in its place.</summary>
    [Fact]
    public void A_registration_that_was_cut_off_is_taken_up_again()
    {
        using var stage = new WalletStage(Wallet.CreatePhrase());
        Wallet.PrepareNextWallet("new+passcode", WalletStage.Phrase, "1");
        stage.Write($"UPDATE user_wallet SET address = '{OtherAddress}'");
        stage.Open().Unlock().WaitFor("OK").Tap("OK").Unlock("new+passcode");
        Assert.Equal(OtherAddress, Wallet.GetAddress());

        // Where there is no other one either, the player begins anew.
        stage.Write("DELETE FROM user_wallet");
        stage.Leave().Open().Unlock("new+passcode").Tap("OK").WaitFor("Create");
        Assert.False(Wallet.HasWallet());
    }

    /// <summary>Both may be taken or not: the passcode says which one the player means.</summary>
    [Fact]
    public void A_lost_answer_costs_neither_the_old_wallet_nor_the_new_one()
    {
        using var stage = new WalletStage(Wallet.CreatePhrase());
        stage.Open().Unlock();
        stage.Line.Answer("users/me/wallets/register", Line.Unheard);
        Import(stage).WaitFor("Connection lost");
        stage.Line.Mend();
        stage.Tap("OK");
        stage.Open().Unlock("new+passcode").Tap("My purse").WaitFor("Move");
        Assert.Equal(OtherAddress, Wallet.GetAddress());
        stage.Leave().Open().Unlock().WaitFor("OK").Tap("OK").Unlock("new+passcode");
        Assert.Equal(OtherAddress, Wallet.GetAddress());
    }

    /// <summary>The game asks twice when an answer is lost, and the second time the guild was open elsewhere.</summary>
    [Fact]
    public void A_new_wallet_outlasts_the_end_of_the_session()
    {
        using var stage = new WalletStage(Wallet.CreatePhrase());
        stage.Open().Unlock();
        stage.Line.Answer("users/me/wallets/register", 401, """{"error_code":"9012"}""");
        Import(stage).WaitFor("OK");
        Assert.True(Wallet.AcceptNextWallet());
    }

    [Fact]
    public void Two_presses_are_one_answer_and_coins_cover_amount_and_fee()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '100')");
        stage.Open().Unlock().Tap("My purse").WaitFor("0.10");
        stage.Tap("Move").Tap("Asset").Tap("TokenMATIC").Type("Amount", "0.1").Tap("Next").Tap("Confirm");
        stage.Tap("OK").Tap("Not now").Tap("Most").Tap("Next").Tap("Confirm").WaitFor("Forget");
        stage.Type("Passcode", WalletStage.Passcode);
        stage.Screen.PressKey(Key.Enter);
        stage.Screen.PressKey(Key.Enter);
        stage.WaitFor("−0.097 CC");
        Assert.Equal(1, stage.Line.Asked.Count(path => path.EndsWith("bcg/deposit")));
    }

    [Fact]
    public void A_closed_wallet_leaves_it_to_the_next_one_to_ask_what_has_become_of_a_move()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '100')");
        stage.Open().Unlock().Tap("Move").Type("Amount", "10").Tap("Next").Tap("Confirm").Unlock().WaitFor("89.50");
        stage.Leave().Open();
        stage.Line.Asked.Clear();
        stage.Unlock().WaitFor("89.50");
        stage.Step(20 * 30);
        // When it opens and when all has arrived, each time for both lists.
        Assert.Equal(4, stage.Line.Asked.Count(path => path.EndsWith("spending_histories")));
    }

    [Fact]
    public void Things_go_into_the_wallet_and_back()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '5')");
        stage.Write("INSERT INTO user_item (user_id, item_id, num) VALUES (1, 601, 3)");
        stage.Open().Unlock().WaitFor("5.00").Tap("Move").Tap("Asset").Tap("WALLET_Common_ITEMS").Tap("Single Glove");
        stage.Tap("Next").Tap("Confirm").Unlock().WaitFor("−Single Glove ×1").WaitFor("4.00");
        stage.Tap("My purse").Tap("Move").Tap("Asset").Tap("WALLET_Common_ITEMS").Tap("Single Glove");
        stage.Tap("Next").Tap("Confirm").Unlock().WaitFor("−Single Glove ×1");

        var copied = "";
        stage.Screen.Clipboard = (() => copied, text => copied = text);
        stage.WaitFor("Latest moves").Tap("BalanceMATIC").WaitFor("Nothing has been moved yet.");
        stage.Tap("BackToBalances").Tap("Receive").Tap("Copy the address").Tap("Close");
        Assert.Equal(OtherAddress, copied);
        stage.Tap("Options").Tap("WALLET_PopupMessage_SEEDPHRASE").Tap("OK").Unlock().WaitFor("Hold");
        Assert.DoesNotContain("about", stage.Screen.Texts());
    }

    /// <summary>
    /// Each of them fails once. The player reads a message, closes it, and gets through the second time.
    /// </summary>
    [Theory]
    [InlineData("users/me/bcg/blockchains_tokens")]
    [InlineData("users/me/bcg/points")]
    [InlineData("users/me/bcg/wallet_proof")]
    [InlineData("users/me/bcg/ft_withdraw")]
    public void No_lost_answer_leaves_him_stuck(string path)
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '100')");
        stage.Open();
        stage.Line.Answer(path, 400);
        stage.Unlock();
        if (path.EndsWith("proof") || path.EndsWith("withdraw"))
            Move();
        stage.WaitFor("OK");
        stage.Line.Mend();
        stage.Tap("OK").Tap("Reload");
        Move();
        stage.WaitFor("89.50");

        void Move()
        {
            stage.Tap("Move").Type("Amount", "10").Tap("Next").Tap("Confirm").Unlock();
        }
    }

    /// <summary>Takes another wallet in the place of the one that is open.</summary>
    static WalletStage Import(WalletStage stage)
    {
        stage.Step(600 * 30); // the next letter may be asked for only then
        stage.Tap("Options").Tap("WALLET_PopupMessage_RESTOREWALLET").Unlock();
        stage.Type("Phrase", WalletStage.Phrase).Tap("SendCode").Type("Code", stage.Code).Tap("ImportWallet");
        return stage.Tap("Confirm").Choose("new+passcode", "new+passcode").Tap("OK");
    }
}
