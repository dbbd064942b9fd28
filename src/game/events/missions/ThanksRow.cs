namespace OSTREL.InGame;

/// <summary>What the player has done, and what he gets for it.</summary>
public sealed class ThanksRow : Row
{
    public ThanksRow(EventMissionCellUI.Look done)
    {
        (Width, Gap, Padding, Ground) = (1140, 24, (28, 14, 20, 24), Skin.Card);
        Children =
        [
            new Icon("check", 60),
            new Label(done.Text, TextStyle.Body.Bold) { Grow = 1, Shrink = 1, Lines = 2 },
            new ItemPicture(done.Icon, done.Rarity, done.Count, size: 120),
        ];
    }
}
