/*
 * Collects a phrase and a code and emits both together when import is pressed. A change in either
 * field runs Check, which shows the words as they were split and decides whether import is open.
 * Preview, count and emitted phrase all come from Words, so they agree on case and spacing.
 */
using OSTREL.Title;

namespace OSTREL.SpendingWallet;

/// <summary>Takes twelve words, typed or pasted, and shows how it has understood them.</summary>
public sealed class RestoreWalletUI : Column
{
    readonly TextField phrase = new()
    {
        Name = "Phrase", MaxLength = 240, IsEager = true,
        Allows = letter => char.IsAsciiLetterOrDigit(letter) || letter == ' ',
    };
    readonly WordsUI words = new();
    readonly Button import = new(LocalLocalizer.Localize("WALLET_ACCOUNT_IMPORT_BUTTON"))
    {
        IsEnabled = false, Name = "ImportWallet", Reason = LocalLocalizer.Localize("WALLET_IMPORT_NEEDS"),
    };
    readonly Emitter<(Secret Phrase, string Code)> onImport = new();

    public RestoreWalletUI()
    {
        Gap = 28;
        // Both fields lead to the same check, so it does not matter which is filled first.
        phrase.OnChange = _ => Check();
        Code.OnChange = _ => Check();
        Code.OnSubmit = () => Fields.Press(import);
        import.OnClick = () => onImport.Emit((new(string.Join(' ', Words)), Code.Text));
        Children =
        [
            new Column
            {
                Gap = 10,
                Children =
                [
                    new Label(LocalLocalizer.Localize("WALLET_TYPE_WORDS"), TextStyle.Small.Bold)
                    {
                        Colour = Skin.Text2, Lines = 2, Field = phrase,
                    },
                    phrase,
                ],
            },
            words, Code, import,
        ];
    }

    public CodeFieldUI Code { get; } = new();
    public Listenable<(Secret Phrase, string Code)> OnImportButton => onImport;

    /// <summary>The words in the one form in which they are kept.</summary>
    string[] Words => phrase.Text.ToLowerInvariant().Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Typing "  Apple  pear " yields "apple" and "pear", which is two words. Import needs exactly
    /// WordsUI.Count of them and a code that is not empty; whether the words form a valid phrase is
    /// not tested here.
    /// </summary>
    void Check()
    {
        words.Show(Words);
        import.IsEnabled = Words.Length == WordsUI.Count && Code.Text != "";
    }
}
