/*
 * Draws the list of adventurers with its controls for sort, order and filter, and passes on what
 * the player presses. Show sets the counts and the state of the controls, while the cards
 * themselves come from Find, which the grid asks place by place. Presses leave as events and do
 * not change the list here: the owner answers them with another Show. Find has to be set before
 * Show for cards to have content, since at first it knows nobody.
 */
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>All adventurers of the player, thousands of them, three in a row.</summary>
public sealed class AdventurerListGroupUI : Column
{
    /// <summary>What the list of adventurers was opened for.</summary>
    public enum OpenType { Normal, Swap, Sell, Farewell, Introduce }

    /// <param name="Filters">How many kinds of filter leave somebody out.</param>
    /// <param name="HasFailed">A part of the list could not be read.</param>
    public readonly record struct Look(
        OpenType OpenType, SortType Sort, OrderBy Order, int Filters, int Count, bool HasFailed);

    /// <summary>
    /// Used for the rows of the grid and for the least height of its window, which is two rows and
    /// 28 more: 2 × (490 + 16) + 28 = 1040.
    /// </summary>
    const float CardHeight = 490, CardGap = 16;
    const int Columns = 3;

    readonly Dropdown sort;
    readonly Button order = new("", Skin.Azure, "arrow_down", ButtonSize.Small) { Name = "Order", Width = 100 };
    readonly Button filter;
    readonly Badge filters = new();
    readonly Repeat<AdventurerListSlotUI> grid;
    readonly ScrollView scroll;
    readonly Column nobody;
    readonly Label nobodyText = new("", TextStyle.Strong) { Lines = 3, TextAlign = Align.Center };
    readonly Row failure;
    readonly Emitter<uint> select = new(), hold = new();
    readonly Emitter<(SortType, OrderBy)> sorted = new();
    readonly Button showAll = new(Localizer.GetString("ADVENTURER_LIST_SHOWALL"), Skin.Azure);
    readonly Button retry = new(Localizer.GetString("COMMON_Common_RETRY"), Skin.Azure, size: ButtonSize.Small);
    /// <summary>
    /// What Show was last given. The order button needs it to know which sort to keep and which
    /// order to turn round.
    /// </summary>
    Look shown;

    public AdventurerListGroupUI()
    {
        MaxHeight = 2056;
        // Picking a sort also sets its natural order, whatever order was shown before: by id
        // ascending, by anything else descending.
        sort = new(
            [.. AdventurerListFilterUI.SortNames()], prefix: Localizer.GetString("ADVENTURER_LIST_SORT"))
        {
            Grow = 1, OnChoose = type => sorted.Emit(((SortType)type, NaturalOrder((SortType)type))),
        };
        // Emits the opposite of the order shown. The arrow turns when Show is called with the new
        // order, not at the press.
        order.OnClick = () => sorted.Emit((shown.Sort, shown.Order == OrderBy.desc ? OrderBy.asc : OrderBy.desc));
        filter = new(Localizer.GetString("ADVENTURER_LIST_FILTER"), Skin.Azure, "filter", ButtonSize.Small)
        {
            MinWidth = 250,
        };
        filter.Add(filters);
        // The grid makes cards with NewCard and fills them by place, so a card belongs to no
        // adventurer of its own.
        grid = new(NewCard, (card, place) => card.Show(Find(place)))
        {
            Columns = Columns, RowHeight = CardHeight, Gap = CardGap, LineGap = CardGap,
        };
        scroll = new(grid) { Inset = (20, 22), Grow = 0, Shrink = 1 };
        nobody = new()
        {
            Align = Align.Center, Gap = 28, Left = 80, Right = 80, Top = 320,
            Children = [new Icon("adventurer", 150) { Opacity = 0.45f }, nobodyText, showAll],
        };
        failure = new()
        {
            Left = 20, Right = 20, Bottom = 20, Gap = 24, Padding = (36, 14), Ground = Skin.Glassy(40),
            Children =
            [
                new Label(Localizer.GetString("ADVENTURER_LIST_FAILED"), TextStyle.Small)
                {
                    Colour = Skin.White, Grow = 1, Lines = 2,
                },
                retry,
            ],
        };
        Children =
        [
            new Row { Gap = 16, Margin = (0, 0, 0, 24), Children = [sort, order, filter] },
            new Column
            {
                // A small guild gets a small window, though never one that looks lost.
                MinHeight = 2 * (CardHeight + CardGap) + 28, Shrink = 1, Margin = (-22, 0), Ground = Skin.Well,
                Children = [scroll, nobody, failure],
            },
            Choice, Introduction,
        ];
    }

