namespace OSTREL.Common;

/// <summary>
/// The frame of every popup. It appears when its content is put in. Once it closes it takes no more input, so the first
/// choice holds.
/// </summary>
public sealed class PopupWindow : Window
{
    /// <summary>How long closing takes at the most, with a little to spare.</summary>
    public const float GetCloseTime = 0.24f;

    readonly PopUpUI popups;
    readonly Emitter<EntityId> closeComplete = new();
    readonly Emitter<Unit> closeClick = new();

    internal PopupWindow(PopUpUI popups)
    {
        this.popups = popups;
        CloseButton.OnClick = closeClick.Emit;
    }

    public Listenable<EntityId> OnCloseComplete => closeComplete;
    public Listenable<Unit> OnCloseClick => closeClick;
    public bool IsClosing { get; private set; }

    internal Action? OnBackground { get; set; }

    /// <summary>As if the player had pressed the close button.</summary>
    public void ClickClose() => closeClick.Emit();

    /// <summary>Puts the content in and opens the window.</summary>
    public void Place(Node content, bool canClose = true, float width = 1328)
    {
        SheetWidth = width;
        Body = [content];
        SetCloseButtonActive(canClose);
        if (Screen is null && !IsClosing)
            popups.Open(this);
    }

    /// <summary>Shows or hides the close button, and with it the way out beside the sheet.</summary>
    public void SetCloseButtonActive(bool active)
    {
        CloseButton.IsVisible = active;
        OnOutside = active ? () => OnBackground?.Invoke() : null;
    }

    public void CloseAnim(EntityId id)
    {
        if (IsClosing)
            return;
        (IsClosing, IsEnabled) = (true, false);
        OnClosed = () => closeComplete.Emit(id);
        if (Screen is null)
            OnClosed();
        else
            _ = Close();
    }

    internal void Drop()
    {
        IsClosing = true;
        _ = Close();
    }
}
