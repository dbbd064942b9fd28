using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>Proves that the owner himself deletes the account: his password, and a code that comes to his address.</summary>
public sealed class OptionAccountDeleteUI : Column
{
    readonly TextField password = Fields.Password();
    readonly TextField code = Fields.Code();
    readonly Button sendCode = new(SendText, Skin.Azure, "letter") { Name = "SendCode", Width = 430 };
    readonly Button delete = new(Localizer.GetString("INGAME_AccountDeleteConfirmUI_TITLE"), Skin.Wine, "trash")
    {
        Name = "DeleteAccount", Margin = (0, 12, 0, 0),
        Reason = Localizer.GetString("INGAME_AccountDeleteUI_NEEDBOTH"),
    };

    int secondsLeft;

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

    static string SendText => LocalLocalizer.Localize("TITLE_Register_SENDCODE");

    /// <summary>Counts down until another code can be sent. Without one on its way nothing can be deleted.</summary>
    public void ShowTimer(int seconds)
    {
        if (seconds > secondsLeft)
            Screen?.Focus(password.Text == "" ? password : code);
        secondsLeft = seconds;
        sendCode.Text = seconds > 0 ? $"{seconds}" : SendText;
        Check();
    }

    void Check() => delete.IsEnabled =
        secondsLeft > 0 && !string.IsNullOrWhiteSpace(password.Text) && !string.IsNullOrWhiteSpace(code.Text);
}
