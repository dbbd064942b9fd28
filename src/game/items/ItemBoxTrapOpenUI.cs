namespace OSTREL.InGame;

/// <summary>What may jump out of a box, and what to do about it.</summary>
public sealed class ItemBoxTrapOpenUI : Column
{
    /// <param name="Prediction">How often the party sees which trap it is, in percent.</param>
    /// <param name="Seen">What it says after a look; empty before.</param>
    /// <param name="Chosen">The place of the trap that the player expects, or -1.</param>
    /// <param name="CanOpen">He has chosen one, or knows that there is none.</param>
    /// <param name="Key">The icon of the key that leaves the trap asleep; empty where there is none.</param>
    /// <param name="CanBuy">The shop that has such keys is open.</param>
    public sealed record Look(
        string Box, int Prediction, string Seen, IReadOnlyList<(string Icon, string Name)> Traps, int Chosen,
        bool CanOpen, string Key, int Keys, bool CanBuy)
    {
        /// <summary>The party has seen that nothing will jump out.</summary>
        public bool IsHonest => CanOpen && Chosen < 0;
    }

    readonly Icon box = new("", 230);
    readonly Label said = new("", TextStyle.Body) { Lines = 3 };
    readonly Button check = new(Localizer.GetString("TRAP_LOOK"), Skin.Azure, "eye") { Name = "Look for a trap" };
    readonly Label question = new(Localizer.GetString("TRAP_WHICH"), TextStyle.Strong) { Lines = 2 };
    readonly Row traps = new() { Wraps = true, Gap = 20, LineGap = 20, Justify = Justify.Center };
    readonly Button open = new(Localizer.GetString("BOX_OPEN"), size: ButtonSize.Large)
    {
        Name = "Dare", Reason = Localizer.GetString("TRAP_CHOOSE_FIRST"),
    };
    readonly Button withKey = new(Localizer.GetString("TRAP_KEY"), Skin.Marigold, size: ButtonSize.Large)
    {
        Name = "Use the key",
    };
    readonly Button toShop = new(Localizer.GetString("TOWN_TO_SHOP"), Skin.Azure, size: ButtonSize.Large)
    {
        Name = "Buy keys",
    };
    readonly Emitter<int> onSelect = new();

    public ItemBoxTrapOpenUI()
    {
        Gap = 36;
        Children =
        [
            new Row
            {
                Gap = 36,
                Children =
                [
                    box,
                    new Column { Grow = 1, Shrink = 1, Gap = 24, Align = Align.Start, Children = [said, check] },
                ],
            },
            question, traps, new ButtonRow(open, withKey, toShop),
        ];
    }

    public Listenable<Unit> OnCheckTrap => check.ToListenable();
    public Listenable<Unit> OnTrapOpen => open.ToListenable();
    public Listenable<Unit> OnKeyOpen => withKey.ToListenable();

    /// <summary>The player has no key for the box, and wants to buy one.</summary>
    public Listenable<Unit> OnShop => toShop.ToListenable();

    /// <summary>The place of the trap that the player expects.</summary>
    public Listenable<int> OnTrapSelect => onSelect;

    public void Show(Look look)
    {
        (box.Image, check.IsVisible) = (look.Box, look.Seen.Length == 0);
        said.Text = look.Seen.Length > 0 ? look.Seen : Localizer.GetStringFormat("TRAP_CHANCE", look.Prediction);
        traps.Children = [.. look.Traps.Select((trap, place) => TrapOf(trap, place, place == look.Chosen))];
        question.IsVisible = traps.IsVisible = !look.IsHonest;
        open.IsEnabled = look.CanOpen;
        var needsKey = look.Key.Length > 0 && !look.IsHonest;
        (withKey.IsVisible, toShop.IsVisible) = (
            needsKey && look.Keys > 0, needsKey && look.Keys == 0 && look.CanBuy);
        withKey.ShowPrice(look.Key, $"{look.Keys} → {look.Keys - 1}");
        toShop.ShowPrice(look.Key, Localizer.GetString("TRAP_KEY_MISSING"));
    }

    Column TrapOf((string Icon, string Name) trap, int place, bool isChosen) => new()
    {
        Width = 380, Height = 236, Padding = (12, 22, 12, 16), Gap = 8, Align = Align.Center, SinksIn = true,
        Ground = isChosen ? Skin.ChosenCard : Skin.Card, Name = trap.Name, OnClick = () => onSelect.Emit(place),
        Children =
        [
            new Icon(trap.Icon, 116),
            new Label(trap.Name, TextStyle.Small.Bold) { TextAlign = Align.Center, Least = 32 },
        ],
    };
}
