/*
 * Carries the JSON bodies for signing up and in, guest play, deleting an account, resetting a
 * password, and agreeing to the privacy policy and the terms. The records hold no logic:
 * Newtonsoft.Json matches them to the keys in the attributes, so a key is part of the contract
 * with the server. A missing key leaves the default in place, but under the library's default
 * settings an explicit null replaces an empty text or array. Some calls form a chain, in which a
 * code or token gained in one step goes into a later request.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>Opens an account, or turns a guest into one when the guest's id and hash are given.</summary>
public sealed record RegisterRequest
{
    [JsonProperty("email")] public string Email { get; init; } = "";
    [JsonProperty("password")] public string Password { get; init; } = "";
    /// <summary>
    /// Stays 0 when no guest is being turned into an account; being a uint, it cannot be left null
    /// like GuestUserHash.
    /// </summary>
    [JsonProperty("user_id")] public uint UserId { get; init; }
    /// <summary>
    /// Null unless set, while the texts around it start empty. It takes the value that
    /// GuestAuthResponse hands out as UserHash, and goes together with UserId.
    /// </summary>
    [JsonProperty("guest_user_hash")] public string? GuestUserHash { get; init; }
    [JsonProperty("authentification_code")] public string AuthentificationCode { get; init; } = "";
    [JsonProperty("device_key")] public string DeviceKey { get; init; } = "";
    [JsonProperty("user_agent")] public string UserAgent { get; init; } = "";
    [JsonProperty("system_language")] public string SystemLanguage { get; init; } = "";
}

public sealed record RegisterResponse
{
    [JsonProperty("status")] public string Status { get; init; } = "";
    [JsonProperty("data")] public UserData Data { get; init; } = new();
    [JsonProperty("errors")] public Error Errors { get; init; } = new();
    [JsonProperty("message")] public string Message { get; init; } = "";

    /// <summary>
    /// Nested because LoginResponse and GuestAuthResponse have a UserData of their own with other
    /// properties. This one holds no user id, so that cannot be taken from here.
    /// </summary>
    public sealed record UserData
    {
        [JsonProperty("provider")] public string Provider { get; init; } = "";
        [JsonProperty("uid")] public string Uid { get; init; } = "";
        [JsonProperty("allow_password_change")] public bool AllowPasswordChange { get; init; }
        [JsonProperty("email")] public string Email { get; init; } = "";
        [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
        [JsonProperty("updated_at")] public DateTime UpdatedAt { get; init; }
    }

    /// <summary>
    /// Errors come as an object with two lists here, but as a flat array of texts in LoginResponse,
    /// so code that shows them cannot treat both replies alike.
    /// </summary>
    public sealed record Error
    {
        [JsonProperty("email")] public string[] Email { get; init; } = [];
        [JsonProperty("full_messages")] public string[] FullMessages { get; init; } = [];
    }
}

public sealed record PreregisterRequest
{
    [JsonProperty("email")] public string Email { get; init; } = "";
    [JsonProperty("locale")] public string Locale { get; init; } = "";
}

public sealed record PreregisterResponse
{
    [JsonProperty("expire_at")] public string ExpireAt { get; init; } = "";
}

public sealed record LoginRequest
{
    [JsonProperty("email")] public string Email { get; init; } = "";
    [JsonProperty("password")] public string Password { get; init; } = "";
    [JsonProperty("device_key")] public string DeviceKey { get; init; } = "";
    [JsonProperty("user_agent")] public string UserAgent { get; init; } = "";
    [JsonProperty("system_language")] public string SystemLanguage { get; init; } = "";
}

public sealed record LoginResponse
{
    /// <summary>
    /// False when the key is missing, so an unexpected reply counts as a failed login. Data is then
    /// still an object, with UserId 0, and must not be used before this is checked.
    /// </summary>
    [JsonProperty("success")] public bool Success { get; init; }
    [JsonProperty("errors")] public string[] Errors { get; init; } = [];
    [JsonProperty("data")] public UserData Data { get; init; } = new();

    public sealed record UserData
    {
        [JsonProperty("provider")] public string Provider { get; init; } = "";
        [JsonProperty("uid")] public string Uid { get; init; } = "";
        [JsonProperty("allow_password_change")] public bool AllowPasswordChange { get; init; }
        [JsonProperty("email")] public string Email { get; init; } = "";
        [JsonProperty("user_id")] public uint UserId { get; init; }
    }
}

/// <summary>An empty hash asks for a new guest; a known one signs that guest in.</summary>
public sealed record GuestAuthRequest
{
    [JsonProperty("guest_user_hash")] public string GuestUserHash { get; init; } = "";
    [JsonProperty("device_key")] public string DeviceKey { get; init; } = "";
    [JsonProperty("user_agent")] public string UserAgent { get; init; } = "";
    [JsonProperty("system_language")] public string SystemLanguage { get; init; } = "";
}

public sealed record GuestAuthResponse
{
    [JsonProperty("data")] public UserData Data { get; init; } = new();

    /// <summary>The hash is the guest's only way back in, so it is as secret as a password.</summary>
    public sealed record UserData
    {
        [JsonProperty("user_id")] public uint UserId { get; init; }
        [JsonProperty("provider")] public string Provider { get; init; } = "";
        /// <summary>
        /// Read from uid, the key that RegisterResponse and LoginResponse take as Uid. Here it is
        /// the secret to send back as GuestUserHash in the next GuestAuthRequest.
        /// </summary>
        [JsonProperty("uid")] public string UserHash { get; init; } = "";
        [JsonProperty("allow_password_change")] public bool AllowPasswordChange { get; init; }
        [JsonProperty("hash_natmeg")] public string Nutmeg { get; init; } = "";
    }
}

public sealed record DeletionCodeRequest
{
    [JsonProperty("locale")] public string Locale { get; init; } = "";
}

public sealed record DeletionCodeResponse
{
    [JsonProperty("expire_at")] public string ExpireAt { get; init; } = "";
}

/// <summary>
/// Needs a code besides the password, so a DeletionCodeRequest has to come first.
/// DeletionCodeResponse tells when the code expires but does not contain it.
/// </summary>
public sealed record DeleteAccountRequest
{
    [JsonProperty("password")] public string Password { get; init; } = "";
    [JsonProperty("deletion_code")] public string DeletionCode { get; init; } = "";
}

/// <summary>
/// Begins a password reset. The token comes later with ValidPasswordChangeResponse and goes on in
/// EditPasswordRequest, under the same key reset_password_token in both.
/// </summary>
public sealed record CreateResetPasswordRequest
{
    [JsonProperty("email")] public string Email { get; init; } = "";
    [JsonProperty("redirect_url")] public string RedirectUrl { get; init; } = "";
    [JsonProperty("locale")] public string Locale { get; init; } = "";
}

public sealed record CreateResetPasswordResponse
{
    /// <summary>
    /// Text here, while EditPasswordResponse and ValidPasswordChangeResponse read the same key as a
    /// bool, so a test must compare strings.
    /// </summary>
    [JsonProperty("success")] public string IsSuccess { get; init; } = "";
    [JsonProperty("message")] public string Message { get; init; } = "";
}

public sealed record EditPasswordRequest
{
    [JsonProperty("password")] public string Password { get; init; } = "";
    [JsonProperty("password_confirmation")] public string PasswordConfirmation { get; init; } = "";
    [JsonProperty("reset_password_token")] public string ResetPasswordToken { get; init; } = "";
}

public sealed record EditPasswordResponse
{
    [JsonProperty("success")] public bool IsSuccess { get; init; }
    [JsonProperty("data")] public UserPasswordEditData Data { get; init; } = new();
    [JsonProperty("message")] public string Message { get; init; } = "";
}

public sealed record ValidPasswordChangeResponse
{
    [JsonProperty("success")] public bool IsSuccess { get; init; }
    [JsonProperty("reset_password_token")] public string ResetToken { get; init; } = "";
}

public sealed record GameStatusResponse
{
    [JsonProperty("game_status")] public GameStatusData[] GameStatusDatas { get; init; } = [];
}

public sealed record GetPrivacyPolicyResponse
{
    [JsonProperty("privacy_policy")] public PrivacyPolicyData PrivacyPolicyData { get; init; } = new();
}

public sealed record UserPrivacyPolicyRequest
{
    [JsonProperty("privacy_policy_id")] public uint PrivacyPolicyId { get; init; }
}

/// <summary>
/// One row under a singular key; UserPrivacyPoliciesResponse takes a list under the plural one.
/// Reading a reply as the wrong type of the two raises no error by default but leaves an empty
/// result.
/// </summary>
public sealed record UserPrivacyPolicyResponse
{
    [JsonProperty("user_privacy_policy")] public UserPrivacyPolicyData UserPrivacyPolicyData { get; init; } = new();
}

public sealed record UserPrivacyPoliciesResponse
{
    [JsonProperty("user_privacy_policies")] public UserPrivacyPolicyData[] UserPrivacyPoliciesDatas { get; init; } = [];
}

public sealed record GetTermResponse
{
    [JsonProperty("term")] public TermsData TermsData { get; init; } = new();
}

public sealed record UserTermRequest
{
    [JsonProperty("term_id")] public uint TermsId { get; init; }
}

public sealed record UserTermResponse
{
    [JsonProperty("user_term")] public UserTermsData UserTermData { get; init; } = new();
}

public sealed record UserTermsResponse
{
    [JsonProperty("user_terms")] public UserTermsData[] UserTermsDatas { get; init; } = [];
}
