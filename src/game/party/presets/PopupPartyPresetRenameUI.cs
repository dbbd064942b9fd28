/*
 * Takes a new name in a text field and emits it through OnClickOk. CheckText strips the text as it
 * changes and switches the button on or off by its length. The button and the field's own submit
 * both end in Submit, which heeds the button's state, so the same rules hold for both.
 */
using System.Text.RegularExpressions;

namespace OSTREL.InGame;

/// <summary>Asks for another name of a saved party.</summary>
public sealed class PopupPartyPresetRenameUI : Column
{
    readonly Emitter<string> onClickOk = new();
    readonly TextField inputField;
    readonly Button okButton = new(Localizer.GetString("COMMON_Common_OK"))
    {
        Reason = Localizer.GetString("INGAME_Rename_EMPTY"),
    };
    readonly int fewest;

    public PopupPartyPresetRenameUI(int fewest, int most)
    {
        this.fewest = fewest;
        // Characters outside the basic plane, such as many emoji, come as two surrogates and are
        // refused, as are letters that the fonts cannot write.
        inputField = new()
        {
            Name = "Name", IsEager = true, MaxLength = most, OnChange = CheckText, OnSubmit = Submit,
            Allows = letter => !char.IsSurrogate(letter)
                && GameContext.Current.Get<Screen>().Assets.Fonts.CanWrite(letter),
        };
        okButton.OnClick = Submit;
        Gap = 36;
        Children =
        [
            new Column
            {
                Gap = 12,
                Children =
                [
                    inputField,
                    new Label(Localizer.GetStringFormat("INGAME_PartyPresetRenameDialog_FORMAT", most), TextStyle.Small)
                    {
                        Colour = Skin.Text2,
                    },
                ],
            },
            okButton,
        ];
    }

    /// <summary>The new name.</summary>
    public Listenable<string> OnClickOk => onClickOk;

    public void SetName(string name) => inputField.Write(name);
    public void SetEnableButton(bool isEnabled) => okButton.IsWaiting = !isEnabled;

    /// <summary>Other screens show names in texts with markup, so a name must not hold any.</summary>
    void CheckText(string text)
    {
        var plain = Regex.Replace(text, InGameContents.REGEX_HTML_TAG, "");
        // The button is judged only on text without markup. Spaces at the ends do not count: with
        // a minimum of 2, " a " has length 1 and leaves it off.
        if (plain != text)
            inputField.Write(plain);
        else
            okButton.IsEnabled = plain.Trim().Length >= fewest;
    }

    void Submit()
    {
        // Submitting from the field does not pass through the button, so its state is checked
        // here.
        if (!okButton.IsOff)
            onClickOk.Emit(inputField.Text);
    }
}
