namespace OSTREL.InGame;

/// <summary>Who would come for whom, each with what it is good for.</summary>
public sealed class LineupUI : Column
{
    readonly Emitter<UserAdventurerData> onKeep = new();
    readonly Emitter<Unit> onUndo = new();

    /// <summary>He shall not go home.</summary>
    public Listenable<UserAdventurerData> OnKeep => onKeep;

    /// <summary>All who have been kept may go again.</summary>
    public Listenable<Unit> OnUndo => onUndo;

    public Button Agree { get; } = new(" ", size: ButtonSize.Large) { Name = "TakePlaces" };

    public LineupUI() => (Gap, Align, Shrink) = (28, Align.Stretch, 1);

    /// <param name="moved">Those who only change places.</param>
    /// <param name="kept">Those whom the player has not let go.</param>
    /// <param name="gain">How many times as strong all of it makes the party.</param>
    /// <param name="besides">What the damage does not tell. Perhaps the player wants to keep his gold.</param>
    public void Show(
        IReadOnlyList<Exchange> exchanges, IReadOnlyList<UserAdventurerData> moved,
        IReadOnlyList<UserAdventurerData> kept, double gain, string besides)
    {
        Agree.Text = Localizer.GetString("INGAME_Lineup_OK") + (IsFelt(gain) ? $" ×{AdviceWords.Times(gain)}" : "");
        IsEnabled = true;
        Children =
        [
            new ScrollView(new Column
            {
                Gap = 28, Align = Align.Stretch,
                Children =
                [
                    // What a single one does stands on the button.
                    .. exchanges.Select(exchange => ExchangeCard(exchange, tellsGain: exchanges.Count > 1)),
                    .. moved.Count > 0 ? [MovedCard(moved)] : Array.Empty<Node>(),
                    .. kept.Count > 0 ? [KeptCard(kept)] : Array.Empty<Node>(),
                ],
            })
            {
                Grow = 0, Shrink = 1, Inset = (0, 0, 0, 12), // for the last card's shadow
            },
            new Label(besides, TextStyle.Strong)
            {
                IsMarkup = true, TextAlign = Align.Center, Lines = 2, IsVisible = besides.Length > 0,
            },
            new Label(Localizer.GetString("INGAME_Lineup_LEVELS"), TextStyle.Body)
            {
                TextAlign = Align.Center, Lines = 3, Colour = Skin.Text2,
            },
            Agree,
        ];
    }

    /// <summary>"×1" would look like no reason at all.</summary>
    static bool IsFelt(double gain) => gain >= 1 + AutoPartyRunner.Noticeable;

    Row ExchangeCard(Exchange exchange, bool tellsGain) => Card(
        Head(exchange.Comes, 148),
        new Column
        {
            Grow = 1, Shrink = 1, Gap = 6,
            Children =
            [
                new Label(
                    Localizer.GetStringFormat("INGAME_Lineup_FOR", exchange.Comes.Name, exchange.Goes.Name),
                    TextStyle.Strong) { Lines = 2 },
                new Label(
                    Localizer.GetStringFormat("INGAME_Lineup_WHY", AdviceWords.Times(exchange.Gain)),
                    TextStyle.Body.Bold)
                {
                    Lines = 2, IsVisible = tellsGain && IsFelt(exchange.Gain),
                },
                new Label(
                    Localizer.GetStringFormat("INGAME_Lineup_FRIEND", exchange.Goes.Name), TextStyle.Small)
                {
                    Lines = 3, Colour = Skin.Text2, IsVisible = PersonalWords.IsCompanion(exchange.Goes.Adventurer!),
                },
            ],
        },
        new Column
        {
            Gap = 14, Align = Align.Center,
            Children = [Head(exchange.Goes, 112).With(head => head.Opacity = 0.6f), KeepButton(exchange.Goes)],
        });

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

    static Row MovedCard(IReadOnlyList<UserAdventurerData> moved) => Card(
        new Column
        {
            Grow = 1, Shrink = 1, Gap = 14,
            Children =
            [
                new Label(Localizer.GetString("INGAME_Lineup_MOVED"), TextStyle.Body.Bold),
                new Row { Gap = 12, LineGap = 12, Wraps = true, Children = [.. moved.Select(one => Head(one, 112))] },
            ],
        });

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
