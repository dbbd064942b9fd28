namespace Tests;

public sealed class AccountTests : IDisposable
{
    const string Email = "Olga@Example.com", Password = "open-sesame";

    readonly ServerStage stage = new();
    readonly List<Letter> letters = [];

    public AccountTests() => stage.Mailbox.Delivered += letters.Add;

    [Fact]
    public async Task Only_the_first_few_newcomers_of_a_day_and_a_household_find_presents()
    {
        foreach (var (origin, findsAny) in new[]
        {
            ("2001:db8::1", true), ("2001:db8::2", true), ("2001:db8::3", true), ("2001:db8::4", true),
            ("2001:db8::5", true), ("2001:db8::6", false), ("10.0.0.1, 2001:db8::7", false), ("10.0.0.1", true),
        })
            Assert.Equal((origin, findsAny), (origin, await Join(origin)));
        stage.Frames.Step(24 * 3600);
        Assert.True(await Join("2001:db8::8"));

        async Task<bool> Join(string origin)
        {
            var newcomer = stage.NewClient();
            newcomer.Headers["X-Forwarded-For"] = origin;
            await newcomer.Start();
            return stage.Saved<int>(
                // The first is the daily one.
                "SELECT count(*) FROM user_present_box WHERE user_id = (SELECT max(id) FROM user)") > 1;
        }
    }

    [Fact]
    public void A_guest_comes_back_and_keeps_everything_as_the_owner_of_an_address()
    {
        var guest = stage.SignIn().Data;
        stage.Ask<UpdateUserResponse>(() => ApiList.UpdateUserName("Olga", default));
        Assert.Equal("9007", stage.Refused(() => ApiList.GuestAuth(guest.UserHash + "0", "", "", "", default)));
        Assert.Equal(
            guest.UserId,
            stage.Ask<GuestAuthResponse>(() => ApiList.GuestAuth(guest.UserHash, "", "", "", default)).Data.UserId);

        var code = NewCode(() => ApiList.Preregister(Email, "en", default));
        stage.Ask<RegisterResponse>(() => ApiList.AccountMigration(
            Email, Password, guest.UserId, guest.UserHash, code, "", "", "", default));

        var login = stage.Ask<LoginResponse>(() => Login(Email.ToUpperInvariant(), Password));
        Assert.Equal(guest.UserId, login.Data.UserId);
        Assert.Equal("Olga", stage.Ask<GetUserResponse>(() => ApiList.GetUser(default)).UserTokenData.UserName);

        var promisedBox = Json.ReadContent<GameIntSettingData[]>("master/game_integer_settings.json")
            .Single(row => row.Label == "GUEST_ACCOUNT_MIGRATION_REWARD_ITEMBOX_ID").Param;
        Assert.Contains(
            stage.Presents(), present => present.Rewards is [{ Type: "item_box", ID: var box }] && box == promisedBox);
        Assert.Equal("9007", stage.Refused(() => ApiList.GuestAuth(guest.UserHash, "", "", "", default)));
        Assert.Equal("0133", stage.Refused(() => ApiList.DeleteAccount("guessed", "", default)));
    }

    [Fact]
    public void A_sign_in_lasts_for_thirty_days_without_play()
    {
        stage.SignIn();
        for (var month = 0; month < 2; month++)
        {
            stage.Frames.Step(29 * 86400);
            stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
        }
        stage.Frames.Step(29 * 86400);
        stage.Ask<GetUserResponse>(() => ApiList.GetUser(default));
        stage.Frames.Step(2 * 86400);
        Assert.Equal("9001", stage.Refused(() => ApiList.GetUser(default)));
    }

    /// <summary>With a flat battery it wakes up years ago, until the network tells the time.</summary>
    [Fact]
    public void A_computer_that_forgets_the_time_signs_nobody_out()
    {
        const int years = 5 * 365 * 86400;
        stage.SignIn();
        stage.Frames.Step(-years);
        stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
        stage.Frames.Step(years);
        stage.Ask<GetUserResponse>(() => ApiList.GetUser(default));
    }

    [Fact]
    public void A_code_is_for_one_address_and_bears_few_guesses()
    {
        var code = NewCode(() => ApiList.Preregister(Email, "en", default));
        var wrong = code == "000000" ? "000001" : "000000";
        Assert.Equal("0120", stage.Refused(() => ApiList.Preregister(Email, "en", default)));
        Assert.Equal("0134", stage.Refused(() => Register("somebody@example.com", code)));
        for (var guess = 0; guess < 5; guess++)
            Assert.Equal("0134", stage.Refused(() => Register(Email, wrong)));
        Assert.Equal("0135", stage.Refused(() => Register(Email, code)));

        stage.Frames.Step(601);
        var late = NewCode(() => ApiList.Preregister(Email, "en", default));
        stage.Frames.Step(901);
        Assert.Equal("0135", stage.Refused(() => Register(Email, late)));
        var fresh = NewCode(() => ApiList.Preregister(Email, "en", default));
        stage.Ask<RegisterResponse>(() => Register(Email, fresh));
        Assert.Equal("0113", stage.Refused(() => ApiList.Preregister(Email, "en", default)));
    }

