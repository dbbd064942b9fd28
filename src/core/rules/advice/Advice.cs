using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What a player can do for his guild. Of what is worth the same, the first goes first.</summary>
public enum AdviceKind
{
    None, FightBoss, OpenSkills, CallFriends, OpenPlace, RaiseLevels, RaiseMaster, LearnSkill, LineUp, Cure,
    DiscoverRelic, GoHome, FurnishRoom, OpenPresents, MeetNewcomers, OpenChests,
}

/// <param name="Gain">How many times as strong the party will be. 0 where that is not the point.</param>
/// <param name="Count">Of people, points or things, or the level that has to be reached first.</param>
/// <param name="Slot">That it is about.</param>
/// <param name="Name">Of who stands there, or of what can be learned.</param>
/// <param name="SkillPoints">That wait at home.</param>
public readonly record struct Advice(
    AdviceKind Kind, double Gain, LargeNumber Count = default, int Slot = 0, string Name = "", int SkillPoints = 0)
{
    /// <summary>
    /// Some things take several purchases: a skill after the levels for it, or one person after the other.
    /// </summary>
    public bool GoesOnWith(Advice begun) => Kind == begun.Kind
        && (Kind == AdviceKind.OpenSkills || (Kind == AdviceKind.LearnSkill && Name == begun.Name));

    public bool TakesGold => Kind is AdviceKind.CallFriends or AdviceKind.OpenPlace or AdviceKind.OpenSkills
        or AdviceKind.RaiseLevels or AdviceKind.RaiseMaster or AdviceKind.LearnSkill;
}

/// <summary>The next place that opens something, with its reason.</summary>
/// <param name="SkillPoints">That it is worth; 0 where it opens the way home.</param>
public readonly record struct Aim(LargeNumber Floor, LargeNumber Room, LargeNumber RoomsLeft, int SkillPoints);

/// <summary>What the adviser has to say.</summary>
/// <param name="Best">What pays most, the best first.</param>
/// <param name="IsDue">The first of it pays so much that nobody should miss it.</param>
/// <param name="BossNeeds">
/// How many times as strong as now the party must be for the boss who has beaten it. 0 if none has.
/// </param>
/// <param name="BestBuy">
/// What gold should buy next, if only a little. Whatever praises a purchase praises this one.
/// </param>
public readonly record struct Counsel(
    Advice[] Best, bool IsDue, Aim? Aim, double BossNeeds, Advice BestBuy = default)
{
    /// <summary>What nobody should miss now.</summary>
    public AdviceKind Due => IsDue ? Best[0].Kind : AdviceKind.None;

    /// <summary>Only its numbers are others.</summary>
    public bool SaysTheSameAs(Counsel other) => Due == other.Due
        && (BestBuy.Kind, BestBuy.Slot, BestBuy.Name) == (other.BestBuy.Kind, other.BestBuy.Slot, other.BestBuy.Name);
}
