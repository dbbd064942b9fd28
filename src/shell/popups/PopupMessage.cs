namespace OSTREL.Common;

/// <summary>A text with up to two answers, and sometimes a way to the people who can help.</summary>
public sealed class PopupMessage : Column
{
    /// <param name="IsFinal">What the player agrees to cannot be undone.</param>
    /// <param name="IsHarmless">Nothing can be lost, and the player may do without the question.</param>
    public readonly record struct Look(
        string Body, string Ok, string Cancel, bool HasContact = false, bool IsFinal = false,
        bool IsHarmless = false);

    readonly Label body = new("", TextStyle.Strong.Medium)
    {
        TextAlign = Align.Center, Lines = 16,
    };

    readonly Button ok = new(" ") { Grow = 1, Name = "OK" };
    readonly Button cancel = new(" ", Skin.Cream) { Grow = 1, Name = "Cancel" };
    readonly Button contact = new(" ", Skin.Azure, "letter", ButtonSize.Small)
    {
        Self = Align.Center, Name = "Contact",
    };

    readonly SwitchLine dontAsk = HarmlessQuestions.NewLine();

    public PopupMessage()
    {
        Gap = 40;
        Children = [body, contact, dontAsk, new Row { Gap = 24, Children = [cancel, ok] }];
        OnOkClick.Listen(_ => HarmlessQuestions.Heed(dontAsk));
    }

    public Node OkButton => ok;
    public Listenable<Unit> OnOkClick => ok.ToListenable();
    public Listenable<Unit> OnCancelClick => cancel.ToListenable();
    public Listenable<Unit> OnContactClick => contact.ToListenable();

    public void Show(Look look)
    {
        body.Text = Localizer.NewlineConversion(look.Body);
        (ok.Text, ok.IsVisible) = (look.Ok, look.Ok.Length > 0);
        ok.Enamel = look.IsFinal ? Skin.Wine : Skin.Jade;
        (cancel.Text, cancel.IsVisible) = (look.Cancel, look.Cancel.Length > 0);
        (contact.Text, contact.IsVisible) = (
            LocalLocalizer.Localize("COMMON_PopupMessage_CONTACT"), look.HasContact);
        dontAsk.IsVisible = look.IsHarmless;
    }
}