    [Fact]
    public void A_forgotten_password_is_replaced_once_and_a_guessed_one_locks_the_door()
    {
        var code = NewCode(() => ApiList.Preregister(Email, "en", default));
        stage.Ask<RegisterResponse>(() => Register(Email, code));
        for (var guess = 0; guess < 9; guess++)
            Assert.Equal("9008", stage.Refused(() => Login(Email, "wrong")));
        Assert.Equal("1304", stage.Refused(() => Login(Email, "wrong")));
        Assert.Equal("1304", stage.Refused(() => Login(Email, Password)));

        var reset = NewCode(() => ApiList.PostResetPassword("", Email, "en", default));
        for (var guess = 0; guess < 6; guess++) // of a stranger
            Assert.Equal("0134", stage.Refused(() => ApiList.ValidPasswordChange($"{guess}", "", default)));
        var token = stage.Ask<ValidPasswordChangeResponse>(
            () => ApiList.ValidPasswordChange($" {reset.ToLowerInvariant()}", "", default)).ResetToken;
        Assert.Equal("0134", stage.Refused(() => ApiList.ValidPasswordChange(reset, "", default)));
        stage.Ask<EditPasswordResponse>(() => ApiList.EditResetPassword("new-sesame", "new-sesame", token, default));
        Assert.Equal("9001", stage.Refused(() => ApiList.GetUser(default))); // signed in with the old one
        Assert.Equal(
            "0135", stage.Refused(() => ApiList.EditResetPassword("new-sesame2", "new-sesame2", token, default)));
        stage.Ask<LoginResponse>(() => Login(Email, "new-sesame"));

        // An unknown address gets the same answer, but no letter.
        stage.Ask<CreateResetPasswordResponse>(
            () => ApiList.PostResetPassword("", "nobody@example.com", "en", default));
        Assert.Empty(letters);
    }

    [Fact]
    public void The_right_password_makes_up_for_wrong_ones_and_a_locked_door_opens_again()
    {
        var code = NewCode(() => ApiList.Preregister(Email, "en", default));
        stage.Ask<RegisterResponse>(() => Register(Email, code));
        for (var time = 0; time < 2; time++)
        {
            for (var guess = 0; guess < 9; guess++)
                Assert.Equal("9008", stage.Refused(() => Login(Email, "wrong")));
            if (time == 0)
                stage.Ask<LoginResponse>(() => Login(Email, Password));
        }
        Assert.Equal("1304", stage.Refused(() => Login(Email, "wrong")));
        stage.Frames.Step(601);
        stage.Ask<LoginResponse>(() => Login(Email, Password));
    }

    /// <summary>Nobody who cannot sign in gets further than this, so nothing else would put it right.</summary>
    [Fact]
    public void A_clock_that_was_ahead_locks_nobody_out()
    {
        const int month = 30 * 24 * 3600;
        var code = NewCode(() => ApiList.Preregister(Email, "en", default));
        stage.Ask<RegisterResponse>(() => Register(Email, code));
        stage.Frames.Step(month);
        for (var guess = 0; guess < 10; guess++)
            stage.Refused(() => Login(Email, "wrong"));
        Assert.Equal("1304", stage.Refused(() => Login(Email, Password)));
        NewCode(() => ApiList.PostResetPassword("", Email, "en", default));

        stage.Frames.Step(-month);
        NewCode(() => ApiList.PostResetPassword("", Email, "en", default));
        stage.Ask<LoginResponse>(() => Login(Email, Password));
    }

    [Fact]
    public async Task An_old_game_learns_that_there_is_a_new_one_and_nothing_else()
    {
        var old = stage.NewClient();
        old.Headers["App-Version"] = "0.9.0";
        Assert.Equal("", (await old.Get("game_statuses")).Code);
        Assert.Equal("", (await old.Get("maintenances/not_expired")).Code);
        Assert.Equal("0006", (await old.Post("auth/guest/callback", "{}")).Code);
    }

    [Fact]
    public void A_deleted_account_leaves_nothing_behind()
    {
        var guest = stage.SignIn().Data;
        stage.Enter();
        var code = NewCode(() => ApiList.SendDeletionCode("en", default));
        stage.Ask<EmptyResponse>(() => ApiList.DeleteAccount("", code, default));

        Assert.Equal("9001", stage.Refused(() => ApiList.GetUser(default)));
        Assert.Equal("9007", stage.Refused(() => ApiList.GuestAuth(guest.UserHash, "", "", "", default)));
    }

    public void Dispose() => stage.Dispose();

    Task<ApiResult> Login(string email, string password) => ApiList.Login(email, password, "", "", "", default);

    Task<ApiResult> Register(string email, string code) => ApiList.Register(email, Password, code, "", "", "", default);

    /// <summary>The code in the letter that this brings.</summary>
    string NewCode(Func<Task<ApiResult>> call)
    {
        Assert.True(stage.Ask(call).IsSuccessful);
        var code = Assert.Single(letters).Code;
        letters.Clear();
        return code;
    }
}
