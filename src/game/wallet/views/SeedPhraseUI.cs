namespace OSTREL.SpendingWallet;

/// <summary>The twelve words again, as long as a finger holds the button.</summary>
public sealed class SeedPhraseUI : Column
{
    const string Hidden = "• • • • • •";

    readonly WordsUI texts = new();
    readonly Button button = new(LocalLocalizer.Localize("WALLET_HOLD_TO_SEE"), Skin.Azure, "eye", ButtonSize.Large)
    {
        Name = "Hold",
    };
    string[] words = [];

    public SeedPhraseUI()
    {
        Gap = 32;
        button.OnClick = () => { }; // it wants to be pressed
        button.OnPress = press => Switch(press == Press.Down);
        Children = [texts, button];
    }

    public void Set(string[] phrase)
    {
        words = phrase;
        Switch(isDisplay: false);
    }

    public void Switch(bool isDisplay) =>
        texts.Show(isDisplay ? words : Enumerable.Repeat(Hidden, words.Length).ToArray());
}
