/*
 * Shows a maintenance text with links and a close button, and reports taps as events for its owner
 * to act on. The skip corner is no child of the column: entering places it on the screen, so
 * leaving has to take it off.
 */
namespace OSTREL.Title;

/// <summary>The gate is closed, until when, and where to read more.</summary>
public sealed class MaintenanceUI : Column
{
    /// <summary>How many taps in the upper right corner open the gate for those who look after it.</summary>
    const int ClickCountLimit = 10;

    readonly Emitter<Unit> skip = new();
    readonly Label maintenanceText = new("", TextStyle.Body) { Lines = 14, TextAlign = Align.Center };
    readonly Button closeButton = new(
        LocalLocalizer.Localize(GameStatus.GetIsBootApiFailed ? "COMMON_Common_RETRY" : "COMMON_Common_CLOSE"),
        Skin.Cream)
    {
        Name = "CloseNotice",
    };

    readonly Node skipButton = new() { Right = 0, Top = 0, Width = 160, Height = 160, Name = "MaintenanceSkip" };

    public MaintenanceUI()
    {
        Gap = 44;
        maintenanceText.OnLink = link => JavaScriptLib.OpenURL(link);
        Children =
        [
            maintenanceText, new WebLinks(), closeButton,
        ];
        var taps = 0;
        skipButton.OnClick = () =>
        {
            // Equality lets the gate open once: the tenth tap emits, the eleventh does not, and
            // the count is kept when the notice leaves and enters again.
            if (++taps == ClickCountLimit)
                skip.Emit();
        };
    }

    public Listenable<Unit> OnclickCloseButton => closeButton.ToListenable();
    public Listenable<Unit> OnSkip => skip;
    public void SetText(string text) => maintenanceText.Text = text;

    protected override void OnEnter()
    {
        if (ApiSettings.Current.HasMaintenanceSkip)
            Screen!.Place(skipButton);
    }

    /// <summary>
    /// Without a parent nothing was placed, and nothing is removed.
    /// </summary>
    protected override void OnLeave() => skipButton.Parent?.Remove(skipButton);
}
