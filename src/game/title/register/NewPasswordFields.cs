namespace OSTREL.Title;

/// <summary>
/// An address, the code that comes to it, and a new password. The code brings one along, and whoever wants his own
/// types it twice. The Enter key leads from one to the next.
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
    readonly Button own = new("", Skin.Cream, "pencil") { Name = "OwnPassword", Height = 112 };
    readonly Label note = new(LocalLocalizer.Localize("TITLE_Password_NOTE"), TextStyle.Small)
    {
        Colour = Skin.Text2, Lines = 4,
    };

    readonly Column again, passwords;

    /// <param name="done">Ends the form, and needs the code for it.</param>
    /// <param name="letter">Brings the code.</param>
    public NewPasswordFields(Button done, Letter.Kind letter)
    {
        sendCode = new(letter);
        (done.IsEnabled, done.Reason) = (false, LocalLocalizer.Localize("TITLE_Register_NEEDCODE"));
        email.OnChange = _ => CheckEmail();
        CheckEmail();
        code.OnChange = text =>
        {
            done.IsEnabled = !string.IsNullOrWhiteSpace(text);
            if (done.IsEnabled && !passwords!.IsVisible)
                Offer();
        };
        password.OnChange = confirm.OnChange = _ => Check();
        own.OnClick = ChooseOwn;
        email.OnSubmit = () => Fields.Press(sendCode);
        code.OnSubmit = () => GoOn(password);
        password.OnSubmit = () => GoOn(confirm);
        confirm.OnSubmit = () => Fields.Press(done);
        again = Fields.Named("TITLE_Field_PASSWORDAGAIN", confirm, confirmCheck);
        passwords = new()
        {
            Gap = 28, IsVisible = false,
            Children = [Fields.Named("TITLE_Field_NEWPASSWORD", password, own, passwordCheck), note, again],
        };
        Gap = 28;
        Children =
        [
            Fields.Named("TITLE_Field_EMAIL", email, sendCode), Fields.Named("TITLE_Field_CODE", code), passwords,
        ];

        void GoOn(TextField next)
        {
            if (IsOffered)
                Fields.Press(done);
            else
                Screen!.Focus(next);
        }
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

    /// <summary>What stands there can be read, so nobody has to type it again.</summary>
    bool IsOffered => !password.IsSecret;

    /// <summary>Counts down until another code can be sent. The keyboard waits for the one on its way.</summary>
    public void ShowTimer(int seconds)
    {
        if (sendCode.Show(seconds))
            Screen?.Focus(code);
    }

    /// <summary>All else is for the server to judge.</summary>
    void CheckEmail() => sendCode.Obstacle = LocalLocalizer.Localize(
        Email == "" ? "TITLE_Register_NEEDEMAIL" : Email.Contains('@') ? "" : "TITLE_Register_NEEDAT");

    void Offer()
    {
        passwords.IsVisible = true;
        password.IsSecret = again.IsVisible = false;
        password.Write(PlainPassword.Make(words: 3));
    }

    void ChooseOwn()
    {
        own.IsVisible = note.IsVisible = false;
        password.IsSecret = again.IsVisible = true;
        password.Write("");
        confirm.Write("");
        Screen!.Focus(password);
    }

    void Check()
    {
        if (IsOffered && Confirm != Password)
            confirm.Write(Password);
        var isLong = Password.Length >= GameStatus.PASSWORD_LIMIT_MIN;
        Mark(passwordCheck, IsOffered && isLong ? "" : Password, isLong);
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
