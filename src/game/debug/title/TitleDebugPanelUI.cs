namespace OSTREL.DEBUG;

/// <summary>What developers do before anybody has signed in, tab by tab.</summary>
public sealed class TitleDebugPanelUI : Window
{
    public enum Tabs { Common }

    readonly Button deleteButton = new("Delete guest account", Skin.Wine, "trash");
    readonly Button consoleButton = new("Console", Skin.Petrol);
    readonly Dictionary<Tabs, Node> groups;

    public TitleDebugPanelUI() : base("Title", 1040)
    {
        Gap = 32;
        groups = new()
        {
            [Tabs.Common] = new Column { Gap = 24, Children = [deleteButton, consoleButton] },
        };
        Body =
        [
            new TabBar(Enum.GetNames<Tabs>(), isOnPaper: true) { OnChoose = tab => SelectTab((Tabs)tab) },
            .. groups.Values,
        ];
        SelectTab(Tabs.Common);
    }

    public Listenable<Unit> OnGuestAccountDeleteButton => deleteButton.ToListenable();
    public Listenable<Unit> OnConsoleButton => consoleButton.ToListenable();

    public void SelectTab(Tabs chosen)
    {
        foreach (var (tab, group) in groups)
            group.IsVisible = tab == chosen;
    }
}
