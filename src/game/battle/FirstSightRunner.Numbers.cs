namespace OSTREL.InGame;

/// <summary>How numbers are written, and what the other coin is, when the first of a kind comes.</summary>
public sealed partial class FirstSightRunner
{
    const string Ut = "InGame/HasSeenUt";

    /// <summary>
    /// From which power of ten on numbers have another unit. The second one shows how it goes on, and is another chance
    /// for whoever has missed the first.
    /// </summary>
    static readonly (int Power, string Key, string Words)[] Units =
    [
        (15, "InGame/HasSeenExponent", "INGAME_LARGE_NUMBERS"), (18, "InGame/HasSeenQi", "INGAME_LARGER_NUMBERS"),
    ];

    /// <summary>
    /// A great boss has about so many times the health of an ordinary monster. Its number is explained before he comes,
    /// for nobody reads about numbers in the fight against him.
    /// </summary>
    const int GreatBossHas = 100;

    /// <summary>Explains the numbers that the player sees now; null if he knows them all.</summary>
    Action? NumbersOf(World world, EnemyState enemy)
    {
        // It is said only once, and nobody could read it behind a window.
        if (enemy.IsBoss || AttentionRunner.TimeAway(world) != TimeSpan.Zero)
            return null;
        // Japanese has units for all that is counted here.
        if (Localizer.GetLocale() != Locale.Japanese && Array.Find(Units, unit => !IsExplained(unit.Key)) is
            { Key: { } key } unit && (enemy.MaxHp * GreatBossHas).Exponent >= unit.Power)
            return enemy.MaxHp.Exponent >= unit.Power
                ? () => Explain(key, unit.Words, icon: "book", isOnceRead: true)
                : () => Remark(key, unit.Words, "book", isOnceRead: true);
        return layout.Speech.IsQuiet && !IsExplained(Ut)
            && world.Entities.First<UserState>().Unwrap(user => user.Ut > 0, false)
            ? () => Remark(Ut, "INGAME_FIRST_UT", "token_ut", isOnceRead: false) // chests have told him as well
            : null;
    }

    /// <summary>It has time until after the boss.</summary>
    void Remark(string key, string words, string icon, bool isOnceRead) => Explain(
        key, words, isOver: () => layout.Speech.HasBoss || (isOnceRead && IsExplained(key)), icon,
        Saying.Rank.Remark, isOnceRead);
}
