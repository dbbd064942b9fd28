namespace OSTREL.InGame;

/// <summary>A page of a ranking, and the player's own place above it.</summary>
public sealed class EventRankingUI : Column
{
    /// <param name="Mine">Null for a player without a place.</param>
    /// <param name="Next">Whom he overtakes next, and how; empty where nobody is ahead.</param>
    public readonly record struct Look(
        string Text, EventRankingCellUI.Look? Mine, string Next, EventRankingCellUI.Look[] Rows, int Page,
        int MaxPage, string UpdatedAt, bool IsLoading, bool HasRewards);

    const float Gaps = 16;

    /// <summary>How many neighbours can be seen above the player's own place.</summary>
    const int RowsAbove = 3;

    readonly Label text = new("", TextStyle.Small) { Lines = 4, Colour = Skin.Slate, TextAlign = Align.Center };
    readonly EventRankingCellUI mine = new() { Margin = (0, 14), Name = "Mine" };
    readonly Label next = new("", TextStyle.Body.Bold)
    {
        Lines = 3, Grow = 1, Shrink = 1, Colour = Skin.Good,
    };
    readonly Label none = new(Localizer.GetString("EVENT_RANKING_NONE"), TextStyle.Body)
    {
        Lines = 3, TextAlign = Align.Center,
    };
    readonly Button rewards = new(
        Localizer.GetString("EVENT_RANKING_REWARDS"), Skin.Azure, "box_gold", ButtonSize.Small)
    {
        Name = "Rewards",
    };
    readonly Repeat<EventRankingCellUI> rows;
    readonly ScrollView list;
    readonly LoadingMark waiting = new();
    readonly Button back = new("", Skin.Azure, "arrow_left") { Name = "Last page" };
    readonly Button on = new("", Skin.Azure, "arrow_right") { Name = "Next page" };
    readonly Label page = new("", TextStyle.Strong) { TextAlign = Align.Center };
    readonly Label updated = new("", TextStyle.Note) { TextAlign = Align.Center, Colour = Skin.Text2 };
    readonly Emitter<int> onPageClick = new();
    Look shown;

    public EventRankingUI()
    {
        (Gap, Shrink) = (20, 1);
        rows = new(() => new(), (row, place) => row.Show(shown.Rows[place]))
        {
            RowHeight = EventRankingCellUI.RowHeight, LineGap = Gaps,
        };
        list = new(rows) { Inset = (16, 16, 16, 24) };
        mine.OnClick = GoToNeighbours;
        (back.OnClick, on.OnClick) = (() => onPageClick.Emit(shown.Page - 1), () => onPageClick.Emit(shown.Page + 1));
        Children =
        [
            text, mine, none,
            new Row { Gap = 24, Justify = Justify.Center, Children = [next, rewards, Way] },
            // As high for a short page as for a long one, so that the arrows stay under the finger.
            new Overlay { Height = 1180, Shrink = 1, Ground = Skin.Well, Children = [list, waiting.With(Middle)] },
            new Row
            {
                Gap = 24, Children = [back, new Column { Grow = 1, Shrink = 1, Children = [page, updated] }, on],
            },
        ];
    }

    public Listenable<int> OnPageClick => onPageClick;
    public Listenable<Unit> OnRewardClick => rewards.ToListenable();

    /// <summary>The button that leads to the dungeon that counts.</summary>
    public Button Way { get; } = new(" ", Skin.Violet, "event_treasure", ButtonSize.Small)
    {
        Name = "Way", IsVisible = false,
    };

    public void Show(Look look)
    {
        var isNewPage = look.Page != shown.Page;
        shown = look;
        (text.Text, rewards.IsVisible) = (look.Text, look.HasRewards);
        (mine.IsVisible, none.IsVisible) = (look.Mine is not null, look.Mine is null);
        (next.Text, next.IsVisible) = (look.Next, look.Next.Length > 0);
        if (look.Mine is { } own)
            mine.Show(own);
        rows.Count = look.Rows.Length;
        rows.Refresh();
        if (isNewPage)
            list.Offset = (EventRankingCellUI.RowHeight + Gaps)
                * (Array.FindIndex(look.Rows, row => row.IsMine) - RowsAbove);
        (waiting.IsVisible, list.Opacity) = (look.IsLoading, look.IsLoading ? 0.35f : 1);
        back.IsEnabled = !look.IsLoading && look.Page > 1;
        on.IsEnabled = !look.IsLoading && look.Page < look.MaxPage;
        page.Text = look.MaxPage > 0 ? $"{look.Page:#,0} / {look.MaxPage:#,0}" : "";
        updated.Text = look.UpdatedAt;
    }

    /// <summary>Turns to the player's page. Only the last page is shorter than the others.</summary>
    void GoToNeighbours()
    {
        if (shown is { Mine: { } own, IsLoading: false } && shown.Page < shown.MaxPage)
            onPageClick.Emit((own.Rank - 1) / shown.Rows.Length + 1);
    }

    static void Middle(Node node) => node.Self = Align.Center;
}
