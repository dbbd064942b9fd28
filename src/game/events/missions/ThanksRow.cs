namespace OSTREL.InGame;

/// <summary>What the player has done, and what he gets for it.</summary>
public sealed class ThanksRow : Row
{
    /// <param name="reward">What it is called, and what it is good for if that is not plain.</param>
    public ThanksRow(EventMissionCellUI.Look done, string reward)
    {
        (Width, Gap, Padding, Ground) = (1140, 24, (28, 14, 20, 24), Skin.Card);
        Children =
        [
            new Icon("done", 60),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(done.Text, TextStyle.Body.Bold) { Least = 34 },
                    new Label(reward, TextStyle.Small) { Colour = Skin.Text2, Least = 30, Lines = 3 },
                ],
            },
            new ItemPicture(done.Icon, done.Rarity, done.Count, size: 120),
        ];
    }
}
