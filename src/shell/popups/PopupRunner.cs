/*
 * Runs popups from their entity to their end. OnStart sets up one spawner that makes a window for
 * each State and one for each kind of content handled here. BindWindow registers the window in
 * PopUpUI and sends OpenMessage, which sets IsReady; on that, SpawnContent places the view into
 * the window found under the same entity id. When a window reports that it has closed,
 * CloseMessage leads to OnClose, which destroys the entity and returns the command chosen by OK.
 * The entity id ties window, content and messages together, so lookups by it must allow for a
 * popup that has already gone.
 */
namespace OSTREL.Common;

/// <summary>
/// Opens and closes popups. A popup is an entity with <see cref="State"/> and one component for its content; any runner
/// makes one with the static methods, without knowing this runner.
/// </summary>
public sealed partial class PopupRunner
{
    public record struct State : IState
    {
        /// <summary>The window stands; its content may be put in.</summary>
        public bool IsReady;

        /// <summary>Without words there is no title.</summary>
        public string TitleName;

        /// <summary>
        /// Set after a press beside the window; BindWindow watches it and then closes the window as
        /// if by its close button.
        /// </summary>
        public bool OnBGClose;

        /// <summary>What happens when the popup has closed after OK.</summary>
        public Command? OkCommand;

        public bool IsDisableTitleNameDisplay;

        /// <summary>Closing the popup leaves the scene. That takes its cross: a press beside it may slip.</summary>
        public bool IsGate;

        /// <summary>Seconds that closing takes.</summary>
        public float CloseTime;
    }

    /// <summary>
    /// OkCommand is what the opener wishes for. It reaches State, and so gets run, when OK is
    /// pressed; cancelling leaves State without it. IsClose decides on the close button.
    /// </summary>
    public record struct MessageState(
        string BodyText, string okButtonText, string cancelButtonText, bool IsClose, bool IsConact, Command? OkCommand,
        string? OpenUrl, bool IsFinal = false, bool IsHarmless = false) : IState;

    public record struct TooltipState(string BodyText, bool IsClose) : IState;
    public record struct AccordionState(AccordionUI.Args[] args) : IState;
    public record struct ForcedUpdateState(string BodyText, string okButtonText) : IState;

    public readonly record struct OpenMessage(EntityId Id, float CloseTime) : IMessage;
    public readonly record struct CloseMessage(EntityId Id) : IMessage;
    public readonly record struct BGButtonCloseMessage(EntityId Id) : IMessage;
    public readonly record struct OnOkClickedMessage(EntityId Id, Command? OkCommand) : IMessage;
    public readonly record struct OnContactClickedMessage : IMessage;
    public readonly record struct OnPopupPreCloseMessage(EntityId Id, PopUpUI.CloseType Type) : IMessage;
    /// <summary>
    /// Closes the popup first and runs the command afterwards. Without an id, or when the window
    /// has gone already, the command follows at once.
    /// </summary>
    public readonly record struct AsyncCloseMessage(Maybe<EntityId> ID, Command Command) : IMessage;
    public readonly record struct AsyncClosedMessage(Command Command) : IMessage;

    readonly PopUpUI ui;
    readonly Updater updater;

    public PopupRunner(PopUpUI ui)
    {
        this.ui = ui;
        updater = Updater.Batch(
            Updater.Init(OnStart),
            Updater.CaseOf<OpenMessage>(OnOpen),
            Updater.CaseOf<CloseMessage>(OnClose),
            Updater.CaseOf<BGButtonCloseMessage>(OnBGButtonClose),
            Updater.CaseOf<OnOkClickedMessage>(OnOkClicked),
            Updater.CaseOf<AsyncCloseMessage>(OnAsyncClose),
            Updater.CaseOf<AsyncClosedMessage>((_, message) => message.Command),
            Updater.CaseOf<OnContactClickedMessage>(OnContactClicked),
            ErrorUpdater());
    }

    public Updater GetUpdater() => updater;
    public Task<ReadOnlyWorld> Run(CancellationToken cancel) => GameLoop.Run(updater, cancel);

