namespace OSTREL.Title;

/// <summary>Something that the player has sent is still on its way.</summary>
public sealed class TransactionResolveUI : Column
{
    readonly Label contentText = new("", TextStyle.Body) { Lines = 8, TextAlign = Align.Center };
    readonly Button button = new(" ") { Name = "Resolve" };
    readonly Button contactButton = new(
        LocalLocalizer.Localize("COMMON_PopupMessage_CONTACT"), Skin.Azure, "letter", ButtonSize.Small)
    {
        Self = Align.Center,
    };

    public TransactionResolveUI()
    {
        Gap = 40;
        Children = [contentText, contactButton, button];
    }

    public Listenable<Unit> OnButton => button.ToListenable();
    public Listenable<Unit> OnContactButton => contactButton.ToListenable();
    public void SetContent(string text) => contentText.Text = text;
    public void SetButtonText(string text) => button.Text = text;
    public void SetContactButtonActive(bool isActive) => contactButton.IsVisible = isActive;
    public void SetButtonActive(bool isActive) => button.IsEnabled = isActive;
}
