namespace OSTREL.InGame;

/// <summary>One way out of the dungeon's menu. It folds the menu.</summary>
sealed class SideMenuRow : Row
{
    readonly RoundButton sign;

    public SideMenuRow(string icon, string label)
    {
        sign = new(icon, size: 108) { IsInert = true };
        (Height, Gap, Padding, Ground, SinksIn) = (148, 28, (24, 0, 40, 8), Skin.Card, true);
        Children = [sign, new Label(Localizer.GetString(label), TextStyle.Strong)];
        OnClick = () => Screen?.CloseTip();
    }

    public int News { get => sign.News; set => sign.News = value; }
}
