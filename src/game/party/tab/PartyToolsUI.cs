namespace OSTREL.InGame;

/// <summary>
/// The lamps of the first six, and the buttons for what concerns all parties, side by side as far as he has them. Care
/// is offered only to whom it helps.
/// </summary>
public sealed class PartyToolsUI : Row
{
    public const string AutoButton = "INGAME_PartyInfo_AUTO", PresetsButton = "INGAME_PartyInfo_PRESETS";

    readonly PartyLampsUI lamps = new();
    readonly Tool auto = new("auto", AutoButton, "INGAME_PartyInfo_UNLOCKING");
    readonly Tool cure = new("potion_cure", "INGAME_PartyInfo_CURE");
    readonly Tool refill = new("mining_power", "INGAME_PartyInfo_REFILL");
    readonly Tool members = new("user", "INGAME_PartyInfo_MEMBERS");
    readonly Tool presets = new("formation", PresetsButton);
    readonly (PartyTools Kind, Overlay Place)[] places;
    readonly Overlay care;

    /// <summary>Says what the lamps are for while nothing else needs the room.</summary>
    readonly Label help = new(Localizer.GetString("INGAME_SixLamps_HELP"), TextStyle.Small)
    {
        Grow = 1, Shrink = 1, Self = Align.Center, Margin = (24, 0, 0, 0), Colour = Skin.Mist, Lines = 3,
    };
    PartyTools? shown;

    public PartyToolsUI()
    {
        places =
        [
            // The first to come stands at the edge, and nothing moves for the others.
            (PartyTools.Presets, PlaceFor(presets)), (PartyTools.Members, PlaceFor(members)),
            (PartyTools.Auto, PlaceFor(auto)),
        ];
        care = PlaceFor(cure, refill);
        (Height, Gap, Align) = (132, 9, Align.Stretch);
        Children = [lamps, help, care, .. places.Select(place => place.Place)];
    }

    public Listenable<Unit> OnMembers => members.ToListenable();
    public Listenable<Unit> OnAuto => auto.ToListenable();
    public Listenable<Unit> OnCure => cure.ToListenable();
    public Listenable<Unit> OnRefill => refill.ToListenable();
    public Listenable<Unit> OnPresets => presets.ToListenable();

    public PartyInfoUI.Newcomer? Next { set => lamps.Next = value; }

    /// <param name="owned">One that is new under the player's eyes pops up.</param>
    /// <param name="people">How many stand in the parties.</param>
    /// <param name="struck">How many can be cured.</param>
    /// <param name="gain">How many times as strong the party would be if the guild decided who fights.</param>
    public void Show(PartyTools owned, int people, int struck, double gain, bool canMove, bool canRefill)
    {
        lamps.Lit = people;
        // Each level shifts a little who is best, and that is no news.
        (auto.News, auto.IsEnabled) = (gain >= BestParty.WorthACall && double.IsFinite(gain) ? -1 : 0, canMove);
        cure.News = struck;
        // Whoever is struck needs help first.
        (cure.IsVisible, refill.IsVisible, care.IsVisible) = (struck > 0, struck == 0, struck > 0 || canRefill);
        help.IsVisible = !care.IsVisible && !Array.Exists(places, place => owned.HasFlag(place.Kind));
        lamps.Grow = help.IsVisible ? 0 : 1;
        if (owned == shown)
            return;
        foreach (var (kind, place) in places)
        {
            place.IsVisible = owned.HasFlag(kind);
            if (owned.HasFlag(kind) && shown is { } before && !before.HasFlag(kind))
                _ = place.Pop();
        }
        shown = owned;
    }

    static Overlay PlaceFor(params Tool[] tools) => new() { Width = 190, Ground = Skin.DeepWell, Children = tools };

    sealed class Tool : Overlay
    {
        readonly Badge badge = new();

        /// <param name="reason">Why it is off, when it is.</param>
        public Tool(string icon, string label, string reason = "")
        {
            (Left, Right, Top, Bottom) = (0, 0, 0, 0);
            (Padding, SinksIn, Name) = ((0, 10, 0, 20), true, label);
            Reason = reason.Length > 0 ? Localizer.GetString(reason) : "";
            var slab = Skin.Slab(Skin.Petrol, hasGlint: false);
            Ground = (painter, node) =>
            {
                // What cannot be used now lies back in its place, and is quieter than the rest.
                if (!node.IsOff)
                    slab(painter, node);
            };
            var words = new Label(Localizer.GetString(label), TextStyle.Caption.Black)
            {
                IsOutlined = true, Least = 24, MaxWidth = 150,
            };
            Children =
            [
                new Column { Align = Align.Center, Children = [new Icon(icon, 64), words] }, badge,
            ];
        }

        public int News { get => badge.Count; set => badge.Count = value; }
    }
}
