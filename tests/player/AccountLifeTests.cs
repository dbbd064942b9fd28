using Dapper;
using Loomwork;
using OSTREL.Cache;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

public sealed class AccountLifeTests
{
    const string Email = "olga@example.com", Password = "open-sesame";

    [Fact]
    public void A_guest_keeps_all_he_has_whatever_goes_wrong_on_the_way_to_an_account()
    {
        var line = new Line();
        using var first = new RunStage(line: line).Start();
        var run = first;
        var code = "";
        run.Mailbox.Delivered += letter => code = letter.Code;
        PlayAsGuest();
        var guest = GuestContents.GetCryptoPrefs();
        run.Send(new OptionUIRunner.OpenAccountMigrationMessage());
        run.Play(0.5f);

        line.Answer("preregister", 0);
        Ask(new OptionUIRunner.OnSendCodeButtonMessage(Email));
        Assert.Equal("", code);
        line.Mend();
        Ask(new OptionUIRunner.OnSendCodeButtonMessage(Email));
        Assert.NotEqual("", code);

        foreach (var wrong in new OptionUIRunner.OnAccountMigrationMessage[]
        {
            new("", Password, Password, code), new(Email, "short", "short", code),
            new(Email, Password, Password + "1", code), new(Email, Password, Password, "no code"),
        })
            Ask(wrong);
        // The server has done it, but nobody hears of it.
        line.Answer("auth", Line.Unheard);
        Ask(new OptionUIRunner.OnAccountMigrationMessage(Email, Password, Password, code));
        Assert.Equal(guest, GuestContents.GetCryptoPrefs());

        // He comes back with his old key, and asks again.
        using var second = new RunStage(line: new Line(), killed: first).Start();
        run = second;
        PlayAsGuest();
        Assert.Equal(1, run.Saved<int>("count(*)", "user"));
        run.Send(new OptionUIRunner.OnAccountMigrationMessage(Email, Password, Password, code));
        run.PlayUntil(() => run.Next is not null);
        Assert.Equal(Email, CryptoPrefs.GetString(InGameContents.EMAIL_KEY));
        Assert.False(GuestContents.IsGuestCache());
        Assert.NotEqual("", CryptoPrefs.GetString(InGameContents.TOKEN_KEY)); // or the next start would ask who he is

        void PlayAsGuest()
        {
            GuestContents.SetCryptoPrefs(new()
            {
                Data = new() { UserId = run.Saved<uint>("id", "user"), UserHash = run.GuestKey },
            });
            GuestContents.SetGuestLoggedIn(true);
        }

        void Ask<M>(M message) where M : struct, IMessage
        {
            run.Send(message);
            run.Play(4);
            while (run.Screen.Windows.Count > 1)
            {
                run.Screen.Tap(run.Screen.Shows("OK") ? "OK" : "Close");
                run.Play(0.5f);
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_gift_for_an_account_awaits_its_owner_where_he_goes_on(bool isTown)
    {
        using SceneStage stage = isTown ? new HallStage() : new RunStage();
        stage.Write(db => db.Execute(
            """
            UPDATE user_present_box SET rewards =
                '[{"reward_id":302,"reward_num":"1","reward_icon":"ItemBox_302","reward_type":"item_box"}]'
            """));
        CacheManager.Set(CacheKey.AccountGift, true);
        (stage as RunStage)?.Start();
        (stage as HallStage)?.Start();
        stage.PlayUntil(() => stage.Screen.Shows("Veterans’ List"));
        Assert.Equal(1, stage.Saved<int>("count(*)", "user_item_box WHERE item_box_id = 302"));
    }

    [Fact]
    public void What_is_refused_to_a_deleted_guild_is_nobodys_error()
    {
        var line = new Line();
        using var run = new RunStage(line: line).Start();
        line.Answer("", 401, """{"error_code":"9001","message":"Please sign in again."}""");
        line.Answer("users/delete", 200, "{}");
        run.Send(new OptionUIRunner.AccountDeleteMessage("", "1234"));
        run.PlayUntil(() => line.Asked[^1] == "users/delete");
        run.Act(() => _ = run.Get<InGameApplication>().OnAppQuit());
        run.PlayUntil(() => run.Screen.Shows("The account is deleted."));
        run.Act(() => _ = ApiList.GetPresentBoxes(default)); // a new day may begin now
        run.Play(10);
        Assert.Single(run.Screen.Windows);
        run.Screen.Tap("OK");
        run.PlayUntil(() => run.Next is not null);
    }

    [Fact]
    public void The_fight_goes_on_in_another_language_and_in_the_old_one_while_the_server_is_away()
    {
        var line = new Line();
        using var english = new RunStage(line: line).Start();
        english.Screen.Content = english.Get<InGameLayout>();
        var run = english.Look<InGameBattleRunner.State>().UserDungeonId;
        line.Answer($"users/me/dungeons/{run}/update_dungeon", 400);
        Choose(english, Locale.Japanese);
        Assert.Equal(Locale.English, Localizer.GetLocale());

        line.Mend();
        while (english.Screen.Windows.Count > 0)
        {
            english.Screen.Tap("OK");
            english.Play(0.5f);
        }
        Choose(english, Locale.Japanese);
        Assert.Equal(InGameNextSceneType.Reload, english.Next);
        Assert.EndsWith("/ja", GameStatus.TermsURL);

        using var japanese = new RunStage(killed: english);
        Localizer.SetLocale(Locale.Japanese);
        japanese.Start();
        Choose(japanese, Locale.English);
        Assert.Equal((Locale.English, InGameNextSceneType.Reload), (Localizer.GetLocale(), japanese.Next));
    }

    static void Choose(RunStage run, Locale locale)
    {
        run.Send(new OptionUIRunner.OnLanguageChangedMessage(locale));
        run.Play(0.5f);
        run.Screen.Tap("OK");
        run.Play(2);
    }
}
