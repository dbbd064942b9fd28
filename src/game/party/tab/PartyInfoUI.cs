namespace OSTREL.InGame;

/// <summary>The party tab: what the party deals, tools for all of its members, and the slots of every party.</summary>
public sealed partial class PartyInfoUI : Column
{
    /// <param name="Damage">Of all parties together.</param>
    /// <param name="HomeBonus">What this dungeon adds; nothing where it favours nobody of the party.</param>
    /// <param name="Tools">Those that the player knows.</param>
    /// <param name="People">How many stand in the parties.</param>
    /// <param name="Struck">How many cannot fight.</param>
    /// <param name="GainOfAuto">How many times as strong the guild would make the party; 1 for no stronger.</param>
    /// <param name="Waiting">How many have gone home with the last return, and how many of them can be paid.</param>
    /// <param name="Call">What it costs to call those who can, and what they bring.</param>
    /// <param name="Raise">
    /// What one press for all costs, how many leap by it and the first of them, what that brings, and the part of the
    /// price that the player has. Nothing while there is no such button.
    /// </param>
    /// <param name="Next">Who can be had next; nothing when all are here.</param>
    /// <param name="IsUnlocking">A new slot is on its way. Nothing else can be bought meanwhile.</param>
    public readonly record struct Look(
        DealtDamageUI.Look Damage, double? HomeBonus, PartyTools Tools, int People, int Struck, double GainOfAuto,
        bool CanRefill, (int All, int Payable) Waiting, (Amount Price, Amount Gain) Call,
        (Amount Price, int Leaping, string Leaper, Amount Gain, float Saved)? Raise, Newcomer? Next,
        bool IsUnlocking);

    /// <summary>Who comes next.</summary>
    /// <param name="Saved">The part of his price that the player has.</param>
    /// <param name="Place">His slot, over all parties.</param>
    /// <param name="IsFelt">
    /// He makes the party stronger at once, and no levels are worth more. For others there is a quiet button.
    /// </param>
    public readonly record struct Newcomer(
        string Name, Amount Price, Amount Gain, float Saved, int Place, bool IsFelt);

    /// <summary>The name of the button that lets in who comes next. The low panel shows that button too.</summary>
    public const string LetIn = "LetIn";
    public const string CallButton = "CallEverybody", RaiseButton = "RaiseEverybody";

    /// <summary>For the same gold. For less nobody leaves what he sees.</summary>
    const double MuchBetter = 2;

    readonly Chip home = new("", Skin.Jade.Low, "dungeon_switch") { Margin = (10, 0, 0, 0) };
    readonly DealtDamageUI damage;
    readonly PartyToolsUI tools = new();
    readonly BuyCountUI buyCount = new(InGameContents.BUYCOUNT_PARTYINFO_KEY);
    readonly SavingButton call = ForEverybody(CallButton, Skin.Azure);
    readonly SavingButton raise = ForEverybody(RaiseButton, Skin.Marigold);
    readonly Button letIn = new(" ", Skin.Jade)
    {
        Name = LetIn, MinWidth = 340, Shrink = 1, Padding = (36, 6, 36, 18), IsVisible = false,
    };

    /// <summary>Leads down to a far better bargain than all that can be seen.</summary>
    readonly Button bargain = new(" ", Skin.Jade, "arrow_down", ButtonSize.Small)
    {
        Name = "Bargain", Left = 490, Right = 490, Bottom = 30, IsVisible = false,
    };

    // They hang below their buttons, for the prices of the skills stand on the panel's upper edge.
    readonly GainChip raiseGain = HangingGain(), letInGain = HangingGain(), callGain = HangingGain();

    readonly ScrollView scroll;
    readonly PartyHeadUI[] heads;
    readonly PartyListSlot[] slots;
    readonly Emitter<int> onConsume = new();
    readonly Emitter<int> onChangeParty = new();
    readonly Emitter<int> onGuest = new();
    Look? shown;

