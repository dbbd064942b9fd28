namespace OSTREL.InGame;

/// <summary>Hangs at the enemy's name for a moment: its rank on a pennant, or the blow that it calls.</summary>
sealed class NameBanner : Row
{
    static readonly Ground Pennant = Skin.Pennant(Skin.Vermilion, 6, ring: 5);

    readonly Label words = new("", TextStyle.Strong) { IsOutlined = true, Least = 36, Shrink = 1 };
    Motion? staying;

    public NameBanner() => (Height, Shrink, IsVisible, Children) = (64, 1, false, [words]);

    public void Show(string text, float seconds, bool isCall)
    {
        // On a sheet a call would look like a button.
        (words.Text, words.Colour) = (text, isCall ? Skin.BadOnPetrol : null);
        (Ground, Padding) = isCall ? (null, default) : (Pennant, (24, 0, 24, 8));
        IsVisible = true;
        // A call that pops up would swell over the skull beside it.
        _ = isCall ? SlideFrom(-24, 0.2f) : Pop();
        staying?.Stop();
        staying = Tween(seconds, Ease.Linear, part => IsVisible = part < 1);
    }

    public void Hide()
    {
        staying?.Stop();
        IsVisible = false;
    }
}
