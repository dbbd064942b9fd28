namespace OSTREL.InGame;

/// <summary>Hangs at the enemy's name for a moment: its rank on a pennant, or the blow that it calls.</summary>
sealed class NameBanner : Row
{
    static readonly Ground Pennant = Skin.Pennant(Skin.Vermilion, 6, ring: 5), Balloon = Skin.Ringed(Skin.Paper, 30);

    readonly Label words = new("", TextStyle.Strong) { Least = 36, Shrink = 1 };
    Motion? staying;

    public NameBanner() => (Height, Shrink, IsVisible, Children) = (64, 1, false, [words]);

    public void Show(string text, float seconds, bool isCall)
    {
        (words.Text, words.IsOutlined, words.Colour) = (text, !isCall, isCall ? Skin.Bad : null);
        (Ground, Padding) = isCall ? (Balloon, (28, 0, 28, 0)) : (Pennant, (24, 0, 24, 8));
        IsVisible = true;
        _ = Pop();
        staying?.Stop();
        staying = Tween(seconds, Ease.Linear, part => IsVisible = part < 1);
    }

    public void Hide()
    {
        staying?.Stop();
        IsVisible = false;
    }
}
