using Loomwork;
using OSTREL.Cache;
using OSTREL.Title;

namespace Tests;

public sealed class TitleTests
{
    const string Email = "olga@example.com", Password = "open-sesame", NewPassword = "close-sesame";

    [Fact]
    public void A_guest_gives_one_name_and_comes_back_without_a_word()
    {
        using var stage = new TitleStage();
        stage.Tap("Start").Tap("Play as a guest").Tap("GuestStart");
        stage.Tap("Next").Type("Name", "Olga ß!").Tap("OK")
            .WaitFor("The key is yours, Olga .\nTobrin, your first friend, comes along.");
        stage.Reach("InGame");
        Preferences.SetString(InGameContents.READ_NOTIFICATIONS, "|1|");

        stage.Restart().Tap("Start").Reach("InGame");
        Assert.Equal("|1|", Preferences.GetString(InGameContents.READ_NOTIFICATIONS));

        stage.Restart().Tap("Start over").Tap("Understood").Tap("Delete").WaitFor("Start");
        Assert.False(stage.Screen.Shows("Start over"));
        stage.Tap("Start").Tap("Play as a guest").Tap("GuestStart").WaitFor("Next");
        Assert.Equal("", Preferences.GetString(InGameContents.READ_NOTIFICATIONS)); // of somebody else
    }

    [Fact]
    public void A_guest_who_has_looked_in_at_another_server_is_still_one_at_home()
    {
        using var stage = new TitleStage();
        stage.PlayAsGuest();
        stage.Restart().WaitFor("Start");
        CryptoPrefs.SetKey("another key!");
        GuestContents.FindKey();
        Assert.False(GuestContents.IsGuestCache());

        stage.Restart().Tap("Start").Reach("InGame");
        Assert.True(GuestContents.IsGuestloggedIn());
    }

    [Theory]
    [InlineData("")] // from the first question on
    [InlineData("auth/guest/callback")]
    [InlineData("users/me/terms")]
    [InlineData("users/me/bcg/resolve_transaction")]
    [InlineData("monsters")]
    [InlineData("users/me/dungeons")]
    [InlineData("users/me")] // his name
    public void Whenever_the_server_is_gone_the_player_is_told_and_gets_in_later(string path)
    {
        using var stage = new TitleStage();
        if (path != "")
            stage.WaitFor("Start");
        stage.Line.Answer(path, 0);
        var messages = 0;
        stage.PlayAsGuest(onMessage: () =>
        {
            messages++;
            stage.Line.Mend();
        });

        Assert.InRange(messages, 1, 3);
        Assert.Equal(1, stage.Change("UPDATE user SET id = id"));
    }

    [Fact]
    public void An_account_is_made_with_the_mailed_code_and_survives_a_forgotten_password()
    {
        using var stage = new TitleStage();
        stage.Tap("Start").Tap("Create account").Tap("E-mail").Screen.Type(Email);
        stage.TypeAndEnter("");
        stage.WaitFor("If the address is right, the letter above brings the code.");
        Letters.Receive(Json.Write(new Letter { Code = stage.Code }));
        stage.Tap("Fill in").Tap("OwnPassword").TypeAndEnter(Password + " ü").Screen.Type(Password);
        stage.Tap("Read").Tap("I agree").Tap("Read").Tap("I agree").Tap("SignUp").Tap("OK");
        stage.Tap("Next");
        // He is still signed in, also after an update.
        WebRequest.Instance.SetAuth(new Dictionary<string, string> { ["Master-Version"] = "1" }, isSavePrefs: true);
        GameStatus.SetEmail("");
        stage.Restart().Tap("Start").WaitFor("Next");
        Assert.Equal(Email, GameStatus.GetEmail);

        stage.SignOut().Restart().Tap("Start").Type("Email", Email.ToUpperInvariant()).TypeAndEnter("");
        stage.TypeAndEnter(Password).WaitFor("Next");
        stage.SignOut().Restart().Tap("Start").WaitFor("Remember").TypeAndEnter("wrong-sesame");
        stage.WaitFor("OK").TypeAndEnter("").Tap("Forgot your password?");
        stage.Type("Email", Email).Tap("SendCode").Type("Code", stage.Code);
        stage.Type("Password", NewPassword).Tap("Confirm").Tap("OK");
        stage.TypeAndEnter(NewPassword).WaitFor("Next");
    }

