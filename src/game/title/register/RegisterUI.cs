namespace OSTREL.Title;

/// <summary>A new account: an address, the code that comes to it, and a password.</summary>
public sealed class RegisterUI : Column
{
    public enum ButtonEventType { SendCode, AssociatedAccount, TermsOfService, PrivacyPolicy, Cancel }

    public readonly record struct Form(
        string Email, string Password, string Confirm, string Code, bool IsAgreeTermsOfService,
        bool IsAgreePrivacyPolicy);

    readonly Emitter<ButtonEventType> buttonEvent = new();
    readonly NewPasswordFields fields;
    readonly RuleConfirmUI agreeTermsOfService = new(ButtonEventType.TermsOfService);
    readonly RuleConfirmUI agreePrivacyPolicy = new(ButtonEventType.PrivacyPolicy);

    public RegisterUI()
    {
        var signUp = new Button(LocalLocalizer.Localize("TITLE_Common_REGISTER")) { Name = "SignUp", Grow = 2 };
        var cancel = new Button(LocalLocalizer.Localize("COMMON_Common_CANCEL"), Skin.Cream) { Grow = 1 };
        fields = new(signUp, Letter.Kind.Register);
        fields.SendCodeButton.Listen(_ => buttonEvent.Emit(ButtonEventType.SendCode));
        signUp.OnClick = () => buttonEvent.Emit(ButtonEventType.AssociatedAccount);
        cancel.OnClick = () => buttonEvent.Emit(ButtonEventType.Cancel);
        Gap = 28;
        Children =
        [
            fields, agreeTermsOfService, agreePrivacyPolicy,
            new Row { Gap = 24, Margin = (0, 12, 0, 0), Children = [cancel, signUp] },
        ];
    }

    public Listenable<ButtonEventType> ButtonEvent => buttonEvent;

    public Form Read() => new(
        fields.Email, fields.Password, fields.Confirm, fields.Code, agreeTermsOfService.IsComplete,
        agreePrivacyPolicy.IsComplete);

    public void ShowTimer(int secondsLeft) => fields.ShowTimer(secondsLeft);
}
