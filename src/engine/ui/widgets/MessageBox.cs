namespace Engine;

/// <summary>Something that the player must know before he can go on.</summary>
public sealed class MessageBox : Window
{
    readonly TaskCompletionSource isRead = new();

    public MessageBox(string title, string text, string answer) : base(title, 1040)
    {
        Gap = 40;
        CloseButton.IsVisible = false;
        var button = new Button(answer) { Grow = 1, OnClick = GoOn };
        OnlyAnswer = button;
        Body =
        [
            new Label(text, TextStyle.Strong.Medium) { TextAlign = Align.Center, Lines = 9 },
            new Row { Children = [button] },
        ];
    }

    /// <summary>Ends when the player has answered.</summary>
    public Task Ask(Screen screen)
    {
        _ = screen.Open(this);
        return isRead.Task;
    }

    void GoOn()
    {
        _ = Close();
        isRead.TrySetResult();
    }
}
