namespace OSTREL.InGame;

/// <summary>
/// What helps whoever has too little MP for a skill. Where even all do not last, he has to learn others.
/// </summary>
public enum MpRemedy { Rest, Drink, Learning }

/// <summary>A skill on the panel's edge, to be used in the fight.</summary>
public sealed class ActiveSkillSlotUI : Overlay
{
    /// <param name="Part">What is left of the time that it runs or rests, from 1 to 0.</param>
    /// <param name="NeedLevel">The guild master's level from which it can be learned, while he is below it.</param>
    /// <param name="Price">In gold, until it is learned.</param>
    /// <param name="IsNeeded">Without it the boss would win.</param>
    public readonly record struct Look(
        SkillState State, int Mp, float Part = 0, int Seconds = 0, int NeedLevel = 0,
        LargeNumber Price = default, bool IsNeeded = false, MpRemedy Remedy = default);

    /// <summary>
    /// Where the middles of the slots are on the panel's edge: in every tab at the same place, for against a boss the
    /// hand finds them blindly.
    /// </summary>
    public const float FirstMiddle = 340, Step = 216;

    /// <summary>A window would take the next blows of a hurried player, so he is offered a drink first.</summary>
    const double SecondsOfOffer = 4;

    readonly Emitter<Unit> onClick = new(), onLearn = new(), onDrink = new();
    readonly ActiveSkill skill;
    MpRemedy remedy;
    double offeredUntil;

    public ActiveSkillSlotUI(string icon, string name, float size = ActiveSkill.FullSize)
    {
        skill = new(icon, 0, size) { Name = name, OnClick = Click, Sound = "" };
        Children = [skill];
    }

    /// <param name="size">Of each slot.</param>
    public static Row RowOf(IEnumerable<ActiveSkillSlotUI> slots, float size, float top) => new()
    {
        Left = FirstMiddle - size / 2, Top = top, Gap = Step - size, Children = [.. slots],
    };

    public Listenable<Unit> OnSkillButtonClick => onClick;

    /// <summary>The player wants a skill that he could learn now.</summary>
    public Listenable<Unit> OnLearnClick => onLearn;

    /// <summary>The player wants a skill for which his MP do not last, and knows it.</summary>
    public Listenable<Unit> OnDrink => onDrink;

    public void Show(Look look)
    {
        remedy = look.Remedy;
        var isLocked = look.State == SkillState.Locked;
        var condition = !isLocked ? ""
            : look.NeedLevel > 0 ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_LEVEL", look.NeedLevel)
            : $"<icon gold> {Numbers.Short(look.Price.Shown)}";
        (skill.Mp, skill.IsEnabled) = (look.Mp, look.NeedLevel == 0);
        skill.Reason = look.NeedLevel == 0
            ? ""
            : Localizer.GetStringFormat("INGAME_PlayerInfoUI_ACTIVESKILLUNLOCKAT", look.NeedLevel);
        var (isStarted, isLearned) = (
            look.State == SkillState.Running && skill.State != SkillState.Running,
            !isLocked && skill.State == SkillState.Locked);
        if (isStarted || isLearned)
            skill.Sparkle();
        if (isLearned)
            _ = skill.Pop();
        skill.Show(look.State, look.Part, look.Seconds, condition, look.IsNeeded);
    }

    void Click()
    {
        if (skill.State is SkillState.Ready or SkillState.Locked)
        {
            (skill.State == SkillState.Ready ? onClick : onLearn).Emit();
            return;
        }
        if (skill.State == SkillState.TooLittleMp && remedy == MpRemedy.Drink && Screen!.Time < offeredUntil)
        {
            onDrink.Emit();
            return;
        }
        Screen!.OnSound("Cancel");
        skill.Shake();
        if (skill.State != SkillState.TooLittleMp)
            return;
        offeredUntil = Screen.Time + SecondsOfOffer;
        // In the fight above stand friends whom the player may have to wake.
        var words = Localizer.GetStringFormat($"INGAME_PlayerInfoUI_NOMP_{remedy}", skill.Mp, Rules.MpPerSkill);
        Screen.ShowTipBelow(skill, new("", words), skill.ToCanvas(new(0, skill.Size.Height)).Y);
    }
}
