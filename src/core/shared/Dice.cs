namespace OSTREL.Shared;

/// <summary>All chance in the rules of a running game. With seeded dice of its own, a game repeats itself.</summary>
public static class Dice
{
    const int Steps = 1 << 24;

    static Random Current => GameContext.Current.Find<Random>() ?? Random.Shared;

    /// <summary>From 0 up to but not including the end.</summary>
    public static int Below(int end) => Current.Next(end);

    /// <summary>From 0 to 1, both of which can come.</summary>
    public static float Share() => Current.Next(Steps + 1) / (float)Steps;

    /// <summary>A chance of 99 percent or more always comes true, one of 0 never does.</summary>
    public static bool HitsPercent(int chance) => chance >= 1 && Current.Next(1, 100) <= chance;
}
