namespace OSTREL.InGame;

/// <summary>How numbers are written, and what the other coin is, when the first of a kind comes.</summary>
public sealed partial class FirstSightRunner
{
    const string Exponent = "InGame/HasSeenExponent", Ut = "InGame/HasSeenUt";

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
        if (LargeNumberExtra.DiffExponentCheck(enemy.MaxHp * GreatBossHas) && !IsExplained(Exponent)
            && Localizer.GetLocale() != Locale.Japanese)
            return LargeNumberExtra.DiffExponentCheck(enemy.MaxHp)
                ? () => Explain(Exponent, "INGAME_LARGE_NUMBERS", icon: "book", isOnceRead: true)
                : () => Remark(Exponent, "INGAME_LARGE_NUMBERS", "book", isOnceRead: true);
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
