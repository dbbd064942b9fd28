namespace OSTREL.InGame;

/// <summary>One thing that comes home: how much, what it is, and a word about it.</summary>
public sealed class PopupPrestigeRewardCellUI : Overlay
{
    readonly Label rewardName;
    readonly Label note = new("", TextStyle.Caption) { Colour = Skin.Text2, Least = 26 };
    readonly RoundButton info = new("info", Skin.Azure, 68) { Right = 14, Top = 14 };

    /// <param name="amount">Shows the number in its own way.</param>
    public PopupPrestigeRewardCellUI(string icon, string name, Node amount, bool hasInfo = true)
    {
        rewardName = new(name, TextStyle.Small.Bold);
        if (hasInfo)
            amount.Margin = (0, 0, 66, 0); // long numbers shrink before they reach the button
        (Height, Grow, Ground, info.IsVisible) = (196, 1, Skin.Card, hasInfo);
        Children =
        [
            new Row
            {
                Gap = 20, Padding = (22, 20, 22, 30),
                Children =
                [
                    new Icon(icon, 124), new Column { Grow = 1, Shrink = 1, Children = [amount, rewardName, note] },
                ],
            },
            info,
        ];
    }

    public Listenable<Unit> InfoButton => info.ToListenable();
    public string Note { set => (note.Text, note.IsVisible) = (value, value.Length > 0); }
}
