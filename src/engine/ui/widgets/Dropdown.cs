namespace Engine;

/// <summary>One of many, unfolded in a list of at most six rows.</summary>
public sealed class Dropdown : Row
{
    readonly string[] choices;
    readonly Label label = new("", TextStyle.Body.Bold) { Grow = 1 };

    public Dropdown(string[] choices, int chosen = 0, string prefix = "")
    {
        (this.choices, Prefix) = (choices, prefix);
        (Height, Padding, SinksIn, Ground) = (100, (36, 6, 30, 14), true, Skin.Slab(Skin.Cream, 26, hasGlint: false));
        Children = [label, new Chevron()];
        OnClick = Unfold;
        Chosen = chosen;
    }

    public string Prefix { get; }
    public Action<int>? OnChoose { get; set; }
    public int Chosen { get; set => (field, label.Text) = (value, Prefix + choices[value]); }

    /// <summary>The choice itself.</summary>
    public string Text => choices[Chosen];

    void Unfold()
    {
        var rows = choices.Select((text, index) => (Node)new Row
        {
            Height = 92, Padding = (30, 0), OnClick = () => Choose(index),
            Ground = Skin.Plain(index == Chosen ? new(0xFFD5F3E4) : Skin.White, 16),
            Children = [new Label(text, TextStyle.Body) { Grow = 1 }, new Icon(index == Chosen ? "done" : "", 52)],
        }).ToList();
        Screen!.ShowMenu(this, new Column
        {
            Width = Size.Width, Height = Math.Min(6, choices.Length) * 92 + 24, Padding = 12,
            Ground = Skin.Ringed(Skin.White, 26, 6),
            Children = [new ScrollView(rows)],
        });
    }

    void Choose(int index)
    {
        Chosen = index;
        Screen!.CloseTip();
        OnChoose?.Invoke(index);
    }
}