    public PartyInfoUI(int parties)
    {
        (Grow, Padding) = (1, (0, 64, 0, 0));
        heads = [.. Enumerable.Range(0, parties).Select(_ => new PartyHeadUI())];
        slots = [.. Enumerable.Range(1, parties * InGameContents.MAX_PARTY_ADVENTURER_NUM).Select(Slot)];
        scroll = new(
        [
            .. slots.Chunk(InGameContents.MAX_PARTY_ADVENTURER_NUM).Zip(heads).SelectMany(
                party => party.First.Prepend<Node>(party.Second)),
        ])
        {
            Gap = 24, Inset = (32, 20, 32, 32),
        };
        raise.Add(raiseGain);
        call.Add(callGain);
        letIn.Add(letInGain);
        letIn.OnClick = () => Buy(shown?.Next?.Place ?? 0);
        tools.Margin = (32, 42, 32, 0);
        home.OnClick = () => Screen!.ShowTooltip(home, new Tooltip("", HomeHelp));
        damage = new(Localizer.GetString("INGAME_PartyInfo_PARTYDAMAGE"), "damage", home)
        {
            Shrink = 1, Help = Localizer.GetString("INGAME_PartyInfo_WHY"),
            Praise = times => Localizer.GetStringFormat("INGAME_PartyInfo_GROWN", PartyChange.Times(times)),
        };
        raise.OnClick += damage.Expect;
        call.OnClick += damage.Expect;
        Children =
        [
            new Row
            {
                Gap = 20, Padding = (32, 0),
                Children =
                [
                    // Only the figure explains itself: beside it other buttons come and go, and hands are on them.
                    new Row { Grow = 1, Shrink = 1, Children = [damage] }, letIn, call, raise, buyCount,
                ],
            },
            tools, scroll, bargain,
        ];
    }

    /// <summary>What was bought makes the party far stronger at once.</summary>
    public Listenable<Unit> OnLeap => damage.OnLeap;

    /// <summary>The gold button of this slot was pressed.</summary>
    public Listenable<int> OnConsumeEvent => onConsume;

    /// <summary>The player wants to know more of who stands in this slot.</summary>
    public Listenable<int> OnChangePartyEvent => onChangeParty;

    /// <summary>The player asks who waits for this place.</summary>
    public Listenable<int> OnGuestEvent => onGuest;

    public Listenable<Unit> OnAdventurerList => tools.OnMembers;
    public Listenable<Unit> OnAutoPartyButton => tools.OnAuto;
    public Listenable<Unit> OnCallEverybody => call.ToListenable();
    public Listenable<Unit> OnRaiseEverybody => raise.ToListenable();
    public Listenable<Unit> OnAllStateButton => tools.OnCure;
    public Listenable<Unit> OnAllBCButton => tools.OnRefill;
    public Listenable<Unit> OnPartyPresetListButton => tools.OnPresets;
    public Listenable<Unit> OnPartyAdventurerCompactViewButton => heads[0].OnOverview;
    public Listenable<int> OnBuyCountChanged => buyCount.OnBuyCountChanged;

    /// <summary>Explains whom this dungeon favours.</summary>
    public string HomeHelp { private get; set; } = "";

    /// <summary>How far down the list stands.</summary>
    public float Offset
    {
        get => scroll.Offset;
        init => scroll.Start = value;
    }

    /// <summary>Two buttons leave little room for words beside them.</summary>
    public bool IsHeadFull => letIn.IsVisible && (call.IsVisible || raise.IsVisible);

    /// <summary>By party, from 0.</summary>
    public IReadOnlyList<PartyHeadUI> Heads => heads;

    /// <summary>By slot over all parties, from 0.</summary>
    public IReadOnlyList<PartyListSlot> Slots => slots;

    public void Show(Look look)
    {
        ShowWayIn(look);
        if (look == shown)
            return;
        tools.Show(
            look.Tools, look.People, look.Struck, look.GainOfAuto, canMove: !look.IsUnlocking, look.CanRefill);
        tools.Next = look.Next;
        heads[0].HasOverview = look.Tools.HasFlag(PartyTools.Overview);
        foreach (var slot in Slots)
            slot.HasSigns = look.Tools.HasFlag(PartyTools.Members);
        shown = look;
        damage.Show(look.Damage);
        home.Text = Localizer.GetStringFormat("INGAME_AdventurerDungeonEffectBadge_VALUE", look.HomeBonus ?? 0);
        ShowCall(look);
        ShowLetIn(look);
        ShowRaise(look);
    }

    /// <summary>
    /// Whoever has come last stands at the end of the list, and his first levels do most. Nobody would look for them
    /// there.
    /// </summary>
    /// <param name="worth">What the next press in each place brings for its gold; 0 where he cannot pay for it.</param>
    public void ShowBargain(LargeNumber[] worth, Func<int, string> nameOf)
    {
        var best = Array.IndexOf(worth, worth.Aggregate(LargeNumber.Max));
        var seen = slots.Where(slot => slot.IsVisible && IsInSight(slot.ConsumeButton))
            .Select(slot => worth[Array.IndexOf(slots, slot)]).Aggregate((LargeNumber)0, LargeNumber.Max);
        // One press raises all once there is a second party.
        bargain.IsVisible = !raise.IsVisible && slots[best].IsVisible && worth[best] > seen * MuchBetter
            && IsBelow(slots[best]);
        if (!bargain.IsVisible)
            return;
        bargain.Text = nameOf(best);
        bargain.OnClick = () => _ = scroll.GlideTo(slots[best]);
    }