    /// <summary>Who stands at a place of the list, or null as long as nobody has told.</summary>
    public Func<int, AdventurerListSlotUI.Look?> Find { private get; set; } = _ => null;

    public SwapFunctionUI Choice { get; } = new();
    public MintFunctionUI Introduction { get; } = new() { IsVisible = false };

    public Listenable<uint> OnSelectEvent => select;

    /// <summary>The player keeps his finger on somebody.</summary>
    public Listenable<uint> OnLongSelectEvent => hold;
    public Listenable<(SortType, OrderBy)> OnSort => sorted;
    public Listenable<Unit> OnFilterEvent => filter.ToListenable();
    public Listenable<Unit> OnShowAll => showAll.ToListenable();
    public Listenable<Unit> OnRetry => retry.ToListenable();

    /// <summary>The first place to be seen, and the first one well below.</summary>
    public (int From, int To) Visible => grid.Visible;

    /// <summary>
    /// The look carries a number of people but not who they are. The count is therefore set first
    /// and the grid refreshed at the end, so that cards are drawn anew even when the count stays
    /// the same.
    /// </summary>
    public void Show(Look look)
    {
        (shown, sort.Chosen, filters.Count, grid.Count) = (look, (int)look.Sort, look.Filters, look.Count);
        order.Icon = look.Order == OrderBy.desc ? "arrow_down" : "arrow_up";
        nobody.IsVisible = look.Count == 0;
        Introduction.IsVisible = look.OpenType == OpenType.Introduce;
        // The order of the cases matters. A sale has its own words with or without filters; an
        // introduction has them only without filters, because otherwise the filters may be what
        // hides people.
        nobodyText.Text = Localizer.GetString(look switch
        {
            { OpenType: OpenType.Sell } => "INGAME_AdventurerListGroupUI_NOSELLADVENTURERTIP",
            { OpenType: OpenType.Introduce, Filters: 0 } => "INTRODUCTION_NOBODY",
            _ => "ADVENTURER_LIST_NOBODY",
        });
        showAll.IsVisible = look.Filters > 0;
        failure.IsVisible = look.HasFailed;
        grid.Refresh();
    }

    public void ScrollToTop()
    {
        scroll.Hold();
        scroll.Offset = 0;
    }

    /// <summary>Counts down who cannot fight.</summary>
    public void ShowTimes()
    {
        // Updates the times on cards that exist already, without a call to Find or a refresh of
        // the grid.
        foreach (var card in grid.Views)
            card.ShowTime();
    }

    AdventurerListSlotUI NewCard()
    {
        var card = new AdventurerListSlotUI();
        card.OnClick = () =>
        {
            // Asks for the person at the moment of the press, as the card may have been given
            // another place since it was made. Where nobody is known yet the press does nothing.
            if (Find(grid.EntryOf(card)) is { } look)
                select.Emit(look.Id);
        };
        card.OnHold = () =>
        {
            if (Find(grid.EntryOf(card)) is { } look)
                hold.Emit(look.Id);
        };
        return card;
    }

    /// <summary>The best come first, but those who joined first have always been there.</summary>
    static OrderBy NaturalOrder(SortType type) => type == SortType.id ? OrderBy.asc : OrderBy.desc;
}
