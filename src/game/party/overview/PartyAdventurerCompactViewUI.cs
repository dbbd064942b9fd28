namespace OSTREL.InGame;

/// <summary>The sheet with all parties in short.</summary>
public sealed class PartyAdventurerCompactViewUI : Column
{
    const int SkillsInRow = 8, SkillRows = 2;
    const float PageWidth = 1208, SkillSize = 132;

    static readonly string[] Rarities = ["common", "rare", "epic", "legend", "genesis"];

    /// <param name="Earnings">The UT that a return would bring now; empty where none can be earned.</param>
    /// <param name="Knack">How good all together are at finding UT.</param>
    /// <param name="Rarities">How many there are of each, common first.</param>
    public readonly record struct Look(
        Amount Damage, string Earnings, string Knack, int[] Rarities,
        (string Name, AdventurerData[] Members)[] Parties, Skill[] Skills);

    /// <param name="IsLocked">The slots' levels are too low for it.</param>
    /// <param name="Count">How many adventurers have it.</param>
    public readonly record struct Skill(uint Id, string Icon, bool IsLocked, int Count);

    readonly Emitter<uint> skillDetail = new();

    public PartyAdventurerCompactViewUI() => Gap = 32;

    /// <summary>The player wants to know more of a skill.</summary>
    public Listenable<uint> SkillDetailButtonEvent => skillDetail;

    public void Show(Look look) => Children =
    [
        new Row
        {
            Gap = 16,
            Children =
            [
                Fact("damage", Localizer.GetString("INGAME_PartyInfo_DAMAGE"), Numbers.Short(look.Damage)),
                Fact("token_ut", Localizer.GetString("INGAME_PartyCompact_UT"), look.Earnings, look.Knack)
                    .With(fact => fact.IsVisible = look.Earnings.Length > 0),
            ],
        },
        new Row
        {
            Justify = Justify.Between,
            Children =
            [
                .. look.Rarities.Zip(Rarities, (count, rarity) => new Row
                {
                    Gap = 12, Opacity = count > 0 ? 1 : 0.45f,
                    Children =
                    [
                        new Icon($"rarity_{rarity}", 64),
                        new Column
                        {
                            Children =
                            [
                                new Label($"×{count}", TextStyle.Strong),
                                new Label(Localizer.GetString($"RARITY_{rarity}"), TextStyle.Note)
                                {
                                    Colour = Skin.Text2,
                                },
                            ],
                        },
                    ],
                }),
            ],
        },
        .. look.Parties.Select(party => Party(party.Name, party.Members)),
        .. look.Skills.Length > 0 ? Skills(look.Skills) : [],
    ];

    Node[] Skills(Skill[] skills) =>
    [
        new Row
        {
            Gap = 24,
            Children =
            [
                new Label(Localizer.GetString("INGAME_PartyCompact_SKILLS"), TextStyle.Head),
                new Label(Localizer.GetString("INGAME_PartyCompact_ASLEEP"), TextStyle.Small)
                {
                    Colour = Skin.Text2, Grow = 1, Shrink = 1, Lines = 2,
                },
            ],
        },
        new Carousel(
            [.. skills.Chunk(SkillsInRow * SkillRows).Select(Page)], PageWidth,
            (skills.Length > SkillsInRow ? SkillRows : 1) * (SkillSize + 20)),
    ];

    static Row Fact(string icon, string name, string value, string note = "") => new()
    {
        Grow = 1, Gap = 16, Padding = (24, 16), Ground = Skin.Well,
        Children =
        [
            new Icon(icon, 76),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(name, TextStyle.Note) { Colour = Skin.Text2 },
                    new Row
                    {
                        Gap = 16, Align = Align.End,
                        Children =
                        [
                            new Label(value, TextStyle.Price) { Least = 36, IsPrice = true },
                            new Label(note, TextStyle.Note)
                            {
                                Colour = Skin.Text2, Shrink = 1, Least = 20, IsVisible = note.Length > 0,
                            },
                        ],
                    },
                ],
            },
        ],
    };

    static Row Party(string name, AdventurerData[] members) => new()
    {
        Gap = 14,
        Children =
        [
            new Label(name, TextStyle.Body.Black) { Width = 224, Least = 32 },
            .. members.Select(member => new ThumbnailUI(148).With(head => head.Init(member))),
        ],
    };

    Row Page(Skill[] skills) => new()
    {
        Wraps = true, Gap = (PageWidth - SkillsInRow * SkillSize) / (SkillsInRow - 1) - 1, LineGap = 20,
        Children =
        [
            .. skills.Select(skill => new Overlay
            {
                Width = SkillSize, Height = SkillSize, Opacity = skill.IsLocked ? 0.45f : 1,
                OnClick = () => skillDetail.Emit(skill.Id),
                Children =
                [
                    new Icon(skill.Icon, 124),
                    new Label($"×{skill.Count}", TextStyle.Small.Black)
                    {
                        IsOutlined = true, Right = 0, Bottom = 0, IsVisible = skill.Count > 1,
                    },
                ],
            }),
        ],
    };
}