    Command OnStart(World world) => Command.Batch(
        Dispatch.OnEvent(ui.OnBGClickClick, (id, _) =>
        {
            // Listeners hear the reason None here. The closing itself takes the way through the
            // world: the message sets OnBGClose, and BindWindow reacts to the change.
            ui.PreClose(id, PopUpUI.CloseType.None);
            return new BGButtonCloseMessage(id);
        }),
        Dispatch.OnEvent(ui.OnPreCloseWindow, (closing, _) => new OnPopupPreCloseMessage(closing.Id, closing.Type)),
        ErrorEvents(),
        Spawner<State>.Spawn(new WindowTemplate(ui), BindWindow),
        SpawnContent<MessageState, PopupMessage>(
            ui, () => new PopupMessage(), BindMessage, state => state.IsClose, width: 1040),
        SpawnContent<AccordionState, AccordionUI>(ui, () => new AccordionUI(), (state, _, _, view) =>
        {
            view.Set(state.args);
            return Command.None;
        }),
        SpawnContent<TooltipState, PopupTooltipUI>(
            ui, () => new PopupTooltipUI(), (state, _, _, view) =>
            {
                view.SetBodyText(state.BodyText);
                return Command.None;
            },
            state => state.IsClose, width: 1040),
        SpawnContent<ForcedUpdateState, PopupMessage>(
            ui, () => new PopupMessage(), BindForcedUpdate, _ => false, width: 1040));

    /// <summary>
    /// For a popup with content of one's own: makes the view for every entity that holds the component beside
    /// <see cref="State"/>, and puts it into its window when that is ready.
    /// </summary>
    /// <param name="canClose">Whether the window has a close button; it has one unless told otherwise.</param>
    public static Command SpawnContent<S, V>(
        PopUpUI ui, Func<V> template, Func<S, ReadOnlyEntity, ReadOnlyWorld, V, Command> bind,
        Func<S, bool>? canClose = null, float width = 1328) where S : struct, IState where V : Node =>
        Spawner<S>.Spawn(new ContentTemplate<V>(template), (state, entity, world, view) =>
        {
            // View and window come from separate spawners and meet through this id.
            var id = entity.Id;
            return Command.Batch(
                bind(state, entity, world, view),
                Render.WithEntity<State>(id).OnChanged((popup, _) => popup.IsReady, (isReady, _, _) =>
                {
                    // IsReady follows from a message that BindWindow sends, so the window has been
                    // registered by then; it may be missing again if the popup has gone. Without
                    // canClose the window gets its close button, and canClose judges the state
                    // this binding was given.
                    if (isReady && ui.FindPopupWindowMap(id).TryGet(out var window))
                        window.Place(view, canClose?.Invoke(state) ?? true, width);
                }));
        });

    Command BindWindow(State state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupWindow window)
    {
        var id = entity.Id;
        // Must come before OpenMessage goes out, for the content looks its window up in this list
        // as soon as IsReady turns true.
        ui.AddPopupWindowMap(id, window, state.IsGate);
        window.TitleText = state.IsDisableTitleNameDisplay ? "" : state.TitleName ?? "";
        return Command.Batch(
            Dispatch.Just(_ => new OpenMessage(id, PopupWindow.GetCloseTime)),
            Command.Just(() => window.OnCloseClick.Listen(_ => ui.Close(id, PopUpUI.CloseType.CANCEL))),
            Dispatch.OnEvent(window.OnCloseComplete, (closed, _) => new CloseMessage(closed)),
            Render.WithEntity<State>(id).OnChanged((popup, _) => popup.OnBGClose, (isClosing, _, _) =>
            {
                if (isClosing)
                    window.ClickClose();
            }));
    }

