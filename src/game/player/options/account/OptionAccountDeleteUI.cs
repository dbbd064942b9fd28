using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>
/// Proves that the owner himself deletes the account: his password, and a code that comes to his address.
/// </summary>
public sealed class OptionAccountDeleteUI : Column
{
    readonly TextField password = Fields.Password();
    readonly TextField code = Fields.Code();
    readonly SendCodeButton sendCode = new(Letter.Kind.DeleteAccount);
    readonly Button delete = new(Localizer.GetString("INGAME_AccountDeleteConfirmUI_TITLE"), Skin.Wine, "trash")
    {
        Name = "DeleteAccount", Margin = (0, 12, 0, 0),
        Reason = Localizer.GetString("INGAME_AccountDeleteUI_NEEDBOTH"),
    };

    bool isCodeOnItsWay;

    public OptionAccountDeleteUI()
    {
        password.OnChange = code.OnChange = _ => Check();
        password.OnSubmit = () => Screen!.Focus(code);
        code.OnSubmit = () => Fields.Press(delete);
        Check();
        Gap = 28;
        Children =
        [
            Fields.Named("TITLE_Field_PASSWORD", password),
            Fields.Named("TITLE_Field_CODE", code, sendCode),
            delete,
        ];
    }

    public Listenable<Unit> OnSendCodeButtonButton => sendCode.ToListenable();
    public Listenable<Unit> OnAccountDeleteButton => delete.ToListenable();
    public string GetPasswordText => password.Text;
    public string GetSendCodeText => code.Text;

    /// <summary>Counts down until another code can be sent. Without one on its way nothing can be deleted.</summary>
    public void ShowTimer(int seconds)
    {
        if (sendCode.Show(seconds))
            Screen?.Focus(password.Text == "" ? password : code);
        isCodeOnItsWay = seconds > 0;
        Check();
    }

    void Check() => delete.IsEnabled =
        isCodeOnItsWay && !string.IsNullOrWhiteSpace(password.Text) && !string.IsNullOrWhiteSpace(code.Text);
}
