/*
 * Shows the sign-in form in one of two arrangements and reports what the player does as events.
 * Arrange puts the fields and a large login button before a known player, and a large guest button
 * without fields before a new one. It makes the three main buttons anew each time but reuses the
 * fields, so typed text outlives the change. LoginRunner.BindLogin listens to both emitters, reads
 * the texts when Login is emitted, and calls back to fill, hide or unlock the form. A complete
 * Login press locks the main buttons, and a failed attempt unlocks them through
 * AllButtonInteractable.
 */
namespace OSTREL.Title;

/// <summary>Who is at the gate? Somebody with an address, a guest, or somebody new.</summary>
public sealed class LoginUI : Column
{
    public enum ButtonEventType { ForgetPassword, Login, Register, GuestRegister, Contact, DataRecovery }

    readonly Emitter<ButtonEventType> buttonEvent = new();
    readonly Emitter<bool> rememberEvent = new();
    readonly TextField email = Fields.Email();
    readonly TextField password = Fields.Password();
    readonly SwitchLine remember = new(
        isOn: false, new Label(Text("TITLE_Login_REMEMBER"), TextStyle.Strong) { Grow = 1, Least = 36 })
    {
        Name = "Remember",
    };

    /// <summary>
    /// Hiding this column hides both text fields and the remember switch together. It is a child of
    /// the form in the known arrangement alone.
    /// </summary>
    readonly Column fields;
    readonly LinkLabel forgotten = new(Text("TITLE_Login_FORGOT")) { Self = Align.Center };
    readonly Row documents = Documents();
    readonly Row help;
    /// <summary>
    /// The buttons of the current arrangement, which are locked during a sign-in. The links for a
    /// forgotten password and for help are not among them.
    /// </summary>
    readonly List<(Button, ButtonEventType)> uIButtons = [];

    /// <param name="isKnown">Somebody has signed in here before. Others most likely want to play at once.</param>
    public LoginUI(bool isKnown)
    {
        var eye = new Button("", Skin.Cream, "eye") { Name = "Eye", Height = 112 };
        // The right side is worked out before either value is set, so both halves see the old
        // IsSecret: from true it becomes false, with the icon "eye_off".
        eye.OnClick = () => (password.IsSecret, eye.Icon) = (!password.IsSecret, password.IsSecret ? "eye_off" : "eye");
        remember.OnChange = rememberEvent.Emit;
        fields = new()
        {
            Gap = 28,
            Children =
            [
                Fields.Named("TITLE_Field_EMAIL", email),
                Fields.Named("TITLE_Field_PASSWORD", password, eye),
                remember,
            ],
        };
        email.OnSubmit = () => email.Screen!.Focus(password);
        forgotten.OnClick = () => buttonEvent.Emit(ButtonEventType.ForgetPassword);
        // The foot of the title, where these stand otherwise, makes way for the form.
        help = new()
        {
            Gap = 64, Justify = Justify.Center,
            Children =
            [
                Help(ButtonEventType.Contact, "TITLE_Title_CONTACT"),
                Help(ButtonEventType.DataRecovery, "TITLE_Title_DATARECOVERY"),
            ],
        };
        Gap = 28;
        // Comes last, because it places the fields and the help row made above.
        Arrange(isKnown);
    }

    public Listenable<ButtonEventType> ButtonEventListenable => buttonEvent;
    public Listenable<bool> RememberEventListenable => rememberEvent;
    public string GetEmailText => email.Text;
    public string GetPasswordText => password.Text;

    /// <summary>The first field that the player has still to fill in.</summary>
    TextField? Empty => email.Text == "" ? email : password.Text == "" ? password : null;

    public void SetRemember(bool isOn) => remember.IsOn = isOn;

    /// <summary>Whoever has given his address goes on with the password.</summary>
    public void SetEmailText(string text)
    {
        email.Write(text);
        // An empty address leaves the password field not eager, and AskForPassword then does
        // nothing.
        password.IsEager = text != "";
        AskForPassword();
    }

    /// <summary>
    /// Other forms hide the fields while they lie over this one. When the fields come back, the
    /// cursor returns to a password that is still to be typed.
    /// </summary>
    public void SetInputActive(bool isActive)
    {
        fields.IsVisible = isActive;
        AskForPassword();
    }

    /// <summary>The owner of this address has just chosen a new password.</summary>
    public void Expect(string address)
    {
        // A newcomer's arrangement has no fields, so they are brought in first. The password is
        // emptied before SetEmailText, since AskForPassword passes over a field with text in it.
        Arrange(isKnown: true);
        password.Write("");
        SetEmailText(address);
    }

