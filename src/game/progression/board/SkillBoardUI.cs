namespace OSTREL.InGame;

/// <summary>The board: the points, the plan of the house, and the chosen one with what can be planned for it.</summary>
public sealed class SkillBoardUI : Column
{
    /// <param name="Column">From 1 at the right to 3 at the left.</param>
    /// <param name="Above">The column of the cell that it hangs on; 0 for none.</param>
    /// <param name="Furnished">The level that the player has paid for.</param>
    /// <param name="Level">The same with what he plans, in words.</param>
    /// <param name="Price">Of one more level; 0 when there is none.</param>
    public readonly record struct Cell(
        uint Id, string Icon, string Name, int Column, int Above, RoomState State, int Furnished, string Level,
        int Price, bool IsPayable, bool IsPlanned, bool IsChosen);

    /// <param name="Lock">Why nothing of the row can be had yet; empty when something can.</param>
    public readonly record struct Step(string Lock, IReadOnlyList<Cell> Cells);

    /// <param name="First">What it does, with markup. The second may be empty.</param>
    /// <param name="Needs">What has to happen first; empty for an open cell.</param>
    /// <param name="Planned">The level that it has now, or shall have.</param>
    /// <param name="NextCost">Of one more level; 0 when there is none.</param>
    public readonly record struct Info(
        string Icon, string Name, string Level, string Text, string First, string Second, string Needs, int Planned,
        int NextCost, bool IsTop, bool CanLower, bool CanRaise, bool CanPlanMore);

    /// <param name="Free">What the plan leaves.</param>
    public readonly record struct Look(
        int Free, int All, string ClearPrice, bool CanClear, IReadOnlyList<Step> Steps, Info Info, int PlanCost,
        bool HasPlan);

    readonly Label free = new("", TextStyle.Price) { Colour = Skin.White };
    readonly Label all = new("", TextStyle.Body.Bold) { Colour = Skin.Mist };
    readonly Button clear = new(" ", Skin.Wine, "refresh", ButtonSize.Small)
    {
        Name = "Clear all", Reason = Localizer.GetString("SKILLBOARD_NO_CLEAR"),
    };
    readonly SkillStepCell plan = new();
    readonly ScrollView house;
    readonly SkillInfoWindow info = new();

    public SkillBoardUI()
    {
        Gap = 24;
        house = new(plan) { Margin = 6 };
        Children =
        [
            new Row
            {
                Justify = Justify.Between,
                Children =
                [
                    new Row
                    {
                        Height = 96, Gap = 12, Padding = (18, 0, 34, 0), Ground = Skin.Plain(Skin.Base, 48),
                        Children = [new Icon("skill_point", 76), free, all],
                    },
                    clear,
                ],
            },
            new Label(Localizer.GetString("SKILLBOARD_PLAN"), TextStyle.Small) { Colour = Skin.Text2, Lines = 2 },
            new Overlay
            {
                Height = 1130, Margin = (-12, 0), Ground = Skin.Faded(new(0xFF1D4F5E), new(0xFF123440), 32),
                Children = [house, new Overlay { Ground = Frame, IsInert = true }],
            },
            info,
        ];
    }

    public Listenable<Unit> OnClearClick => clear.ToListenable();
    public Listenable<uint> OnSelectedSkillCellEvent => plan.OnSelectedSkillCellEvent;
    public Listenable<Unit> OnMinusEvent => info.OnMinusEvent;
    public Listenable<Unit> OnPlusEvent => info.OnPlusEvent;
    public Listenable<Unit> OnRevertEvent => info.OnRevertEvent;
    public Listenable<Unit> OnApllyEvent => info.OnApllyEvent;

    /// <summary>The chosen room may lie deep in the house.</summary>
    protected override void OnEnter() => Play(new Timeline().Call(0.2f, () =>
    {
        if (plan.Chosen is { Bounds.Top: > 0 } chosen)
            house.Reveal(chosen);
    }));

    public void Show(Look look)
    {
        (free.Text, all.Text) = ($"{look.Free}", Localizer.GetStringFormat("SKILLBOARD_LEFT", look.All));
        clear.Text = Localizer.GetStringFormat(
            "INGAME_SkillboardUI_CLEARALLSKILLS", look.ClearPrice, Localizer.GetString("INGAME_Common_UT"));
        clear.IsEnabled = look.CanClear;
        plan.Show(look.Steps);
        info.Show(look.Info, look.PlanCost, look.HasPlan);
    }

    static readonly Ground Frame = (painter, node) => painter.Ring(node.Box, 32, 6, Skin.Ink);
}
