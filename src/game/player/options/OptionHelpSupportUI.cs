namespace OSTREL.InGame;

/// <summary>Answers, people who have more of them, what was agreed to, and the way out.</summary>
public sealed class OptionHelpSupportUI : Column
{
    readonly Button help = new(Localizer.GetString("INGAME_OptionHelpSupportUI_HELP"), Skin.Azure, "book");
    readonly Button contact = new(Localizer.GetString("INGAME_OptionHelpSupportUI_CONTACT"), Skin.Azure, "letter");
    readonly Button copyright = Document("COMMON_Common_COPYRIGHT", null);
    readonly Button logout = new(Localizer.GetString("IMGAME_PopupMessage_LOGOUT"), Skin.Wine, "logout");

    readonly Button deleteAccount = new(
        Localizer.GetString("INGAME_AccountDeleteConfirmUI_TITLE"), Skin.Cream, "trash");

    /// <param name="isGuest">He has no account to delete: his guild hangs on the key of this device.</param>
    public OptionHelpSupportUI(bool isGuest)
    {
        var law = Document("INGAME_OptionHelpSupportUI_COMMERCIAL", GameStatus.TransactionLawURL);
        law.IsVisible = GameStatus.HasTransactionLaw;
        deleteAccount.IsVisible = !isGuest;
        Gap = 28;
        Children =
        [
            new ButtonRow(help, contact),
            Document("COMMON_Common_TERMS", GameStatus.TermsURL),
            Document("COMMON_Common_PRIVACY", GameStatus.PrivacyPolicyURL),
            law, copyright, deleteAccount, logout,
        ];
    }

    public Listenable<Unit> OnHelpClick => help.ToListenable();
    public Listenable<Unit> OnContactClick => contact.ToListenable();
    public Listenable<Unit> OnCopyrightClick => copyright.ToListenable();
    public Listenable<Unit> OnDeleteAccountClick => deleteAccount.ToListenable();
    public Listenable<Unit> OnLogoutClick => logout.ToListenable();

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
        var button = new Button(Localizer.GetString(label), Skin.Cream, address is null ? null : "external");
        if (address is not null)
            JavaScriptLib.OpenURL(address, button);
        return button;
    }
}
