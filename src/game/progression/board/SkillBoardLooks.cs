using System.Collections.Immutable;

namespace OSTREL.InGame;

/// <summary>What the cells of a board cost and do, which of them are open, and the words for it.</summary>
static class SkillBoardLooks
{
    const int MostChoices = 3;

    /// <summary>The rooms from the top, in each row from column 1 on.</summary>
    public static SkillBoardData[] CellsOf(ReadOnlyEntityCollection entities) =>
    [
        .. MasterData.SkillBoard.GetSkillBoardDataList(MasterData.Dungeon
            .GetData(Run.Of(entities).DungeonId)
            .DungeonDetailData.SkillBoardGroupId),
    ];

    public static int LevelOf(uint cell)
    {
        foreach (var row in PlayerData.UserDungeonSkillBoards.GetAll())
            if (row.SkillboardId == cell)
                return row.Level;
        return 0;
    }

    public static LargeNumber CurrentDeepestFloor(ReadOnlyEntityCollection entities) =>
        Run.Of(entities).Floor.DeepestReachFloor;

    /// <summary>The points that lie on the board.</summary>
    public static int AllocatedSkillPoint()
    {
        var points = 0;
        foreach (var cell in PlayerData.UserDungeonSkillBoards.GetAll())
            points += MasterData.SkillBoardLevels.GetLevelTotalCost(cell.SkillboardId, cell.Level);
        return points;
    }

    public static int CostOf(ImmutableDictionary<uint, int> plan) => plan.Sum(cell =>
        MasterData.SkillBoardLevels.GetLevelTotalCost(cell.Key, cell.Value)
        - MasterData.SkillBoardLevels.GetLevelTotalCost(cell.Key, LevelOf(cell.Key)));

    /// <summary>Whether this cell may stand as planned, and the points last for all of the plan.</summary>
    public static bool CanPlan(uint cell, ImmutableDictionary<uint, int> plan, ReadOnlyEntityCollection entities) =>
        plan.GetValueOrDefault(cell) <= TopOf(cell)
        && MasterData.SkillBoard.GetData(cell).IsOpen(CurrentDeepestFloor(entities), LevelOf)
        && CostOf(plan) <= Run.Of(entities).Player.SkillPoint;

    /// <summary>The rooms for whose next level the points last.</summary>
    public static IEnumerable<SkillBoardData> Payable(ReadOnlyEntityCollection entities) =>
        CellsOf(entities).Where(cell => CanPlan(
            cell.Id, ImmutableDictionary<uint, int>.Empty.Add(cell.Id, LevelOf(cell.Id) + 1), entities));

    /// <summary>
    /// The rooms that the player can choose from, each as far as all points together take it. Beside the one that helps
    /// most stand those that the house still lacks: else they would never be seen.
    /// </summary>
    public static (SkillBoardData Cell, int Level)[] Choices(ReadOnlyEntityCollection entities) =>
    [
        .. Payable(entities).Where(HelpsAlways).Take(1).Union(Payable(entities).OrderBy(cell => LevelOf(cell.Id)))
            .Take(MostChoices).OrderBy(cell => cell.Id)
            .Select(cell => (cell, Enumerable.Range(LevelOf(cell.Id) + 1, TopOf(cell.Id) - LevelOf(cell.Id))
                .Last(level => CanPlan(cell.Id, ImmutableDictionary<uint, int>.Empty.Add(cell.Id, level), entities)))),
    ];

    public static AdviceUI.Tip TipFor(SkillBoardData cell, int level) => new(
        cell.IconName, Gain: "", Localizer.GetString(cell.Name),
        EffectOf(cell.Id, LevelOf(cell.Id), level, isFirst: true),
        Localizer.GetStringFormat("SKILLBOARD_CHOICE_GO", level),
        CostOf(ImmutableDictionary<uint, int>.Empty.Add(cell.Id, level)));

    public static bool CanFurnish(ReadOnlyEntityCollection entities) => Payable(entities).Any();

    public static bool CanFurnishWell(ReadOnlyEntityCollection entities) => Payable(entities).Any(HelpsAlways);

    /// <summary>Some rooms are felt at every blow or every coin. The others help now and then.</summary>
    static bool HelpsAlways(SkillBoardData cell) =>
        MasterData.SkillBoardLevels.GetLevelData(cell.Id, 1).EffectType1
            is SkillEffectType.all_adventurer_damage or SkillEffectType.tap_damage or SkillEffectType.all_gold;

    public static SkillBoardUI.Look Of(InGameSkillBoardRunner.SkillBoardState board, ReadOnlyWorld world)
    {
        var entities = world.Entities;
        var (cells, deepest) = (CellsOf(entities), CurrentDeepestFloor(entities));
        var free = Run.Of(entities).Player.SkillPoint;
        var (spent, price) = (
            AllocatedSkillPoint(), MasterData.GameFloatSetting.GetDataByLabel("SKILLBOARD_RESET_COST"));
        var cost = CostOf(board.Plan);
        return new(
            free - cost, free + spent, $"{price}",
            spent > 0 && entities.First<UserState>().Unwrap(user => user.Ut, 0) >= price,
            [
                .. cells.GroupBy(cell => cell.Row).Select(row => new SkillBoardUI.Step(
                    row.All(cell => cell.ConditionFloor > deepest)
                        ? Localizer.GetStringFormat("SKILLBOARD_BELOW", row.Max(cell => cell.ConditionFloor))
                        : "",
                    [.. row.Select(cell => CellLook(cell, board, entities))])),
            ],
            InfoOf(MasterData.SkillBoard.GetData(board.SkillBoardId), board.Plan, deepest, entities), cost,
            HasPlan: !board.Plan.IsEmpty);
    }

