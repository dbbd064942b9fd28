using System.Globalization;
using System.Text;

namespace OSTREL.Common;

/// <summary>
/// Settings that only this installation can read. The key comes from the server at start-up; what is set before waits
/// in memory and is written when the key arrives, so that no guest account is lost.
/// </summary>
public static class CryptoPrefs
{
    sealed class State
    {
        public string? Key;
        public readonly Dictionary<string, string> Waiting = [];
    }

    static State Now => GameContext.Current.GetOrAdd<State>();

    public static string? EncrypterKey => Now.Key;

    public static void SetKey(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            Log.Warning("set key : null");
            return;
        }
        var key = Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
        if (!AESEncrypter.IsLegalKey(key))
        {
            Log.Warning("encrypt fail : the length of key or iv is not equal to 128,192,256");
            return;
        }
        Now.Key = key;
        foreach (var (name, value) in Now.Waiting)
            SetString(name, value);
        Now.Waiting.Clear();
    }

    public static void SetString(string key, string value)
    {
        if (Now.Key is { } secret)
            Preferences.SetString(key, AESEncrypter.Encrypt(secret, value));
        else
            Now.Waiting[key] = value;
    }

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetFloat(string key, float value) =>
        SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static string GetString(string key, string defaultValue = "") => Find(key) ?? defaultValue;

    public static int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    /// <summary>Until the key has come, whatever is stored counts as ours.</summary>
    public static bool HasKey(string key) => Now.Key is null && Preferences.HasKey(key) || Find(key) is not null;

    public static void DeleteKey(string key)
    {
        Now.Waiting.Remove(key);
        Preferences.DeleteKey(key);
    }

    public static void DeleteAll()
    {
        Now.Waiting.Clear();
        Preferences.DeleteAll();
    }

    /// <summary>What a stored value says. Null when it was written for another installation.</summary>
    public static string? Read(string stored) =>
        !AESEncrypter.IsCipher(stored) ? stored
        : Now.Key is { } secret && AESEncrypter.TryDecrypt(secret, stored, out var text) ? text
        : null;

    static string? Find(string key) =>
        Now.Waiting.TryGetValue(key, out var waiting) ? waiting
        : Preferences.HasKey(key) ? Read(Preferences.GetString(key))
        : null;
}
