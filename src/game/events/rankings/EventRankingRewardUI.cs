/*
 * Lists the divisions of a ranking as cards of prizes, below a line with the player's own rank.
 * Show builds the whole tree anew, with DivisionOf making the cards and PrizeOf the prizes in
 * them. A press comes out of OnRewardClick as two indices, so the listener must keep divisions and
 * rewards in the order given to Show.
 */
namespace OSTREL.InGame;

/// <summary>What the places of a ranking are worth, best first.</summary>
public sealed class EventRankingRewardUI : Column
{
    /// <param name="HasDetail">A press tells more.</param>
    public readonly record struct Reward(string Icon, int Rarity, string Count, string Name, bool HasDetail);
    public readonly record struct Division(string Ranks, bool IsMine, Reward[] Rewards);

    /// <param name="MyRank">0 for a player without a place.</param>
    public readonly record struct Look(uint MyRank, Division[] Divisions);

    /// <summary>
    /// Four prizes and the three gaps of 16 between them take 4 × 244 + 3 × 16 = 1024; a card with
    /// less room inside wraps the fourth.
    /// </summary>
    const float PrizeWidth = 244; // four in a row

    readonly Emitter<(int Division, int Reward)> onRewardClick = new();

    public EventRankingRewardUI() => (Gap, Shrink) = (20, 1);

    public Listenable<(int Division, int Reward)> OnRewardClick => onRewardClick;

    public void Show(Look look) => Children =
    [
        new Label(
            look.MyRank > 0
                ? Localizer.GetStringFormat("EVENT_RANKING_MINE", look.MyRank)
                : Localizer.GetString("EVENT_RANKING_NONE"),
            TextStyle.Body.Bold)
        {
            TextAlign = Align.Center, Lines = 3,
        },
        new ScrollView([.. look.Divisions.Select(DivisionOf)])
        {
            Gap = 20, Inset = (16, 16, 16, 24), Margin = (-16, 0), Grow = 0, Shrink = 1, Ground = Skin.Well,
        },
    ];

    /// <summary>
    /// Here place is the index in look.Divisions, counted from 0, and not a rank; it becomes the
    /// first half of the emitted pair.
    /// </summary>
    Column DivisionOf(Division division, int place) => new()
    {
        Padding = (28, 20, 28, 32), Gap = 16, Ground = division.IsMine ? Skin.ChosenCard : Skin.Card,
        Children =
        [
            new Row
            {
                Gap = 12, Children =
                [
                    new Icon("Event_Ranking_Icon", 64),
                    new Label(division.Ranks, TextStyle.Price) { Colour = division.IsMine ? Skin.Good : null },
                ],
            },
            new Row
            {
                Gap = 16, LineGap = 16, Wraps = true, Align = Align.Start,
                Children = [.. division.Rewards.Select((reward, index) => PrizeOf(reward, (place, index)))],
            },
        ],
    };

    /// <summary>
    /// Each handler captures its own pair: the third prize of the second division emits (1, 2).
    /// Without a detail OnClick is null, so a press emits nothing.
    /// </summary>
    Column PrizeOf(Reward reward, (int, int) place) => new()
    {
        Width = PrizeWidth, Gap = 8, Align = Align.Center, Name = reward.Name,
        OnClick = reward.HasDetail ? () => onRewardClick.Emit(place) : null,
        Children =
        [
            new ItemPicture(reward.Icon, reward.Rarity, reward.Count, 180),
            new Label(reward.Name, TextStyle.Caption) { Lines = 2, TextAlign = Align.Center, MaxWidth = PrizeWidth },
        ],
    };
}
