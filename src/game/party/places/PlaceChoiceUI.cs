namespace OSTREL.InGame;

/// <summary>Who could make way for somebody: everybody's face, with what the party would be without him.</summary>
public sealed class PlaceChoiceUI : Column
{
    /// <param name="But">The one thing that speaks against it, with markup.</param>
    public sealed record Choice(Companions.Room Room, string But);

    readonly Emitter<int> onChoose = new();

    public PlaceChoiceUI() => (Gap, Shrink) = (24, 1);

    /// <summary>The place that he shall have.</summary>
    public Listenable<int> OnChoose => onChoose;

    /// <param name="skills">What he can do for the party.</param>
    /// <param name="choices">
    /// The best advice first. The first one that is worth a farewell, and against which nothing speaks, has a green
    /// button. They stand in the order of what they bring.
    /// </param>
    public void Show(UserAdventurerData person, IEnumerable<string> skills, IReadOnlyList<Choice> choices)
    {
        var best = choices.FirstOrDefault(static choice => choice is { Room.IsProposed: true, But: "" });
        Children =
        [
            new Row
            {
                Gap = 28, Align = Align.Center,
                Children =
                [
                    Head(person, 160),
                    new Column
                    {
                        Grow = 1, Shrink = 1, Gap = 4,
                        Children =
                        [
                            new Label(person.Name, TextStyle.Head) { Least = 36 },
                            .. skills.Select(skill => new Label(skill, TextStyle.Small)
                            {
                                Colour = Skin.Slate, Least = 28,
                            }),
                        ],
                    },
                ],
            },
            new ScrollView(
            [
                .. choices.OrderByDescending(choice => choice.Room.Change.Worth)
                    .Select(choice => Card(choice, isBest: choice == best)),
            ])
            {
                Gap = 16, Grow = 0, Shrink = 1, Margin = (-12, 0), Inset = (12, 0, 12, 12),
            },
            new Label(
                Localizer.GetString(choices.Count < MasterData.PartySlots.GetAll().Count()
                    ? "PARTY_PLACE_FREE" : "PARTY_PLACE_HOME"),
                TextStyle.Small)
            {
                Colour = Skin.Text2, TextAlign = Align.Center, Lines = 2,
            },
        ];
    }

    Row Card(Choice choice, bool isBest)
    {
        var room = choice.Room;
        return new()
        {
            Gap = 24, Padding = (24, 16, 24, 24), Align = Align.Center, Ground = Skin.Card,
            Children =
            [
                Head(room.Former, 128),
                new Column
                {
                    Grow = 1, Shrink = 1, Gap = 2,
                    Children =
                    [
                        new Label(room.Former.Name, TextStyle.Body.Bold) { Least = 34 },
                        new Row
                        {
                            Gap = 10,
                            Children =
                            [
                                new Icon(room.Change.Best.Icon, 52),
                                new Label(room.Change.BestInWords, TextStyle.Head)
                                {
                                    Colour = room.Change.Colour, Shrink = 1, Least = 36,
                                },
                            ],
                        },
                        Quiet(Localizer.FactsOf(
                        [
                            .. NeedsMore(choice) ? [room.Change.SecondInWords] : Array.Empty<string>(),
                            Localizer.GetStringFormat(
                                room.Belongs ? "PARTY_PLACE_FIRSTFRIEND" : "PARTY_PLACE_LEVEL",
                                Numbers.Short((double)room.Level)),
                        ])),
                        Quiet(choice.But),
                    ],
                },
                new Button(
                    Localizer.GetString("ADVENTURER_SHEET_SWAP"),
                    room.Change.IsWorse ? Skin.Cream : isBest ? Skin.Jade : Skin.Azure)
                {
                    Name = $"TakePlace {room.Place}", Width = 240, OnClick = () => onChoose.Emit(room.Place),
                },
            ],
        };
    }

    /// <summary>
    /// Somebody brings the same gold wherever he stands: only the damage tells the places apart. What he brings beside
    /// damage is told in any case, or the places would not compare.
    /// </summary>
    static bool NeedsMore(Choice choice) =>
        choice.Room.Change.SecondInWords.Length > 0 && (choice.But.Length == 0 || !choice.Room.Change.IsForGold);

    static Label Quiet(string words) => new(words, TextStyle.Small)
    {
        IsMarkup = true, Colour = Skin.Text2, Lines = 2, IsVisible = words.Length > 0,
    };

    static ThumbnailUI Head(UserAdventurerData person, float size)
    {
        var head = new ThumbnailUI(size);
        head.Init(person.Adventurer!);
        return head;
    }
}
