namespace OSTREL.InGame;

/// <summary>The guild master's tab. Its head and the skills on its edge can be seen on the low panel too.</summary>
public sealed class PlayerInfoUI : Overlay
{
    public readonly record struct Skill(string Icon, string Name);

    /// <param name="Tap">With what the party adds.</param>
    /// <param name="PartyShare">How many percent of that come from the party.</param>
    /// <param name="HasNewBox">A box that the player has not seen yet.</param>
    /// <param name="Items">Nothing while nobody could show them.</param>
    /// <param name="Caught">What he may look at when he has time.</param>
    public readonly record struct Look(
        DealtDamageUI.Look Tap, int PartyShare, int Potions, bool HasNewBox, int? Items,
        InGameInventoryItemRunner.CaughtState Caught = default);

    readonly DealtDamageUI tap = new(Localizer.GetString("INGAME_PlayerInfoUI_TAPDAMAGE"), "passive_tap")
    {
        MinWidth = 300,
    };
    readonly Tile boxes = new("box_wood", Localizer.GetString("INGAME_PlayerInfoUI_BOXES")) { Name = "Chests" };
    readonly Tile items = new("potion_cure", Localizer.GetString("INGAME_InventoryInfoUI_INVENTORY"))
    {
        Name = "Items",
    };
    readonly Button refill = new("", Skin.Azure, "plus", ButtonSize.Small)
    {
        Name = "Refill MP", Width = 84, Height = 92, Padding = (0, 0, 0, 10), MinWidth = 0,
    };

    public PlayerInfoUI(IReadOnlyList<Skill> skills)
    {
        Slots = [.. skills.Select(skill => new ActiveSkillSlotUI(skill.Icon, skill.Name))];
        Skills = [.. skills.Select(skill => new PlayerActiveSkillUI(skill.Icon, skill.Name))];
        Children =
        [
            new ScrollView(
                [Status, new Row { Gap = 20, Children = [SkillBoard, boxes, items] }, Prestige, SkillsHead, .. Skills])
            {
                Left = 0, Right = 0, Top = 296, Bottom = 0, Gap = 24, Inset = (32, 8, 32, 72),
            },
            new Row
            {
                Left = 32, Right = 32, Top = 124, Gap = 24, Align = Align.End,
                Children =
                [
                    tap,
                    Mp.With(mp => (mp.Grow, mp.Margin) = (1, (0, 0, 0, 10))), refill, BuyCount,
                ],
            },
            ActiveSkillSlotUI.RowOf(Slots, ActiveSkill.FullSize, top: -84),
        ];
    }

    public PlayerStatusUI Status { get; } = new();
    public MpStatusUI Mp { get; } = new();
    public PlayerPrestigeUI Prestige { get; } = new();
    public PlayerSkillBoardUI SkillBoard { get; } = new();
    public SkillsHeadUI SkillsHead { get; } = new();
    public BuyCountUI BuyCount { get; } = new(InGameContents.BUYCOUNT_PLAYERINFO_KEY, above: 38);

    /// <summary>The buttons on the panel's edge, in the order of the skills.</summary>
    public IReadOnlyList<ActiveSkillSlotUI> Slots { get; }
    public IReadOnlyList<PlayerActiveSkillUI> Skills { get; }

    public Listenable<Unit> OnMpRecoveryClick => refill.ToListenable();
    public Listenable<Unit> OnItemBoxClick => boxes.ToListenable();
    public Listenable<Unit> OnInventoryClick => items.ToListenable();

    public void Show(Look look)
    {
        tap.Show(look.Tap);
        tap.Help = Localizer.GetStringFormat("INGAME_PlayerInfoUI_TAPWHY", look.PartyShare);
        refill.IsVisible = look.Potions > 0;
        boxes.IsVisible = items.IsVisible = look.Items is not null;
        boxes.News = look.HasNewBox ? -1 : look.Caught.HasBox ? Badge.AtLeisure : 0;
        items.News = look.Caught.HasThing ? Badge.AtLeisure : 0;
        items.Amount = $"{look.Items}";
    }

    public void ShowBoxes(int count) => boxes.Amount = $"{count}";
}
