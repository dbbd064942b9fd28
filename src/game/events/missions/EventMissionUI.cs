/*
 * Lays out a banner, a bar of tools and a scrolled list, and turns presses into row numbers
 * without knowing what a mission or reward is. The owner sets ShowRow, then calls Show with a
 * Look; Show writes the head and refreshes the rows, which are filled through ShowRow. Presses on
 * rows come out through emitters that carry the entry's number, while the button for all of them
 * carries none. FirstRow is read at the first layout only, so it has to be set before that.
 */
namespace OSTREL.InGame;

/// <summary>The missions of an event, with their rewards.</summary>
public sealed class EventMissionUI : Column
{
    /// <param name="TimeLeft">Empty for what never ends.</param>
    /// <param name="Period">How often the missions begin anew; empty for once.</param>
    /// <param name="Points">What was collected, or null where nothing is.</param>
    public readonly record struct Look(
        string Text, string Icon, string TimeLeft, string Period, int? Points, bool CanReceiveAll, int Rows)
    {
        /// <summary>How many rows are done. Where points are collected, each of them lights a lantern.</summary>
        public int Lit { get; init; }
    }

    readonly Label text = new("", TextStyle.Body.Bold) { IsOutlined = true, Lines = 4 };
    readonly Icon icon = new("", 190);
    readonly Chip timeLeft = new("", Skin.Brass2, "hourglass");
    readonly Chip period = new("", Skin.Base, "refresh");
    readonly Label points = new("", TextStyle.Big);
    readonly Label pointWords = new("", TextStyle.Body) { Colour = Skin.Text2 };
    readonly Row collected;
    /// <summary>
    /// Hidden until Show gets a Look with points.
    /// </summary>
    readonly Row lanterns = new() { Justify = Justify.Center, Gap = 34, IsVisible = false };
    readonly Button all = new(Localizer.GetString("EVENT_RECEIVE_ALL"), size: ButtonSize.Small)
    {
        Name = "Receive all",
    };
    readonly Row tools;
    readonly ScrollView list;
    readonly Repeat<EventMissionCellUI> rows;
    readonly Emitter<int> onReceiveClick = new(), onHintClick = new(), onGoClick = new(), onRewardClick = new();
    /// <summary>
    /// Set by the first layout. Later layouts then leave the list where the player has scrolled it.
    /// </summary>
    bool isPlaced;

    public EventMissionUI()
    {
        (Gap, Shrink) = (24, 1);
        // ShowRow is looked up at each call, so it may be set after construction; while it is
        // null, rows stay unfilled.
        rows = new(MakeRow, (row, place) => ShowRow?.Invoke(row, place))
        {
            RowHeight = EventMissionCellUI.RowHeight, LineGap = 16,
        };
        collected = new()
        {
            Gap = 16, Grow = 1, Children = [new Icon("treasure_point", 80), pointWords, points],
        };
        tools = new() { Gap = 16, Height = 112, Justify = Justify.End, Children = [collected, all] };
        list = new(rows) { Inset = (18, 18, 18, 26), Grow = 0, Shrink = 1 };
        Children =
        [
            new Column
            {
                Padding = (40, 28), Gap = 20, Ground = Banner, Children =
                [
                    new Row
                    {
                        Gap = 24, Children =
                        [
                            new Column
                            {
                                Grow = 1, Shrink = 1, Gap = 16,
                                Children = [new Row { Gap = 12, Children = [timeLeft, period] }, text],
                            },
                            icon,
                        ],
                    },
                    lanterns,
                ],
            },
            tools, Way,
            new Column { Shrink = 1, Ground = Skin.Well, Children = [list] },
        ];
    }

    /// <summary>Fills a row that comes into view.</summary>
    public Action<EventMissionCellUI, int>? ShowRow { get; set; }

    public Listenable<int> OnReceiveClick => onReceiveClick;
    public Listenable<int> OnHintClick => onHintClick;
    public Listenable<int> OnGoClick => onGoClick;
    public Listenable<int> OnRewardClick => onRewardClick;
    public Listenable<Unit> OnAllClick => all.ToListenable();

