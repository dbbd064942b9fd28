using Engine;
using Loomwork;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>All that a guest has to do: read two documents, and go.</summary>
public sealed class GuestRegisterUI : Column
{
    readonly RuleConfirmUI agreeTermsOfService = new(RegisterUI.ButtonEventType.TermsOfService);
    readonly RuleConfirmUI agreePrivacyPolicy = new(RegisterUI.ButtonEventType.PrivacyPolicy);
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
            agreeTermsOfService, agreePrivacyPolicy, registerButton,
        ];
    }

    public bool IsAgreeTermsOfService => agreeTermsOfService.IsComplete;
    public bool IsAgreePrivacyPolicy => agreePrivacyPolicy.IsComplete;
    public Listenable<Unit> OnRegisterButton => registerButton.ToListenable();
}
