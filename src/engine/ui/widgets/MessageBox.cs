namespace Engine;

/// <summary>A question with two answers. Awaiting it gives true for the action.</summary>
public sealed class MessageBox : Window
{
    readonly TaskCompletionSource<bool> answer = new();

    public MessageBox(string title, string text, string action, string? wayBack = null) : base(title, 1040)
    {
        Gap = 40;
        CloseButton.IsVisible = false;
        OnEscape = wayBack is null ? null : () => Answer(false);
        Body =
        [
            new Label(text, TextStyle.Strong.Medium) { TextAlign = Align.Center, Lines = 5 },
            new Row
            {
                Gap = 24,
                Children =
                [
                    new Button(wayBack ?? "", Skin.Cream)
                    {
                        Grow = 1, IsVisible = wayBack is not null, OnClick = () => Answer(false),
                    },
                    new Button(action) { Grow = 1, OnClick = () => Answer(true) },
                ],
            },
        ];
    }

    public Task<bool> Ask(Screen screen)
    {
        _ = screen.Open(this);
        return answer.Task;
    }

    void Answer(bool isYes)
    {
        _ = Close();
        answer.TrySetResult(isYes);
    }
}
