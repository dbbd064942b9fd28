namespace OSTREL.InGame;

/// <summary>How strong somebody is alone, by how much his party slot multiplies that, and what comes out.</summary>
sealed class AdventurerStrengthUI : Row
{
    readonly Number alone = new(TextStyle.Title with { Line = 64 });
    readonly Label factor = Value(), sum = Value(), slotLevel = Note(), sumName = Note(), ownName = Note();
    readonly Column own, slot, whole;

    public AdventurerStrengthUI()
    {
        var name = Localizer.GetString("INGAME_Common_DMG");
        (Gap, Padding, Margin, Ground) = (12, (22, 14), (0, 4, 0, 0), Skin.Well);
        own = Part(alone, ownName);
        slot = Part(factor, slotLevel);
        whole = Part(sum, sumName);
        Children = [new Icon("damage", 76), own, slot, whole];
        OnClick = () => Screen!.ShowTooltip(
            this, new Tooltip(name, Localizer.GetString("ADVENTURER_DAMAGE_DETAIL")));
    }

    public void Show(AdventurerDetailUI.Look look)
    {
        alone.Value = look.Strength;
        // Of a fighter the player knows one number, that of the party's tab. From what it comes is for those who ask.
        own.IsVisible = look is { Slot: null } or { HasMoreFacts: false };
        slot.IsVisible = look is { Slot: not null, HasMoreFacts: false };
        whole.IsVisible = look.Slot is not null || look.Abroad is not null;
        // Alone it has a name that says so: beside the numbers of the party's tab it would look like nothing.
        ownName.Text = Localizer.GetString(
            whole.IsVisible ? "INGAME_Common_DMG"
            : look.HasRelics ? "ADVENTURER_SHEET_ALONE"
            : "ADVENTURER_SHEET_UNAIDED");
        sumName.Text = Localizer.GetString(
            look.Slot is null ? "ADVENTURER_SHEET_BASE"
            : own.IsVisible ? "ADVENTURER_SHEET_PARTY"
            : "INGAME_PartyInfo_DAMAGE");
        sum.Text = look.Abroad is { } abroad ? Numbers.Short(abroad) : "";
        if (look.Slot is { } share)
            (slotLevel.Text, factor.Text, sum.Text) = (
                Localizer.GetStringFormat("ADVENTURER_SHEET_SLOT", share.Level), "×" + share.Factor,
                (look.HasMoreFacts ? "" : "= ") + share.Damage);
    }

    static Column Part(Node value, Label note) => new() { Grow = 1, Shrink = 1, Children = [value, note] };
    static Label Value() => new("", TextStyle.Title with { Line = 64 }) { Least = 36 };
    static Label Note() => new("", TextStyle.Note) { Colour = Skin.Text2, Least = 28 };
}
