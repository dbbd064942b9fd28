namespace OSTREL.Common;

/// <summary>What any handler may call to show or close a popup.</summary>
public sealed partial class PopupRunner
{
    static readonly TimeSpan NoticeTime = TimeSpan.FromSeconds(2);

    /// <summary>A popup with content of one's own. Who taps twice before it is there gets only one.</summary>
    /// <param name="title">A label.</param>
    public static Command Open<S>(World world, string title, S content) where S : struct, IState
    {
        if (!world.Entities.Any<S>(open => open.Equals(content)))
            world.CreateEntity(new State { TitleName = Localizer.GetString(title) }, content);
        return Command.None;
    }

    /// <summary>A question or a notice. Here too a second tap is no second popup.</summary>
    /// <param name="isFinal">Agreeing takes something away for good, so the button is red.</param>
    /// <param name="isHarmless">See <see cref="HarmlessQuestions"/>.</param>
    public static EntityId OpenMessagePopup(
        World world, string titleName, string bodyText, string okButtonText, string cancelButtonText = "",
        bool isClose = false, Command? OkCommand = null, string? openUrl = null,
        bool isFinal = false, bool isHarmless = false) =>
        world.Entities.FirstEntity<MessageState>((_, open) => open.BodyText == bodyText).TryGet(out var same)
            ? same.Id
            : world.CreateEntity(
                new State { TitleName = titleName },
                new MessageState(
                    bodyText, okButtonText, cancelButtonText, isClose, IsConact: false, OkCommand ?? Command.None,
                    openUrl, isFinal, isHarmless));

    /// <summary>Good news needs no answer: it goes by itself, if the player has not closed it before.</summary>
    public static Command Tell(World world, string bodyText, string okButtonText)
    {
        var notice = OpenMessagePopup(world, "", bodyText, okButtonText);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            await Frames.Current.RealDelay(NoticeTime, cancel);
            return new AsyncCloseMessage(notice, Command.None);
        });
    }

    public static EntityId OpenTooltipPopup(World world, string bodyText, bool isClose = true) =>
        world.CreateEntity(new State { TitleName = "" }, new TooltipState(bodyText, isClose));

    public static void OpenAccordionPopup(World world, string title, AccordionUI.Args[] args) =>
        world.CreateEntity(new State { TitleName = title }, new AccordionState(args));

    public static void OpenForcedUpdatePopup(World world) => world.CreateEntity(
        new State { TitleName = LocalLocalizer.Localize("ERROR_PopupTitle_UPDATE_VERSION") },
        new ForcedUpdateState(
            LocalLocalizer.Localize("ERROR_PopupMessage_UPDATE_APP_VERSION"),
            LocalLocalizer.Localize("TITLE_ForcedUpdate_APP_OK")));

    public static void ClosePopupWindow(ReadOnlyWorld world, PopUpUI ui, ReadOnlyEntity entity)
    {
        if (ui.FindPopupWindowMap(entity.Id).TryGet(out var window))
            window.ClickClose();
    }

    /// <summary>Closes all popups, for they belong to a page that goes.</summary>
    public static Command CloseAll(PopUpUI ui) => Render.Just(world =>
    {
        foreach (var popup in world.Entities.WithAll<State>().ToList(entity => entity.Id))
            if (ui.FindPopupWindowMap(popup).TryGet(out var window))
                window.ClickClose();
    });

    /// <summary>Does nothing when it has gone already.</summary>
    public static Command ClosePopup(PopUpUI ui, EntityId popup) => Render.Just(_ =>
    {
        if (ui.FindPopupWindowMap(popup).TryGet(out var window))
            window.ClickClose();
    });

    /// <summary>Closes the popup with this content.</summary>
    public static void ClosePopupWindow<T>(ReadOnlyWorld world, PopUpUI ui) where T : struct, IState
    {
        if (WindowOf<T>(world, ui).TryGet(out var window))
            window.ClickClose();
    }

    /// <summary>Ends when the window has gone, at once when there is none.</summary>
    public static async Task AsyncClosePopupWindow<T>(ReadOnlyWorld world, PopUpUI ui, CancellationToken cancel)
        where T : struct, IState
    {
        if (!WindowOf<T>(world, ui).TryGet(out var window))
            return;
        window.ClickClose();
        await Frames.Current.WaitUntil(() => window.Screen is null, cancel);
    }

    static Maybe<PopupWindow> WindowOf<T>(ReadOnlyWorld world, PopUpUI ui) where T : struct, IState =>
        world.Entities.WithAll<T>().FirstEntity().AndThen(entity => ui.FindPopupWindowMap(entity.Id));
}
