namespace OSTREL.Common;

/// <summary>
/// For what cannot be undone: the player says that he has understood it, and only then the button works.
/// </summary>
public abstract class UnlockedButtonUI : Column
{
    readonly Button execute;

    protected UnlockedButtonUI(string text, string understood, string button)
    {
        execute = new(button, Skin.Wine, "trash") { IsEnabled = false, Name = "Delete", Reason = understood };
        Gap = 40;
        Children =
        [
            new Label(text, TextStyle.Body) { Lines = 8 },
            new CheckLine(understood, TextStyle.Strong)
            {
                Name = "Understood", OnChange = isOn => execute.IsEnabled = isOn,
            },
            execute,
        ];
    }

    public Listenable<Unit> ExecuteEvent => execute.ToListenable();
}
