namespace OSTREL.InGame;

/// <summary>
/// The lamps of the first six, and the buttons for what concerns all parties, side by side as far as he has them.
/// </summary>
public sealed class PartyToolsUI : Row
{
    /// <summary>Levels shift who is best, and nobody wants to move people again after each of them.</summary>
    const double WorthACall = 1.25;

    const float Quiet = 0.55f;

    readonly PartyLampsUI lamps = new();
    readonly Tool auto = new("auto", "INGAME_PartyInfo_AUTO", "INGAME_PartyInfo_UNLOCKING");
    readonly Tool cure = new("potion_cure", "INGAME_PartyInfo_CURE", "INGAME_PartyInfo_RESTED");
    readonly Tool refill = new("mining_power", "INGAME_PartyInfo_REFILL");
    readonly Tool members = new("user", "INGAME_PartyInfo_MEMBERS");
    readonly Tool presets = new("formation", "INGAME_PartyInfo_PRESETS");
    readonly (PartyTools Kind, Overlay Place)[] places;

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
            // Mostly in the order in which they come, so that few ever move.
            (PartyTools.Members, PlaceFor(members)), (PartyTools.Auto, PlaceFor(auto)),
            (PartyTools.Presets, PlaceFor(presets)), (PartyTools.Care, PlaceFor(cure, refill)),
        ];
        (Height, Gap, Align) = (132, 9, Align.Stretch);
        Children = [lamps, help, .. places.Select(place => place.Place)];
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
        (auto.News, auto.IsEnabled) = (gain >= WorthACall && double.IsFinite(gain) ? -1 : 0, canMove);
        (cure.News, cure.IsEnabled, cure.Opacity) = (struck, struck > 0, struck > 0 ? 1 : Quiet);
        cure.Words = struck > 0 ? "INGAME_PartyInfo_CURE" : "INGAME_PartyInfo_WELL";
        // Whoever is struck needs help first.
        refill.IsVisible = struck == 0 && canRefill && owned.HasFlag(PartyTools.Care);
        cure.IsVisible = !refill.IsVisible && owned.HasFlag(PartyTools.Care);
        if (owned == shown)
            return;
        (auto.IsVisible, members.IsVisible, presets.IsVisible) = (
            owned.HasFlag(PartyTools.Auto), owned.HasFlag(PartyTools.Members), owned.HasFlag(PartyTools.Presets));
        help.IsVisible = !Array.Exists(places, place => owned.HasFlag(place.Kind));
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
        readonly Label words = new("", TextStyle.Caption.Black) { IsOutlined = true, Least = 24, MaxWidth = 150 };

        /// <param name="reason">Why it is off, when it is.</param>
        public Tool(string icon, string label, string reason = "")
        {
            (Left, Right, Top, Bottom) = (0, 0, 0, 0);
            (Padding, SinksIn, Name) = ((0, 10, 0, 20), true, label);
            Reason = reason.Length > 0 ? Localizer.GetString(reason) : "";
            var slab = Skin.Slab(Skin.Petrol, hasGlint: false);
            Ground = (painter, node) =>
            {
                // What nobody needs now lies back in its place, and is quieter than the rest.
                if (!node.IsOff)
                    slab(painter, node);
            };
            Words = label;
            Children =
            [
                new Column { Align = Align.Center, Children = [new Icon(icon, 64), words] }, badge,
            ];
        }

        /// <summary>Their label.</summary>
        public string Words { set => words.Text = Localizer.GetString(value); }

        public int News { get => badge.Count; set => badge.Count = value; }
    }
}
