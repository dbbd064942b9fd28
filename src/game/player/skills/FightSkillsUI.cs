namespace OSTREL.InGame;

/// <summary>
/// The guild master's skills on the panel's edge while another tab than his is open: only those that he has learned,
/// and the points to pay for them.
/// </summary>
public sealed class FightSkillsUI : Row
{
    const float SlotSize = 112;

    readonly Label points = new("", TextStyle.Caption.Black) { Colour = Skin.White };
    readonly Row drop;

    public FightSkillsUI(IEnumerable<PlayerInfoUI.Skill> skills)
    {
        (Left, Top, Gap, Align) = (250, -70, 28, Align.Center);
        Slots = [.. skills.Select(skill => new ActiveSkillSlotUI(skill.Icon, skill.Name, SlotSize))];
        Children =
        [
            // It comes first, so that no new skill pushes another one under the finger.
            drop = new()
            {
                Name = "Drink", Width = 208, Height = 80, Gap = 8, Justify = Justify.Center, Ground = Skin.Glassy(40),
                SinksIn = true,
                Children = [new Icon("mp", 48), points, new Icon("plus", 44)],
            },
            .. Slots,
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
