namespace OSTREL.Title;

/// <summary>What the player agrees to, in the game's own words and in its own window.</summary>
static class LegalDocument
{
    const string Terms = "LEGAL_TERMS", Privacy = "LEGAL_PRIVACY";

    /// <summary>Both documents, one below the other.</summary>
    public static Node Both(float mostHeight) => Sheet(mostHeight, [.. Text(Terms), .. Text(Privacy)]);

    /// <summary>One document, with a button that agrees to it. Whoever closes it has not agreed.</summary>
    public static Window Open(RegisterUI.ButtonEventType document, Action agree)
    {
        var label = document == RegisterUI.ButtonEventType.PrivacyPolicy ? Privacy : Terms;
        var window = new Window(LocalLocalizer.Localize($"{label}_TITLE"), 1160) { Gap = 40 };
        var button = new Button(LocalLocalizer.Localize("TITLE_Rule_AGREE")) { Name = "Agree" };
        button.OnClick = () =>
        {
            agree();
            _ = window.Close();
        };
        window.Body = [Sheet(1100, [.. Text(label).Skip(1)]), button];
        return window;
    }

    static Node Sheet(float mostHeight, IReadOnlyList<Node> content) => new Column
    {
        MaxHeight = mostHeight, Ground = Skin.Well,
        Children = [new ScrollView(content) { Gap = 20, Inset = (36, 32), Grow = 0, Shrink = 1 }],
    };

    static IEnumerable<Node> Text(string label)
    {
        yield return new Label(LocalLocalizer.Localize($"{label}_TITLE"), TextStyle.Head);
        foreach (var paragraph in LocalLocalizer.Localize($"{label}_TEXT").Split('\n'))
            yield return new Label(paragraph, TextStyle.Small) { Lines = 12 };
    }
}