    [Fact]
    public void A_letter_that_was_put_away_too_early_comes_back_with_the_form()
    {
        using var stage = new TitleStage();
        stage.Tap("Start").Tap("Create account");
        Letters.Receive(Json.Write(new Letter { Email = Email, Code = "123456" }));
        stage.Screen.Pinned!.All().OfType<Button>().Last().OnClick!();
        Assert.False(stage.Screen.Shows("123456"));
        stage.Screen.Tap(stage.Screen.Windows[^1].CloseButton.Name);
        stage.Tap("Create account").Tap("Fill in");
        Assert.Equal([Email, "123456"], new[] { "Email", "Code" }.Select(
            name => ((TextField)stage.Screen.Find(name)!).Text));
    }

    [Fact]
    public void Another_code_can_be_asked_for_when_the_time_of_the_last_is_over()
    {
        GameContext.Current = TestContext.Create();
        var button = new SendCodeButton(Letter.Kind.Register);
        foreach (var (seconds, isOff) in new[] { (0, false), (2, true), (1, true), (0, false) })
        {
            button.Show(seconds);
            Assert.Equal(isOff, button.IsOff);
        }
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("auth/sign_in")]
    [InlineData("users/me/terms")]
    [InlineData("users/me/dungeons")]
    [InlineData("nothing", "ben@example.com", "InGame")]
    public void Whoever_makes_an_account_in_town_is_in_town_again_whatever_fails(
        string path, string left = Email, string place = "MintContents")
    {
        using var stage = new TitleStage();
        stage.PlayAsGuest();
        stage.Visited.Clear();
        Frames.Current.Forget(async () =>
        {
            await ApiList.Preregister(Email, "en", default);
            var (user, key) = (GuestContents.GetCryptoPrefs().UserId, GuestContents.GetCryptoPrefs().UserHash);
            await ApiList.AccountMigration(Email, Password, user, key, stage.Code, "", "", "", default);
            stage.Line.Answer(path, 0);
            await LoginRunner.Adopt(Email, Password, default);
            CacheManager.Set(CacheKey.WayBack, new WayBack(
                left, TitleRunner.NextScene.MintContents, IsForWallet: false));
            await SceneLoader.LoadScene(SceneLoader.FirstScene);
        });
        if (path != "nothing")
        {
            stage.WaitFor("OK").Line.Mend();
            stage.Tap("OK").Type("Password", Password).TypeAndEnter("");
        }
        stage.Reach(place);
    }

    [Fact]
    public void New_terms_are_read_before_anything_else()
    {
        using var stage = new TitleStage();
        stage.PlayAsGuest();
        Assert.Equal(1, stage.Change("DELETE FROM user_term"));

        stage.Restart().Tap("Start").WaitFor("New terms of use").Tap("Confirm").Tap("OK");
        Assert.Empty(stage.Visited);
        stage.Tap("Read").Tap("I agree").Tap("Confirm").Reach("InGame");
    }

    [Fact]
    public void Whoever_has_agreed_in_the_form_is_not_asked_again_when_the_game_ends_right_after_it()
    {
        using var stage = new TitleStage();
        stage.WaitFor("Start").Line.Answer("users/me/terms", Line.Silence);
        stage.Tap("Start").Tap("Play as a guest").Tap("GuestStart");
        stage.PlayUntil(() => stage.Line.Asked.Contains("users/me/terms"), "The question that nobody answers");

        stage.Restart().Tap("Start").WaitFor("Next");
    }

    [Theory]
    [InlineData(true)] // the game was killed before it could forget the account
    [InlineData(false)] // it was killed before the server heard of the wish
    public void An_account_is_forgotten_as_soon_as_the_server_has_deleted_it(bool isDeleted)
    {
        using var stage = new TitleStage();
        stage.PlayAsGuest();
        LastPlayer.GetsAddress(Email);
        GuestContents.RemoveCryptoPrefs();
        CryptoPrefs.SetString(InGameContents.LAST_EMAIL, Email);
        WebRequest.Instance.SetAuth(new Dictionary<string, string> { ["Master-Version"] = "1" }, isSavePrefs: true);
        LeavingAccount.Begin();
        if (isDeleted)
            stage.Change("DELETE FROM session");
        stage.Restart().WaitFor("Start").Line.Answer("", 0);
        stage.Tap("Start").WaitFor("OK"); // nobody can tell

        stage.Restart().Tap("Start");
        if (isDeleted)
            stage.WaitFor("Play as a guest");
        else
            stage.Reach("InGame");
        Assert.Equal(isDeleted ? "" : Email, CryptoPrefs.GetString(InGameContents.LAST_EMAIL));
        Assert.False(LeavingAccount.IsUnfinished);
    }

