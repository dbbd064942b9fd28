using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What a player can do for his guild.</summary>
public enum AdviceKind
{
    None, FightBoss, UseSkills, FillMp, CallFriends, OpenPlace, RaiseLevels, RaiseEverybody, RaiseMaster, LearnSkill,
    RaiseSkills, LineUp, Cure, DiscoverRelic, GoHome, FurnishRoom, TeachFriend, OpenPresents, MeetNewcomers,
    OpenChests, TrainFriend,
}

/// <param name="Gain">How many times as strong the party will be. 0 where that is not the point.</param>
/// <param name="Count">How many people, points or things, or the level that has to be reached first.</param>
/// <param name="Slot">The party slot that it is about.</param>
/// <param name="Name">The adventurer in that slot, or the skill to be learned.</param>
/// <param name="SkillPoints">Those that a return to town brings.</param>
public readonly record struct Advice(
    AdviceKind Kind, double Gain, LargeNumber Count = default, int Slot = 0, string Name = "", int SkillPoints = 0)
{
    /// <summary>The gold does not last for it yet, but it is worth the short wait.</summary>
    public bool IsSoon { get; init; }

    /// <summary>It can be done at any time, and now is a good one.</summary>
    public bool IsTimely { get; init; }

    /// <summary>The level to which an adventurer will be raised; 0 where that is not the point.</summary>
    public LargeNumber Level { get; init; }

    /// <summary>Whether this is the skill that was begun: learning may take two purchases, first its levels.</summary>
    public bool GoesOnWith(Advice begun) => Kind == AdviceKind.LearnSkill && (Kind, Name) == (begun.Kind, begun.Name);

    /// <summary>Whether the other one leads to the same place, whatever its numbers say.</summary>
    public bool IsSameAs(Advice other) => (Kind, Slot, Name) == (other.Kind, other.Slot, other.Name);

    /// <summary>The guild master cannot learn it yet.</summary>
    public bool NeedsLevel => Kind == AdviceKind.LearnSkill && Count > 0;

    public bool TakesGold => Kind is AdviceKind.CallFriends or AdviceKind.OpenPlace or AdviceKind.RaiseLevels
        or AdviceKind.RaiseEverybody or AdviceKind.RaiseMaster or AdviceKind.LearnSkill
        or AdviceKind.RaiseSkills;

    /// <summary>Whoever does it is stronger in the fight that he is in.</summary>
    public bool HelpsAtOnce => TakesGold
        || Kind is AdviceKind.FightBoss or AdviceKind.UseSkills or AdviceKind.FillMp or AdviceKind.Cure;
}

/// <summary>The next place that opens something, with its reason.</summary>
/// <param name="SkillPoints">That it is worth; 0 where it opens the way home.</param>
public readonly record struct Aim(LargeNumber Floor, LargeNumber Room, LargeNumber RoomsLeft, int SkillPoints)
{
    /// <summary>The way there has become slow, and the party can go home already.</summary>
    public bool IsFar { get; init; }

    /// <summary>Then: how many times as strong the relics of a return make the party.</summary>
    public double HomeGain { get; init; }
}

/// <summary>What the adviser has to say.</summary>
/// <param name="Best">What pays most, the best first.</param>
/// <param name="IsDue">The first of it pays so much that nobody should miss it.</param>
/// <param name="BossNeeds">
/// How many times as strong as now the party must be for the boss, whatever the player does himself. 0 without one.
/// </param>
public readonly record struct Counsel(Advice[] Best, bool IsDue, Aim? Aim, double BossNeeds)
{
    /// <summary>Two gains are about the same as long as neither is so many times the other.</summary>
    const double Different = 1.25;

    /// <summary>Levels that were advised give way to others that add so many times as much strength.</summary>
    const double MuchBetter = 1.5;

    /// <summary>Two purchases are a matter of taste as long as neither gain is so many times the other.</summary>
    const double AboutAsGood = 1.6;

    /// <summary>The gold does about as much for the player's own taps as for the party.</summary>
    public bool HasChoice => IsDue && Best is [var first, var second, ..]
        && (first.Kind, second.Kind) is (AdviceKind.RaiseEverybody, AdviceKind.RaiseMaster)
            or (AdviceKind.RaiseMaster, AdviceKind.RaiseEverybody)
        && first.Gain / second.Gain is > 1 / AboutAsGood and < AboutAsGood;

    /// <summary>What nobody should miss now.</summary>
    public Advice Due => IsDue ? Best[0] : default;

    /// <summary>What the gold had better wait for.</summary>
    public Advice Goal => Best is null ? default : Array.Find(Best, static way => way.IsSoon);

    /// <summary>
    /// Whether earlier counsel still holds. What was due then must still be due, without much better levels to buy;
    /// what the gold was to wait for must still be worth the wait.
    /// </summary>
    public bool LeavesTrue(Counsel before) =>
        before is { IsDue: false, Goal.IsSoon: true }
            ? Goal.IsSoon && (Goal.Kind, Goal.Slot) == (before.Goal.Kind, before.Goal.Slot)
                && IsAbout(Goal.Gain, before.Goal.Gain)
        : before.Due.Kind == AdviceKind.None
        || (Array.Exists(Best, way =>
                way.Kind == before.Due.Kind && !way.IsSoon && (way.NeedsLevel || !before.Due.NeedsLevel))
            && !(Due.Kind == AdviceKind.RaiseLevels && Due.Kind == before.Due.Kind
                && Due.Gain - 1 > (before.Due.Gain - 1) * MuchBetter));

    /// <summary>Whether the other counsel differs only a little in its numbers.</summary>
    public bool SaysTheSameAs(Counsel other) =>
        (Due.Kind, Due.Slot, Due.Name, Due.NeedsLevel)
            == (other.Due.Kind, other.Due.Slot, other.Due.Name, other.Due.NeedsLevel)
        && (Goal.Kind, Goal.Name) == (other.Goal.Kind, other.Goal.Name)
        && (Due.Kind != AdviceKind.RaiseSkills || Due.Count == other.Due.Count)
        && IsAbout(Due.Gain, other.Due.Gain);

    static bool IsAbout(double gain, double other) =>
        gain == other || gain / other is > 1 / Different and < Different;
}
