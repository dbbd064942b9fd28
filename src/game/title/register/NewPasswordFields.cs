namespace OSTREL.Title;

/// <summary>
/// An address, the code that comes to it, and a new password typed twice. The Enter key leads from one to the next.
/// </summary>
sealed class NewPasswordFields : Column
{
    readonly TextField email = Fields.Email();
    readonly TextField code = Fields.Code();
    readonly TextField password = Fields.Password();
    readonly TextField confirm = Fields.Password("PasswordAgain");
    readonly CheckMark passwordCheck = new();
    readonly CheckMark confirmCheck = new();
    readonly SendCodeButton sendCode;

    /// <param name="done">Ends the form, and needs the code for it.</param>
    /// <param name="letter">Brings the code.</param>
    public NewPasswordFields(Button done, Letter.Kind letter)
    {
        sendCode = new(letter);
        (done.IsEnabled, done.Reason) = (false, LocalLocalizer.Localize("TITLE_Register_NEEDCODE"));
        email.OnChange = _ => CheckEmail();
        CheckEmail();
        code.OnChange = text => done.IsEnabled = !string.IsNullOrWhiteSpace(text);
        password.OnChange = confirm.OnChange = _ => Check();
        email.OnSubmit = () => Fields.Press(sendCode);
        code.OnSubmit = () => Screen!.Focus(password);
        password.OnSubmit = () => Screen!.Focus(confirm);
        confirm.OnSubmit = () => Fields.Press(done);
        Gap = 28;
        Children =
        [
            Fields.Named("TITLE_Field_EMAIL", email, sendCode),
            Fields.Named("TITLE_Field_CODE", code),
            Fields.Named("TITLE_Field_NEWPASSWORD", password, passwordCheck),
            Fields.Named("TITLE_Field_PASSWORDAGAIN", confirm, confirmCheck),
        ];
    }

    public Listenable<Unit> SendCodeButton => sendCode.ToListenable();

    public string Email
    {
        get => email.Text;
        set => email.Write(value);
    }

    public string Code => code.Text;
    public string Password => password.Text;
    public string Confirm => confirm.Text;

    /// <summary>Counts down until another code can be sent. The keyboard waits for the one on its way.</summary>
    public void ShowTimer(int seconds)
    {
        if (sendCode.Show(seconds))
            Screen?.Focus(code);
    }

    /// <summary>All else is for the server to judge.</summary>
    void CheckEmail() => sendCode.Obstacle = LocalLocalizer.Localize(
        Email == "" ? "TITLE_Register_NEEDEMAIL" : Email.Contains('@') ? "" : "TITLE_Register_NEEDAT");

    void Check()
    {
        var isLong = Password.Length >= GameStatus.PASSWORD_LIMIT_MIN;
        Mark(passwordCheck, Password, isLong);
        Mark(confirmCheck, Confirm, isLong && Confirm == Password);
    }

    static void Mark(CheckMark mark, string text, bool isOk)
    {
        if (text == "")
            mark.Hide();
        else
            mark.Show(isOk);
    }
}
