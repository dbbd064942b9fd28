/*
 * Shows one entry of a ranking: its rank, the name above the time, and how far it has come. Show
 * sets all that depends on the look anew, so a cell can be reused for another entry without traces
 * of the last one.
 */
namespace OSTREL.InGame;

/// <summary>A guild and how deep it has come.</summary>
public sealed class EventRankingCellUI : Row
{
    public readonly record struct Look(int Rank, string Name, string Reach, string Time, bool IsMine);

    public const float RowHeight = 132;

    static readonly SKColor[] Medals = [Skin.Brass, new(0xFFB4C3C9), new(0xFFD9966A)];

    readonly Label rank = new("", TextStyle.Price) { Least = 34, TextAlign = Align.Center };
    readonly Overlay medal = new() { Width = 136, Height = 84 };
    readonly Label name = new("", TextStyle.Body.Black);
    readonly Label time = new("", TextStyle.Note) { Colour = Skin.Text2 };
    readonly Label reach = new("", TextStyle.Body.Bold);

    public EventRankingCellUI()
    {
        (Height, Gap, Padding) = (RowHeight, 24, (18, 8, 32, 18));
        medal.Children = [rank];
        Children = [medal, new Column { Grow = 1, Shrink = 1, Children = [name, time] }, reach];
    }

    public void Show(Look look)
    {
        (rank.Text, name.Text, time.Text, reach.Text) = ($"{look.Rank:#,0}", look.Name, look.Time, look.Reach);
        // Ranks 1 to 3 take Medals[0] to Medals[2]; other ranks, 0 included, get null, which also
        // clears an earlier medal.
        medal.Ground = look.Rank is >= 1 and <= 3 ? Skin.Ringed(Medals[look.Rank - 1], 42) : null;
        rank.Colour = name.Colour = look.IsMine ? Skin.Good : null;
        Ground = look.IsMine ? Skin.ChosenCard : Skin.Card;
    }
}
