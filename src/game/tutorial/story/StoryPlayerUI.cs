using OSTREL.Title;

namespace OSTREL.Story;

/// <summary>Asks for the guild master's name: at the first start, and whenever the player wants another one.</summary>
public sealed class StoryPlayerUI : Column
{
    const int MinText = 3;

    readonly Emitter<string> emitter = new();
    readonly TextField inputField;
    readonly Label rule = new(LocalLocalizer.Localize("STORY_NAME_TIP"), TextStyle.Small)
    {
        Colour = Skin.Text2, Lines = 2,
    };
    readonly Button okButton = new(LocalLocalizer.Localize("COMMON_Common_OK"))
    {
        IsEnabled = false, Reason = LocalLocalizer.Localize("STORY_NAME_TIP"),
    };
    Motion? warning;

    public StoryPlayerUI()
    {
        Gap = 36;
        // Names travel to places that know only these letters. Whoever types another one must hear of it.
        inputField = new()
        {
            Name = "Name", IsEager = true, MaxLength = 16,
            Allows = letter => char.IsAsciiLetterOrDigit(letter) || letter == ' ',
            OnRejected = Explain,
        };
        inputField.OnChange = CheckText;
        inputField.OnSubmit = () => Fields.Press(okButton);
        okButton.OnClick = () => emitter.Emit(inputField.Text);
        Children =
        [
            new Column
            {
                Gap = 12,
                Children = [inputField, rule, Ideas()],
            },
            okButton,
        ];
    }

    /// <summary>The name that the player has confirmed.</summary>
    public Listenable<string> OnChangeName => emitter;

    public void SetButtonInteractable(bool value) => okButton.IsEnabled = value;
    public void SetDefaultName(string name) => inputField.Write(name);

    /// <summary>Names to choose from, for whoever would write himself in other letters, or has no idea.</summary>
    Row Ideas() => new()
    {
        Gap = 16, LineGap = 16, Wraps = true, Margin = (0, 12, 0, 0),
        Children =
        [
            .. LocalLocalizer.Localize("STORY_NAME_IDEAS").Split(' ').Select(name =>
                new Button(name, Skin.Cream, size: ButtonSize.Small) { OnClick = () => Take(name) }),
        ],
    };

    /// <summary>The keyboard stays with the name, so that Enter confirms it.</summary>
    void Take(string idea)
    {
        inputField.Write(idea);
        Screen?.Focus(inputField);
    }

    /// <summary>Says which names are allowed: a letter did not fit, or was one too many.</summary>
    void Explain()
    {
        if (inputField.Text.Length < inputField.MaxLength)
            rule.Text = LocalLocalizer.Localize("STORY_NAME_REFUSED");
        warning = Fields.Warn(rule) ?? warning;
    }

    /// <summary>Blanks at the ends are not kept, so they do not count. Only blanks leave the name as it is.</summary>
    void CheckText(string value)
    {
        var isValid = value.Length >= MinText && value.Trim().Length is 0 or >= MinText;
        SetButtonInteractable(isValid);
        if (!isValid)
            return;
        warning?.Finish();
        rule.Text = LocalLocalizer.Localize("STORY_NAME_TIP");
    }
}
