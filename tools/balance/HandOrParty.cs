using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace Balance;

/// <summary>
/// What the same gold brings in the guild master's own levels and in those of his party. Where one of them is worth
/// many times the other, there is nothing left to choose.
/// </summary>
static class HandOrParty
{
    const int Taps = 5, MostZeros = 80;

    public static void Print()
    {
        Console.WriteLine($"{Taps} taps a second, beside a party of untrained and of trained friends");
        for (var zeros = 2; zeros <= MostZeros; zeros++)
            Console.WriteLine($"  1e{zeros,-2}  {Compare(zeros, mastery: 1)}    {Compare(zeros, mastery: 10)}");
    }

    static string Compare(int zeros, int mastery)
    {
        var gold = LargeNumber.Pow(10, zeros);
        var guild = new Guild(AdventurerType.Rarity.rare, mastery) { Gold = gold };
        guild.Shop(incomeASecond: 0, taps: 0, patience: 0);
        var level = 1 + guild.Rules.MaxUpgradeLevelsForPlayer(gold, 1);
        var hand = Taps * guild.Rules.TotalTapDamage(level, 0, false) * Pace.AverageFactor(guild.Rules, isBoss: false);
        return $"level {level,4} or {guild.Lamps,2} friends: ×{(double)(hand / guild.MonsterDamage):0.00}";
    }
}
