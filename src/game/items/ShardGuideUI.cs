namespace OSTREL.InGame;

/// <summary>All kinds of shards at a glance: what each teaches, and whom.</summary>
public sealed class ShardGuideUI : Column
{
    /// <param name="Count">Empty while the player has none.</param>
    /// <param name="Pupils">Those of his people who can learn from it now.</param>
    /// <param name="From">Who could, while he has nobody for it.</param>
    public sealed record Kind(
        string Icon, int Rarity, string Count, string Name, string Text, IReadOnlyList<AdventurerData> Pupils,
        string From);

    const int Faces = 3;
    const float Face = 92, Gaps = 8;

    readonly Emitter<int> onKind = new();

    public ShardGuideUI() => Gap = 24;

    /// <summary>The place of a kind that the player has and has pressed.</summary>
    public Listenable<int> OnKind => onKind;

    public void Show(IReadOnlyList<Kind> kinds) => Children =
    [
        new Label(Localizer.GetString("SHARDS_HOW"), TextStyle.Body) { Colour = Skin.Slate, Lines = 3 },
        new ScrollView([.. kinds.Select(RowOf)]) { Grow = 0, Shrink = 1, Inset = 8, Ground = Skin.Well },
    ];

    Row RowOf(Kind kind, int place) => new()
    {
        Height = 168, Gap = 24, Padding = (12, 0), Name = kind.Name, Ground = kind.Count.Length > 0 ? Skin.Card : null,
        OnClick = kind.Count.Length > 0 ? () => onKind.Emit(place) : null,
        Children =
        [
            new ItemPicture(kind.Icon, kind.Rarity, kind.Count, 144),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(kind.Name, TextStyle.Body.Black) { Least = 34 },
                    new Label(kind.Text, TextStyle.Small) { Colour = Skin.Text2, Lines = 2, Least = 30 },
                ],
            },
            new Row
            {
                Width = Faces * (Face + Gaps) - Gaps, Gap = Gaps, Justify = Justify.End,
                Children = kind.Pupils.Count > 0
                    ? [.. kind.Pupils.Take(Faces).Select(one => new ThumbnailUI(Face).With(face => face.Init(one)))]
                    : [new Label(kind.From, TextStyle.Small.Bold) { Colour = Skin.Text2, Lines = 2, Shrink = 1 }],
            },
        ],
    };
}
