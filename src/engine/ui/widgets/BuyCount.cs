namespace Engine;

/// <summary>
/// How many steps one press buys. A tap unfolds the choices beside it, so that the next one on the same place folds them
/// again; after a choice they fold by themselves.
/// </summary>
public sealed class BuyCount : Overlay
{
    const float SecondsAfterChoice = 5;

    readonly string[] choices;
    readonly Label label = new("", TextStyle.Small.Black);
    readonly Row strip = new()
    {
        Gap = 8, Padding = 12, Ground = Skin.DeepWell, Top = -12, IsVisible = false,
    };
    Motion? folding;

    public BuyCount(string[] choices, int chosen)
    {
        this.choices = choices;
        (MinWidth, Height, SinksIn, Ground) = (190, 100, true, Skin.Slab(Skin.Cream, 28));
        Children =
        [
            new Row
            {
                Gap = 12, Justify = Justify.Center, Padding = (14, 6, 14, 16), Children = [label, new Chevron()],
            },
            strip,
        ];
        OnClick = () =>
        {
            if (strip.IsVisible)
                Fold();
            else
                Unfold();
        };
        Chosen = chosen;
    }

    public Action<int>? OnChoose { get; set; }

    public int Chosen { get; set => (field, label.Text) = (value, choices[value]); }

    void Fold()
    {
        folding?.Stop();
        strip.IsVisible = false;
    }

    void Unfold()
    {
        (strip.Children, strip.IsVisible, strip.Width) = (Strip(choices, Chosen, Choose), true, Auto);
        // It reaches far beyond the button, whose width would cut the words short.
        strip.Width = strip.Measure(float.PositiveInfinity, Height).Width;
        strip.Right = Size.Width + 12;
    }

    void Choose(int choice)
    {
        Chosen = choice;
        Unfold();
        folding?.Stop();
        folding = Tween(SecondsAfterChoice, Ease.Linear, part => strip.IsVisible = part < 1);
        OnChoose?.Invoke(choice);
    }

    public static List<Node> Strip(string[] choices, int chosen, Action<int> choose) =>
    [.. choices.Select((text, index) =>
        new Button(text, index == chosen ? Skin.Jade : Skin.Cream, size: ButtonSize.Small)
        {
            MinWidth = 130, Padding = (26, 6, 26, 16), OnClick = () => choose(index),
        })];
}
