namespace OSTREL.InGame;

/// <summary>Who could make way for somebody: everybody's face, with what the party would be without him.</summary>
public sealed class PlaceChoiceUI : Column
{
    /// <param name="Lost">Why the party is weaker without whoever stands there.</param>
    public sealed record Choice(Companions.Room Room, string Lost);

    readonly Emitter<int> onChoose = new();

    public PlaceChoiceUI() => (Gap, Shrink) = (24, 1);

    /// <summary>The place that he shall have.</summary>
    public Listenable<int> OnChoose => onChoose;

    /// <param name="skills">What he can do for the party.</param>
    public void Show(UserAdventurerData person, IEnumerable<string> skills, IReadOnlyList<Choice> choices)
    {
        // What comes with him wherever he stands is no reason for any place.
        var always = choices.Select(one => one.Room.Change.BesidesBest).Distinct().ToArray() is [var same] ? same : "";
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
                            Besides(always),
                        ],
                    },
                ],
            },
            new ScrollView([.. choices.Select(one => Card(
                one.Room, always.Length > 0 || (one.Lost.Length > 0 && !one.Room.Change.IsForGold)
                    ? ""
                    : one.Room.Change.BesidesBest,
                one.Lost))])
            {
                Gap = 16, Grow = 0, Shrink = 1, Margin = (-12, 0), Inset = (12, 0, 12, 12),
            },
        ];
    }

    Row Card(Companions.Room room, string besides, string lost)
    {
        var swap = new Button(
            Localizer.GetString("ADVENTURER_SHEET_SWAP"), room.Change.Worth < 1 ? Skin.Cream : Skin.Azure)
        {
            Name = $"TakePlace {room.Place}", Width = 380, OnClick = () => onChoose.Emit(room.Place),
        };
        swap.ShowPrice(room.Change.Best.Icon, room.Change.BestInWords);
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
                        new Label(room.Former.Name, TextStyle.Strong) { Least = 34 },
                        new Label(
                            Localizer.GetStringFormat(
                                room.Belongs ? "PARTY_PLACE_FIRSTFRIEND" : "PARTY_PLACE_LEVEL",
                                Numbers.Short((double)room.Level)),
                            TextStyle.Small) { Colour = Skin.Text2, Lines = 2 },
                        Besides(besides),
                        new Label(lost, TextStyle.Small) { Colour = Skin.Bad, Lines = 2, IsVisible = lost.Length > 0 },
                    ],
                },
                swap,
            ],
        };
    }

    static Label Besides(string words) => new(words, TextStyle.Small.Bold)
    {
        IsMarkup = true, Lines = words.Count(letter => letter == '\n') + 1, IsVisible = words.Length > 0,
    };

    static ThumbnailUI Head(UserAdventurerData person, float size)
    {
        var head = new ThumbnailUI(size);
        head.Init(person.Adventurer!);
        return head;
    }
}
