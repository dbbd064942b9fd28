using OSTREL.Localization;
using OSTREL.Title;

namespace Tests;

static class TitlePictures
{
    [Picture("title")]
    public static IPlayed Title() => Play("Start");

    [Picture("title-first")]
    public static IPlayed Login() => Play("Start", "GuestRegister");

    [Picture("title-story")]
    public static IPlayed Story() => Play(
        "Start", "GuestRegister", "GuestStart", "Next");

    [Picture("title-name")]
    public static IPlayed Name() => Play(
        "Start", "GuestRegister", "GuestStart", "Next", "Name");

    [Picture("title-welcome")]
    public static IPlayed Welcome()
    {
        var stage = Play("Start", "GuestRegister", "GuestStart", "Next", "Name");
        stage.Type("Name", "Maximiliane the1").Tap("OK");
        stage.WaitFor("Welcome");
        return stage;
    }

    [Picture("title-way")]
    public static Node Way() => new GateCurtain(lamps: 4);

    [Picture("title-recovery")]
    public static IPlayed Recovery() => Play("Recovery", "OK");

    [Picture("title-login")]
    public static Node KnownLogin()
    {
        GameStatus.SetMaintenanceResponse(new()); // the gate is open
        var view = new LoginUI(isKnown: true);
        var window = Show("TITLE_Login_WELCOMEBACK", view, 1312);
        view.SetRemember(true);
        return window;
    }

    [Picture("title-guest")]
    public static Node Guest() => Show("TITLE_Guest_TITLE", new GuestRegisterUI(), 1160, canClose: true);

    [Picture("title-guest-delete")]
    public static Node GuestDelete() =>
        Show("COMMON_PopupMessage_REMOVEGUESTCACHE_TITLE", new GuestCacheClearConfirmUI(), 1160, canClose: true);

    [Picture("title-register")]
    public static Node Register()
    {
        var view = new RegisterUI();
        view.ShowTimer(594);
        return Show("TITLE_Common_REGISTER", view, canClose: true);
    }

    [Picture("title-password")]
    public static Node ChangePassword() => Show("TITLE_ChangePasswordUI_TITLE", new ChangePasswordUI(), canClose: true);

    [Picture("title-terms")]
    public static Node Terms() => Show("TITLE_Common_UPDATETERMSTITLE", new AgreeUpdateUI(), 1160);

    [Picture("title-maintenance")]
    public static Node Maintenance()
    {
        var view = new MaintenanceUI();
        view.SetText("We are sweeping the stairs. The gate opens at 11:30am.");
        return Show("ERROR_Title_1503", view, 1160);
    }

    [Picture("title-phase")]
    public static Node Phase()
    {
        var view = new PhaseCheckUI();
        view.Initialize(LocalLocalizer.Localize("PHASE_UNPLAYABLE_CONTENT"), false, true);
        return Show("", view, 1160);
    }

    [Picture("title-transfer")]
    public static Node Transfer()
    {
        var view = new TransactionResolveUI();
        view.SetContent(LocalLocalizer.Localize("TITLE_TRANSACTION_RESOLVE_CONTENT_2"));
        view.SetButtonText(LocalLocalizer.Localize("COMMON_Common_RETRY"));
        return Show("", view, 1160);
    }

    [Picture("title-download")]
    public static Node Download()
    {
        var view = new PopupResourceDownloadUI();
        view.SetSizeText(AssetCatalogManager.ConvertDownloadSize(25_300_000));
        return Show("", view, 1040);
    }

    /// <summary>The program after some taps; the last name only has to be there.</summary>
    static TitleStage Play(params string[] taps)
    {
        var stage = new TitleStage();
        foreach (var tap in taps[..^1])
            stage.Tap(tap);
        stage.WaitFor(taps[^1]);
        // Those at the gate are painted one picture after the other.
        for (var picture = 0; picture < 3; picture++)
        {
            Portraits.Finish();
            stage.Step(20);
        }
        return stage;
    }

    static Window Show(string title, Node view, float width = 1328, bool canClose = false) =>
        new(title == "" ? "" : LocalLocalizer.Localize(title), width)
        {
            Body = [view], CloseButton = { IsVisible = canClose },
        };
}
