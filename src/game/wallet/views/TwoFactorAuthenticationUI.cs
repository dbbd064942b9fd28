using OSTREL.Title;

namespace OSTREL.SpendingWallet;

/// <summary>The code that connects a new wallet with the player's account.</summary>
public sealed class TwoFactorAuthenticationUI : Column
{
    readonly Button confirm = new(LocalLocalizer.Localize("COMMON_Common_CONFIRM"))
    {
        IsEnabled = false, Name = "Confirm",
    };
    readonly Emitter<string> onConfirm = new();

    public TwoFactorAuthenticationUI(string email)
    {
        Gap = 32;
        Code.OnChange = text => confirm.IsEnabled = !string.IsNullOrWhiteSpace(text);
        Code.OnSubmit = () => Fields.Press(confirm);
        confirm.OnClick = () => onConfirm.Emit(Code.Text);
        Children =
        [
            new Lead("letter", LocalLocalizer.Localize("WALLET_CODE_TIP")),
            new Label(Mask(email), TextStyle.Strong) { TextAlign = Align.Center, IsVisible = email != "" },
            Code, confirm,
        ];
    }

    public CodeFieldUI Code { get; } = new();
    public Listenable<string> OnConfirmButton => onConfirm;

    /// <summary>Enough to know it again, too little for others.</summary>
    public static string Mask(string email)
    {
        if (email.Split('@') is not [var name, var domain])
            return Hide(email);
        var parts = domain.Split('.');
        return $"{Hide(name)}@{string.Join('.', parts[..^1].Select(Hide).Append(parts[^1]))}";

        static string Hide(string text) => text == "" ? "" : text[0] + new string('*', text.Length - 1);
    }
}
