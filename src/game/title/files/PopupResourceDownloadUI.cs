/*
 * Shows the explanation, the size and one button in a column, and leaves it to
 * ResourceDownloadRunner to fill in the size and answer the click.
 */
namespace OSTREL.Title;

/// <summary>Says how much has to be loaded before the game can start.</summary>
public sealed class PopupResourceDownloadUI : Column
{
    /// <summary>
    /// Stays empty until SetSizeText is called, since the size is only known after an awaited
    /// query.
    /// </summary>
    readonly Label sizeText = new("", TextStyle.Hero) { TextAlign = Align.Center };
    readonly Button downloadButton = new(LocalLocalizer.Localize("TITLE_ResourceLoad_DOWNLOAD"), icon: "load")
    {
        Name = "Download",
    };

    public PopupResourceDownloadUI()
    {
        Gap = 36;
        Children =
        [
            new Label(LocalLocalizer.Localize("TITLE_ResourceLoad_TEXT"), TextStyle.Body)
            {
                TextAlign = Align.Center, Lines = 4,
            },
            sizeText, downloadButton,
        ];
    }

    public Listenable<Unit> OnDownloadClick => downloadButton.ToListenable();
    public void SetSizeText(string text) => sizeText.Text = text;
}
