namespace OSTREL.InGame;

/// <summary>Somebody in the party is too tired to earn UT. The player may go all the same.</summary>
public sealed class PopupPrestigeWarningUI : Column
{
    readonly Button ok = new(Localizer.GetString("PRESTIGE_TIRED_GO")) { Name = "Go anyway" };
    readonly Button refill = new(Localizer.GetString("CARE_BUTTON_REST"), Skin.Marigold, "mining_power")
    {
        Name = "Refill",
    };
    readonly Button cancel = new(Localizer.GetString("PRESTIGE_TIRED_WAIT"), Skin.Cream) { Name = "Wait" };
    readonly CheckLine notToday = new(Localizer.GetString("PRESTIGE_TIRED_NOT_TODAY"), TextStyle.Body)
    {
        Name = "Not today", Justify = Justify.Center,
    };

    public PopupPrestigeWarningUI()
    {
        Gap = 40;
        Children =
        [
            new Icon("status_tired", 200) { Self = Align.Center },
            new Label(Localizer.GetString("PRESTIGE_TIRED"), TextStyle.Strong.Medium)
            {
                TextAlign = Align.Center, Lines = 6,
            },
            refill, new ButtonRow(cancel, ok), notToday,
        ];
    }

    public Listenable<Unit> OnOkClick => ok.ToListenable();

    /// <summary>The player would rather wake everybody first.</summary>
    public Listenable<Unit> OnRefillClick => refill.ToListenable();

    public Listenable<Unit> OnCancelClick => cancel.ToListenable();

    public Listenable<bool> OnDontDisplayTodayToggleSwitched =>
        Listenable.Create<bool>(hear => notToday.OnChange += hear, hear => notToday.OnChange -= hear);
}
