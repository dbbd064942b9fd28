using OSTREL.Title;

namespace OSTREL.SpendingWallet;

/// <summary>One field for a passcode: to open the wallet, or to choose a new one.</summary>
public sealed class InputPassCodeUI : Column
{
    /// <param name="Advice">The label of a longer text above the field; empty for none.</param>
    /// <param name="Offer">A passcode for whoever wants to think up none.</param>
    public readonly record struct Look(string Tip, string Button, string Advice, bool CanForget, Secret? Offer = null);

    const int Least = 8;
    const string Signs = """!"()*+,-./:;<=>?[\]_{|}""";

    readonly Lead advice = new("lock");
    readonly Label tip = new("", TextStyle.Small.Bold) { Colour = Skin.Text2 };
    readonly TextField field;
    readonly Label failure = new("", TextStyle.Small.Bold) { Colour = Skin.Bad, Lines = 2, Name = "Failure" };
    readonly Button confirm = new(" ") { Name = "Confirm", IsEnabled = false };
    readonly Button forget = new(LocalLocalizer.Localize("WALLET_FORGOT"), Skin.Cream, size: ButtonSize.Small)
    {
        Self = Align.Center, Name = "Forget",
    };
    readonly Button own = new("", Skin.Cream, "pencil") { Name = "OwnPasscode", Height = 112 };
    readonly Emitter<Secret> onButton = new();

    public InputPassCodeUI()
    {
        Gap = 28;
        field = new()
        {
            Name = "Passcode", IsSecret = true, IsEager = true, MaxLength = 64, Grow = 1,
            Allows = letter => char.IsAsciiLetterOrDigit(letter) || Signs.Contains(letter),
            OnRejected = () => Fields.Warn(tip), OnSubmit = () => Fields.Press(confirm),
        };
        tip.Field = field;
        field.OnChange = text =>
        {
            (confirm.IsEnabled, field.HasError, failure.Text) = (text.Length >= Least, false, "");
            tip.Colour = Skin.Text2;
        };
        confirm.OnClick = () =>
        {
            confirm.IsEnabled = false; // two presses are one answer
            onButton.Emit(new(field.Text));
        };
        own.OnClick = () => Fill(null);
        Children =
        [
            advice,
            new Column { Gap = 10, Children = [tip, new Row { Gap = 20, Children = [field, own] }, failure] },
            confirm, forget,
        ];
    }

    public Listenable<Secret> OnButton => onButton;
    public Listenable<Unit> OnForgetButton => forget.ToListenable();

    /// <summary>Asks for another one, so the field is empty again.</summary>
    public void Show(Look look)
    {
        (advice.Text, advice.IsVisible) = (look.Advice == "" ? "" : Text(look.Advice), look.Advice != "");
        (tip.Text, confirm.Text, forget.IsVisible) = (Text(look.Tip), Text(look.Button), look.CanForget);
        confirm.Reason = Text("WALLET_INPUT_PASSWORD_TIP");
        Fill(look.Offer);
    }

    public void Refuse(string label)
    {
        (failure.Text, field.HasError, confirm.IsEnabled) = (Text(label), true, field.Text.Length >= Least);
        _ = field.Shake();
    }

    /// <summary>What is on offer has to be read. Whoever wants his own types it unseen.</summary>
    void Fill(Secret? offer)
    {
        field.IsSecret = offer is null;
        own.IsVisible = offer is not null;
        field.Write(offer?.Read() ?? "");
        Screen?.Focus(field);
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
