/*
 * Lets the player rebuild a phrase by tapping its words, and hands the result on as one secret.
 * Set must supply the words first; it makes one button per word and empties the answer. Choose and
 * Remove change selectList, and Refresh then derives the answer and the state of the buttons from
 * it. Whether the order is right is not judged here: confirm only emits what was tapped.
 */
namespace OSTREL.SpendingWallet;

/// <summary>Proves that the words are on paper: the player taps them in their order.</summary>
public sealed class NewWalletSeedPhraseUI : Column
{
    readonly WordsUI answer;
    readonly Row buttons = new() { Wraps = true, Gap = 16, LineGap = 16, Justify = Justify.Center };
    readonly Button previous = new(LocalLocalizer.Localize("WALLET_STEP_BACK"), Skin.Cream, size: ButtonSize.Small)
    {
        Grow = 1, Name = "Previous",
    };
    readonly Button check = new(LocalLocalizer.Localize("WALLET_LOOK_AGAIN"), Skin.Cream, "eye", ButtonSize.Small)
    {
        Grow = 1, Name = "LookAgain",
    };
    readonly Button confirm = new(LocalLocalizer.Localize("COMMON_Common_CONFIRM"))
    {
        IsEnabled = false, Name = "Confirm",
    };
    /// <summary>
    /// Positions in words, in the order of tapping. Positions rather than texts keep equal words
    /// apart: in "sun tree sun" the two suns are 0 and 2.
    /// </summary>
    readonly List<int> selectList = [];
    readonly Emitter<Secret> onConfirm = new();
    string[] words = [];

    public NewWalletSeedPhraseUI()
    {
        Gap = 28;
        answer = new(Remove);
        // Refresh disables this button while nothing is picked, so Count - 1 points at the last
        // pick.
        previous.OnClick = () => Remove(selectList.Count - 1);
        confirm.OnClick = () => onConfirm.Emit(new(string.Join(' ', selectList.Select(index => words[index]))));
        Children =
        [
            new Label(LocalLocalizer.Localize("WALLET_CHECK_TIP"), TextStyle.Body)
            {
                Lines = 3, TextAlign = Align.Center,
            },
            answer, buttons, new Row { Gap = 24, Children = [previous, check] }, confirm,
        ];
    }

    public Listenable<Secret> OnConfirmButton => onConfirm;
    public Listenable<Unit> OnCheckButton => check.ToListenable();

    public void Set(string[] words)
    {
        this.words = words;
        // Old positions would point into the new words, or past their end.
        selectList.Clear();
        buttons.Children =
        [
            .. words.Select((word, index) => new Button(word, Skin.Petrol, size: ButtonSize.Small)
            {
                // A phrase may hold a word twice.
                Name = $"Word:{word}:{words.Take(index).Count(other => other == word)}",
                Width = 290, Padding = (8, 6, 8, 18), OnClick = () => Choose(index),
            }),
        ];
        Refresh();
    }

    /// <summary>
    /// Does not look for a repeat itself: Refresh has disabled the button of a word that is already
    /// picked.
    /// </summary>
    void Choose(int index)
    {
        selectList.Add(index);
        Refresh();
    }

    /// <summary>Takes a word back. Those behind it move up.</summary>
    void Remove(int place)
    {
        // A place behind the last pick holds no word, so there is nothing to take back.
        if (place >= selectList.Count)
            return;
        selectList.RemoveAt(place);
        Refresh();
    }

    /// <summary>
    /// Relies on buttons.Children having the same order and length as words, as Set builds them.
    /// Confirm opens only when all words are placed.
    /// </summary>
    void Refresh()
    {
        answer.Show([.. selectList.Select(index => words[index])]);
        for (var i = 0; i < words.Length; i++)
            buttons.Children[i].IsEnabled = !selectList.Contains(i);
        (confirm.IsEnabled, previous.IsEnabled) = (selectList.Count == words.Length, selectList.Count > 0);
    }
}
