namespace OSTREL.InGame;

/// <summary>A new skill appears beside the old one, and the player chooses.</summary>
public sealed class PassiveSkillResultUI : Column
{
    /// <param name="Old">Nothing when the place was free: then there is nothing to choose.</param>
    /// <param name="IsKnown">The old one is of the same kind.</param>
    /// <param name="IsBest">Hardly anybody has a better one here.</param>
    /// <param name="IsFelt">The party notices what it does.</param>
    /// <param name="Gain">
    /// Above 0 the new one is better, below 0 the old one. Of different kinds only the player can say it: 0.
    /// </param>
    public sealed record Look(
        AdventurerData Born, string Owner, SkillCardUI.Look New, SkillCardUI.Look? Old, bool IsKnown, bool IsBest,
        bool IsFelt, int Gain);

    readonly Button discard = new(Localizer.GetString("CARE_KEEP_OLD"), size: ButtonSize.Large)
    {
        Name = "Keep the old one",
    };
    readonly Button apply = new(Localizer.GetString("CARE_TAKE_NEW"), size: ButtonSize.Large)
    {
        Name = "Take the new one",
    };
    readonly ThumbnailUI thumbnail = new(190);
    readonly Label headline = new("", TextStyle.Title) { Shrink = 1, Lines = 2 };
    readonly Emitter<bool> skillDetail = new();

    public PassiveSkillResultUI() => Gap = 32;

    /// <summary>The one button where there is nothing to choose.</summary>
    public Node? OnlyAnswer => discard.IsVisible ? null : apply;

    public Listenable<Unit> OnApplyClick => apply.ToListenable();
    public Listenable<Unit> OnDiscardClick => discard.ToListenable();

    /// <summary>The player wants to know more: of the new skill, or else of the old one.</summary>
    public Listenable<bool> SkillDetailButtonEvent => skillDetail;

    public void Show(Look look)
    {
        thumbnail.Init(look.Born);
        headline.Text = look.IsBest
            ? Localizer.GetStringFormat("CARE_BEST_SKILL", look.Owner)
            : Localizer.GetStringFormat("CARE_HAS_DRAWN", look.Owner);
        headline.Colour = look.IsBest ? Skin.Violet.Low : null;
        var card = new SkillCardUI(Localizer.GetString(look.IsKnown ? "CARE_SKILL_AGAIN" : "CARE_SKILL_NEW"), look.New)
        {
            OnClick = () => skillDetail.Emit(true),
        };
        discard.IsVisible = look.Old is not null;
        (discard.Enamel, apply.Enamel) = look.Gain switch
        {
            > 0 => (Skin.Cream, Skin.Jade),
            < 0 => (Skin.Jade, Skin.Cream),
            _ => (Skin.Azure, Skin.Azure),
        };
        if (look.Old is null)
            apply.Text = Localizer.GetString("COMMON_Common_OK");
        Children =
        [
            new Row { Gap = 32, Justify = Justify.Center, Children = [thumbnail, headline] },
            new Row
            {
                Gap = 24, Align = Align.Stretch,
                Children = look.Old is { } old ? [OldCard(old), card] : [card],
            },
            new ButtonRow(discard, apply),
        ];
    }

    SkillCardUI OldCard(SkillCardUI.Look look) => new(Localizer.GetString("CARE_SKILL_OLD"), look)
    {
        OnClick = look.Effect.Length > 0 ? () => skillDetail.Emit(false) : null,
    };
}
