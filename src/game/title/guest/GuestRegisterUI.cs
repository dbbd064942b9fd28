namespace OSTREL.Title;

/// <summary>All that a guest has to do: two short documents to look at, and one button that agrees and goes.</summary>
public sealed class GuestRegisterUI : Column
{
    readonly Button registerButton = new(LocalLocalizer.Localize("TITLE_Guest_START"), size: ButtonSize.Large)
    {
        Name = "GuestStart",
    };

    public GuestRegisterUI()
    {
        Gap = 32;
        Children =
        [
            new Label(LocalLocalizer.Localize("TITLE_Guest_TEXT"), TextStyle.Body) { Lines = 4 },
            LegalDocument.Both(mostHeight: 1130), registerButton,
        ];
    }

    public Listenable<Unit> OnRegisterButton => registerButton.ToListenable();
}
