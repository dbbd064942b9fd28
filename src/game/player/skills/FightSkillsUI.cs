namespace OSTREL.InGame;

/// <summary>
/// The guild master's skills on the panel's edge while another tab than his is open: only those that he has learned,
/// and the points to pay for them.
/// </summary>
public sealed class FightSkillsUI : Overlay
{
    const float SlotSize = 112;

    readonly Label points = new("", TextStyle.Caption.Black) { Colour = Skin.White };
    readonly Row drop;

    public FightSkillsUI(IEnumerable<PlayerInfoUI.Skill> skills)
    {
        (Left, Right, Top, Height) = (0, 0, -70, SlotSize);
        Slots = [.. skills.Select(skill => new ActiveSkillSlotUI(skill.Icon, skill.Name, SlotSize))];
        Children =
        [
            ActiveSkillSlotUI.RowOf(Slots, SlotSize, top: 0),
            drop = new()
            {
                Name = "Drink", Right = 4, Top = 16, Width = 150, Height = 80, Gap = 4, Justify = Justify.Center,
                Ground = Skin.Glassy(40), SinksIn = true,
                Children = [new Icon("mp", 40), points, new Icon("plus", 36)],
            },
        ];
    }

    /// <summary>The buttons, in the order of the skills.</summary>
    public IReadOnlyList<ActiveSkillSlotUI> Slots { get; }

    /// <summary>Beside a boss nobody has time to look for the bottle in another tab.</summary>
    public Listenable<Unit> OnDrink => drop.ToListenable();

    public void ShowPoints(int mp) => points.Text = $"{mp}";

    public void ShowSkill(int place, ActiveSkillSlotUI.Look look)
    {
        Slots[place].IsVisible = look.State != SkillState.Locked;
        Slots[place].Show(look);
    }
}
