namespace OSTREL.InGame;

/// <summary>A code that others need to know, and a button that copies it.</summary>
public sealed class CodeUI : Row
{
    const int Shown = 9;

    readonly Label code = new("", TextStyle.Strong);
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
                Children = [new Label(Localizer.GetString(label), TextStyle.Note) { Colour = Skin.Text2 }, code],
            },
            copy,
        ];
    }

    /// <summary>Its beginning is enough to recognise it; nobody types the rest.</summary>
    public string Code
    {
        get;
        set => (field, code.Text) = (value, value.Length > Shown + 4 ? $"{value[..Shown]}…" : value);
    } = "";

    public Listenable<Unit> OnCopy => copy.ToListenable();
}
