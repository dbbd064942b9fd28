namespace Engine;

public enum Key { Tab, Enter, Escape, Left, Right, Home, End, Backspace, Delete, SelectAll, Copy, Cut, Paste }

/// <summary>The keyboard, which one node at a time has for itself.</summary>
public sealed partial class Screen
{
    Node? focus;

    /// <summary>The clipboard of the system, set by the window.</summary>
    public (Func<string> Read, Action<string> Write) Clipboard { get; set; } = (() => "", _ => { });

    public void PressKey(Key key, bool isSelecting = false)
    {
        LastInput = Time;
        if (IsCovered)
        {
            Covers.Children.LastOrDefault(cover => cover.IsVisible)?.OnKey(key, isSelecting);
            return;
        }
        if (focus is { TakesKeys: true } && focus.OnKey(key, isSelecting))
            return;
        if (key == Key.Escape)
            CloseTop();
        else if (key == Key.Tab)
            FocusNext(isSelecting ? -1 : 1);
        else if (key == Key.Enter && (focus ?? windows.LastOrDefault()?.OnlyAnswer) is { IsOff: false } answer
            && (answer != focus || IsFree(answer, out _)))
            Click(answer, SKPoint.Empty);
    }

    public void Type(string letters)
    {
        if (focus is { TakesKeys: true })
            focus.OnType(letters);
        else if (!IsCovered)
            OnLetters(letters);
    }

    /// <summary>Letters that were typed into no field.</summary>
    public Action<string> OnLetters { get; set; } = _ => { };

    /// <summary>Gives the keyboard to a node, or as soon as the windows over it have gone.</summary>
    public void Focus(Node? node)
    {
        if (node == focus)
            return;
        if (node?.IsIn(Top) == false)
        {
            windows[windows.FindIndex(node.IsIn) + 1].FocusBelow = node;
            return;
        }
        if (focus is { } before)
        {
            before.IsFocused = false;
            before.OnBlur();
        }
        focus = node;
        if (node is null)
            return;
        node.IsFocused = true;
        node.OnFocus();
    }

    void FocusNext(int step)
    {
        var ring = Top.All()
            .Where(node => node.TakesPress && !node.IsOff && node.IsReachable && IsShown(node)
                && IsFree(node, out _)).ToList();
        // Whoever begins backwards begins with the last.
        var place = Math.Max(ring.IndexOf(focus!), step < 0 ? 0 : -1);
        if (ring.Count > 0)
            Focus(ring[(place + step + ring.Count) % ring.Count]);
    }
}
