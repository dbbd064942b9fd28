/*
 * Shows one changed document, with a row to read and agree to it and a button to confirm.
 * LoginRunner names the document through EmitSetObject, reads IsAgree when the button is pressed,
 * and switches the button off and on around its request.
 */
namespace OSTREL.Title;

/// <summary>A document has changed since the player agreed to it.</summary>
public sealed class AgreeUpdateUI : Column
{
    /// <summary>In the order in which they are checked.</summary>
    public enum CheckUpdateEnum { None, Terms, Privacy, End }

    readonly RuleConfirmUI ruleConfirmUI = new(RegisterUI.ButtonEventType.TermsOfService);
    readonly Button confirmButton = new(LocalLocalizer.Localize("COMMON_Common_CONFIRM")) { Name = "Confirm" };

    public AgreeUpdateUI()
    {
        Gap = 40;
        Children =
        [
            new Label(LocalLocalizer.Localize("TITLE_Rule_UPDATED"), TextStyle.Body) { Lines = 3 },
            ruleConfirmUI, confirmButton,
        ];
    }

    public bool IsAgree => ruleConfirmUI.IsComplete;
    public Listenable<Unit> OnClickConfirmButton => confirmButton.ToListenable();
    public void IntractableConfirmButton(bool isInteractable) => confirmButton.IsEnabled = isInteractable;

    /// <summary>
    /// None and End name no document and leave the row as it is, which is the terms from the start.
    /// </summary>
    public void EmitSetObject(CheckUpdateEnum document)
    {
        if (document == CheckUpdateEnum.Terms)
            ruleConfirmUI.SetDispType(RegisterUI.ButtonEventType.TermsOfService);
        else if (document == CheckUpdateEnum.Privacy)
            ruleConfirmUI.SetDispType(RegisterUI.ButtonEventType.PrivacyPolicy);
    }
}
