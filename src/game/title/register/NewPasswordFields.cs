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
    readonly Button sendCode = new(SendText, Skin.Azure, "letter") { Name = "SendCode", Width = 430 };
    int secondsLeft;

    /// <param name="done">Ends the form, and needs the code for it.</param>
    public NewPasswordFields(Button done)
    {
        (done.IsEnabled, done.Reason) = (false, LocalLocalizer.Localize("TITLE_Register_NEEDCODE"));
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
    public string Email => email.Text;
    public string Code => code.Text;
    public string Password => password.Text;
    public string Confirm => confirm.Text;

    static string SendText => LocalLocalizer.Localize("TITLE_Register_SENDCODE");

    /// <summary>Counts down until another code can be sent. The keyboard waits for the one on its way.</summary>
    public void ShowTimer(int seconds)
    {
        if (seconds > secondsLeft)
            Screen?.Focus(code);
        secondsLeft = seconds;
        sendCode.Text = seconds > 0 ? $"{seconds}" : SendText;
    }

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
