namespace OSTREL.InGame;

/// <summary>A level that does more than those before it.</summary>
/// <param name="Level">0 where there is none.</param>
/// <param name="Times">How many times as hard the strikes are than now.</param>
/// <param name="HasSkill">Something is learned on the way, and that is all that the label says.</param>
public readonly record struct Jump(double Level, double Times, bool HasSkill = false);

/// <summary>Says for which level it pays to go on.</summary>
public sealed class JumpLabel : Label
{
    Jump shown;

    public JumpLabel() : base("", TextStyle.Small.Bold) =>
        (Colour, MaxWidth, Shrink, Least) = (Skin.Text2, 400, 1, 24);

    public void Show(Jump jump)
    {
        if (jump == shown)
            return;
        shown = jump;
        Text = jump.Level == 0 ? "" : Localizer.GetStringFormat(
            jump.HasSkill ? "INGAME_Common_JUMPSKILL" : "INGAME_Common_JUMP", jump.Level,
            AdviceWords.Times(jump.Times));
    }
}
