namespace OSTREL.InGame;

/// <summary>
/// What another party would bring, and who would come for whom. That is read at one glance; the reasons, and who moves
/// where, are for those who ask.
/// </summary>
public sealed class LineupUI : Column
{
    /// <summary>More names are only counted.</summary>
    const int FewNames = 3;

    /// <param name="Why">Why the party is better with the one who comes.</param>
    /// <param name="Lost">What nobody can do any more without the one who goes.</param>
    public sealed record Swap(UserAdventurerData Comes, UserAdventurerData Goes, string Why, string Lost);

    /// <param name="Gain">What this party does better or worse.</param>
    /// <param name="HasAims">One party is the best for damage, and another one for gold.</param>
    /// <param name="Moves">Of those who only change places.</param>
    /// <param name="Kept">Those whom the player has not let go.</param>
    /// <param name="Resting">Why somebody does not come whom everybody expects.</param>
    /// <param name="IsInFull">The player has asked for the reasons.</param>
    public sealed record Look(
        string Gain, Benefit Aim, bool HasAims, IReadOnlyList<Swap> Swaps,
        IReadOnlyList<Lineup.Move> Moves, IReadOnlyList<UserAdventurerData> Kept, string Resting,
        bool IsInFull);

    readonly Emitter<Benefit> onAim = new();
    readonly Emitter<UserAdventurerData> onKeep = new();
    readonly Emitter<Unit> onUndo = new();
    readonly Emitter<Unit> onWhy = new();

    /// <summary>What the party shall be good at.</summary>
    public Listenable<Benefit> OnAim => onAim;

    /// <summary>The player does not want this adventurer to go home.</summary>
    public Listenable<UserAdventurerData> OnKeep => onKeep;

    /// <summary>All who have been kept may go again.</summary>
    public Listenable<Unit> OnUndo => onUndo;

    /// <summary>The player wants to know the reasons, and who moves where.</summary>
    public Listenable<Unit> OnWhy => onWhy;

    public Button Agree { get; } = new(Localizer.GetString("INGAME_Lineup_OK"), size: ButtonSize.Large)
    {
        Name = "TakePlaces",
    };

    public LineupUI() => (Gap, Align, Shrink) = (28, Align.Stretch, 1);

    public void Show(Look look)
    {
        IsEnabled = true;
        Agree.IsEnabled = look.Swaps.Count + look.Moves.Count > 0;
        Children =
        [
            .. look.HasAims ? [AimTabs(look.Aim)] : Array.Empty<Node>(),
            new Label(look.Gain, TextStyle.Strong)
            {
                IsMarkup = true, TextAlign = Align.Center, Lines = 2, IsVisible = Agree.IsEnabled,
            },
            new ScrollView(new Column
            {
                Gap = 28, Align = Align.Stretch,
                Children =
                [
                    .. look.Swaps.Select(swap => SwapCard(swap, look.IsInFull)),
                    .. look.IsInFull && look.Moves.Count > 0 ? [MovesCard(look.Moves)] : Array.Empty<Node>(),
                    .. look.Kept.Count > 0 ? [KeptCard(look.Kept)] : Array.Empty<Node>(),
                ],
            })
            {
                Grow = 0, Shrink = 1, Inset = (0, 0, 0, 12), // for the last card's shadow
            },
            new Label(look.Resting, TextStyle.Body)
            {
                TextAlign = Align.Center, Lines = 2, IsVisible = look.IsInFull && look.Resting.Length > 0,
            },
            Agree.IsEnabled && !look.IsInFull ? InShort(look) : new Label(
                Localizer.GetString(Agree.IsEnabled ? "INGAME_Lineup_LEVELS" : "INGAME_PartyInfo_AUTOSAME"),
                TextStyle.Body)
            {
                TextAlign = Align.Center, Lines = 3, Colour = Skin.Text2,
            },
            Agree,
        ];
    }

    TabBar AimTabs(Benefit aim) => new(
        [Localizer.GetString("INGAME_Lineup_DAMAGE"), Localizer.GetString("INGAME_Lineup_GOLD")], isOnPaper: true)
    {
        Chosen = aim == Benefit.Gold ? 1 : 0,
        OnChoose = tab => onAim.Emit(tab == 1 ? Benefit.Gold : Benefit.Damage),
    };

