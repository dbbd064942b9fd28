namespace OSTREL.DEBUG;

/// <summary>A text to take along.</summary>
public sealed class DebugCopyButtonUI : Window
{
    public DebugCopyButtonUI(string title, string content) : base(title)
    {
        Gap = 32;
        Body =
        [
            new ScrollView(new Label(content, TextStyle.Note) { Lines = 200 }) { Grow = 0, Shrink = 1 },
            new Button("Copy", Skin.Azure, "copy")
            {
                OnClick = () =>
                {
                    Screen!.Clipboard.Write(content);
                    _ = Close();
                },
            },
        ];
    }
}
