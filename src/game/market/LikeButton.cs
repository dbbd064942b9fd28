namespace OSTREL.InGame;

/// <summary>A heart, and how many have given theirs.</summary>
public sealed class LikeButton : Row
{
    readonly Icon heart = new("heart", 52);
    readonly Label hearts = new("", TextStyle.Caption.Black);

    public LikeButton()
    {
        (Height, Width, Gap, Padding, Justify) = (108, 176, 6, (12, 4, 12, 16), Justify.Center);
        (SinksIn, Name, Children) = (true, "Like", [heart, hearts]);
    }

    /// <param name="isOwn">Nobody likes his own offers, but he sees how many do.</param>
    public void Show(int count, bool isLiked, bool isOwn)
    {
        (hearts.Text, heart.Opacity) = ($"{Math.Min(count, 999)}", isLiked || isOwn ? 1 : 0.35f);
        (IsInert, Ground) = (isOwn, isOwn ? null : Skin.Slab(Skin.Cream, 28, hasGlint: false));
    }
}
