using Engine;
using Loomwork;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>A new password for somebody who has forgotten the old one.</summary>
public sealed class ChangePasswordUI : Column
{
    readonly TextField email = Fields.Email();
    readonly TextField inputCode = Fields.Code();
    readonly NewPasswordFields passwords = new();
    readonly SendCodeButton sendCodeButton;
    readonly Button confirmButton = new(LocalLocalizer.Localize("COMMON_Common_CONFIRM"))
    {
        Name = "Confirm", IsEnabled = false, Reason = LocalLocalizer.Localize("TITLE_Register_NEEDCODE"),
        Margin = (0, 12, 0, 0),
    };

    public ChangePasswordUI()
    {
        sendCodeButton = new(inputCode);
        inputCode.OnChange = code => confirmButton.IsEnabled = !string.IsNullOrWhiteSpace(code);
        email.OnSubmit = () => Fields.Press(sendCodeButton);
        inputCode.OnSubmit = passwords.Begin;
        passwords.OnSubmit = () => Fields.Press(confirmButton);
        Gap = 28;
        Children =
        [
            Fields.Named("TITLE_Field_EMAIL", email, sendCodeButton), Fields.Named("TITLE_Field_CODE", inputCode),
            passwords, confirmButton,
        ];
    }

    public Listenable<Unit> ConfirmButton => confirmButton.ToListenable();
    public Listenable<Unit> SendCodeButton => sendCodeButton.ToListenable();
    public string Email => email.Text;
    public string InputCodeText => inputCode.Text;
    public string Password => passwords.Password;
    public string RePassword => passwords.Confirm;

    public void ShowTimer(int secondsLeft) => sendCodeButton.Show(secondsLeft);
}
