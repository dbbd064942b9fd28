using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>When the gold had better wait.</summary>
public static partial class Adviser
{
    /// <summary>The player is asked to keep his gold for at most so many seconds.</summary>
    const double SecondsToSave = 40;

    /// <summary>
    /// The gold waits only for what adds so many times as much strength as the best that can be paid now.
    /// </summary>
    const double WorthWaiting = 2.5;

    /// <summary>
    /// One press for the whole party spends the gold again and again, and a great leap would never come. For a leap
    /// that brings so many times as much for its price, the player is asked to wait for at most so many seconds.
    /// </summary>
    const double Bargain = 1.5, SecondsForBargain = 100;

    /// <summary>
    /// While the player saves for it, the wait may become so many times as long: a friend who is struck earns nothing
    /// for a while.
    /// </summary>
    const double Patience = 2;

    /// <summary>
    /// What makes the party so many times as strong at once is bought at once: its button shines beside the words.
    /// </summary>
    const double WorthSpending = 1.4;

    /// <summary>
    /// What the gold had better wait for: something that does much more than all that can be paid now, or the next
    /// friend in the first party.
    /// </summary>
    /// <param name="now">The best that can be paid.</param>
    static Advice Goal(GuildStanding guild, Advice now)
    {
        if (guild.Income <= 0 || now.Kind is AdviceKind.CallFriends or AdviceKind.OpenPlace)
            return default;
        var soon = In(SecondsToSave, guild);
        var (goal, _) = BestPurchase(soon, RaiseLevels(soon), RaiseMaster(soon));
        var isWorthIt = (goal.Kind == AdviceKind.OpenPlace && goal.Gain >= WorthSaying && IsGrowing(guild))
            || (now.Gain < WorthSpending && goal.Gain >= WorthSaying
                && goal.Gain - 1 >= (now.Gain - 1) * WorthWaiting);
        // Nobody waits for a friend whom the gold can pay.
        var isSoon = goal.Kind != AdviceKind.OpenPlace
            || guild.Seats.First(seat => seat.Slot.Id == goal.Slot).PriceFor(guild.Rules) > guild.Gold;
        if (isWorthIt)
            return (goal.Kind == AdviceKind.RaiseEverybody ? ForWhom(goal, guild, LevelsForAll(soon)) : goal) with
            {
                IsSoon = isSoon,
            };
        return guild.RaisesTogether && now.Gain < WorthSpending ? BargainFor(guild) : default;
    }

    static Advice BargainFor(GuildStanding guild)
    {
        var later = In(SecondsForBargain * (guild.IsSaving ? Patience : 1), guild);
        var (now, then) = (LevelsForAll(guild), LevelsForAll(later));
        return now.Levels > 0 && then.Price > guild.Gold
            && then.Gain / then.Price >= now.Gain / now.Price * Bargain
            && RaiseEverybody(later, then) is { Gain: >= WorthSaying } goal
                ? ForWhom(goal, guild, then) with { IsSoon = true }
                : default;
    }

    /// <summary>
    /// Names the friend who gains most. The press for everybody sells other levels beside the words, so the player has
    /// to know whose price is worth the wait.
    /// </summary>
    static Advice ForWhom(Advice goal, GuildStanding guild, Together then)
    {
        var friend = then.Members.MaxBy(member => member.StrengthFor(guild.Rules)
            - guild.Seats.First(seat => seat.Slot.Id == member.Slot.Id).StrengthFor(guild.Rules));
        return goal with { Name = friend.Name, Level = friend.Level };
    }

    static GuildStanding In(double seconds, GuildStanding guild) =>
        guild with { Gold = guild.Gold + guild.Income * seconds };
}
