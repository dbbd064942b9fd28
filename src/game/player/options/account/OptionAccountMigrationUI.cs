/*
 * Collects the address, password and code with which a guest registers. NewPasswordFields holds
 * the inputs and the button that sends the code; this view adds a heading and the register button,
 * and passes values and presses on to its user. It sends nothing itself.
 */
using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>An address and a password for a guest's guild.</summary>
public sealed class OptionAccountMigrationUI : Column
{
    /// <summary>
    /// Suggest puts this behind the player's name, of which only ASCII letters and digits stay, in
    /// lower case: "Bo-7 K" becomes "bo7k".
    /// </summary>
    const string AddressOfGuilds = "guild.home";

    readonly NewPasswordFields fields;
    readonly Button register = new(LocalLocalizer.Localize("TITLE_Common_REGISTER"))
    {
        Name = "SignUp", Margin = (0, 12, 0, 0),
    };

    public OptionAccountMigrationUI()
    {
        Gap = 28;
        // The fields are made here and not at their declaration because they need the register
        // button, which an initialiser cannot refer to.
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

    /// <summary>An address that would do. All letters arrive in the game, so it need not exist.</summary>
    public void Suggest(string player) => fields.Email =
        $"{string.Concat(player.Where(char.IsAsciiLetterOrDigit)).ToLowerInvariant()}@{AddressOfGuilds}";

    public void ShowTimer(int secondsLeft) => fields.ShowTimer(secondsLeft);
}
