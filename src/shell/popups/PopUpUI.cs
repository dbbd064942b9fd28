namespace OSTREL.Common;

/// <summary>The open popup windows of a scene, in the order in which they came. They go with the scene.</summary>
public sealed class PopUpUI(Screen screen) : IDisposable
{
    public enum CloseType { None, OK, CANCEL }

    readonly List<(EntityId Id, PopupWindow Window)> windows = [];
    readonly HashSet<PopupWindow> opening = [];
    readonly Emitter<EntityId> bgClick = new();
    readonly Emitter<(EntityId Id, CloseType Type)> preClose = new();

    /// <summary>The player pressed beside a window that may be closed.</summary>
    public Listenable<EntityId> OnBGClickClick => bgClick;

    /// <summary>A window begins to close; the reason comes along.</summary>
    public Listenable<(EntityId Id, CloseType Type)> OnPreCloseWindow => preClose;

    public Maybe<PopupWindow> FindPopupWindowMap(EntityId id)
    {
        foreach (var (other, window) in windows)
            if (other == id)
                return window;
        return default;
    }

    /// <summary>It has been answered. What changes from now on is no business of the player's there.</summary>
    public bool IsClosing(EntityId id) => FindPopupWindowMap(id).Unwrap(static window => window.IsClosing, false);

    public bool IsEmpty => windows.Count == 0;

    public Maybe<(EntityId, PopupWindow)> LastPopupWindowMap() =>
        windows.Count > 0 ? windows[^1] : default(Maybe<(EntityId, PopupWindow)>);

    public void PreClose(EntityId id, CloseType type) => preClose.Emit((id, type));

    /// <summary>The usual way to close: announce the reason, then play the motion.</summary>
    public void Close(EntityId id, CloseType type)
    {
        if (!FindPopupWindowMap(id).TryGet(out var window) || window.IsClosing)
            return;
        PreClose(id, type);
        window.CloseAnim(id);
    }

    public void Dispose()
    {
        foreach (var (_, window) in windows.ToList())
        {
            // The window's farewell would be seen over the next scene.
            window.IsVisible = false;
            window.Drop();
        }
        windows.Clear();
    }

    /// <summary>Opens a window. Of those that come in one frame the last one made lies on top.</summary>
    internal void Open(PopupWindow window)
    {
        if (opening.Count == 0)
            Frames.Current.CleanUp(() =>
            {
                foreach (var (_, window) in windows.ToList())
                    if (opening.Contains(window) && !window.IsClosing)
                        _ = screen.Open(window);
                opening.Clear();
            });
        opening.Add(window);
    }

    internal void AddPopupWindowMap(EntityId id, PopupWindow window, bool isGate)
    {
        windows.Add((id, window));
        window.OnBackground = isGate ? null : () => bgClick.Emit(id);
    }

    internal void RemovePopupWindowMap(PopupWindow window)
    {
        windows.RemoveAll(entry => entry.Window == window);
        window.Drop();
    }
}
