namespace OSTREL.InGame;

/// <summary>Asks before anything is spent: what is there now, and what will be left.</summary>
public sealed class ItemBoxOpenUI : Column
{
    /// <param name="Cost">The icon of what it takes; empty for boxes that take nothing.</param>
    /// <param name="Luck">Why he may want to wait, or empty.</param>
    public readonly record struct Look(
        string Question, string Box, string Cost, double Held, double Price, string Luck = "")
    {
        /// <summary>The player may do without the question.</summary>
        public bool IsHarmless { get; init; }
    }

    readonly Button ok = new(Localizer.GetString("BOX_LIFT"), size: ButtonSize.Large) { Name = "Yes, open" };
    readonly Button cancel = new(Localizer.GetString("COMMON_Common_CANCEL"), Skin.Cream, size: ButtonSize.Large);

    readonly SwitchLine dontAsk = HarmlessQuestions.NewLine();

    public ItemBoxOpenUI()
    {
        Gap = 36;
        OnOk.Listen(_ => HarmlessQuestions.Heed(dontAsk));
    }

    public Listenable<Unit> OnOk => ok.ToListenable();
    public Listenable<Unit> OnCancel => cancel.ToListenable();

    public void Show(Look look) => Children =
    [
        new Icon(look.Box, 220) { Self = Align.Center },
        new Label(look.Question, TextStyle.Head) { TextAlign = Align.Center, Lines = 3 },
        new Label(look.Luck, TextStyle.Body)
        {
            TextAlign = Align.Center, Lines = 3, Colour = Skin.Text2, IsVisible = look.Luck.Length > 0,
        },
        new Row
        {
            IsVisible = look.Cost.Length > 0, Self = Align.Center, Gap = 20, Padding = (36, 14), Ground = Skin.Well,
            Children =
            [
                new Icon(look.Cost, 84), Amount(look.Held), new Icon("arrow_next", 64),
                Amount(look.Held - look.Price),
            ],
        },
        dontAsk.With(line => line.IsVisible = look.IsHarmless),
        new ButtonRow(cancel, ok),
    ];

    static Label Amount(double amount) => new(Numbers.Token(Math.Max(0, amount)), TextStyle.Price);
}