    /// <summary>
    /// True does not enable everything: during full maintenance CanPress keeps Register and
    /// GuestRegister off, even after a failed sign-in.
    /// </summary>
    public void AllButtonInteractable(bool isInteractable)
    {
        foreach (var (button, type) in uIButtons)
            button.IsEnabled = isInteractable && CanPress(type);
    }

    void AskForPassword()
    {
        // The field has no Screen while it is not part of a shown form, and the focus is then
        // skipped.
        if (fields.IsVisible && password is { IsEager: true, Text: "" })
            password.Screen?.Focus(password);
    }

    /// <summary>
    /// Answers a Login press with something missing. A newcomer's first press finds the field
    /// without a Screen, so the fields are brought in and the cursor is set. If the field is still
    /// empty at the next press, it shakes instead. The form itself must be on a screen, or the last
    /// line has none to use.
    /// </summary>
    void AskFor(TextField field)
    {
        if (field.Screen is null)
            Arrange(isKnown: true);
        else
            _ = field.Shake();
        field.Screen!.Focus(field);
    }

    /// <summary>
    /// The likeliest choice is the large green one. Somebody new sees no fields until he says that he has an account.
    /// </summary>
    void Arrange(bool isKnown)
    {
        var (first, other) = (ButtonSize.Large, ButtonSize.Normal);
        // The old buttons leave the form, and Add enters the new ones. Without this, the list
        // would grow with each arrangement.
        uIButtons.Clear();
        var (login, register, guest) = isKnown
            ? (Add(ButtonEventType.Login, "TITLE_Login_LOGIN", Skin.Jade, first),
                Add(ButtonEventType.Register, "TITLE_Common_REGISTER", Skin.Azure, other),
                Add(ButtonEventType.GuestRegister, "TITLE_Login_GUEST", Skin.Cream, other))
            : (Add(ButtonEventType.Login, "TITLE_Login_LOGIN", Skin.Azure, other),
                Add(ButtonEventType.Register, "TITLE_Common_REGISTER", Skin.Cream, other),
                Add(ButtonEventType.GuestRegister, "TITLE_Login_GUEST", Skin.Jade, first));
        // Set again each time, or Enter would press a login button that is no longer shown.
        password.OnSubmit = () => Fields.Press(login);

        // Holds the two buttons that are not the large one, at equal widths.
        var pair = new Row { Gap = 24, Children = [register, isKnown ? guest : login] };
        (pair.Children[0].Grow, pair.Children[1].Grow) = (1, 1);
        Children =
        [
            .. isKnown ? (Node[])[fields, login, pair, forgotten] : [guest, pair], Line(), documents, help,
        ];
    }

    /// <summary>While the gate is closed nobody new comes in.</summary>
    static bool CanPress(ButtonEventType type) =>
        type is not (ButtonEventType.Register or ButtonEventType.GuestRegister)
        || !GameStatus.GetMaintenanceData.Unwrap(window => window.IsAllMaintenance, false);

    /// <summary>
    /// Static, like Documents, because field initialisers call it and cannot use instance methods.
    /// </summary>
    static string Text(string label) => LocalLocalizer.Localize(label);

    static Node Line() => new() { Height = 4, Ground = Skin.Plain(Skin.Rule) };

    static Row Documents()
    {
        var terms = new LinkLabel(Text("COMMON_Common_TERMS"));
        var privacy = new LinkLabel(Text("COMMON_Common_PRIVACY"));
        JavaScriptLib.OpenURL(GameStatus.TermsURL, terms);
        JavaScriptLib.OpenURL(GameStatus.PrivacyPolicyURL, privacy);
        return new() { Gap = 64, Justify = Justify.Center, Children = [terms, privacy] };
    }

    LinkLabel Help(ButtonEventType type, string label) =>
        new(Text(label)) { Name = $"{type}", OnClick = () => buttonEvent.Emit(type) };

    Button Add(ButtonEventType type, string label, Enamel enamel, ButtonSize size)
    {
        var button = new Button(Text(label), enamel, size: size)
        {
            Name = $"{type}", Reason = Text("ERROR_Title_1503"),
        };
        uIButtons.Add((button, type));
        button.IsEnabled = CanPress(type);
        button.OnClick = () =>
        {
            // Checked before the lock: nothing is sent for an incomplete form, so no answer would
            // come to unlock the buttons.
            if (type == ButtonEventType.Login && Empty is { } field)
            {
                AskFor(field);
                return;
            }
            // Until the answer is there, nothing else can be begun.
            if (type == ButtonEventType.Login)
                AllButtonInteractable(false);
            buttonEvent.Emit(type);
        };
        return button;
    }
}
