namespace OSTREL.InGame;

/// <summary>A code that others need to know, and a button that copies it.</summary>
public sealed class CodeUI : Row
{
    readonly Label code = new("", TextStyle.Caption);
    readonly Button copy = new("", Skin.Azure, "copy", ButtonSize.Small) { Name = "Copy" };

    /// <param name="label">Says whose code it is.</param>
    public CodeUI(string label)
    {
        (Height, Gap, Padding, Ground) = (140, 16, (36, 0, 16, 0), Skin.Well);
        Children =
        [
            new Column
            {
                Grow = 1, Gap = 4,
                Children = [new Label(Localizer.GetString(label), TextStyle.Small) { Colour = Skin.Text2 }, code],
            },
            copy,
        ];
    }

    public string Code
    {
        get => code.Text;
        set => code.Text = value;
    }

    public Listenable<Unit> OnCopy => copy.ToListenable();
}