    [Fact]
    public void While_the_guild_is_closed_the_notice_stays_except_for_those_who_know_the_corner()
    {
        using var stage = new TitleStage();
        GameContext.Current.Set(new ApiSettings { HasMaintenanceSkip = true });
        stage.Change(
            """
            INSERT INTO maintenance (all_maintenance, start_at, end_at, content)
            VALUES (1, '2026-12-24T00:00:00Z', '2026-12-25T00:00:00Z',
                '{"en":"Back soon {oops","en_title":"Closed","mode":"localtime"}')
            """);
        stage.Tap("Start").WaitFor("Back soon {oops").Tap("CloseNotice").WaitFor("Back soon {oops");
        for (var tap = 0; tap < 10; tap++)
            stage.Tap("MaintenanceSkip");
        stage.WaitFor("Welcome to the guild");
        Assert.True(stage.Screen.Find("Play as a guest")!.IsOff);

        stage.Change("UPDATE maintenance SET enable = 0");
        stage.Restart().PlayAsGuest();
    }

    [Fact]
    public void Too_old_a_program_only_offers_the_new_one()
    {
        using var stage = new TitleStage();
        stage.Line.Answer("game_statuses", 200, """
            {"game_status":[{"crypto_key":"0123456789ab","android_app_version_lowest":"99.0.0"}]}
            """);
        stage.Tap("Start").Tap("Update").WaitFor("A new version");
        Assert.True(stage.Screen.Find("Start")!.IsOff);
    }

    [Fact]
    public void Transfers_on_their_way_are_looked_at_again_and_lead_back_in_the_end()
    {
        const string path = "users/me/bcg/resolve_transaction";
        using var stage = new TitleStage();
        stage.PlayAsGuest();
        stage.Restart().Line.Answer(path, 200, """{"user_bcg_consume_transactions":[{"id":1}]}""");
        stage.Tap("Start").Tap("Resolve").Tap("Resolve").Tap("Try again").Tap("To the title");

        // That signs the guest in anew.
        stage.WaitFor("A transfer from last time is still on its way. Please wait a moment and look again.");
        stage.Line.Mend();
        stage.Tap("Resolve").WaitFor("The transfer has arrived.").Tap("Resolve").Reach("InGame");
    }

    [Fact]
    public void Repairing_the_files_is_asked_for_twice()
    {
        using var stage = new TitleStage();
        stage.Tap("Data recovery").Tap("Not now").WaitFor("Start");
        stage.Tap("Data recovery").Tap("Reload").Tap("OK").Tap("Start").WaitFor("Play as a guest");

        // Whoever is known is on his way in meanwhile, and needs what he has.
        stage.PlayAsGuest();
        MasterData.ClearAndRemoveAllSavedData();
        Assert.NotEqual(0, MasterData.GameIntSetting.GetCount);
    }

    [Fact]
    public void Missing_files_are_loaded_again_until_they_are_there()
    {
        using var stage = new TitleStage();
        GameContext.Current.Set<AssetCatalog>(new PoorCatalog());
        stage.Tap("Start").WaitFor("Files not loaded").Tap("Try again").Tap("Play as a guest");
        stage.Tap("GuestStart");
        stage.WaitFor("12MB").Tap("Download").WaitFor("Files not loaded").Tap("OK").Tap("Next");
    }

    /// <summary>Everything goes wrong once.</summary>
    sealed class PoorCatalog : AssetCatalog
    {
        int updates, downloads;

        public override Task Update(CancellationToken cancel) => ++updates == 1
            ? Task.FromException(new HttpRequestException("No answer."))
            : Task.CompletedTask;

        public override Task<bool> Has(string label) => Task.FromResult(label == "Download");
        public override Task<long> MissingBytes(string label) => Task.FromResult(12_345_678L);

        public override Task Download(string label, Action<float> onProgress, CancellationToken cancel) =>
            ++downloads == 1 ? Task.FromException(new IOException("The line is gone.")) : Task.CompletedTask;
    }

    [Theory]
    [InlineData("olga@example.com", true)]
    [InlineData("olga@例え.jp", true)]
    [InlineData("olga@example", false)]
    [InlineData("@example.com", false)]
    [InlineData("olga@@example.com", false)]
    [InlineData("olga @example.com", false)]
    [InlineData("olga@example..com", false)]
    [InlineData("olga", false)]
    [InlineData("", false)]
    public void A_code_is_sent_only_where_it_can_arrive(string email, bool isValid) =>
        Assert.Equal(isValid, ChangePasswordRunner.IsValidEmail(email));
}
