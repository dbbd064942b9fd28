using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Database.Master.ActiveSkillType;

namespace Balance;

/// <summary>
/// What the guild master's skills do against bosses who leave his friends alone and against those who strike them
/// down. Where one set is always the best, there is nothing to choose.
/// </summary>
static class SkillChoice
{
    static readonly int[] Minutes = [12, 20, 30, 45, 60];
    static readonly double[] Standing = [1, 0.6, 0.3];

    static readonly ActiveSkillType[][] Sets =
    [
        [FatalAssault], [Rally], [Blaze], [MirrorBlade], [FatalAssault, Rally], [FatalAssault, Blaze],
        [Blaze, MirrorBlade], [FatalAssault, Blaze, MirrorBlade], [FatalAssault, Rally, Blaze],
        [FatalAssault, Rally, Blaze, MirrorBlade],
    ];

    public static void Print()
    {
        foreach (var minute in Minutes)
        {
            GameContext.Current = new();
            MasterContent.Load();
            var journey = new Journey(Player.Eager);
            journey.PlayDay(1, minute);
            Console.WriteLine($"minute {minute}, friends on their feet for "
                + string.Join(", ", Standing.Select(part => $"{part:P0}")) + " of the time");
            foreach (var set in Sets)
                if (journey.StrengthWith(set, 1) is var (_, mp))
                    Console.WriteLine($"  {string.Join(" + ", set),-45} {mp,4} MP   " + string.Join("  ",
                        Standing.Select(part => $"×{journey.StrengthWith(set, part)!.Value.Times,-5:0.0}")));
        }
    }
}
