using Engine;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>One document: read it, then agree.</summary>
public sealed class RuleConfirmUI : Row
{
    readonly Label titleText = new("", TextStyle.Strong) { Grow = 1, Lines = 2, Least = 36 };
    readonly Button confirmButton = new(LocalLocalizer.Localize("TITLE_Rule_READ"), Skin.Azure, "external")
    {
        Name = "Read",
    };

    readonly Button agreeButton = new(LocalLocalizer.Localize("TITLE_Rule_AGREE")) { Name = "Agree" };
    readonly Seal checkMark = new(84);
    RegisterUI.ButtonEventType eventType;

    public RuleConfirmUI(RegisterUI.ButtonEventType eventType)
    {
        (Gap, Padding, Ground, Height) = (24, (36, 0, 28, 0), Skin.Well, 168);
        Children = [titleText, confirmButton, agreeButton, checkMark];
        agreeButton.OnClick = () =>
        {
            IsComplete = true;
            SetCompleteUI();
        };
        SetDispType(eventType);
        SetConfirmUI();
    }

    /// <summary>The player has opened the document and agreed.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Another document; what was agreed to before stays so.</summary>
    public void SetDispType(RegisterUI.ButtonEventType kind)
    {
        eventType = kind;
        titleText.Text = Title;
        JavaScriptLib.OpenURL(Address, confirmButton, ConfirmRule);
    }

    public void ConfirmRule(string address) => SetAgreeUI();

    public void SetConfirmUI() => Show(confirmButton);
    public void SetAgreeUI() => Show(agreeButton);
    public void SetCompleteUI() => Show(checkMark);

    string Title => eventType switch
    {
        RegisterUI.ButtonEventType.TermsOfService => LocalLocalizer.Localize("COMMON_Common_TERMS"),
        RegisterUI.ButtonEventType.PrivacyPolicy => LocalLocalizer.Localize("COMMON_Common_PRIVACY"),
        _ => "",
    };

    string Address => eventType switch
    {
        RegisterUI.ButtonEventType.TermsOfService => GameStatus.TermsURL,
        RegisterUI.ButtonEventType.PrivacyPolicy => GameStatus.PrivacyPolicyURL,
        _ => "",
    };

    void Show(Node step)
    {
        foreach (var other in new Node[] { confirmButton, agreeButton, checkMark })
            other.IsVisible = other == step;
    }
}
