namespace OSTREL.SpendingWallet;

/// <summary>Twelve numbered words in two columns, to be read downwards.</summary>
public sealed class WordsUI : Row
{
    public const int Count = 12;

    readonly Label[] words =
    [
        .. Enumerable.Range(0, Count).Select(_ => new Label("", TextStyle.Strong) { Grow = 1, Least = 32 }),
    ];

    /// <param name="onTap">Gets the place of a word, from 0.</param>
    public WordsUI(Action<int>? onTap = null)
    {
        (Gap, Align) = (20, Align.Start);
        Children = [Half(0, onTap), Half(Count / 2, onTap)];
    }

    /// <summary>Where words are missing, lines wait for them.</summary>
    public void Show(IReadOnlyList<string> shown)
    {
        for (var i = 0; i < Count; i++)
            words[i].Text = i < shown.Count ? shown[i] : "";
    }

    Column Half(int first, Action<int>? onTap) => new()
    {
        Grow = 1, Gap = 12,
        Children = [.. words.Skip(first).Take(Count / 2).Select((word, index) => new Row
        {
            Name = $"Place{first + index + 1}", SinksIn = onTap is not null,
            OnClick = onTap is null ? null : () => onTap(first + index),
            Height = 92, Padding = (24, 0, 20, 0), Gap = 20, Ground = Skin.Plain(Skin.Hollow, 24),
            Children =
            [
                new Label($"{first + index + 1}", TextStyle.Small.Bold)
                {
                    Colour = Skin.Text2, Width = 48, TextAlign = Align.End,
                },
                word,
            ],
        })],
    };
}
