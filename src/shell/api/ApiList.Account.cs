namespace OSTREL.Api;

public abstract partial class ApiList
{
    /// <param name="isErrorCheck">False leaves it to the caller to tell the player.</param>
    public static Task<ApiResult> GameStatus(CancellationToken ct, bool isErrorCheck) =>
        Call(ApiTable.GameStatus, ct, isErrorCheck: isErrorCheck);

    public static async Task<ApiResult> MaintenanceGameStatus(CancellationToken ct, bool isErrorCheck)
    {
        var result = await Call(ApiTable.MaintenanceGameStatus, ct, isErrorCheck: isErrorCheck);
        if (result.Response is MaintenanceResponse windows)
            Common.GameStatus.SetMaintenanceResponse(windows);
        return result;
    }

    public static Task<ApiResult> GetPrivacyPolicy(CancellationToken ct) => Call(ApiTable.GetPrivacyPolicy, ct);
    public static Task<ApiResult> GetTerms(CancellationToken ct) => Call(ApiTable.GetTerms, ct);
    public static Task<ApiResult> GetUserPrivacyPolicy(CancellationToken ct) => Call(ApiTable.GetUserPrivacyPolicy, ct);
    public static Task<ApiResult> GetUserTerms(CancellationToken ct) => Call(ApiTable.GetUserTerms, ct);

    public static Task<ApiResult> PostUserPrivacyPolicy(uint privacyPolicyId, CancellationToken ct) =>
        Call(ApiTable.PostUserPrivacyPolicy, ct,
            body: new UserPrivacyPolicyRequest { PrivacyPolicyId = privacyPolicyId });

    public static Task<ApiResult> PostUserTerms(uint termsId, CancellationToken ct) =>
        Call(ApiTable.PostUserTerms, ct, body: new UserTermRequest { TermsId = termsId });

    /// <summary>Has a code sent to the address, which <see cref="Register"/> then needs.</summary>
    public static Task<ApiResult> Preregister(string email, string locale, CancellationToken ct) =>
        Call(ApiTable.Preregister, ct, body: new PreregisterRequest { Email = email, Locale = locale });

    public static Task<ApiResult> Register(
        string email, string password, string code, string deviceKey, string userAgent, string systemLanguage,
        CancellationToken ct) => Call(ApiTable.Register, ct, body: new RegisterRequest
        {
            Email = email, Password = password, AuthentificationCode = code,
            DeviceKey = deviceKey, UserAgent = userAgent, SystemLanguage = systemLanguage,
        });

    /// <summary>Turns a guest into an account with an address; he keeps all he has.</summary>
    public static Task<ApiResult> AccountMigration(
        string email, string password, uint guestUserId, string guestUserHash, string code, string deviceKey,
        string userAgent, string systemLanguage, CancellationToken ct) =>
        Call(ApiTable.AccountMigration, ct, body: new RegisterRequest
        {
            Email = email, Password = password, UserId = guestUserId, GuestUserHash = guestUserHash,
            AuthentificationCode = code, DeviceKey = deviceKey, UserAgent = userAgent, SystemLanguage = systemLanguage,
        });

    public static Task<ApiResult> Login(
        string email, string password, string deviceKey, string userAgent, string systemLanguage,
        CancellationToken ct) =>
        Call(ApiTable.Login, ct, body: new LoginRequest
        {
            Email = email, Password = password,
            DeviceKey = deviceKey, UserAgent = userAgent, SystemLanguage = systemLanguage,
        });

    /// <param name="guestUserHash">Empty for a new guest.</param>
    public static Task<ApiResult> GuestAuth(
        string guestUserHash, string deviceKey, string userAgent, string systemLanguage, CancellationToken ct) =>
        Call(ApiTable.GuestAuth, ct, body: new GuestAuthRequest
        {
            GuestUserHash = guestUserHash,
            DeviceKey = deviceKey, UserAgent = userAgent, SystemLanguage = systemLanguage,
        });

    public static Task<ApiResult> PostResetPassword(
        string redirectUrl, string email, string locale, CancellationToken ct) =>
        Call(ApiTable.PostResetPassword, ct, body: new CreateResetPasswordRequest
        {
            Email = email, RedirectUrl = redirectUrl, Locale = locale,
        });

    /// <summary>Checks the code from the letter and returns the token for <see cref="EditResetPassword"/>.</summary>
    public static Task<ApiResult> ValidPasswordChange(string ResetToken, string redirectUrl, CancellationToken ct) =>
        Call(ApiTable.ValidPasswordChange, ct,
            query: [("reset_password_token", ResetToken), ("redirect_url", redirectUrl)]);

    public static Task<ApiResult> EditResetPassword(
        string password, string passwordAgain, string resetToken, CancellationToken ct) =>
        Call(ApiTable.EditResetPassword, ct, body: new EditPasswordRequest
        {
            Password = password, PasswordConfirmation = passwordAgain, ResetPasswordToken = resetToken,
        });

    public static Task<ApiResult> SendDeletionCode(string locale, CancellationToken ct) =>
        Call(ApiTable.SendDeletionCode, ct, body: new DeletionCodeRequest { Locale = locale });

    /// <summary>
    /// The game goes on meanwhile. When the account is gone, whatever else was asked is refused, and nobody has to read
    /// of it; when it is not, all that went wrong is told afterwards.
    /// </summary>
    public static async Task<ApiResult> DeleteAccount(string password, string code, CancellationToken ct)
    {
        var refused = new List<(ErrorHandleData, string)>();
        ApiResult result;
        using (ListenAlone())
        {
            OnErrorEvent.Listen(refused.Add);
            result = await Call(
                ApiTable.DeleteAccount, ct,
                body: new DeleteAccountRequest { Password = password, DeletionCode = code });
        }
        if (!result.IsSuccessful)
            refused.ForEach(Events.Error.Emit);
        return result;
    }

    public static Task<ApiResult> GetUser(CancellationToken ct, bool isErrorCheck = true) =>
        Call(ApiTable.GetUser, ct, isErrorCheck: isErrorCheck);

    public static Task<ApiResult> UpdateUserName(string? Name, CancellationToken ct) =>
        Call(ApiTable.UpdateUserName, ct, body: new UpdateUserReauest { UserNameData = new() { Name = Name } });

    public static Task<ApiResult> UserAdvenceTutorial(uint tutorialId, CancellationToken ct) =>
        Call(ApiTable.UserAdvenceTutorial, ct, body: new UserAdvanceTutorialRequest { TutorialId = tutorialId });

    public static Task<ApiResult> UserFinishTutorial(CancellationToken ct) => Call(ApiTable.UserFinishTutorial, ct);

    /// <param name="skipEventGroupUpdate">True ignores the news that this login has completed a mission.</param>
    public static Task<ApiResult> DailyLogin(CancellationToken ct, bool skipEventGroupUpdate = false) =>
        Call(ApiTable.DailyLogin, ct, skipEventGroupUpdate: skipEventGroupUpdate);
}
