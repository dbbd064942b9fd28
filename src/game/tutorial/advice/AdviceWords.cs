using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>What the adviser says, in the player's language.</summary>
public static class AdviceWords
{
    /// <summary>
    /// Relics are only a part of what a trip home brings. Where they make the party less than so many times as strong,
    /// their number would sell it below its worth.
    /// </summary>
    const double WorthNaming = 1.5;

    /// <summary>
    /// The one sentence for a place that has room for no more: what nobody should miss, or else the next aim.
    /// </summary>
    /// <param name="isHelped">
    /// For a while, and that stands beside the sentence. Nobody goes home before it is over.
    /// </param>
    public static string LineOf(Counsel counsel, bool isHelped = false) =>
        counsel is { IsDue: true, Best: [var first, ..] }
            // The long text of this advice needs the title over it.
            ? isHelped || first.Kind == AdviceKind.RaiseEverybody ? ShortOf(first) : TextOf(first)
        : counsel.Aim is { IsFar: true } far && !isHelped
            ? far.HomeGain >= WorthNaming
                ? Localizer.GetStringFormat("ADVICE_AIM_FARGAIN", Times(far.HomeGain), far.Floor)
                : Localizer.GetStringFormat("ADVICE_AIM_FAR", far.Floor)
        : counsel.Goal is { IsSoon: true } goal ? TextOf(goal)
        : counsel.Aim is { } aim ? Localizer.GetStringFormat("ADVICE_AIM_LINE", NameOf(aim), WayTo(aim))
        : "";

    /// <summary>What to do, and what for.</summary>
    static string ShortOf(Advice advice) => advice switch
    {
        { Kind: AdviceKind.FightBoss } => TextOf(advice),
        { Gain: >= Adviser.WorthSaying } when double.IsFinite(advice.Gain) =>
            Localizer.GetStringFormat("ADVICE_SHORT_STRONGER", TitleOf(advice.Kind), Times(advice.Gain)),
        { Name.Length: > 0 } => Localizer.GetStringFormat("ADVICE_SHORT", TitleOf(advice.Kind), advice.Name),
        _ => TextOf(advice),
    };

    public static string TitleOf(AdviceKind kind) => Localizer.GetString($"ADVICE_{kind}_TITLE");

    /// <param name="isMarked">What it brings stands out.</param>
    public static string TextOf(Advice advice, bool isMarked = false)
    {
        // Without anybody who fights, no number is large enough.
        var label = double.IsInfinity(advice.Gain) && advice.Kind != AdviceKind.FightBoss
            ? "ADVICE_NOBODY"
            : advice.IsSoon
                ? advice.Level > 0 ? "ADVICE_SOON_LEVEL"
                    : advice.Name.Length > 0 ? "ADVICE_SOON_FRIEND" : "ADVICE_SOON_TEXT"
            : advice.Kind == AdviceKind.FightBoss && double.IsFinite(advice.Gain) ? "ADVICE_FightBoss_ALONG"
            : advice is { Kind: AdviceKind.GoHome, IsTimely: true } ? "ADVICE_GoHome_NOW"
            : advice is { Kind: AdviceKind.GoHome, Gain: 0 }
                or { Kind: AdviceKind.OpenPlace, Gain: < Adviser.WorthSaying } ? $"ADVICE_{advice.Kind}_LATER"
            : advice is { Kind: AdviceKind.LearnSkill, Name.Length: 0 }
                ? advice.Count > 0 ? "ADVICE_LearnSkill_ALLLEVEL" : "ADVICE_LearnSkill_ALL"
            : advice.Kind == AdviceKind.LearnSkill && advice.Count > 0
                // Each way down begins without skills, but nobody needs the same lesson twice.
                ? TownDoors.HasEverReturned ? "ADVICE_LearnSkill_AGAIN" : "ADVICE_LearnSkill_LEVEL"
            : advice is { Kind: AdviceKind.RaiseSkills, Name.Length: > 0 } ? "ADVICE_RaiseSkills_ONE"
            : $"ADVICE_{advice.Kind}_TEXT";
        string Mark(string number) => isMarked ? $"<good>{number}</>" : number;
        return Localizer.GetStringFormat(
            label, Mark(Times(advice.Gain)), Mark(Numbers.Short(advice.Count.Shown)), advice.Name,
            advice.SkillPoints > 0
                ? Localizer.GetStringFormat("ADVICE_GoHome_POINTS", Mark($"{advice.SkillPoints}"))
                : "",
            Numbers.Short(advice.Level.Shown));
    }

    /// <summary>The number in short that counts; empty where there is none.</summary>
    public static string NumberOf(Advice advice) =>
        double.IsInfinity(advice.Gain) || advice.Kind is AdviceKind.LearnSkill or AdviceKind.FightBoss ? ""
        : advice.Kind == AdviceKind.GoHome ? $"+{Numbers.Short(advice.Count.Shown)}"
        : advice.Gain >= Adviser.WorthSaying ? $"×{Times(advice.Gain)}"
        : Numbers.Short(advice.Count.Shown);

    public static string NameOf(Aim aim) => Localizer.GetStringFormat(
        aim.SkillPoints > 0 ? "ADVICE_AIM_POINTS" : aim.Room > 1 ? "ADVICE_AIM_HOMEROOM" : "ADVICE_AIM_HOME",
        aim.Floor, aim.Room, aim.SkillPoints);

    /// <summary>The aim is the next floor, so the player can count the rooms up to it.</summary>
    public static bool CountsAlong(Aim aim) => aim.Room == 1 && aim.RoomsLeft <= FloorInfoData.ROOMS_PER_FLOOR;

    public static string WayTo(Aim aim) => CountsAlong(aim)
        ? Localizer.GetStringFormat(
            "ADVICE_AIM_ROOM", FloorInfoData.ROOMS_PER_FLOOR + 1 - aim.RoomsLeft, FloorInfoData.ROOMS_PER_FLOOR)
        : Localizer.GetStringFormat("ADVICE_AIM_LEFT", aim.RoomsLeft);

    public static string BossOf(Counsel counsel) =>
        counsel.BossNeeds <= 1 ? ""
        : counsel.BossNeeds < Adviser.WorthSaying ? Localizer.GetString("ADVICE_BOSS_CLOSE")
        : Localizer.GetStringFormat("ADVICE_BOSS", Times(counsel.BossNeeds));

    /// <summary>Factors beyond a thousand are only called many: nobody can imagine the difference.</summary>
    public static string Times(double factor) =>
        factor < 10 ? $"{factor:0.#}"
        : factor < 1000 ? $"{Math.Floor(factor)}"
        : Localizer.GetString("ADVICE_MANY_TIMES");
}
