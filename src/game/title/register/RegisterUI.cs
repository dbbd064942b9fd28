using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>A new account: an address, the code that comes to it, and a password.</summary>
public sealed class RegisterUI : Column
{
    public enum ButtonEventType { SendCode, AssociatedAccount, TermsOfService, PrivacyPolicy, Cancel }

    public readonly record struct Form(
        string Email, string Password, string Confirm, string Code, bool IsAgreeTermsOfService,
        bool IsAgreePrivacyPolicy);

    readonly Emitter<ButtonEventType> buttonEvent = new();
    readonly TextField email = Fields.Email();
    readonly TextField inputCode = Fields.Code();
    readonly NewPasswordFields passwords = new();
    readonly SendCodeButton sendCode;
    readonly RuleConfirmUI agreeTermsOfService = new(ButtonEventType.TermsOfService);
    readonly RuleConfirmUI agreePrivacyPolicy = new(ButtonEventType.PrivacyPolicy);

    public RegisterUI()
    {
        sendCode = new(inputCode);
        var signUp = new Button(LocalLocalizer.Localize("TITLE_Common_REGISTER"))
        {
            Name = "SignUp", IsEnabled = false, Reason = LocalLocalizer.Localize("TITLE_Register_NEEDCODE"), Grow = 2,
        };
        var cancel = new Button(LocalLocalizer.Localize("COMMON_Common_CANCEL"), Skin.Cream) { Grow = 1 };
        inputCode.OnChange = code => signUp.IsEnabled = !string.IsNullOrWhiteSpace(code);
        email.OnSubmit = () => Fields.Press(sendCode);
        inputCode.OnSubmit = passwords.Begin;
        passwords.OnSubmit = () => Fields.Press(signUp);
        sendCode.OnClick = () => buttonEvent.Emit(ButtonEventType.SendCode);
        signUp.OnClick = () => buttonEvent.Emit(ButtonEventType.AssociatedAccount);
        cancel.OnClick = () => buttonEvent.Emit(ButtonEventType.Cancel);
        Gap = 28;
        Children =
        [
            Fields.Named("TITLE_Field_EMAIL", email, sendCode),
            Fields.Named("TITLE_Field_CODE", inputCode),
            passwords, agreeTermsOfService, agreePrivacyPolicy,
            new Row { Gap = 24, Margin = (0, 12, 0, 0), Children = [cancel, signUp] },
        ];
    }

    public Listenable<ButtonEventType> ButtonEvent => buttonEvent;

    public Form Read() => new(
        email.Text, passwords.Password, passwords.Confirm, inputCode.Text, agreeTermsOfService.IsComplete,
        agreePrivacyPolicy.IsComplete);

    public void ShowTimer(int secondsLeft) => sendCode.Show(secondsLeft);
}

/// <summary>A new password, typed twice, with marks that say whether it will do.</summary>
sealed class NewPasswordFields : Column
{
    readonly TextField password = Fields.Password();
    readonly TextField confirm = Fields.Password("PasswordAgain");
    readonly CheckMark passwordCheck = new();
    readonly CheckMark confirmCheck = new();

    public NewPasswordFields()
    {
        Gap = 28;
        password.OnChange = confirm.OnChange = _ => Check();
        password.OnSubmit = () => Screen!.Focus(confirm);
        Children =
        [
            Fields.Named("TITLE_Field_NEWPASSWORD", password, passwordCheck),
            Fields.Named("TITLE_Field_PASSWORDAGAIN", confirm, confirmCheck),
        ];
    }

    public string Password => password.Text;
    public string Confirm => confirm.Text;
    public Action OnSubmit { set => confirm.OnSubmit = value; }

    public void Begin() => Screen!.Focus(password);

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