    /// <summary>The one line for all who stay in the party.</summary>
    Row InShort(Look look) => new()
    {
        Gap = 28, Align = Align.Center, Padding = (28, 0, 28, 0),
        Children =
        [
            new Label(
                look.Moves.Count == 0 ? Localizer.GetString("INGAME_Lineup_LEVELS")
                    : look.Moves.Count <= FewNames ? Localizer.GetStringFormat(
                        "INGAME_Lineup_FEWMOVE", Localizer.ListOf(look.Moves.Select(move => move.Person.Name)))
                    : Localizer.GetStringFormat("INGAME_Lineup_MANYMOVE", look.Moves.Count),
                TextStyle.Body) { Grow = 1, Shrink = 1, Lines = 2, Colour = Skin.Text2 },
            new Button(Localizer.GetString("INGAME_Lineup_WHY"), Skin.Cream, size: ButtonSize.Small)
            {
                Name = "Why",
                OnClick = () => onWhy.Emit(default),
            },
        ],
    };

    Row SwapCard(Swap swap, bool isInFull) => Card(
        Head(swap.Comes, 148),
        new Column
        {
            Grow = 1, Shrink = 1, Gap = 6,
            Children =
            [
                new Label(
                    Localizer.GetStringFormat("INGAME_Lineup_FOR", swap.Comes.Name, swap.Goes.Name),
                    TextStyle.Strong) { Lines = 2 },
                Fact(isInFull ? swap.Why : "", Skin.Good),
                Fact(isInFull ? swap.Lost : "", Skin.Bad),
            ],
        },
        new Column
        {
            Gap = 14, Align = Align.Center,
            Children = [Head(swap.Goes, 112).With(head => head.Opacity = 0.6f), KeepButton(swap.Goes)],
        });

    static Label Fact(string words, SKColor colour) => new(words, TextStyle.Small.Bold)
    {
        Lines = 3, Colour = colour, IsVisible = words.Length > 0,
    };

    /// <summary>The party is weighed anew then, and until that is done nobody agrees to the old proposal.</summary>
    Button KeepButton(UserAdventurerData person) => new(
        Localizer.GetStringFormat("INGAME_Lineup_KEEP", person.Name), Skin.Azure, size: ButtonSize.Small)
    {
        OnClick = () =>
        {
            IsEnabled = false;
            onKeep.Emit(person);
        },
    };

    Row KeptCard(IReadOnlyList<UserAdventurerData> kept) => Card(
        new Label(
            Localizer.GetStringFormat("INGAME_Lineup_KEPT", Localizer.ListOf(kept.Select(one => one.Name))),
            TextStyle.Body.Bold)
        {
            Grow = 1, Shrink = 1, Lines = 3,
        },
        UndoButton());

    Button UndoButton() => new(Localizer.GetString("INGAME_Lineup_UNDO"), Skin.Cream, size: ButtonSize.Small)
    {
        Name = "LetGo",
        OnClick = () =>
        {
            IsEnabled = false;
            onUndo.Emit(default);
        },
    };

    /// <summary>Whoever only makes room is named, and needs no line of his own.</summary>
    static Row MovesCard(IReadOnlyList<Lineup.Move> moves)
    {
        var others = moves.Where(move => move.OnlyMakesRoom).Select(move => move.Person.Name).ToArray();
        return Card(new Column
        {
            Grow = 1, Shrink = 1, Gap = 18,
            Children =
            [
                .. moves.Where(move => !move.OnlyMakesRoom).Select(MoveRow),
                new Label(Localizer.GetStringFormat("INGAME_Lineup_ROOM", Localizer.ListOf(others)), TextStyle.Body)
                {
                    Lines = 3, Colour = Skin.Text2, IsVisible = others.Length > 0,
                },
            ],
        });
    }

    static Row MoveRow(Lineup.Move move) => new()
    {
        Gap = 28, Align = Align.Center,
        Children =
        [
            Head(move.Person, 112),
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 2,
                Children =
                [
                    new Label(move.Where, TextStyle.Body.Bold),
                    Fact(move.Why, Skin.Good),
                    Fact(move.Asleep, Skin.Bad),
                ],
            },
        ],
    };

    static Row Card(params Node[] content) => new()
    {
        Gap = 28, Padding = (28, 20, 28, 26), Align = Align.Center, Ground = Skin.Card, Children = content,
    };

    static ThumbnailUI Head(UserAdventurerData person, float size)
    {
        var head = new ThumbnailUI(size);
        head.Init(person.Adventurer!);
        return head;
    }
}
