using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>When the gold had better wait.</summary>
public static partial class Adviser
{
    /// <summary>The player is asked to keep his gold for at most so many seconds.</summary>
    const double SecondsToSave = 40;

    /// <summary>
    /// Once the player saves for a friend, it may take so many times as long: the gold of a second goes up and down,
    /// and the adviser would change his mind with it.
    /// </summary>
    const double Patience = 2;

    /// <summary>
    /// The gold waits only for what adds so many times as much strength as the best that can be paid now.
    /// </summary>
    const double WorthWaiting = 2.5;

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
        if (guild.RaisesTogether && now.Kind == AdviceKind.None && SavedFor(guild) is { Gain: >= WorthSaying } leap)
            return leap;
        var seconds = SecondsToSave * (guild.SavesForFriend ? Patience : 1);
        var soon = guild with { Gold = guild.Gold + guild.Income * seconds };
        var (goal, _) = BestPurchase(soon, RaiseLevels(soon), RaiseMaster(soon));
        var isWorthIt = (goal.Kind == AdviceKind.OpenPlace && goal.Gain >= WorthSaying && IsGrowing(guild))
            || (now.Gain < WorthSpending && goal.Gain >= WorthSaying
                && goal.Gain - 1 >= (now.Gain - 1) * WorthWaiting);
        // Nobody waits for a friend whom the gold can pay.
        var isSoon = goal.Kind != AdviceKind.OpenPlace
            || guild.Seats.First(seat => seat.Slot.Id == goal.Slot).PriceFor(guild.Rules) > guild.Gold;
        // The button for the whole party sells what can be paid, and no words shall speak against it.
        return isWorthIt && goal.Kind != AdviceKind.RaiseEverybody ? goal with { IsSoon = isSoon } : default;
    }
}
