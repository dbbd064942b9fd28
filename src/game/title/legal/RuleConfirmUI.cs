/*
 * Leads from reading to agreeing: the button opens the document in a window, and only the agree
 * button there calls SetCompleteUI, which shows the seal in place of the button. Closing the
 * window in another way changes nothing here.
 */
namespace OSTREL.Title;

/// <summary>One document: read it, then agree.</summary>
public sealed class RuleConfirmUI : Row
{
    readonly Label titleText = new("", TextStyle.Strong) { Grow = 1, Lines = 2, Least = 36 };
    readonly Button confirmButton = new(LocalLocalizer.Localize("TITLE_Rule_READ"), Skin.Azure, "book")
    {
        Name = "Read",
    };

    readonly Seal checkMark = new(84) { IsVisible = false };

    public RuleConfirmUI(RegisterUI.ButtonEventType eventType)
    {
        (Gap, Padding, Ground, Height) = (24, (36, 0, 28, 0), Skin.Well, 168);
        Children = [titleText, confirmButton, checkMark];
        SetDispType(eventType);
    }

    /// <summary>The player has opened the document and agreed.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Another document; what was agreed to before stays so.</summary>
    public void SetDispType(RegisterUI.ButtonEventType document)
    {
        titleText.Text = document switch
        {
            RegisterUI.ButtonEventType.TermsOfService => LocalLocalizer.Localize("COMMON_Common_TERMS"),
            RegisterUI.ButtonEventType.PrivacyPolicy => LocalLocalizer.Localize("COMMON_Common_PRIVACY"),
            _ => "",
        };
        // Assigning replaces the handler of the document before, so the button opens just the
        // latest one. While Screen is null a click does nothing.
        confirmButton.OnClick = () => Screen?.Open(LegalDocument.Open(document, SetCompleteUI));
    }

    void SetCompleteUI() => (IsComplete, confirmButton.IsVisible, checkMark.IsVisible) = (true, false, true);
}
