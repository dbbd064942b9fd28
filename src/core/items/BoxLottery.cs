using OSTREL.Database.Master;
using static OSTREL.Database.Master.ItemBoxData;

namespace OSTREL.Common;

/// <summary>Something that may be in a box.</summary>
/// <param name="Headline">The label for what has no name of its own, such as gold.</param>
/// <param name="Chance">0 to 1.</param>
public readonly record struct BoxPrize(string Headline, string RewardType, uint RewardId, double Num, double Chance)
{
    public double Percent => Rules.ConvertWeightToPercent(Chance, 1);
}

/// <summary>What boxes hold. The window shows these chances, and the server draws by them.</summary>
public static class BoxLottery
{
    /// <summary>Rounding makes the sum of all chances miss 1 by less than this.</summary>
    const double Rounding = 1e-9;

    /// <param name="luck">Of the party; some boxes are better for the lucky.</param>
    public static BoxPrize[] PrizesOf(ItemBoxData box, int luck) =>
    [
        .. PrizesOf(
            box.GetLotTypeFromString(), box.LotteryGroupId, luck,
            isMonument: box.GetDisplayType == DisplayItemBoxType.adventurer_monument)
            .Where(prize => prize.Chance > 0),
    ];

    /// <summary>From which luck on a box holds better things. Nothing where luck does not matter or suffices.</summary>
    public static int? LuckForMore(ItemBoxData box, int luck) => box.GetLotTypeFromString() != LotType.Luck ? null
        : MasterData.ItemBoxLotLucks.Where(row => row.LotGroup == box.LotteryGroupId && row.Luck > luck)
            .Min(row => (int?)row.Luck);

    /// <summary>The content of one box: mostly one prize, of some kinds several or none.</summary>
    public static IEnumerable<BoxPrize> Draw(ItemBoxData box, BoxPrize[] prizes, Random dice)
    {
        if (box.GetLotTypeFromString() == LotType.Multiple)
            return prizes.Where(prize => dice.NextDouble() < prize.Chance);
        var place = dice.NextDouble();
        foreach (var prize in prizes)
            if ((place -= prize.Chance) < 0)
                return [prize];
        return place < Rounding ? prizes.TakeLast(1) : [];
    }

    static IEnumerable<BoxPrize> PrizesOf(LotType type, uint group, int luck, bool isMonument)
    {
        if (type == LotType.Weight)
            return Weighted(group, 1);
        if (type != LotType.Luck)
            return isMonument ? ByRarity(group) : MasterData.ItemBoxLotProbabilities
                .Where(row => row.LotGroup == group)
                .Select(row => new BoxPrize(
                    row.HeadLine, row.RewardType, row.RewardId, row.Num, row.Probability / 100));
        return MasterData.ItemBoxLotLucks.FirstOrDefault(row => row.LotGroup == group && row.Luck <= luck) is { } step
            ? PrizesOf(GetLotTypeFromString(step.LotTableType), step.LotTableId, step.Luck, isMonument)
            : [];
    }

    static IEnumerable<BoxPrize> ByRarity(uint group)
    {
        var rarities = MasterData.ItemBoxLotRarities.Where(row => row.LotGroup == group).ToArray();
        double all = rarities.Sum(row => row.Weight);
        return rarities.SelectMany(row => Weighted(row.LotTableId, row.Weight / all));
    }

    /// <param name="share">That the whole group has of the lottery.</param>
    static IEnumerable<BoxPrize> Weighted(uint group, double share)
    {
        var rows = MasterData.ItemBoxLotWeight.Where(row => row.LotGroup == group).ToArray();
        double all = rows.Sum(row => row.Weight);
        return rows.Select(row => new BoxPrize(
            row.HeadLine, row.RewardType, row.RewardId, row.Num, row.Weight / all * share));
    }
}
