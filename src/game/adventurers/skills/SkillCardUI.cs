namespace OSTREL.InGame;

/// <summary>A skill to compare with another one.</summary>
public sealed class SkillCardUI : Column
{
    /// <param name="Quality">How strong it is among its kind, from 0 to 1; nothing where none compares.</param>
    /// <param name="Worth">What it does for the whole party.</param>
    /// <param name="Text">In a sentence, where there is room for one.</param>
    public sealed record Look(
        string Icon, string Name, string Effect, float? Quality, Worth Worth = default, string Text = "")
    {
        /// <summary>It is made for people of whom none is in the party.</summary>
        public bool HelpsNobody => Worth is { Benefit: Benefit.Damage, Share: < 1e-6 };
    }

    public SkillCardUI(string title, Look look)
    {
        (Grow, Gap, Padding, Align, Ground) = (1, 10, (28, 24, 28, 34), Align.Center, Skin.Card);
        Children =
        [
            new Label(title, TextStyle.Small.Bold) { Colour = Skin.Text2 }, new Icon(look.Icon, 190),
            new Label(look.Name, TextStyle.Strong) { TextAlign = Align.Center, Lines = 2, MinHeight = 60, Least = 36 },
            new Label(look.Effect, TextStyle.Body) { TextAlign = Align.Center, Lines = 2, MinHeight = 96 },
            new Label(look.Text, TextStyle.Body)
            {
                Colour = Skin.Text2, TextAlign = Align.Center, Lines = 3, IsVisible = look.Text.Length > 0,
            },
            // "+0%" in the place of praise would only puzzle whoever has just learnt it.
            look.HelpsNobody
                ? new Label(Localizer.GetString("CARE_HELPS_NOBODY"), TextStyle.Small.Bold)
                {
                    Colour = Skin.Text2, TextAlign = Align.Center, Lines = 2, Least = 28,
                }
                : new WorthUI(look.Worth),
            new SkillQualityUI(look.Quality),
        ];
    }
}
