namespace DRUSK;

/// <summary>
/// Keeps the player's recovery phrase on this device, encrypted with his passcode, and signs with the account that
/// comes from it while the wallet is unlocked. Neither passcode nor phrase stays in memory.
/// </summary>
public static partial class Wallet
{
    public const string USER_WALLET_KEY = "DRUSK.Wallet";
    public const string USER_SALT_KEY = "DRUSK.Nacl";
    public const int ITERATION_COUNT_LOWER_LIMIT = 13000;

    /// <summary>A wallet that waits for the server's yes: its salt and its cipher text.</summary>
    const string NextWalletKey = "DRUSK.Next", NextSaltKey = "DRUSK.NextNacl";

    /// <summary>The names of all settings in which a wallet lies.</summary>
    public static readonly string[] Settings = [USER_WALLET_KEY, USER_SALT_KEY, NextWalletKey, NextSaltKey];

    sealed class State
    {
        public Account? walletRootAccount;
    }

    static Account? Active
    {
        get => GameContext.Current.GetOrAdd<State>().walletRootAccount;
        set => GameContext.Current.GetOrAdd<State>().walletRootAccount = value;
    }

    public static bool HasWallet() => Preferences.HasKey(USER_WALLET_KEY) && Preferences.HasKey(USER_SALT_KEY);

    public static void DeleteWallet()
    {
        Preferences.Change([.. Settings.Select(name => (name, (string?)null))]);
        InactivateWallet();
    }

    public static void InactivateWallet() => Active = null;

    /// <summary>Empty while the wallet is locked.</summary>
    public static string GetAddress() => Active?.Address ?? "";

    /// <summary>Unlocks the stored wallet. Where there is none, it keeps the given phrase or makes a new one.</summary>
    /// <returns>The wallet's address.</returns>
    public static string ActivateWallet(string password, string? mnemonicPhrase, int cipherIterationCount)
    {
        CheckPassword(password);
        CheckIterations(cipherIterationCount);
        var isNew = !HasWallet();
        if (!isNew && !string.IsNullOrEmpty(mnemonicPhrase))
            throw new InvalidOperationException("Wallet already exist");
        var phrase = isNew
            ? string.IsNullOrEmpty(mnemonicPhrase) ? CreatePhrase() : mnemonicPhrase
            : Read(password, cipherIterationCount);
        // Nothing is stored before the phrase has proved to be one.
        Active = AccountOf(phrase);
        if (isNew)
            Write(USER_WALLET_KEY, USER_SALT_KEY, password, phrase, cipherIterationCount);
        return GetAddress();
    }

    public static string GetMnemonicPhrase(string password, int cipherIterationCount)
    {
        if (!HasWallet())
            throw new InvalidOperationException("Wallet not exists");
        CheckIterations(cipherIterationCount);
        return Read(password, cipherIterationCount);
    }

    public static bool IsExistByPhrase(string phrase) => GetAddressByPhrase(phrase) != "";

    /// <summary>Unlocks nothing. Empty when the phrase is of no use.</summary>
    public static string GetAddressByPhrase(string phrase)
    {
        try
        {
            return AccountOf(phrase).Address;
        }
        catch (Exception fault) when (fault is ArgumentException or FormatException)
        {
            return "";
        }
    }

    /// <summary>
    /// Keeps a wallet beside the present one, until <see cref="AcceptNextWallet"/> puts it in its place. Whatever ends
    /// the game in between, no phrase is lost.
    /// </summary>
    /// <returns>Its address, and its signature of a message.</returns>
    public static (string Address, string Signature) PrepareNextWallet(string password, string phrase, string message)
    {
        var account = AccountOf(phrase);
        Write(NextWalletKey, NextSaltKey, password, phrase, ITERATION_COUNT_LOWER_LIMIT);
        return (account.Address, Sign(account, message));
    }

    /// <summary>Puts the wallet that waits in the place of the present one. Says whether there was one.</summary>
    public static bool AcceptNextWallet()
    {
        if (!Preferences.HasKey(NextWalletKey))
            return false;
        Preferences.Change(
            (USER_WALLET_KEY, Preferences.GetString(NextWalletKey)),
            (USER_SALT_KEY, Preferences.GetString(NextSaltKey)), (NextWalletKey, null), (NextSaltKey, null));
        InactivateWallet();
        return true;
    }

    /// <summary>
    /// The wallet that waits takes the place of the present one, which waits instead. False without one.
    /// </summary>
    public static bool SwapNextWallet()
    {
        if (!Preferences.HasKey(NextWalletKey))
            return false;
        Preferences.Change(
            (USER_WALLET_KEY, Preferences.GetString(NextWalletKey)),
            (USER_SALT_KEY, Preferences.GetString(NextSaltKey)),
            (NextWalletKey, Preferences.GetString(USER_WALLET_KEY)),
            (NextSaltKey, Preferences.GetString(USER_SALT_KEY)));
        InactivateWallet();
        return true;
    }

    /// <summary>Loads what the first signature needs, which takes longer than the signature. On any thread.</summary>
    public static void WarmUp() => Sign(AccountOf(CreatePhrase()), "1");

    public static void ForgetNextWallet() => Preferences.Change((NextWalletKey, null), (NextSaltKey, null));

    static string Read(string password, int iterations) => Decrypt(
        password, Preferences.GetString(USER_SALT_KEY), Preferences.GetString(USER_WALLET_KEY), iterations);

    static void Write(string walletKey, string saltKey, string password, string phrase, int iterations)
    {
        var salt = CreateRandomText(SALT_HALF_LENGTH);
        // Both are written together: one without the other would be lost.
        Preferences.Change((saltKey, salt), (walletKey, Encrypt(password, salt, phrase, iterations)));
    }

    static void CheckPassword(string password)
    {
        if (string.IsNullOrEmpty(password))
            throw new ArgumentException("password");
    }

    static void CheckIterations(int count)
    {
        if (count < ITERATION_COUNT_LOWER_LIMIT)
            throw new ArgumentException("cipherIterationCount is too small");
    }
}
