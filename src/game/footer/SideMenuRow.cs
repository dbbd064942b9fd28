namespace OSTREL.InGame;

/// <summary>One way out of the dungeon's menu. It folds the menu.</summary>
sealed class SideMenuRow : Row
{
    readonly RoundButton sign;

    public SideMenuRow(string icon, string label)
    {
        sign = new(icon, size: 96) { IsInert = true };
        (Height, Gap, Padding, SinksIn) = (128, 28, (20, 0, 36, 0), true);
        Children = [sign, new Label(Localizer.GetString(label), TextStyle.Strong)];
        OnClick = () => Screen?.CloseTip();
    }

    public int News { get => sign.News; set => sign.News = value; }
}
