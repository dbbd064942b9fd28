namespace Engine;

/// <summary>How many steps one press buys. A tap unfolds the other choices beside it.</summary>
public sealed class BuyCount : Row
{
    readonly string[] choices;
    readonly Label label = new("", TextStyle.Small.Black);

    public BuyCount(string[] choices, int chosen)
    {
        this.choices = choices;
        (MinWidth, Height, SinksIn, Ground) = (190, 100, true, Skin.Slab(Skin.Cream, 28));
        (Gap, Justify, Padding) = (12, Justify.Center, (24, 6, 24, 16));
        Children = [label, new Chevron()];
        OnClick = () => Screen!.ShowBeside(this, Others());
        Chosen = chosen;
    }

    public Action<int>? OnChoose { get; set; }

    public int Chosen { get; set => (field, label.Text) = (value, choices[value]); }

    /// <summary>How far the other choices reach up over the button, so that they cover whole lines.</summary>
    public float Above { get; init; } = 12;

    /// <summary>
    /// The other choices. Without the one that the button shows already, they leave the number at the left free.
    /// </summary>
    public Row Others() => new()
    {
        Gap = 8, Padding = (12, Above, 12, 38), Ground = Skin.DeepWell, Children =
        [
            .. Enumerable.Range(0, choices.Length).Where(choice => choice != Chosen).Select(choice =>
                new Button(choices[choice], Skin.Cream, size: ButtonSize.Small)
                {
                    MinWidth = 130, Padding = (26, 6, 26, 16), OnClick = () => Choose(choice),
                }),
        ],
    };

    void Choose(int choice)
    {
        Chosen = choice;
        Screen!.CloseTip();
        OnChoose?.Invoke(choice);
    }
}
