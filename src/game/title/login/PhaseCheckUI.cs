/*
 * Offers two ways on, game or wallet, and merges both buttons into one event whose value tells
 * which was pressed.
 */
namespace OSTREL.Title;

/// <summary>The game is not open to everybody yet; the wallet is.</summary>
public sealed class PhaseCheckUI : Column
{
    readonly Emitter<bool> buttonClick = new();
    readonly Label contentTextUI = new("", TextStyle.Body) { Lines = 8, TextAlign = Align.Center };
    readonly Button startButton = new(LocalLocalizer.Localize("TITLE_Title_START")) { Name = "PhaseStart" };
    readonly Button spendingButton = new(LocalLocalizer.Localize("TITLE_Phase_WALLET"), Skin.Azure, "wallet");

    public PhaseCheckUI()
    {
        Gap = 32;
        startButton.OnClick = () => buttonClick.Emit(true);
        spendingButton.OnClick = () => buttonClick.Emit(false);
        Children = [contentTextUI, startButton, spendingButton];
    }

    /// <summary>True for the game, false for the wallet.</summary>
    public Listenable<bool> OnButtonClick => buttonClick;

    /// <summary>
    /// Both buttons stay visible whatever is passed; false only disables one. Until this is called
    /// the text is empty, so call it before the choice is shown.
    /// </summary>
    public void Initialize(string content, bool startEnable, bool spendingEnable) =>
        (contentTextUI.Text, startButton.IsEnabled, spendingButton.IsEnabled) = (content, startEnable, spendingEnable);
}
