/*
 * Lays help buttons, a beta chip and the version over the title, and leaves the reaction to its
 * owner through events. The buttons begin hidden and appear together through one switch, except
 * that deleting guest data also needs such data to exist. That condition is read only when the
 * switch is called, so whoever changes the guest data has to call it again.
 */
namespace OSTREL.Title;

/// <summary>Round the title: which version this is, and help for those who cannot get in.</summary>
public sealed class TitlePhaseUI : Overlay
{
    readonly Button contactButton = Small("TITLE_Title_CONTACT");
    readonly Button dataRecoveryButton = Small("TITLE_Title_DATARECOVERY", "Recovery");

    /// <summary>As far from the start as can be: it frightens, and nobody shall press it by mistake.</summary>
    readonly LinkLabel deleteGuestCacheButton = new(
        LocalLocalizer.Localize("TITLE_Title_DELETEGUEST"), TextStyle.Note, Skin.Mist)
    {
        Left = 24, Top = 20, MaxWidth = 190, Opacity = 0.7f,
    };

    public TitlePhaseUI()
    {
        Children =
        [
            deleteGuestCacheButton,
            new Row
            {
                Left = 40, Right = 40, Bottom = 34, Gap = 16, Children =
                [
                    contactButton, dataRecoveryButton,
                    new Column
                    {
                        Grow = 1, Align = Align.End,
                        Children =
                        [
                            new Chip("BETA", Skin.Wine.Mid, height: 48)
                            {
                                // Read once, while the view is built; a later change of phase does
                                // not reach this chip.
                                IsVisible = GameStatus.GetGameFase == GamePhase.Beta,
                            },
                            new Label($"GameVersion: {GameStatus.GameVersion}", TextStyle.Note)
                            {
                                Colour = Skin.Mist, Opacity = 0.6f,
                            },
                        ],
                    },
                ],
            },
        ];
        // Nothing can be pressed until the owner switches the buttons on.
        SetAllButtonActive(false);
    }

    public Listenable<Unit> OnContactClick => contactButton.ToListenable();
    public Listenable<Unit> OnDataRecoveryClick => dataRecoveryButton.ToListenable();
    public Listenable<Unit> OnDeleteGuestCacheCacheClick => deleteGuestCacheButton.ToListenable();

    public void SetAllButtonActive(bool isActive)
    {
        contactButton.IsVisible = dataRecoveryButton.IsVisible = isActive;
        // With active buttons but no guest cache, contact and recovery show and this one stays
        // hidden.
        deleteGuestCacheButton.IsVisible = isActive && GuestContents.IsGuestCache();
    }

    /// <summary>
    /// Leaves visibility alone, so the link can stand there without taking input.
    /// </summary>
    public void SetDeleteGuestInteractable(bool isInteractable) => deleteGuestCacheButton.IsInert = !isInteractable;

    static Button Small(string label, string name = "") =>
        new(LocalLocalizer.Localize(label), Skin.Petrol, size: ButtonSize.Small) { Name = name };
}
