namespace OSTREL.InGame;

/// <summary>Answers, people who have more of them, and what was agreed to.</summary>
public sealed class OptionHelpSupportUI : Column
{
    readonly PictureButton help = new("book", Localizer.GetString("INGAME_OptionHelpSupportUI_HELP"));
    readonly PictureButton contact = new("letter", Localizer.GetString("INGAME_OptionHelpSupportUI_CONTACT"));
    readonly Button copyright = Document("COMMON_Common_COPYRIGHT", null);

    public OptionHelpSupportUI()
    {
        var law = Document("INGAME_OptionHelpSupportUI_COMMERCIAL", GameStatus.TransactionLawURL);
        law.IsVisible = GameStatus.HasTransactionLaw;
        Gap = 28;
        Children =
        [
            new Row { Gap = 24, Children = [help, contact] },
            new ButtonRow(
                Document("COMMON_Common_TERMS", GameStatus.TermsURL),
                Document("COMMON_Common_PRIVACY", GameStatus.PrivacyPolicyURL)),
            new ButtonRow(law, copyright),
        ];
    }

    public Listenable<Unit> OnHelpClick => help.ToListenable();
    public Listenable<Unit> OnContactClick => contact.ToListenable();
    public Listenable<Unit> OnCopyrightClick => copyright.ToListenable();

    /// <summary>A line is a heading, or the title or the text of an entry below it.</summary>
    public static AccordionUI.Args[] GetHelps(IEnumerable<HelpData> lines)
    {
        var categories = new List<(string Title, List<AccordionUI.SubArgs> Entries)>();
        var title = "";
        foreach (var line in lines)
            switch (line.HelpType)
            {
                case nameof(HelpDataType.category):
                    categories.Add((line.Text, []));
                    break;
                case nameof(HelpDataType.title):
                    title = line.Text;
                    break;
                case nameof(HelpDataType.text):
                    if (categories.Count == 0)
                        categories.Add(("", []));
                    categories[^1].Entries.Add(new(title, line.Text));
                    title = "";
                    break;
            }
        return [.. categories.Where(category => category.Entries.Count > 0)
            .Select(category => new AccordionUI.Args(category.Title, [.. category.Entries]))];
    }

    /// <param name="address">A page in the system's browser.</param>
    static Button Document(string label, string? address)
    {
        var button = new Button(
            Localizer.GetString(label), Skin.Cream, address is null ? null : "external", ButtonSize.Small);
        if (address is not null)
            JavaScriptLib.OpenURL(address, button);
        return button;
    }
}
