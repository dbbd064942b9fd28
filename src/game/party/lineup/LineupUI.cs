namespace OSTREL.InGame;

/// <summary>Who would come for whom, each with what it is good for.</summary>
public sealed class LineupUI : Column
{
    public Button Agree { get; } = new(" ", size: ButtonSize.Large) { Name = "TakePlaces" };

    public LineupUI() => (Gap, Align) = (28, Align.Stretch);

    /// <param name="moved">Those who only change places.</param>
    /// <param name="gain">How many times as strong all of it makes the party.</param>
    /// <param name="besides">What the damage does not tell. Perhaps the player wants to keep his gold.</param>
    public void Show(
        IReadOnlyList<Exchange> exchanges, IReadOnlyList<UserAdventurerData> moved, double gain, string besides)
    {
        // One card has told it already.
        var total = (exchanges.Count == 1 && moved.Count == 0) || !IsFelt(gain) ? "" : $" ×{AdviceWords.Times(gain)}";
        Agree.Text = Localizer.GetString("INGAME_Lineup_OK") + total;
        Children =
        [
            .. exchanges.Select(ExchangeCard),
            .. moved.Count > 0 ? [MovedCard(moved)] : Array.Empty<Node>(),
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

    static Row ExchangeCard(Exchange exchange) => Card(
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
                    Lines = 2, IsVisible = IsFelt(exchange.Gain),
                },
                new Label(
                    Localizer.GetStringFormat("INGAME_Lineup_FRIEND", exchange.Goes.Name), TextStyle.Small)
                {
                    Lines = 2, Colour = Skin.Text2, IsVisible = PersonalWords.IsCompanion(exchange.Goes.Adventurer!),
                },
            ],
        },
        Head(exchange.Goes, 112).With(head => head.Opacity = 0.6f));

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