    Command BindMessage(MessageState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupMessage view)
    {
        var id = entity.Id;
        // Missing texts become empty ones, and PopupMessage hides a button whose text is empty.
        view.Show(new(
            state.BodyText ?? "", state.okButtonText ?? "", state.cancelButtonText ?? "", state.IsConact,
            state.IsFinal, state.IsHarmless));
        // This does not wait for IsReady, so it takes effect only if BindWindow has registered the
        // window by now.
        if (ui.FindPopupWindowMap(id).TryGet(out var window))
        {
            // With a cancel text, OnEscape answers like Cancel. With neither cancel text nor close
            // button, as in a notice from Tell, OK is named as the only answer. With a close
            // button alone, neither is set here.
            if (state.cancelButtonText is { Length: > 0 })
                window.OnEscape = () => ui.Close(id, PopUpUI.CloseType.CANCEL);
            else if (!state.IsClose)
                window.OnlyAnswer = view.OkButton;
        }
        return Command.Batch(
            // The answer must be known before the window has gone, which takes no time when nothing moves.
            Dispatch.OnEvent(view.OnOkClick, _ => new OnOkClickedMessage(id, state.OkCommand)),
            Command.Just(() => view.OnOkClick.Listen(_ =>
            {
                // The address opens on the press itself, before the window closes, while OkCommand
                // waits until it has closed.
                if (state.OpenUrl is { Length: > 0 } url)
                    JavaScriptLib.OpenURL(url);
                ui.Close(id, PopUpUI.CloseType.OK);
            })),
            Dispatch.OnEvent(view.OnContactClick, _ => new OnContactClickedMessage()),
            Command.Just(() => view.OnCancelClick.Listen(_ => ui.Close(id, PopUpUI.CloseType.CANCEL))));
    }

    static Command OnOpen(World world, OpenMessage message) => Change(world, message.Id, (ref state) =>
        (state.IsReady, state.CloseTime) = (true, message.CloseTime));

    static Command OnBGButtonClose(World world, BGButtonCloseMessage message) =>
        Change(world, message.Id, (ref state) => state.OnBGClose = true);

    static Command OnOkClicked(World world, OnOkClickedMessage message) =>
        Change(world, message.Id, (ref state) => state.OkCommand = message.OkCommand);

    static Command OnClose(World world, CloseMessage message)
    {
        // Read before the entity is destroyed, as its State goes with it. If the entity has gone
        // already, the default State has no command, so a second CloseMessage for the same popup
        // does nothing and the OK command does not run twice.
        var popup = world.Entities.Get<State>(message.Id).WithDefault(default);
        world.Entities.Get(message.Id).Inspect(entity => entity.Destroy());
        return popup.OkCommand ?? Command.None;
    }

    Command OnAsyncClose(World world, AsyncCloseMessage message) => Dispatch.FromTask(async (_, cancel) =>
    {
        // The popup may have gone in the meantime, for instance when the player closes a notice
        // from Tell within its two seconds. Then there is nothing to wait for.
        if (message.ID.TryGet(out var id) && ui.FindPopupWindowMap(id).TryGet(out var window))
        {
            window.ClickClose();
            // A window without a screen has been taken down; only then may the command run, as it
            // may count on the popup being out of the way.
            await Frames.Current.WaitUntil(() => window.Screen is null, cancel);
        }
        return new AsyncClosedMessage(message.Command);
    });

    static Command Change(World world, EntityId id, StateWriter<State> change)
    {
        // A message can arrive after its popup has gone; then there is no entity and nothing
        // changes.
        world.Entities.Get(id).Inspect(change);
        return Command.None;
    }

    sealed class WindowTemplate(PopUpUI ui) : ISpawnable<PopupWindow>
    {
        public PopupWindow Spawn(ReadOnlyWorld world) => new(ui);
        /// <summary>
        /// Also takes the window off the list in PopUpUI, so that later lookups by its id find
        /// nothing and IsEmpty stays true to what is open.
        /// </summary>
        public void Despawn(PopupWindow window) => ui.RemovePopupWindowMap(window);
    }

    /// <summary>The window takes the view in and away again.</summary>
    sealed class ContentTemplate<V>(Func<V> template) : ISpawnable<V>
    {
        public V Spawn(ReadOnlyWorld world) => template();
        public void Despawn(V view) { }
    }
}
