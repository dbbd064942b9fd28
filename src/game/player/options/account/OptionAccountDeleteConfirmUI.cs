namespace OSTREL.InGame;

/// <summary>What goes with an account, and what does not.</summary>
public sealed class OptionAccountDeleteConfirmUI() : UnlockedButtonUI(
    Localizer.GetString("INGAME_AccountDeleteConfirmUI_TEXT"),
    Localizer.GetString("INGAME_AccountDeleteConfirmUI_CHECK"),
    Localizer.GetString("INGAME_AccountDeleteConfirmUI_EXECUTE"));
