namespace OSTREL.Title;

/// <summary>Whether the field will do at whose right end it lies.</summary>
sealed class CheckMark : Overlay
{
    readonly Seal ok = new(64);
    readonly Icon notYet = new("warning", 64);

    public CheckMark()
    {
        (Width, Height, Right, Top, IsInert) = (64, 64, 28, 24, true);
        Children = [ok, notYet];
        Hide();
    }

    public void Show(bool isOk) => (ok.IsVisible, notYet.IsVisible) = (isOk, !isOk);
    public void Hide() => ok.IsVisible = notYet.IsVisible = false;
}
