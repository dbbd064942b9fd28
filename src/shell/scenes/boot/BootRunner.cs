/*
 * Runs the boot questions as a chain of messages in a game loop: each handler returns the command
 * that yields the next message. The order is reset, policy and terms, maintenance, then game
 * status, whose handler ends the loop or, on a first redirect, sends the chain back to the reset.
 * Failures do not break the chain but collect in one flag in GameStatus. The language setup and
 * the reading of policy and terms are public and also work outside the loop.
 */
namespace OSTREL.Common;

/// <summary>
/// Forgets the last session and asks the server for what every later scene relies on, one question after the other. A
/// question that fails is remembered for the title, and the next one is asked all the same.
/// </summary>
public sealed class BootRunner
{
    public readonly record struct InitMessage : IMessage;
    public readonly record struct PrivacyPolicyAndTermsReuestMessage : IMessage;
    public readonly record struct PrivacyPolicyAndTermsReuestedMessage(bool IsSuccessful) : IMessage;
    public readonly record struct MaintenanceGameStatusRequestMessage : IMessage;
    public readonly record struct MaintenanceGameStatusRequestedMessage(bool IsSuccessful) : IMessage;
    public readonly record struct CreateKeyMsg(bool IsSuccess, GameStatusResponse? Result) : IMessage;

    const string TutorialProgressKey = "TutorialProgress";

    /// <summary>
    /// The last entry sets the chain going by dispatching InitMessage; the others only react to
    /// messages.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InitMessage>(OnInit),
        Updater.CaseOf<PrivacyPolicyAndTermsReuestMessage>((_, _) => AskForPolicyAndTerms()),
        Updater.CaseOf<PrivacyPolicyAndTermsReuestedMessage>(OnPolicyAndTerms),
        Updater.CaseOf<MaintenanceGameStatusRequestMessage>((_, _) => AskForMaintenance()),
        Updater.CaseOf<MaintenanceGameStatusRequestedMessage>(OnMaintenance),
        Updater.CaseOf<CreateKeyMsg>(OnGameStatus),
        Updater.FromCommand(Command.Batch(
            Dispatch.Just<InitMessage>(),
            Render.Just(_ => LocalPushNotification.TakeBack()))));

    public async Task Run(CancellationToken cancel) => await GameLoop.Run(GetUpdater(), cancel);

    /// <summary>The player's choice, or what the system speaks.</summary>
    public static void InitGameLanguage()
    {
        // A missing or unreadable setting comes back as None. Only the current language then gets
        // a substitute, while the one before stays None.
        var current = Read(InGameContents.GAME_LANGUAGE_KEY);
        var before = Read(InGameContents.GAME_BEFORE_LANGUAGE_KEY);
        if (current == Locale.None)
            current = GameStatus.GetAvailableLanguageCode() == GameStatus.LANGUAGE_CODE_JAPANESE && CanWriteJapanese()
                ? Locale.Japanese
                : Locale.English;
        Localizer.SetLocale(current);
        Localizer.SetLocale(before, isUpdateBeforeData: true);

        // Rather another language than empty boxes, among which nobody would find the options.
        static bool CanWriteJapanese() => GameContext.Current.Find<Screen>()?.Assets.Fonts.CanWrite('あ') ?? true;

        // TryParse also accepts any number as text, such as "999", so IsDefined has to turn away
        // values that have no name.
        static Locale Read(string key) =>
            Enum.TryParse<Locale>(Preferences.GetString(key), out var locale) && Enum.IsDefined(locale)
                ? locale
                : Locale.None;
    }

    /// <summary>
    /// Runs again after a redirect, so everything here must bear being repeated. Clearing the
    /// failure flag lets the second pass be judged by its own answers alone.
    /// </summary>
    static Command OnInit(World world, InitMessage _)
    {
        CryptoPrefs.DeleteKey(TutorialProgressKey);
        WebRequest.Instance.ResetAuth();
        WebRequest.Instance.CancelRequestCancellation();
        GameStatus.InitAppleVersion();
        InitGameLanguage();
        GuestContents.SetGuestLoggedIn(false);
        GameStatus.SetIsBootApiFailed(false);
        return Dispatch.Just<PrivacyPolicyAndTermsReuestMessage>();
    }

    static Command AskForPolicyAndTerms() => Dispatch.FromTask(async (_, cancel) =>
        new PrivacyPolicyAndTermsReuestedMessage(await ReadPolicyAndTerms(cancel)));

    /// <summary>Reads both in the player's language, and again when he chooses another one.</summary>
    public static async Task<bool> ReadPolicyAndTerms(CancellationToken cancel)
    {
        // The policy is stored before the terms are asked for. If the terms then fail, the result
        // is false although the new policy stays.
        if ((await ApiList.GetPrivacyPolicy(cancel)).Response is not GetPrivacyPolicyResponse policy)
            return false;
        GameStatus.SetPrivacyPolicyData(policy.PrivacyPolicyData);
        if ((await ApiList.GetTerms(cancel)).Response is not GetTermResponse terms)
            return false;
        GameStatus.SetTermsData(terms.TermsData);
        return true;
    }

    static Command OnPolicyAndTerms(World world, PrivacyPolicyAndTermsReuestedMessage message)
    {
        Remember(message.IsSuccessful);
        return Dispatch.Just<MaintenanceGameStatusRequestMessage>();
    }

    /// <summary>
    /// The old answer is removed before the request, so a failed one cannot leave it standing.
    /// </summary>
    static Command AskForMaintenance() => Dispatch.FromTask(async (_, cancel) =>
    {
        // Without an answer the service counts as closed.
        GameStatus.RemoveMaintenanceResponse();
        var result = await ApiList.MaintenanceGameStatus(cancel, isErrorCheck: false);
        return new MaintenanceGameStatusRequestedMessage(result.IsSuccessful);
    });

    static Command OnMaintenance(World world, MaintenanceGameStatusRequestedMessage message)
    {
        Remember(message.IsSuccessful);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            var result = await ApiList.GameStatus(cancel, isErrorCheck: false);
            // An answer of another type becomes null here, and OnGameStatus then cannot take it
            // for a redirect.
            return new CreateKeyMsg(result.IsSuccessful, result.Response as GameStatusResponse);
        });
    }

    static Command OnGameStatus(World world, CreateKeyMsg message)
    {
        // Read before the new answer is processed, so it tells of an earlier redirect and not of
        // this one. With no ReviewUrl yet, a redirect restarts the chain. With one already set, it
        // counts as a failure and the boot ends.
        var wasRedirected = GameStatus.ReviewUrl is not null;
        var isRedirected = message.Result is { } status
            && GameStatus.ReceiveGameStatusRquest(status) == GameStatus.ReceiveResult.RedirectReview;
        // Once is enough: a host that sends us on for ever would keep the game from starting.
        if (isRedirected && !wasRedirected)
            return Dispatch.Just<InitMessage>();

        Remember(message.IsSuccess && !isRedirected);
        // Lets Run return, after which the presenter moves on, whether or not the questions
        // succeeded.
        world.ExitGameLoop();
        return Command.None;
    }

    /// <summary>
    /// Only ever raises the flag: if the policy fails and maintenance succeeds, the boot still
    /// counts as failed.
    /// </summary>
    static void Remember(bool isSuccessful)
    {
        if (!isSuccessful)
            GameStatus.SetIsBootApiFailed(true);
    }
}
