namespace OSTREL.Server;

/// <summary>Signing in, as a guest or with an e-mail address, and everything about addresses and passwords.</summary>
public sealed class AccountEndpoints(
    Codes codes, Arrivals arrivals, Presents presents, Visits visits, PlayersOffers offers, Database database)
    : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GuestAuth, GuestAuth);
        routes.MapPrepared(ApiTable.Login, Login);
        routes.Map(ApiTable.Preregister, Preregister);
        routes.MapPrepared(ApiTable.Register, Register);
        routes.MapOpen(ApiTable.PostResetPassword, PostResetPassword);
        routes.MapOpen(ApiTable.ValidPasswordChange, ValidPasswordChange);
        routes.MapPrepared(ApiTable.EditResetPassword, EditResetPassword);
        routes.Map(ApiTable.SendDeletionCode, SendDeletionCode);
        routes.Map(ApiTable.DeleteAccount, DeleteAccount);
    }

    GuestAuthResponse GuestAuth(Call call)
    {
        var secret = call.Read<GuestAuthRequest>().GuestUserHash;
        uint player;
        if (secret != "")
            player = (Account.FindGuest(call.Db, secret) ?? throw new Refusal(Reasons.UnknownGuest)).Id;
        else
            player = Join(call, secret = Session.Secret());
        Welcome(call, player);
        return new() { Data = new() { UserId = player, Provider = "guest", UserHash = secret } };
    }

    Answer Login(Call look)
    {
        var request = look.Read<LoginRequest>();
        var email = request.Email.Trim().ToLowerInvariant();
        var proof = new PasswordProof(Account.FindByEmail(look.Db, email), request.Password);
        return call => Login(call, Account.FindByEmail(call.Db, email), proof);
    }

    LoginResponse Login(Call call, Account? account, PasswordProof proof)
    {
        Account.CheckPassword(call, account, proof, Reasons.WrongSignIn, Reasons.LoginLocked);
        call.Db.Execute("UPDATE user SET guest_digest = NULL WHERE id = @Id AND guest_digest IS NOT NULL", account);
        Welcome(call, account!.Id);
        return new()
        {
            Success = true,
            Data = new()
            {
                Provider = account.Provider, Uid = account.Uid, AllowPasswordChange = true, Email = account.Email!,
                UserId = account.Id,
            },
        };
    }

    PreregisterResponse Preregister(Call call)
    {
        var email = Account.ReadEmail(call.Read<PreregisterRequest>().Email);
        Reasons.BadEmail.Unless(Account.FindByEmail(call.Db, email) is null);
        return new() { ExpireAt = Times.Write(codes.Send(call, Letter.Kind.Register, email, email)) };
    }

    /// <summary>A new account, or a guest who gets one and keeps everything.</summary>
    Answer Register(Call look)
    {
        var request = look.Read<RegisterRequest>();
        var email = Account.ReadEmail(request.Email);
        Reasons.BadPassword.Unless(Passwords.IsAllowed(request.Password));
        // The answer to a guest may have got lost. He asks again, and is the owner of this address already.
        if (Account.FindByEmail(look.Db, email) is { } owner && owner.Id == request.UserId)
        {
            var proof = new PasswordProof(owner, request.Password);
            return call =>
            {
                Account.CheckPassword(
                    call, Account.Find(call.Db, owner.Id), proof, Reasons.BadEmail, Reasons.LoginLocked);
                return Registered(call, owner.Id);
            };
        }
        var password = Passwords.Hash(request.Password);
        return call => Register(call, request, email, password);
    }

    RegisterResponse Register(Call call, RegisterRequest request, string email, string password)
    {
        Reasons.BadEmail.Unless(Account.FindByEmail(call.Db, email) is null);
        Account? guest = null;
        if (request.UserId != 0 || !string.IsNullOrEmpty(request.GuestUserHash))
        {
            guest = Account.FindGuest(call.Db, request.GuestUserHash ?? "");
            Reasons.UnknownGuest.Unless(guest?.Id == request.UserId);
        }
        Codes.Take(call, Letter.Kind.Register, request.AuthentificationCode, email);

        var player = guest?.Id ?? Join(call);
        Account.SetEmail(call, player, email, password);
        // A guest goes on where he is signed in.
        if (guest is null)
            Welcome(call, player);
        else if (guest.Email is null)
            presents.Send(call, player, Presents.Account);
        return Registered(call, player);
    }

    static RegisterResponse Registered(Call call, uint player)
    {
        var account = Account.Find(call.Db, player)!;
        return new()
        {
            Status = "success",
            Data = new()
            {
                Provider = account.Provider, Uid = account.Uid, AllowPasswordChange = true, Email = account.Email!,
                CreatedAt = account.CreatedAt, UpdatedAt = account.UpdatedAt,
            },
        };
    }

    uint Join(Call call, string? guestSecret = null)
    {
        var player = Account.Add(call, guestSecret);
        LegalEndpoints.AgreeToBoth(call, player);
        if (arrivals.Greet(call))
            presents.Send(call, player, Presents.Start);
        return player;
    }

    void Welcome(Call call, uint player)
    {
        Session.Start(call, player);
        visits.Begin(call, player);
    }

    /// <summary>Answers alike whether the address is known or not: nobody finds out here who plays.</summary>
    CreateResetPasswordResponse PostResetPassword(Call call)
    {
        var email = Account.ReadEmail(call.Read<CreateResetPasswordRequest>().Email);
        codes.Send(
            call, Letter.Kind.ResetPassword, email, email, isKnown: Account.FindByEmail(call.Db, email) is not null);
        return new() { IsSuccess = "true" };
    }

    /// <summary>Changes the code of the letter for a token that sets one new password.</summary>
    static ValidPasswordChangeResponse ValidPasswordChange(Call call)
    {
        var email = Codes.Take(call, Letter.Kind.ResetPassword, call.Query("reset_password_token"));
        var token = Session.Secret();
        call.Db.Execute(
            "UPDATE user SET reset_digest = @digest, reset_until = @until WHERE email = @email",
            new { email, digest = Session.Digest(token), until = call.Now + TimeSpan.FromMinutes(15) });
        return new() { IsSuccess = true, ResetToken = token };
    }

    static Answer EditResetPassword(Call look)
    {
        var request = look.Read<EditPasswordRequest>();
        Reasons.BadPassword.Unless(
            Passwords.IsAllowed(request.Password) && request.Password == request.PasswordConfirmation);
        var password = Passwords.Hash(request.Password);
        return call => EditResetPassword(call, request.ResetPasswordToken, password);
    }

    static EditPasswordResponse EditResetPassword(Call call, string token, string password)
    {
        var player = call.Db.ExecuteScalar<uint>(
            "SELECT id FROM user WHERE reset_digest = @digest AND reset_until > @now",
            new { digest = Session.Digest(token), now = call.Now });
        Reasons.CodeExpired.Unless(player != 0);

        // Whoever was signed in with the old password is no longer.
        call.Db.Execute(
            """
            UPDATE user SET password = @password, reset_digest = NULL, wrong_passwords = 0, locked_until = NULL,
                updated_at = @now
            WHERE id = @player;
            DELETE FROM session WHERE user_id = @player
            """,
            new { player, password, now = call.Now });
        var account = Account.Find(call.Db, player)!;
        return new()
        {
            IsSuccess = true,
            Data = new()
            {
                Id = player, Email = account.Email!, Provider = account.Provider, Uid = account.Uid, UserId = player,
                AllowPasswordChange = true, CreatedAt = Times.Write(account.CreatedAt),
                UpdateAt = Times.Write(account.UpdatedAt),
            },
        };
    }

    DeletionCodeResponse SendDeletionCode(Call call)
    {
        var email = Account.Find(call.Db, call.Player)!.Email ?? "";
        return new()
        {
            ExpireAt = Times.Write(codes.Send(call, Letter.Kind.DeleteAccount, Times.Write(call.Player), email)),
        };
    }

    /// <summary>A guest has no password, so his code alone decides. Nothing of the account stays.</summary>
    EmptyResponse DeleteAccount(Call call)
    {
        var request = call.Read<DeleteAccountRequest>();
        var account = Account.Find(call.Db, call.Player)!;
        if (account.Email is not null)
            Account.CheckPassword(
                call, account, new(account, request.Password), Reasons.WrongPassword, Reasons.TooManyPasswords);
        Codes.Take(call, Letter.Kind.DeleteAccount, request.DeletionCode, Times.Write(call.Player));
        var player = new { player = call.Player };
        var offered = call.Db.Query<uint>("SELECT id FROM market_product WHERE user_id = @player", player).AsList();
        call.Db.Execute("PRAGMA secure_delete = ON; DELETE FROM user WHERE id = @player", player);
        call.AfterSaving = () =>
        {
            offers.Forget(offered);
            database.Scrub();
        };
        return new();
    }
}
