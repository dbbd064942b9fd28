namespace OSTREL.InGame;

/// <summary>One press for all skills. After a return they are soon learned again.</summary>
public sealed class AllSkillsButton : Button
{
    /// <param name="IsLearning">Several wait to be learned, and only those are counted.</param>
    /// <param name="Growing">How many the next press learns or raises.</param>
    /// <param name="All">How many could grow with enough gold. For a single one its own button will do.</param>
    /// <param name="Cost">0 while all of them run.</param>
    public readonly record struct Look(bool IsLearning, int Growing, int All, LargeNumber Cost);

    public AllSkillsButton() : base(" ", Skin.Azure, "skill_all") => (Name, IsVisible) = ("All skills", false);

    public void Show(Look look)
    {
        IsVisible = look.All > 1;
        if (!IsVisible)
            return;
        IsEnabled = look.Growing > 0;
        Reason = Localizer.GetString(
            look.Cost > 0 ? "INGAME_PartyInfo_CALLREASON" : "INGAME_PlayerInfoUI_ALLRUN");
        var isAll = look.Growing == look.All;
        Text = Localizer.GetStringFormat(
            (look.IsLearning, isAll) switch
            {
                (true, true) => "INGAME_PlayerInfoUI_LEARNALL",
                (true, false) => "INGAME_PlayerInfoUI_LEARNSOME",
                (false, true) => "INGAME_PlayerInfoUI_RAISEALL",
                _ => "INGAME_PlayerInfoUI_RAISESOME",
            },
            Math.Max(look.Growing, 1), look.All);
        ShowPrice("gold", Numbers.Short(look.Cost.Shown));
    }
}
