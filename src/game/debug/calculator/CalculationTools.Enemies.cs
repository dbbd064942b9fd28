/*
 * Builds the tools for enemy counts, hit points and gold, so that one result leads to the next.
 * Enemies turns a floor and a room into one total room, and its formula writes that into the room
 * fields of both HP tools and of the base gold. Gold links its tools by reference instead: All
 * gold feeds Base gold, and Base gold feeds the three drops. A tool lists in Next those that build
 * on it.
 */
using OSTREL.InGame;
using OSTREL.InGame.ShareGameLogic;

namespace OSTREL.DEBUG;

// Rooms, the enemies in them, and the gold that these drop.
public sealed partial class CalculationTools
{
    const string TotalRoom = "Room over all floors";

    static CommonCalculationTool[] Enemies()
    {
        CalculationToolData floor = new("Floor", usual: 1), room = new("Room", usual: 1),
            fewer = new("Monsters per stage"), hpRoom = new(TotalRoom), lessHp = new("Monster HP reduction"),
            bossRoom = new(TotalRoom), goldRoom = new(TotalRoom);
        CommonCalculationTool hp = new("Enemy HP", [hpRoom, lessHp],
            () => Logic.EnemyHPCalculate(hpRoom.Value, isBoss: false, lessHp.Value)),
            bossHp = new("Nemesis HP", [bossRoom], () => Logic.EnemyHPCalculate(bossRoom.Value, isBoss: true, 0));
        var gold = Gold(goldRoom);
        var count = new CommonCalculationTool("Enemies of a room", [floor, room, fewer], () =>
        {
            var total = FloorInfoData.CalculateCurrentRoom(floor.Value, room.Value);
            // Calculating the count overwrites whatever was typed into these three fields. Each
            // tool has a field of its own, so another room can still be tried in one of them
            // afterwards.
            foreach (var other in (CalculationToolData[])[hpRoom, bossRoom, goldRoom])
                other.Write(total);
            return Plain.MaxEnemyCount(total, fewer.Value);
        })
        {
            // The base gold is found by the very field object that was handed to Gold, not by its
            // title. Single throws unless exactly one tool has that field among its rows.
            Next = { hp, bossHp, gold.Single(tool => tool.Rows.Contains(goldRoom)) },
        };
        return [count, hp, bossHp, .. gold];
    }

    static CommonCalculationTool[] Gold(CalculationToolData room)
    {
        CalculationToolData[] all =
        [
            Factor("Legacy all-legacy gold effect"), Factor("Legacy all gold"), Factor("Skill board all gold"),
            Factor("Adventurer all gold"), Factor("Golden touch"), Factor("Mimic gold bonus"),
        ], nemesis = FactorsOf("nemesis gold"), mimic = FactorsOf("mimic gold");

        var allGold = new CommonCalculationTool("All gold", all, () => Product(all));
        var baseGold = new CommonCalculationTool("Base gold", [room, From(allGold)], () =>
            Plain.BaseGoldOf(room.Value) * allGold.OutPutValue);
        allGold.Next.Add(baseGold);
        // This list is also what the method returns at its end, so a drop added here joins the
        // group by itself. Monster and nemesis gold never fall below 1, while mimic gold may round
        // to 0.
        baseGold.Next.AddRange(
        [
            new("Monster gold", [From(baseGold)], () =>
                LargeNumber.Max(Plain.MonsterGoldDrop(baseGold.OutPutValue), 1))
            {
                HasButton = false,
            },
            new("Nemesis gold", [From(baseGold), .. nemesis], () => LargeNumber.Max(
                LargeNumber.Round(baseGold.OutPutValue * Setting("NEMESIS_GOLD_DROP_A") * Product(nemesis)), 1)),
            new("Mimic gold", [From(baseGold), .. mimic], () =>
                LargeNumber.Round(baseGold.OutPutValue * Product(mimic))),
        ]);
        return [allGold, baseGold, .. baseGold.Next];
    }

    /// <summary>
    /// With "nemesis gold" the first label reads "Legacy nemesis gold". Left empty, each of the
    /// three counts as 1 and changes no product.
    /// </summary>
    static CalculationToolData[] FactorsOf(string effect) =>
        [Factor($"Legacy {effect}"), Factor($"Skill board {effect}"), Factor($"Adventurer {effect}")];

    static CalculationToolData From(CommonCalculationTool tool) => new(tool.Title) { ReferenceTool = tool };
}