    /// <param name="number">From 1.</param>
    public void ShowParty(int number) => _ = scroll.GlideTo(heads[number - 1]);

    /// <summary>
    /// A button in the head of the tab, which the low panel shows too: the player can strengthen the party without
    /// covering the fight. The call and the levels for all take turns; friends have a place of their own.
    /// </summary>
    static SavingButton ForEverybody(string name, Enamel enamel) => new(enamel)
    {
        Name = name, Width = 400, Padding = (20, 6, 20, 18), IsVisible = false,
    };

    static GainChip HangingGain() => new() { Top = Auto, Bottom = -26 };

    void ShowRaise(Look look)
    {
        // Somebody who waits but can't be paid yet must not keep the others small.
        raise.IsVisible = look is { Waiting.Payable: 0, Raise: not null };
        if (!raise.IsVisible || look.Raise is not { } next)
            return;
        raise.Words = next.Saved < 1 ? Localizer.GetStringFormat("INGAME_PartyInfo_SAVING", next.Leaper)
            : next.Leaping == 1 ? Localizer.GetStringFormat("INGAME_PartyInfo_RAISEONE", next.Leaper)
            : Localizer.GetStringFormat("INGAME_PartyInfo_RAISEALL", next.Leaping);
        (raise.IsEnabled, raise.Saved) = (next.Saved >= 1 && !look.IsUnlocking, next.Saved);
        raiseGain.Value = next.Gain;
        raise.ShowPrice("gold", Numbers.Short(next.Price));
    }

    /// <summary>
    /// The row of who comes next lies at the end of the list, where few would look. While it cannot be seen, the head
    /// has its button: two of them would be a question.
    /// </summary>
    void ShowWayIn(Look look)
    {
        var isOpen = look is { Next.Saved: 1, Waiting.Payable: 0 };
        var row = isOpen ? slots[look.Next!.Value.Place - 1] : null;
        var isInSight = row is { IsVisible: true, Size.Height: > 0 } && IsInSight(row.ConsumeButton);
        foreach (var slot in slots)
            slot.IsWayIn = isInSight && slot == row;
        letIn.IsVisible = isOpen && !isInSight;
        home.IsVisible = look.HomeBonus is not null && !letIn.IsVisible;
    }

    bool IsBelow(Node node) =>
        node.ToCanvas(new(0, node.Size.Height)).Y > Screen?.Size.Height - InGameLayout.FooterHeight;

    bool IsInSight(Node node) =>
        node.ToCanvas(default).Y >= scroll.ToCanvas(default).Y
        && Screen is not null && !IsBelow(node);

    /// <summary>
    /// No other button moves for this one: whoever raises levels again and again must not let in somebody by mistake.
    /// </summary>
    void ShowLetIn(Look look)
    {
        letIn.IsEnabled = !look.IsUnlocking;
        if (look.Next is not { } next)
            return;
        letIn.Enamel = next.IsFelt ? Skin.Jade : Skin.Petrol;
        letIn.Text = Localizer.GetStringFormat("INGAME_PartyInfo_LETIN", next.Name);
        letIn.ShowPrice("gold", Numbers.Short(next.Price));
        letInGain.Value = next.Gain;
    }

    void ShowCall(Look look)
    {
        (call.IsVisible, call.IsEnabled) = (
            look.Waiting.Payable > 0 || look is { Waiting.All: > 0, Raise: null },
            look.Waiting.Payable > 0 && !look.IsUnlocking);
        if (!call.IsVisible)
            return;
        call.Words = Localizer.GetStringFormat("INGAME_PartyInfo_CALL", Math.Max(look.Waiting.Payable, 1));
        call.ShowPrice("gold", Numbers.Short(look.Call.Price));
        (callGain.IsVisible, callGain.Value) = (call.IsEnabled, look.Call.Gain);
    }

    internal void ShowPartings(IReadOnlyList<(int Place, PartingWords Words)> partings)
    {
        foreach (var (place, words) in partings)
            slots[place].Part(words);
        // At the edge of the list a farewell would be cut off. The first one tells what has happened.
        if (partings is [var first, ..])
            scroll.Reveal(slots[first.Place]);
    }

    void Buy(int order)
    {
        damage.Expect();
        onConsume.Emit(order);
    }

    PartyListSlot Slot(int order)
    {
        var slot = new PartyListSlot(order);
        slot.OnConsume = () => Buy(order);
        slot.OnClick = () => (slot.UserAdventurerId != 0 ? onChangeParty : onGuest).Emit(order);
        return slot;
    }
}