    static int TopOf(uint cell) => MasterData.SkillBoardLevels.GetAll().Count(level => level.SkillBoardId == cell);

    static SkillBoardUI.Cell CellLook(
        SkillBoardData cell, InGameSkillBoardRunner.SkillBoardState board, ReadOnlyEntityCollection entities)
    {
        var (level, top) = (LevelOf(cell.Id), TopOf(cell.Id));
        var planned = board.Plan.GetValueOrDefault(cell.Id, level);
        var isOpen = cell.IsOpen(CurrentDeepestFloor(entities), LevelOf);
        return new(
            cell.Id, cell.IconName, Localizer.GetString(cell.Name), cell.Column, cell.ConditionPrevColumn,
            level >= top ? RoomState.Maximum
                : level > 0 ? RoomState.Learned
                : isOpen ? RoomState.Free
                : RoomState.Locked,
            level, planned >= top ? Localizer.GetString("COMMON_Common_MAX") : $"{planned}/{top}",
            isOpen ? NextCost(cell.Id, planned, top) : 0,
            CanPlan(cell.Id, board.Plan.SetItem(cell.Id, planned + 1), entities), IsPlanned: planned > level,
            IsChosen: cell.Id == board.SkillBoardId);
    }

    static int NextCost(uint cell, int level, int top) =>
        level < top ? MasterData.SkillBoardLevels.GetLevelData(cell, level + 1).CostSkillPoint : 0;

    static SkillBoardUI.Info InfoOf(
        SkillBoardData cell, ImmutableDictionary<uint, int> plan, LargeNumber deepest,
        ReadOnlyEntityCollection entities)
    {
        var (level, top) = (LevelOf(cell.Id), TopOf(cell.Id));
        var planned = plan.GetValueOrDefault(cell.Id, level);
        var (isOpen, aim) = (cell.IsOpen(deepest, LevelOf), planned > level ? planned : Math.Min(level + 1, top));
        return new(
            cell.IconName, Localizer.GetString(cell.Name), $"{planned}/{top}", Localizer.GetString(cell.Text),
            EffectOf(cell.Id, level, aim, isFirst: true), EffectOf(cell.Id, level, aim, isFirst: false),
            isOpen ? "" : Needs(cell, plan, deepest), planned,
            NextCost(cell.Id, planned, top),
            IsTop: level >= top, CanLower: planned > level,
            isOpen && planned < top && CanPlan(cell.Id, plan.SetItem(cell.Id, planned + 1), entities),
            CanPlanMore(entities));
    }

    /// <summary>Whether the points last for two levels, wherever in the house.</summary>
    static bool CanPlanMore(ReadOnlyEntityCollection entities)
    {
        var rooms = Payable(entities).ToArray();
        return Array.Exists(rooms, one =>
        {
            var first = ImmutableDictionary<uint, int>.Empty.Add(one.Id, LevelOf(one.Id) + 1);
            return Array.Exists(rooms, other => CanPlan(
                other.Id, first.SetItem(other.Id, first.GetValueOrDefault(other.Id, LevelOf(other.Id)) + 1), entities));
        });
    }

    /// <summary>A line for the floor and one for the room that it hangs on, as far as they are missing.</summary>
    static string Needs(SkillBoardData cell, ImmutableDictionary<uint, int> plan, LargeNumber deepest)
    {
        var lines = new List<string>();
        if (cell.ConditionFloor > deepest)
            lines.Add(Localizer.GetStringFormat("INGAME_SkillBoardUI_UNLOCKTERMSFLOOR", cell.ConditionFloor));
        if (cell.ConditionPrevColumnLevel > 0
            && MasterData.SkillBoard.GetPrevSkillDataList(cell).FirstOrDefault() is { } above
            && LevelOf(above.Id) < cell.ConditionPrevColumnLevel)
            // What is only planned already looks as if it were there.
            lines.Add(Localizer.GetStringFormat(
                plan.GetValueOrDefault(above.Id) >= cell.ConditionPrevColumnLevel
                    ? "SKILLBOARD_NEEDS_PLAN"
                    : "SKILLBOARD_NEEDS",
                Localizer.GetString(above.Name), cell.ConditionPrevColumnLevel));
        return string.Join('\n', lines);
    }

    /// <summary>
    /// What the cell does at its level, and what it would do as planned. A bare room does nothing yet.
    /// </summary>
    static string EffectOf(uint cell, int level, int aim, bool isFirst)
    {
        var next = MasterData.SkillBoardLevels.GetLevelData(cell, aim);
        var effect = isFirst ? next.EffectType1 : next.EffectType2;
        if (effect == SkillEffectType.nothing)
            return "";
        string Value(SkillBoardLevelsData step) => EffectText.Of(
            effect, LargeNumber.Parse(isFirst ? step.EffectParam1 : step.EffectParam2), isSkillBoard: true);

        var name = Localizer.GetString($"{effect}");
        if (level == 0)
            return $"{name} <good>{Value(next)}</>";
        var (now, then) = (Value(MasterData.SkillBoardLevels.GetLevelData(cell, level)), Value(next));
        return now == then ? $"{name} <b>{now}</>" : $"{name} <b>{now}</> <good>→ {then}</>";
    }
}
