/*
 * Shows whether a guest or an owner plays, and offers signing out and, to an owner, deleting the
 * account. Everything is settled in the constructor by the address, so a view made for a guest
 * stays one; after registering, a new view is needed. The presses go out through the two
 * listenables, and OptionUIRunner turns them into messages.
 */
namespace OSTREL.InGame;

/// <summary>Who plays here, and how he leaves.</summary>
public sealed class OptionAccountUI : Column
{
    readonly Button logout = new(Localizer.GetString("IMGAME_PopupMessage_LOGOUT"), Skin.Azure, "logout");
    readonly Button deleteAccount = new(
        Localizer.GetString("INGAME_AccountDeleteConfirmUI_TITLE"), Skin.Cream, "trash");

    /// <param name="address">
    /// Empty for a guest. He has no account to delete: his guild hangs on the key of this device.
    /// </param>
    public OptionAccountUI(string address)
    {
        // Compared with the empty string only: null would count as an owner. OptionUIRunner passes
        // "" for a guest and the last stored address otherwise.
        var isGuest = address == "";
        // The button is hidden, not left out, so the listenable below exists for a guest too.
        deleteAccount.IsVisible = !isGuest;
        Gap = 28;
        Children =
        [
            new Column
            {
                Gap = 8, Padding = (36, 24, 36, 24), Ground = Skin.Well,
                Children =
                [
                    new Label(
                        Localizer.GetString(
                            isGuest ? "INGAME_OptionAccountUI_GUEST" : "INGAME_OptionAccountUI_ADDRESS"),
                        TextStyle.Small) { Colour = Skin.Text2, Lines = 3 },
                    new Label(address, TextStyle.Strong) { Least = 32, IsVisible = !isGuest },
                    new Label(Localizer.GetString("INGAME_OptionAccountUI_FORGOTTEN"), TextStyle.Small)
                    {
                        Colour = Skin.Text2, Lines = 4, IsVisible = !isGuest,
                    },
                ],
            },
            logout, deleteAccount,
        ];
    }

    public Listenable<Unit> OnLogoutClick => logout.ToListenable();
    public Listenable<Unit> OnDeleteAccountClick => deleteAccount.ToListenable();
}
