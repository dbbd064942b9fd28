namespace OSTREL.Films;

/// <summary>The red cloth that says what a film is about.</summary>
sealed class FilmTitle : Row
{
    /// <param name="isName">Of somebody, and larger than anything else.</param>
    public FilmTitle(string words, bool isName = false)
    {
        (Ground, Overhang, Justify, IsLayer) = (Skin.Pennant(Skin.Vermilion, hasRod: true), 64, Justify.Center, true);
        (Top, Height, MinWidth, MaxWidth) = isName ? (84, 160, 460, 1180) : (70, 148, 460, 1100);
        Padding = (105, 14, 105, isName ? 44 : 40);
        Children = [new Label(words, isName ? TextStyle.Big : TextStyle.Title) { IsOutlined = true, Least = 44 }];
    }
}
