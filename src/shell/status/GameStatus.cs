using System.Globalization;
using System.Runtime.InteropServices;

namespace OSTREL.Common;

/// <summary>What the start-up learnt from the server, and a few values that many screens share.</summary>
public static class GameStatus
{
    public enum ReceiveResult { Success, RedirectReview }

    public const string GameName = "Guild of Six";
    public const string CheckVersionKey = "CheckVersionKey";
    public const int PASSWORD_LIMIT_MAX = 20;
    public const int PASSWORD_LIMIT_MIN = 8;
    public const string LANGUAGE_CODE_JAPANESE = "ja";
    public const string LANGUAGE_CODE_OTHER = "en";

    sealed class State
    {
        public string GameVersion = AppVersion;
        public string? LatestGameVersion;
        public string? LowestGameVersion;
        public string? ReviewUrl;
        public string Crypts = "";
        public uint MasterVersion = 1;
        public Dictionary<string, uint> MasterVersionList = [];
        public MaintenanceResponse? Maintenance;
        public bool IsBootApiFailed;
        public string? Email;
        public PrivacyPolicyData? PrivacyPolicyData;
        public TermsData? TermsData;
    }

    static State Now => GameContext.Current.GetOrAdd<State>();
    static Addresses Addresses => ApiSettings.Current.Addresses;
    static bool IsJapanese => Localizer.GetLocale() == Locale.Japanese;

    static string AppVersion => typeof(GameStatus).Assembly.GetName().Version?.ToString(3) ?? "1.0.0";

    public static string GameVersion => Now.GameVersion;
    public static string? LatestGameVersion => Now.LatestGameVersion;
    public static string? LowestGameVersion => Now.LowestGameVersion;

    /// <summary>Once set, all requests go there until the program ends.</summary>
    public static string? ReviewUrl => Now.ReviewUrl;

    /// <summary>From this the key of the encrypted settings is made. Empty until the server has told it.</summary>
    public static string Crypts => Now.Crypts;

    public static uint MasterVersion => Now.MasterVersion;
    public static Dictionary<string, uint> MasterVersionList => Now.MasterVersionList;
    public static uint GetTableMasterVersion(string tableName) => Now.MasterVersionList.GetValueOrDefault(tableName);

    public static PrivacyPolicyData? PrivacyPolicyData => Now.PrivacyPolicyData;
    public static TermsData? TermsData => Now.TermsData;
    public static string PrivacyPolicyURL => Now.PrivacyPolicyData?.PrivacyPolicyUrl ?? "";
    public static string TermsURL => Now.TermsData?.TermsUrl ?? "";
    public static void SetPrivacyPolicyData(PrivacyPolicyData? data) => Now.PrivacyPolicyData = data;
    public static void SetTermsData(TermsData? data) => Now.TermsData = data;

    public static bool GetIsBootApiFailed => Now.IsBootApiFailed;
    public static void SetIsBootApiFailed(bool isFailed) => Now.IsBootApiFailed = isFailed;

    public static string GetEmail => Now.Email ?? "";
    public static void SetEmail(string email) => Now.Email = email;

    public static string TransactionLawURL => Addresses.TransactionLaw;

    /// <summary>Only Japan asks for that page, and only of those who sell something.</summary>
    public static bool HasTransactionLaw => IsJapanese && JavaScriptLib.IsWebAddress(TransactionLawURL);

    /// <summary>Where there is no shop, the help page says more.</summary>
    public static string PlayStoreURL =>
        Addresses.Store is { Length: > 0 } store ? store : InGameContents.GetContactUrl;

    public static string DiscordUrl => Addresses.Chat;
    public static string TwitterUrl => IsJapanese ? Addresses.SocialJp : Addresses.SocialEn;
    public static string OfficialUrl => IsJapanese ? Addresses.OfficialJp : Addresses.OfficialEn;
    public static string FaqUrl => IsJapanese ? Addresses.FaqJp : Addresses.FaqEn;

    public static void InitAppleVersion(string? version = null) => Now.GameVersion = version ?? AppVersion;

    /// <summary>Whether this program is too old to play. A version that nobody told us forbids nothing.</summary>
    public static bool CheckUpdateAppVersion() =>
        Version.TryParse(GameVersion, out var own) && Version.TryParse(LowestGameVersion, out var lowest)
        && own < lowest;

    public static ReceiveResult ReceiveGameStatusRquest(GameStatusResponse response)
    {
        if (response.GameStatusDatas is not [{ } status, ..])
            return ReceiveResult.Success;
        if (!string.IsNullOrEmpty(status.ReviewUrl))
        {
            Now.ReviewUrl = status.ReviewUrl;
            return ReceiveResult.RedirectReview;
        }
        Now.Crypts = status.CryptoKey;
        Now.LowestGameVersion = status.LowestAndroidAppVersion;
        Now.LatestGameVersion = status.LatestAndroidAppVersion;
        CryptoPrefs.SetKey(Now.Crypts);
        SetTableVersions(status.MasterVersion, status.MasterVersionList);
        return ReceiveResult.Success;
    }

    /// <summary>The tables with which the game plays from now on. Each request names them.</summary>
    public static void SetTableVersions(uint all, Dictionary<string, uint> each)
    {
        (Now.MasterVersion, Now.MasterVersionList) = (all, each);
        WebRequest.Instance.SetAuth(
            new Dictionary<string, string> { ["Master-Version"] = all.ToString(CultureInfo.InvariantCulture) },
            isSavePrefs: false);
    }

    public static void SetMaintenanceResponse(MaintenanceResponse response) => Now.Maintenance = response;

    /// <summary>Forgets what the server said. Until it answers, the service counts as closed.</summary>
    public static void RemoveMaintenanceResponse() => Now.Maintenance = null;

    public static Maybe<MaintenanceData> GetMaintenanceData => Maintenance.EnableMaintenanceData();
    public static GamePhase GetGameFase => Maintenance.GetNowPhase();

    public static string GetUserAgent() =>
        $"{GameName}/{GameVersion}({RuntimeInformation.OSDescription},Desktop,{RuntimeInformation.OSArchitecture},)";

    /// <summary>The system's language by its English name, such as Japanese.</summary>
    public static string GetSystemLanguage() => CultureInfo.CurrentUICulture.EnglishName.Split(' ')[0];

    public static string GetAvailableLanguageCode() =>
        GetSystemLanguage() == nameof(Locale.Japanese) ? LANGUAGE_CODE_JAPANESE : LANGUAGE_CODE_OTHER;

    static MaintenanceResponse Maintenance =>
        Now.Maintenance ??= new() { MaintenanceData = [MaintenanceData.UnknownMaintenance()] };
}
