namespace OSTREL.InGame;

/// <summary>One party of a preset: its name, and who stands where.</summary>
sealed class PartyPresetPartySlot : Column
{
    readonly Label name = new("", TextStyle.Body.Black);
    readonly PartyPresetAdventurerSlot[] slots;

    /// <param name="onClick">Hears which adventurer was pressed.</param>
    public PartyPresetPartySlot(Action<uint> onClick)
    {
        Gap = 16;
        slots = [.. Enumerable.Range(0, InGameContents.MAX_PARTY_ADVENTURER_NUM).Select(
            _ => new PartyPresetAdventurerSlot { OnChoose = onClick })];
        Children = [name, new Row { Justify = Justify.Between, Align = Align.Start, Children = [.. slots] }];
    }

    public void Show(string party, PartyPresetAdventurerSlot.Look[] looks)
    {
        name.Text = party;
        foreach (var (slot, look) in slots.Zip(looks))
            slot.Show(look);
    }
}
