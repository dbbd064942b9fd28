using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>Every kind of popup over the game's shade.</summary>
static class PopupPictures
{
    [Picture("popup-message")]
    public static Screen Message() => Open(world => PopupRunner.OpenMessagePopup(
        world, Text("COMMON_PopupMessage_LOGINLOCKED"), Text("COMMON_PopupMessage_LOGINLOCKEDDETAIL"),
        Text("COMMON_Common_CONFIRM"), Text("COMMON_Common_CANCEL"), isClose: true));

    [Picture("popup-tooltip")]
    public static Screen Tooltip() => Open(world => PopupRunner.OpenTooltipPopup(world, Text("LEGAL_TERMS_TEXT")));

    [Picture("popup-accordion")]
    public static Screen Accordion()
    {
        MasterContent.Load();
        var helps = OptionHelpSupportUI.GetHelps(MasterData.HelpDatas.GetAll());
        return Open(
            world => PopupRunner.OpenAccordionPopup(world, Text("INGAME_OptionHelpSupportUI_HELP"), helps),
            helps[1].CategroyTitle);
    }

    [Picture("popup-update")]
    public static Screen Update() => Open(PopupRunner.OpenForcedUpdatePopup);

    [Picture("popup-error")]
    public static Screen UnknownError() => Open(world => PopupRunner.OpenErrorPopup(
        world, Error("0999", 61), ""));

    [Picture("popup-contact")]
    public static Screen Contact() => Open(
        world => PopupRunner.OpenErrorPopup(world, Error("0102", 61), ""), "COMMON_PopupMessage_CONTACT");

    [Picture("popup-not-available")]
    public static Screen NotAvailable() => Open(world => PopupRunner.OpenNotAvailableErrorPopup(world, Error("", 0)));

    [Picture("popup-stack")]
    public static Screen Stack() => Open(world =>
    {
        PopupRunner.OpenAccordionPopup(world, Text("LEGAL_CONTACT_TITLE"), [new("COMMON_Common_TERMS", [])]);
        PopupRunner.OpenTooltipPopup(world, Text("COMMON_PopupMessage_CONTACTMESSAGE"));
        PopupRunner.OpenRetryErrorPopup(world, Error("0120", 0), Command.None);
    });

    static string Text(string label) => Localizer.GetString(label);

    static ApiList.ErrorHandleData Error(string code, int caller) =>
        new(new() { ErrorCode = code, Message = "Nobody knows this one." }, caller, IsReturnBoot: false);

    static Screen Open(Action<World> open, string? tap = null)
    {
        var outside = SynchronizationContext.Current;
        var stage = new PopupStage();
        stage.Do(open);
        if (tap is not null)
            stage.Screen.Tap(Text(tap));
        stage.Step(20);
        SynchronizationContext.SetSynchronizationContext(outside);
        return stage.Screen;
    }
}
