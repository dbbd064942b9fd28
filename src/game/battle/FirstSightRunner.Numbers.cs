namespace OSTREL.InGame;

/// <summary>How numbers are written, and what the other coin is, when the first of a kind comes.</summary>
public sealed partial class FirstSightRunner
{
    /// <summary>So many times an ordinary monster's health, about. In his fight nobody reads about numbers.</summary>
    const int GreatBossHas = 100;

    /// <summary>From here on a letter stands for the rest.</summary>
    const int FirstLetter = 1000;

    /// <summary>Nothing while the player knows all that he sees.</summary>
    Action? NumbersOf(World world, EnemyState enemy)
    {
        // It is said once, and behind the way home nobody could read it.
        if (enemy.IsBoss || ReadingRunner.TimeAway(world.AsReadOnly()) != TimeSpan.Zero)
            return null;
        if (LargeNumberExtra.DiffExponentCheck(enemy.MaxHp * GreatBossHas)
            && !IsExplained(InGameContents.HAS_SEEN_EXPONENT))
            return () => Explain(
                InGameContents.HAS_SEEN_EXPONENT, "INGAME_LARGE_NUMBERS", icon: "book", isOnceRead: true);
        if (!layout.Speech.IsQuiet)
            return null;
        // Whoever reads English knows them from elsewhere.
        if (enemy.MaxHp >= FirstLetter && Localizer.GetLocale() == Locale.Japanese
            && !IsExplained(InGameContents.HAS_SEEN_LETTERS))
            return () => Remark(InGameContents.HAS_SEEN_LETTERS, "INGAME_NUMBER_LETTERS", "gold");
        return world.Entities.First<UserState>().Unwrap(user => user.Ut > 0, false)
            && !IsExplained(InGameContents.HAS_SEEN_UT)
                ? () => Remark(InGameContents.HAS_SEEN_UT, "INGAME_FIRST_UT", "token_ut")
                : null;
    }

    void Remark(string key, string words, string icon) =>
        Explain(key, words, icon: icon, turn: Saying.Rank.Remark, isOnceRead: true);
}
