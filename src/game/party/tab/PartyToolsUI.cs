namespace OSTREL.InGame;

/// <summary>
/// The buttons for what concerns all parties, always in the same order. Those that the player does not know yet are not
/// there, and the lamps of the first six hang in their room.
/// </summary>
public sealed class PartyToolsUI : Row
{
    const float Wide = 1376, Between = 12;

    readonly Tool members = new("user", "INGAME_PartyInfo_MEMBERS");
    readonly Tool auto = new("auto", "INGAME_PartyInfo_AUTO", "INGAME_PartyInfo_UNLOCKING");
    readonly Tool cure = new("potion_cure", "INGAME_PartyInfo_CURE");
    readonly Tool refill = new("mining_power", "INGAME_PartyInfo_REFILL", "INGAME_PartyInfo_RESTED");
    readonly Tool load = new("load", "INGAME_PartyInfo_PRESETS");
    readonly Tool save = new("save", "INGAME_PartyInfo_SAVE");
    readonly Tool compact = new("grid", "INGAME_PartyInfo_COMPACT");
    readonly PartyLampsUI lamps = new() { Right = 0, Top = 0, Bottom = 0 };
    readonly (PartyTools Kind, Tool Button)[] all;
    PartyTools? shown;

    public PartyToolsUI()
    {
        all =
        [
            (PartyTools.Auto, auto), (PartyTools.Members, members), (PartyTools.Overview, compact),
            (PartyTools.Cure, cure), (PartyTools.Refill, refill), (PartyTools.Save, save), (PartyTools.Presets, load),
        ];
        (Width, Height, Gap, Align) = (Wide, 132, Between, Align.Stretch);
    }

    /// <summary>There is room for the lamps of the first six.</summary>
    public bool HasLamps => lamps.IsVisible;

    public Listenable<Unit> OnMembers => members.ToListenable();
    public Listenable<Unit> OnAuto => auto.ToListenable();
    public Listenable<Unit> OnCure => cure.ToListenable();
    public Listenable<Unit> OnRefill => refill.ToListenable();
    public Listenable<Unit> OnPresets => load.ToListenable();
    public Listenable<Unit> OnSave => save.ToListenable();
    public Listenable<Unit> OnOverview => compact.ToListenable();

    /// <param name="owned">One that is new under the player's eyes pops up.</param>
    /// <param name="people">How many stand in the parties.</param>
    /// <param name="struck">How many can be cured.</param>
    /// <param name="gain">How many times as strong the party would be if the guild decided who fights.</param>
    public void Show(PartyTools owned, int people, int struck, double gain, bool canMove, bool canRefill)
    {
        lamps.Lit = people;
        auto.Gain = gain;
        cure.News = struck;
        (auto.IsEnabled, refill.IsEnabled) = (canMove, canRefill);
        if (owned == shown)
            return;
        var known = all.Where(tool => owned.HasFlag(tool.Kind)).Select(tool => tool.Button).ToArray();
        Children =
        [
            .. known,
            .. all[known.Length..].Select(_ => new Overlay { Grow = 1 }), lamps,
        ];
        lamps.Left = known.Length * (Wide + Between) / all.Length;
        lamps.FitInto(Wide - lamps.Left);
        foreach (var (kind, button) in all)
        {
            if (owned.HasFlag(kind) && shown is { } before && !before.HasFlag(kind))
                _ = button.Pop();
        }
        shown = owned;
    }

    sealed class Tool : Overlay
    {
        readonly Badge badge = new();
        readonly Label gain = new("", TextStyle.Caption.Black) { Colour = new(0xFFD9FFEC) };
        readonly Row promise;
        readonly string reason;

        /// <param name="reason">Why it is off, when it is.</param>
        public Tool(string icon, string label, string reason = "")
        {
            this.reason = reason;
            (Grow, Padding, SinksIn, Name) = (1, (0, 10, 0, 20), true, label);
            Ground = Skin.Slab(Skin.Petrol, hasGlint: false);
            var words = new Label(Localizer.GetString(label), TextStyle.Caption.Black)
            {
                IsOutlined = true, Least = 24, MaxWidth = 176,
            };
            promise = new()
            {
                Right = -8, Top = -20, Height = 48, Padding = (15, 0), IsVisible = false,
                Ground = Skin.Ringed(Skin.Jade.Low, 24), Children = [gain],
            };
            Children =
            [
                new Column { Align = Align.Center, Children = [new Icon(icon, 64), words] }, badge, promise,
            ];
        }

        public int News { get => badge.Count; set => badge.Count = value; }

        /// <summary>What a press would bring; 1 for nothing.</summary>
        public double Gain
        {
            set
            {
                promise.IsVisible = value > 1 && double.IsFinite(value);
                gain.Text = promise.IsVisible ? $"×{AdviceWords.Times(value)}" : "";
            }
        }

        protected override void OnRefused() => Screen!.ShowTooltip(this, new Tooltip("", Localizer.GetString(reason)));
    }
}
