namespace OSTREL.Title;

/// <summary>The foot of the title: which version this is, and help for those who cannot get in.</summary>
public sealed class TitlePhaseUI : Row
{
    readonly Button contactButton = Small("TITLE_Title_CONTACT");
    readonly Button dataRecoveryButton = Small("TITLE_Title_DATARECOVERY", "Recovery");
    readonly Button deleteGuestCacheButton = Small("TITLE_Title_DELETEGUEST");

    public TitlePhaseUI()
    {
        (Left, Right, Bottom, Gap) = (40, 40, 34, 16);
        Children =
        [
            new Column
            {
                Grow = 1, Align = Align.Start,
                Children =
                [
                    new Chip("BETA", Skin.Wine.Mid, height: 48)
                    {
                        IsVisible = GameStatus.GetGameFase == GamePhase.Beta,
                    },
                    new Label($"GameVersion: {GameStatus.GameVersion}", TextStyle.Note)
                    {
                        Colour = Skin.Mist, Least = 24,
                    },
                ],
            },
            contactButton, dataRecoveryButton, deleteGuestCacheButton,
        ];
        SetAllButtonActive(false);
    }

    public Listenable<Unit> OnContactClick => contactButton.ToListenable();
    public Listenable<Unit> OnDataRecoveryClick => dataRecoveryButton.ToListenable();
    public Listenable<Unit> OnDeleteGuestCacheCacheClick => deleteGuestCacheButton.ToListenable();

    public void SetAllButtonActive(bool isActive)
    {
        contactButton.IsVisible = dataRecoveryButton.IsVisible = isActive;
        deleteGuestCacheButton.IsVisible = isActive && GuestContents.IsGuestCache();
    }

    public void SetDeleteGuestInteractable(bool isInteractable) => deleteGuestCacheButton.IsEnabled = isInteractable;

    static Button Small(string label, string name = "") =>
        new(LocalLocalizer.Localize(label), Skin.Petrol, size: ButtonSize.Small) { Name = name };
}
