using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>An address and a password for a guest's guild.</summary>
public sealed class OptionAccountMigrationUI : Column
{
    readonly NewPasswordFields fields;
    readonly Button register = new(LocalLocalizer.Localize("TITLE_Common_REGISTER"))
    {
        Name = "SignUp", Margin = (0, 12, 0, 0),
    };

    public OptionAccountMigrationUI()
    {
        Gap = 28;
        Children =
        [
            new Lead("shield", Localizer.GetString("INGAME_OptionAccountMigrationUI_USE")),
            fields = new(register, Letter.Kind.Register), register,
        ];
    }

    public Listenable<Unit> OnSendCodeButtonButton => fields.SendCodeButton;
    public Listenable<Unit> OnAccountMigrationButton => register.ToListenable();
    public string GetEmailText => fields.Email;
    public string GetPasswordText => fields.Password;
    public string GetPasswordAgainText => fields.Confirm;
    public string GetSendCodeText => fields.Code;

    public void ShowTimer(int secondsLeft) => fields.ShowTimer(secondsLeft);
}
