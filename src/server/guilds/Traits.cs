namespace OSTREL.Server;

/// <summary>
/// What an adventurer is from birth, with one bit for each possible answer. So a filter over thousands of them is one
/// comparison each. The bits are saved and never change their places.
/// </summary>
static class Traits
{
    const int Races = 5, Jobs = 9, Alignments = 17, Sexes = 20;

    public static uint Of(AdventurerData born) =>
        Bits(0, Enum.Parse<Rarity>(born.Rarity)) | Bits(Races, Enum.Parse<Race>(born.Race))
        | Bits(Jobs, Enum.Parse<Job>(born.Job)) | Bits(Alignments, Enum.Parse<Alignment>(born.Alignment))
        | Bits(Sexes, Enum.Parse<Sex>(born.Sex));

    /// <summary>All bits that the filter allows. A category without a choice restricts nothing.</summary>
    public static uint Wanted(MarketProductAdvFilter filter)
    {
        filter.CheckCategoryFill();
        return Bits(0, filter.Rarity) | Bits(Races, filter.Race) | Bits(Jobs, filter.Job)
            | Bits(Alignments, filter.Alignemt) | Bits(Sexes, filter.Sex);
    }

    static uint Bits<T>(int first, params T[] values) where T : struct, Enum =>
        values.Aggregate(0u, (bits, value) => bits | 1u << (first + Convert.ToInt32(value)));
}
