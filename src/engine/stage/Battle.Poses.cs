using System.Numerics;

namespace Engine;

/// <summary>Who stands where, and how everybody moves there.</summary>
public sealed partial class Battle
{
    static readonly Act[] MonsterActs = [Act.Idle, Act.Hurt, Act.Swing];
    static readonly Act[] ChestActs = [Act.Trot, Act.Idle, Act.Open];

    /// <summary>
    /// Above the low panel and above the high one. Who fights alone stands in the middle, and whoever joins takes a gap
    /// between the others, so that nobody hides a face. The small stage is wide. On the large one they are two ranks,
    /// far enough apart for whole people, and above the list of damage.
    /// </summary>
    static readonly (Vector3 Low, Vector3 High)[] Places =
    [
        (new(-1.28f, 0, 1.05f), new(-.95f, 0, .40f)), (new(-3.05f, 0, 2.40f), new(-2.80f, 0, .40f)),
        (new(-2.38f, 0, -2.90f), new(-2.45f, 0, -3.30f)), (new(.10f, 0, 3.60f), new(-.20f, 0, -3.30f)),
        (new(-.62f, 0, -2.60f), new(-4.70f, 0, -3.30f)), (new(-4.25f, 0, -3.10f), new(-4.56f, 0, .40f)),
    ];

    public static Vector3 MonsterPlace { get; } = new(2.45f, 0, .1f);

    /// <summary>
    /// From where a swordsman of this place strikes. Whoever has nobody before him leaps up to the monster. The others
    /// would land behind it, on a friend's face, or on a chest that waits in front: they take a step, and the blade's
    /// light goes the rest of the way.
    /// </summary>
    internal static Vector3 TargetFrom(Vector3 home) =>
        home + (home is { X: > -1, Z: > -2 and < 2 } ? new Vector3(1.35f, 0, 0) : new(.2f, 0, .2f));

    /// <param name="low">From 0 above the high panel to 1 above the low one.</param>
    static Vector3 HomeOf(int place, float low) => Vector3.Lerp(Places[place].High, Places[place].Low, low);

    /// <summary>Puts a hero where they belong while nothing happens.</summary>
    internal static Figure Stand(Figure hero, int place, float low)
    {
        PoseHero(hero, HomeOf(place, low), Act.Idle, clock: place * .8f);
        return hero;
    }

    internal static Figure Stand(Figure monster)
    {
        PoseMonster(monster, Act.Idle, clock: .5f);
        return monster;
    }

    /// <summary>How large a hero is here. Those in front would look like giants, and hide the others.</summary>
    static float SizeAt(Vector3 home) => 1 - .04f * MathF.Max(home.Z, 0);

    /// <summary>Swordsmen leap to the monster and back.</summary>
    static void PoseHero(Figure figure, Vector3 home, Act act, float clock)
    {
        figure.Size = SizeAt(home);
        (figure.Act, figure.Clock, figure.At, figure.Turn, figure.LookUp) = (act, clock, home, 40, 9);
        if (act == Act.Trot)
            (figure.Turn, figure.LookUp) = (66, 0);
        if (act != Act.Swing)
            return;
        var there = LeapAt(clock, .2f);
        var leap = new Vector3(0, MathF.Sin(there * MathF.PI) * .35f, 0);
        figure.At = Vector3.Lerp(home, TargetFrom(home), there) + leap;
        (figure.Turn, figure.LookUp) = (40 + 26 * there, 9 + 5 * there);
    }

    internal static void PoseMonster(Figure figure, Act act, float clock)
    {
        var there = act == Act.Swing ? LeapAt(clock, .22f) : 0;
        (figure.Act, figure.Clock, figure.Turn) = (act, clock, -30 - 10 * there);
        figure.At = MonsterPlace + new Vector3(-.9f, 0, .35f) * there;
    }

    static void PoseChest(Figure figure, Act act, float clock) =>
        (figure.Act, figure.Clock, figure.At, figure.Turn) = (act, clock, default, act == Act.Trot ? 62 : 0);

    /// <summary>How far a leap has come, 0 to 1: there while winding up, back in the last moments.</summary>
    static float LeapAt(float clock, float back) =>
        Animation.Ease(clock / Animation.WindUp) * (1 - Animation.Ease((clock - Animation.Total + back) / back));
}
