namespace OSTREL.InGame;

/// <summary>One thing closely: what it is for, and which skills a shard may bring.</summary>
public sealed class InventoryDetailsUI : Column
{
    /// <param name="Count">Empty for what is only explained.</param>
    public sealed record Look(string Name, string Icon, int Rarity, string Count, string Text)
    {
        public bool IsToken { get; init; }
        public IReadOnlyList<PrizeLook> Skills { get; init; } = [];
    }

    readonly Emitter<int> onSkill = new();

    public InventoryDetailsUI() => Gap = 36;

    /// <summary>With its place in the list.</summary>
    public Listenable<int> SkillDetailButtonEvent => onSkill;

    public void Show(Look look)
    {
        Children =
        [
            new Row
            {
                Gap = 36,
                Children =
                [
                    new ItemPicture(look.Icon, look.Rarity, look.Count, 300),
                    new Column
                    {
                        Grow = 1, Shrink = 1, Gap = 14, Align = Align.Start,
                        Children =
                        [
                            new Label(look.Name, TextStyle.Title) { Lines = 2, Least = 44 },
                            new Label(look.Text, TextStyle.Body) { Colour = Skin.Text2, Lines = 5 },
                            new Chip(Localizer.GetString("BAG_TOKEN"), icon: "nft_badge") { IsVisible = look.IsToken },
                        ],
                    },
                ],
            },
        ];
        if (look.Skills.Count == 0)
            return;
        Add(new Label(Localizer.GetString("INGAME_IINVENTRYDETAIL_SKILL_CONTENT"), TextStyle.Strong));
        Add(PrizeLine.List(look.Skills, onSkill.Emit).With(list => list.Ground = Skin.Well));
    }
}
