namespace OSTREL.DEBUG;

/// <summary>What developers do before anybody has signed in, tab by tab.</summary>
public sealed class TitleDebugPanelUI : Window
{
    public enum Tabs { None, Common }

    readonly Dictionary<Tabs, (Button Button, Node Group)> tabs = [];
    readonly Button deleteButton = new("Delete guest account", Skin.Wine, "trash");
    readonly Button consoleButton = new("Console", Skin.Petrol);

    public TitleDebugPanelUI() : base("Title", 1040)
    {
        Gap = 40;
        Set(Tabs.Common, deleteButton, consoleButton);
        Body =
        [
            new Row { Gap = 16, Children = [.. tabs.Values.Select(tab => tab.Button)] },
            .. tabs.Values.Select(tab => tab.Group),
        ];
        InitFixTab(Tabs.Common);
    }

    public Listenable<Unit> OnGuestAccountDeleteButton => deleteButton.ToListenable();
    public Listenable<Unit> OnConsoleButton => consoleButton.ToListenable();

    public void SelectTab(Tabs chosen)
    {
        foreach (var (tab, (button, group)) in tabs)
        {
            group.IsVisible = tab == chosen;
            button.Ground = Skin.Slab(tab == chosen ? Skin.Jade : Skin.Petrol, 28);
        }
    }

    /// <param name="active">The tabs that the player may choose besides the first; all if left out.</param>
    public void InitFixTab(Tabs first, IReadOnlyCollection<Tabs>? active = null)
    {
        SelectTab(first);
        foreach (var (tab, (button, _)) in tabs)
            button.IsVisible = tab == first || active?.Contains(tab) != false;
    }

    void Set(Tabs tab, params Node[] content) => tabs[tab] = (
        new($"{tab}", size: ButtonSize.Small) { OnClick = () => SelectTab(tab) },
        new Column { Gap = 24, Children = content });
}
