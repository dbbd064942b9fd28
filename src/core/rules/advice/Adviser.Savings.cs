using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>When the gold had better wait.</summary>
public static partial class Adviser
{
    /// <summary>The player is asked to keep his gold for at most so many seconds.</summary>
    const double SecondsToSave = 40;

    /// <summary>
    /// The button for the whole party waits at most so many seconds for what is not worth a word.
    /// </summary>
    const double SecondsInSilence = 15;

    /// <summary>
    /// The gold waits only for what adds so many times as much strength as the best that can be paid now.
    /// </summary>
    const double WorthWaiting = 2.5;

    /// <summary>
    /// One press for the whole party spends the gold again and again, and a great leap would never come. The button
    /// waits for a leap that brings so many times as much for its price.
    /// </summary>
    const double Bargain = 1.5;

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
        var soon = Soon(guild, SecondsToSave);
        var (goal, _) = BestPurchase(soon, RaiseLevels(soon), RaiseMaster(soon));
        var isWorthIt = (goal.Kind == AdviceKind.OpenPlace && goal.Gain >= WorthSaying && IsGrowing(guild))
            || (now.Gain < WorthSpending && goal.Gain >= WorthSaying
                && goal.Gain - 1 >= (now.Gain - 1) * WorthWaiting);
        // Nobody waits for a friend whom the gold can pay.
        var isSoon = goal.Kind != AdviceKind.OpenPlace
            || guild.Seats.First(seat => seat.Slot.Id == goal.Slot).PriceFor(guild.Rules) > guild.Gold;
        if (isWorthIt)
            return goal.Kind == AdviceKind.RaiseEverybody
                ? WaitFor(goal, soon, LevelsForAll(soon))
                : goal with { IsSoon = isSoon };
        return now.Gain < WorthSpending && FindBargain(guild, soon) is { } then
            && RaiseEverybody(soon, then) is { Gain: >= WorthSaying } bargain
                ? WaitFor(bargain, soon, then)
                : default;
    }

    /// <summary>The gold for which the button for the whole party waits; 0 if it sells what can be paid.</summary>
    static LargeNumber PurseFor(GuildStanding guild, Advice now, Advice goal) =>
        goal is { IsSoon: true, Level: var level } && level > 0 ? Soon(guild, SecondsToSave).Gold
        : now.Gain < WorthSpending && Soon(guild, SecondsInSilence) is var soon
            && FindBargain(guild, soon) is not null ? soon.Gold
        : 0;

    /// <summary>Levels for all that bring much more for their price than those that can be paid now.</summary>
    static Together? FindBargain(GuildStanding guild, GuildStanding soon)
    {
        if (!guild.RaisesTogether || guild.Income <= 0)
            return null;
        var (now, then) = (LevelsForAll(guild), LevelsForAll(soon));
        return then.Levels > 0 && then.Price > guild.Gold
            && (now.Levels == 0 || then.Gain / then.Price >= now.Gain / now.Price * Bargain)
                ? then
                : null;
    }

    /// <summary>Names the friend who gains most: the player has to know whose level is worth the wait.</summary>
    static Advice WaitFor(Advice goal, GuildStanding soon, Together then)
    {
        var friend = then.Members.MaxBy(member => member.StrengthFor(soon.Rules)
            - soon.Seats.First(seat => seat.Slot.Id == member.Slot.Id).StrengthFor(soon.Rules));
        return goal with { IsSoon = true, Name = friend.Name, Level = friend.Level };
    }

    /// <summary>
    /// The guild with the gold of the next seconds, or with what it has begun to save. If that grew with the gold, the
    /// wait would never end.
    /// </summary>
    static GuildStanding Soon(GuildStanding guild, double seconds)
    {
        LargeNumber GoldIn(double later) => guild.Gold + guild.Income * later;
        return guild with
        {
            Gold = guild.Purse > guild.Gold && guild.Purse <= GoldIn(seconds * Patience)
                ? guild.Purse
                : GoldIn(seconds),
        };
    }
}
