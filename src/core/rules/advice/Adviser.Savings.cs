using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>When the gold had better wait.</summary>
public static partial class Adviser
{
    /// <summary>Longer than that nobody wants to keep his gold.</summary>
    const double SecondsToSave = 20;

    /// <summary>So many times the gain of what can be paid now is worth the wait.</summary>
    const double WorthWaiting = 1.5;

    /// <summary>Whoever bought a little now would have to wait much longer for what does much.</summary>
    /// <param name="now">The best that can be paid.</param>
    static Advice Goal(GuildStanding guild, Advice now)
    {
        if (guild.Income <= 0 || now.Gain >= Due || now.Kind is AdviceKind.CallFriends or AdviceKind.OpenPlace)
            return default;
        var soon = guild with { Gold = guild.Gold + guild.Income * SecondsToSave };
        var (goal, _) = BestPurchase(soon, RaiseLevels(soon), RaiseMaster(soon));
        return goal.Gain >= Math.Max(Noticeable, now.Gain * WorthWaiting) ? goal with { IsSoon = true } : default;
    }
}
