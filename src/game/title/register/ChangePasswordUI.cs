/*
 * Joins the shared address, code and password fields to a confirm button and passes their values
 * and events on to the runner.
 */
namespace OSTREL.Title;

/// <summary>A new password for somebody who has forgotten the old one.</summary>
public sealed class ChangePasswordUI : Column
{
    readonly NewPasswordFields fields;
    readonly Button confirmButton = new(LocalLocalizer.Localize("COMMON_Common_CONFIRM"))
    {
        Name = "Confirm", Margin = (0, 12, 0, 0),
    };

    public ChangePasswordUI()
    {
        Gap = 28;
        // The fields receive the button because they disable it until a code is typed, and press
        // it on Enter; so it must exist before them.
        Children = [fields = new(confirmButton, Letter.Kind.ResetPassword), confirmButton];
    }

    public Listenable<Unit> ConfirmButton => confirmButton.ToListenable();
    public Listenable<Unit> SendCodeButton => fields.SendCodeButton;
    public string Email => fields.Email;
    public string InputCodeText => fields.Code;
    public string Password => fields.Password;
    public string RePassword => fields.Confirm;

    public void ShowTimer(int secondsLeft) => fields.ShowTimer(secondsLeft);
}
