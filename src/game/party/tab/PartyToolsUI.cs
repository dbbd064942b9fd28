namespace OSTREL.InGame;

/// <summary>The buttons for what concerns all parties. Those that the player does not know yet are not there.</summary>
public sealed class PartyToolsUI : Column
{
    /// <summary>Each keeps its size, however many there are.</summary>
    const int InRow = 4;

    const float RowHeight = 108;

    readonly Tool members = new("user", "INGAME_PartyInfo_MEMBERS");
    readonly Tool auto = new("auto", "INGAME_PartyInfo_AUTO", "INGAME_PartyInfo_UNLOCKING");
    readonly Tool cure = new("potion_cure", "INGAME_PartyInfo_CURE");
    readonly Tool refill = new("mining_power", "INGAME_PartyInfo_REFILL", "INGAME_PartyInfo_RESTED");
    readonly Tool load = new("load", "INGAME_PartyInfo_PRESETS");
    readonly Tool save = new("save", "INGAME_PartyInfo_SAVE");
    readonly Tool compact = new("grid", "INGAME_PartyInfo_COMPACT");
    readonly (PartyTools Kind, Tool Button)[] all;
    PartyTools? shown;

    public PartyToolsUI()
    {
        all =
        [
            (PartyTools.Members, members), (PartyTools.Auto, auto), (PartyTools.Cure, cure),
            (PartyTools.Refill, refill), (PartyTools.Presets, load), (PartyTools.Save, save),
            (PartyTools.Overview, compact),
        ];
        Gap = 12;
    }

    public Listenable<Unit> OnMembers => members.ToListenable();
    public Listenable<Unit> OnAuto => auto.ToListenable();
    public Listenable<Unit> OnCure => cure.ToListenable();
    public Listenable<Unit> OnRefill => refill.ToListenable();
    public Listenable<Unit> OnPresets => load.ToListenable();
    public Listenable<Unit> OnSave => save.ToListenable();
    public Listenable<Unit> OnOverview => compact.ToListenable();

    /// <param name="owned">One that is new under the player's eyes pops up.</param>
    /// <param name="struck">How many can be cured.</param>
    public void Show(PartyTools owned, int struck, bool canMove, bool canRefill)
    {
        cure.News = struck;
        (auto.IsEnabled, refill.IsEnabled) = (canMove, canRefill);
        if (owned == shown)
            return;
        var rows = all.Where(tool => owned.HasFlag(tool.Kind)).Select(tool => tool.Button).Chunk(InRow).ToArray();
        // The first row has its place before there is a tool, so that nothing moves when one comes.
        Height = Math.Max(rows.Length, 1) * (RowHeight + Gap) - Gap;
        Children = [.. rows.Select(RowOf)];
        foreach (var (kind, button) in all)
        {
            if (owned.HasFlag(kind) && shown is { } before && !before.HasFlag(kind))
                _ = button.Pop();
        }
        shown = owned;
    }

    static Row RowOf(IEnumerable<Node> buttons)
    {
        var places = buttons.ToList();
        while (places.Count < InRow)
            places.Add(new Overlay { Grow = 1 });
        return new() { Height = RowHeight, Gap = 12, Align = Align.Stretch, Children = places };
    }

    sealed class Tool : Overlay
    {
        readonly Badge badge = new();
        readonly string reason;

        /// <param name="reason">Why it is off, when it is.</param>
        public Tool(string icon, string label, string reason = "")
        {
            this.reason = reason;
            (Grow, Padding, SinksIn, Name) = (1, (0, 14, 0, 20), true, label);
            Ground = Skin.Slab(Skin.Petrol, hasGlint: false);
            var words = new Label(Localizer.GetString(label), TextStyle.Caption.Black)
            {
                IsOutlined = true, Least = 24, MaxWidth = 220,
            };
            Children =
            [
                new Row { Gap = 12, Justify = Justify.Center, Children = [new Icon(icon, 72), words] }, badge,
            ];
        }

        public int News { get => badge.Count; set => badge.Count = value; }

        protected override void OnRefused() => Screen!.ShowTooltip(this, new Tooltip("", Localizer.GetString(reason)));
    }
}
