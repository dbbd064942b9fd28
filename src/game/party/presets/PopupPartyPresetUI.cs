namespace OSTREL.InGame;

/// <summary>One saved party at a time, with what can be done with it.</summary>
public sealed class PopupPartyPresetUI : Column
{
    /// <summary>What the player came for.</summary>
    public enum ViewType { Save, Load }

    /// <param name="Names">Of all saved parties, by number.</param>
    /// <param name="Parties">Who stands where; empty when nothing is saved under the chosen number.</param>
    public readonly record struct Look(
        ViewType Type, string[] Names, (string Name, PartyPresetAdventurerSlot.Look[] Slots)[] Parties);

    readonly Emitter<uint> onClickSlot = new();
    readonly Row choice = new() { Gap = 20 };
    readonly RoundButton rename = new("pencil", Skin.Azure, 100) { Name = "Rename" };
    readonly Column parties = new() { Gap = 28 };
    readonly EmptyState nothing = new(
        "formation", Localizer.GetString("INGAME_PartyPreset_NOTHING"),
        Localizer.GetString("INGAME_PartyPreset_ADVICE"));
    readonly Button keep = new(Localizer.GetString("INGAME_PartyInfo_SAVE"), Skin.Azure, "plus")
    {
        Name = "INGAME_PartyInfo_SAVE",
    };
    readonly Button save = new(Localizer.GetString("INGAME_PartyPreset_SAVE"), icon: "formation")
    {
        Name = "SavePreset",
    };
    readonly Button load = new(Localizer.GetString("INGAME_PartyPreset_LOAD"), icon: "tab_party")
    {
        Name = "LoadPreset",
    };
    readonly Label alone = new(Localizer.GetString("INGAME_PartyPreset_ALONE"), TextStyle.Note)
    {
        Colour = Skin.Text2, TextAlign = Align.Center, Lines = 2,
    };
    string[] names = [];

    public PopupPartyPresetUI() => (Gap, Children) = (36, [keep, choice, nothing, parties, alone, save, load]);

    /// <summary>The number that the player has chosen, from 1.</summary>
    public int CurrentPresetNum { get; set; } = 1;

    /// <summary>The player wants to save the party as it stands, and has not said where.</summary>
    public Listenable<Unit> OnPartyPresetSaveButton => keep.ToListenable();
    public Listenable<Unit> OnClickSave => save.ToListenable();
    public Listenable<Unit> OnClickRename => rename.ToListenable();
    public Listenable<Unit> OnclickLoad => load.ToListenable();

    /// <summary>The player wants to know more of this adventurer.</summary>
    public Listenable<uint> OnClickSlot => onClickSlot;

    public void Show(Look look)
    {
        var exists = look.Parties.Length > 0;
        if (!names.SequenceEqual(look.Names))
        {
            names = look.Names;
            choice.Children =
            [
                new Dropdown(names, CurrentPresetNum - 1)
                {
                    Grow = 1, OnChoose = chosen => CurrentPresetNum = chosen + 1,
                },
                rename,
            ];
        }
        parties.IsVisible = alone.IsVisible = rename.IsVisible = exists;
        nothing.IsVisible = !exists;
        // Under a free number nothing is lost, so one press saves, whatever the player came for.
        save.IsVisible = look.Type == ViewType.Save || !exists;
        keep.IsVisible = load.IsVisible = !save.IsVisible;
        while (parties.Children.Count < look.Parties.Length)
            parties.Add(new PartyPresetPartySlot(onClickSlot.Emit));
        foreach (var (party, (name, slots)) in parties.Children.Cast<PartyPresetPartySlot>().Zip(look.Parties))
        {
            party.IsVisible = slots.Any(slot => slot != PartyPresetAdventurerSlot.Look.Blank);
            party.Show(name, slots);
        }
    }
}
