/*
 * Shows a guest the reward for registering, a text that explains it, and the button that leads on.
 * The picture and the name are empty until Show fills them from a Look. The view looks up no
 * reward itself and only passes the press on through OnRegisterButton.
 */
namespace OSTREL.InGame;

/// <summary>Why a guest should give his address, and what he gets for it.</summary>
public sealed class OptionAccountMigrationRewardUI : Column
{
    /// <summary>
    /// Count is text, so the caller decides how an amount is written.
    /// </summary>
    public readonly record struct Look(string Name, string Icon, int Rarity, string Count);

    readonly ItemPicture reward = new(size: 300) { Self = Align.Center };
    readonly Label name = new("", TextStyle.Strong) { TextAlign = Align.Center, Lines = 2 };
    readonly Button register = new(LocalLocalizer.Localize("TITLE_Common_REGISTER"), size: ButtonSize.Large)
    {
        Name = "Register", Margin = (0, 12, 0, 0),
    };

    public OptionAccountMigrationRewardUI()
    {
        Gap = 28;
        Children =
        [
            reward, name,
            new Label(Localizer.GetString("INGAME_OptionAccountMigrationUI_TEXT"), TextStyle.Body)
            {
                Colour = Skin.Text2, Lines = 5, TextAlign = Align.Center,
            },
            register,
        ];
    }

    public Listenable<Unit> OnRegisterButton => register.ToListenable();

    /// <summary>
    /// Replaces all four values together, so that a second call leaves nothing of the reward shown
    /// before.
    /// </summary>
    public void Show(Look look) =>
        (name.Text, reward.Icon, reward.Rarity, reward.Count) = (look.Name, look.Icon, look.Rarity, look.Count);
}