    /// <summary>The button that leads to the dungeon where it all happens.</summary>
    public Button Way { get; } = new(" ", Skin.Violet, "event_treasure") { Name = "Way", IsVisible = false };

    public void Show(Look look)
    {
        (text.Text, icon.Image) = (look.Text, look.Icon);
        (timeLeft.Text, timeLeft.IsVisible) = (
            Localizer.GetStringFormat("SHOP_Common_LEFT", look.TimeLeft), look.TimeLeft.Length > 0);
        (period.Text, period.IsVisible) = (look.Period, look.Period.Length > 0);
        (points.Text, collected.IsVisible) = ($"{look.Points:#,0}", look.Points is not null);
        pointWords.Text = Localizer.GetString("EVENT_POINTS");
        (all.IsVisible, all.Grow) = (look.CanReceiveAll, collected.IsVisible ? 0 : 1);
        // With neither points nor the button for all, the whole bar goes, for its fixed height
        // would leave a gap.
        tools.IsVisible = look.CanReceiveAll || look.Points is not null;
        // Zero points still show the lanterns, all of them dim if no row is done; only null hides
        // them.
        lanterns.IsVisible = look.Points is not null;
        // One lantern for each row, the first Lit of them bright. With 5 rows and Lit 2, places 0
        // and 1 have full opacity and places 2 to 4 have 0.4.
        lanterns.Children =
        [
            .. Enumerable.Range(0, lanterns.IsVisible ? look.Rows : 0)
                .Select(place => new Icon("treasure_point", 96) { Opacity = place < look.Lit ? 1 : 0.4f }),
        ];
        rows.Count = look.Rows;
        // The count may be the same while the contents have changed, so the rows are asked for
        // again.
        rows.Refresh();
    }

    /// <summary>The row that can be seen when the window opens.</summary>
    public int FirstRow { get; set; }

    /// <summary>The row's reward, if the row can be seen.</summary>
    public Node? RewardOf(int row) =>
        rows.Views.FirstOrDefault(view => view.IsVisible && rows.EntryOf(view) == row)?.Reward;

    protected override void ArrangeInside(SKRect inside)
    {
        // This has to come first: TopRow reads the sizes of the list and of its rows, which are
        // only known once they are arranged.
        base.ArrangeInside(inside);
        if (!isPlaced)
            list.Offset = TopRow * Pitch;
        isPlaced = true;
    }

    /// <summary>
    /// From the top of one row to the top of the next: 190 + 16 = 206. In a list 800 high, FirstRow
    /// 2 ends at 3 * 206 = 618 and fits, so TopRow is 0. FirstRow 5 would end at 1236, so the list
    /// starts at row 5, or sooner if too few rows follow to fill it.
    /// </summary>
    float Pitch => EventMissionCellUI.RowHeight + rows.LineGap;

    /// <summary>Whoever sees a whole row on top does not wonder what he has missed.</summary>
    int TopRow => (FirstRow + 1) * Pitch <= list.Size.Height
        ? 0
        : Math.Min(FirstRow, (int)((rows.Size.Height + list.Inset.High - list.Size.Height) / Pitch));

    EventMissionCellUI MakeRow()
    {
        var row = new EventMissionCellUI();
        // EntryOf is asked at the press and not now, because a view can stand for another entry
        // after scrolling.
        row.OnReceiveClick.Listen(_ => onReceiveClick.Emit(rows.EntryOf(row)));
        row.OnGoClick.Listen(_ => onGoClick.Emit(rows.EntryOf(row)));
        row.OnHintClick.Listen(_ => onHintClick.Emit(rows.EntryOf(row)));
        row.Reward.OnClick = () => onRewardClick.Emit(rows.EntryOf(row));
        return row;
    }

    static readonly Ground Banner = (painter, node) =>
    {
        painter.Fill(node.Box, 36, Skin.Ink);
        // Drawn over the ink and 6 smaller on each side, which leaves the ink as a rim.
        painter.FadeAcross(SKRect.Inflate(node.Box, -6, -6), 30, Skin.Base, new(0xFF2FA39A));
    };
}
