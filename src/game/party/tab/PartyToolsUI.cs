namespace OSTREL.InGame;

/// <summary>The buttons for what concerns all parties. Those that the player does not know yet are not there.</summary>
public sealed class PartyToolsUI : Row
{
    /// <summary>So many have room for icon and name side by side, and need less height.</summary>
    const int Few = 3;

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
        (Gap, Align, Children) = (12, Align.Stretch, [.. all.Select(tool => tool.Button)]);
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
        IsVisible = owned != PartyTools.None;
        foreach (var (kind, button) in all)
        {
            var isNew = shown is not null && !button.IsVisible;
            button.IsVisible = owned.HasFlag(kind);
            if (isNew && button.IsVisible)
                _ = button.Pop();
        }
        var isFew = all.Count(tool => tool.Button.IsVisible) <= Few;
        Height = isFew ? 108 : 148;
        foreach (var (_, button) in all)
            button.SetWide(isFew);
        shown = owned;
    }

    sealed class Tool : Overlay
    {
        readonly Badge badge = new();
        readonly Icon icon;
        readonly Label label;
        readonly string reason;

        /// <param name="reason">Why it is off, when it is.</param>
        public Tool(string icon, string label, string reason = "")
        {
            this.reason = reason;
            (Grow, Padding, SinksIn, Name) = (1, (0, 14, 0, 20), true, label);
            Ground = Skin.Slab(Skin.Petrol, hasGlint: false);
            this.icon = new(icon, 72);
            this.label = new(Localizer.GetString(label), TextStyle.Caption.Black)
            {
                IsOutlined = true, Least = 24, MaxWidth = 176,
            };
        }

        /// <summary>The icon stands beside its name, or above it.</summary>
        public void SetWide(bool isWide) => Children =
        [
            isWide
                ? new Row { Gap = 12, Justify = Justify.Center, Children = [icon, label] }
                : new Column { Align = Align.Center, Children = [icon, label] },
            badge,
        ];

        public int News { get => badge.Count; set => badge.Count = value; }

        protected override void OnRefused() => Screen!.ShowTooltip(this, new Tooltip("", Localizer.GetString(reason)));
    }
}
