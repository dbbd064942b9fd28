/*
 * Pairs a code field with a button that asks for the letter. The view keeps no clock: its owner
 * calls Show with the seconds left, and gets typing, submitting and sending back as events.
 */
namespace OSTREL.SpendingWallet;

/// <summary>Asks for a letter and takes the code that stands in it.</summary>
public sealed class CodeFieldUI : Column
{
    /// <param name="SecondsLeft">Until another letter can be asked for.</param>
    /// <param name="HasTooMany">Somebody keeps asking.</param>
    public readonly record struct Look(int SecondsLeft, bool WasSent, bool HasTooMany);

    readonly TextField code = new() { Name = "Code", MaxLength = 12, Grow = 1, Allows = char.IsAsciiLetterOrDigit };
    readonly Button send = new(LocalLocalizer.Localize("WALLET_SEND_CODE"), Skin.Azure, "letter")
    {
        Name = "SendCode", Width = 470,
    };

    public CodeFieldUI()
    {
        Gap = 10;
        // OnChange and OnSubmit are looked up at each call, so they can be set after construction
        // or not at all.
        code.OnChange = text => OnChange?.Invoke(text);
        code.OnSubmit = () => OnSubmit?.Invoke();
        Children =
        [
            new Label(LocalLocalizer.Localize("WALLET_CODE"), TextStyle.Small.Bold)
            {
                Colour = Skin.Text2, Field = code,
            },
            new Row { Gap = 20, Children = [code, send] },
        ];
    }

    public string Text => code.Text.Trim();
    public Action<string>? OnChange { get; set; }
    public Action? OnSubmit { get; set; }
    public Listenable<Unit> OnSendCodeButton => send.ToListenable();

    public void Show(Look look)
    {
        // Must come before the button is switched off. When the seconds go from 0 to 60 the button
        // is still enabled and the focus moves to the code; at 59 it is already off, so the focus
        // is left alone.
        if (send.IsEnabled && look.SecondsLeft > 0)
            Screen?.Focus(code);
        send.IsEnabled = look.SecondsLeft == 0;
        // Until a letter was sent the first label stands, even if HasTooMany is set.
        var label = !look.WasSent ? "WALLET_SEND_CODE"
            : look.HasTooMany ? "WALLET_RestoreWalletUI_TRYLATER" : "WALLET_RestoreWalletUI_RESEND";
        send.Text = LocalLocalizer.Localize(label) + (look.SecondsLeft > 0 ? $" ({look.SecondsLeft})" : "");
    }
}
