namespace OSTREL.InGame;

/// <summary>A skill with all that it does.</summary>
public sealed class SkillDetailsUI : Column
{
    /// <param name="AdventurerSkillIndex">The place of the skill among his.</param>
    /// <param name="OwnerId">His number in the player's guild; 0 for somebody of another.</param>
    public readonly record struct NeedAdventurerSkillDetailsData(
        uint AdventurerSkillIndex, Maybe<AdventurerData> MaybeAdventurerData, int ProficiencyNum, uint OwnerId = 0);

    /// <param name="EffectName">With its value and markup.</param>
    public readonly record struct SkillEffectData(string EffectName, string Description);

    /// <param name="Level">Empty before the skill is learned, and for adventurers, who have no price either.</param>
    /// <param name="Worth">What all of it does for the whole party.</param>
    public readonly record struct Look(
        string Icon, string Name, string Level, string Mp, IReadOnlyList<SkillEffectData> Effects,
        Worth Worth = default);

    public SkillDetailsUI() => Gap = 28;

    public void Show(Look look) => Children =
    [
        Head(look),
        .. look.Effects.Select(effect => Fact(
            new Label(effect.EffectName, TextStyle.Strong.Medium) { IsMarkup = true, Least = 36 },
            new Label(effect.Description, TextStyle.Small)
            {
                Colour = Skin.Text2, Lines = 4, IsVisible = effect.Description.Length > 0,
            })),
        Fact(
            new WorthUI(look.Worth),
            new Label(WorthUI.Explain(look.Worth.Benefit), TextStyle.Small) { Colour = Skin.Text2, Lines = 3 })
            .With(worth => worth.IsVisible = look.Worth.Benefit != Benefit.None),
    ];

    static Row Head(Look look) => new()
    {
        Gap = 32,
        Children =
        [
            new Overlay
            {
                Width = 200, Height = 200, Ground = Skin.Ringed(Skin.Raise, 30, 6),
                Children = [new Icon(look.Icon, 144) { Self = Align.Center }],
            },
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 16, Align = Align.Start,
                Children = [new Label(look.Name, TextStyle.Title) { Lines = 2, Least = 44 }, LevelAndPrice(look)],
            },
        ],
    };

    static Row LevelAndPrice(Look look) => new()
    {
        Gap = 12, IsVisible = look.Mp.Length > 0,
        Children =
        [
            new Chip(Localizer.GetStringFormat("RELIC_LEVEL", look.Level)) { IsVisible = look.Level.Length > 0 },
            new Chip(look.Mp, Skin.Azure.Low, "mp"),
        ],
    };

    static Column Fact(params Node[] lines) =>
        new() { Gap = 8, Padding = (28, 20), Ground = Skin.Well, Children = lines };
}
