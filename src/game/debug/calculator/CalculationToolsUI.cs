/*
 * Shows each group of formulas as a page with one cell per tool, and offers to calculate them all
 * or to wipe the saved settings. The constructor loads the tables if they are empty, then builds
 * the pages. Cells get Refresh as a callback, because one calculation can change the fields of
 * other tools.
 */
namespace OSTREL.DEBUG;

/// <summary>The game's formulas by subject, to be tried with any numbers.</summary>
[Tool("Formula calculator")]
public sealed class CalculationToolsUI : Window
{
    const string Forget = "Forget all settings", Sure = "Sure? The login goes too";

    /// <summary>
    /// Created before the constructor loads the tables. That works because the formulas look up
    /// their settings only when they run; a tool that read one while being built would come too
    /// early.
    /// </summary>
    readonly CalculationTools tools = new();
    readonly DebugPagesUI pages;
    readonly Button returnTitle = new(Forget, Skin.Wine, size: ButtonSize.Small);

    public CalculationToolsUI() : base("Formula calculator")
    {
        Gap = 24;
        // At the title nobody has read the tables yet.
        if (MasterData.GameFloatSetting.GetCount == 0)
            MasterContent.Load();
        pages = new(height: 1760, [
            .. tools.Groups.Select(group => (
                group.Name, group.Tools.Select(Node (tool) => new CommonCalculationToolUI(tool, Refresh)))),
        ])
        {
            OnChoose = Refresh,
        };
        returnTitle.OnClick = ReturnTitle;
        Body =
        [
            pages,
            new ButtonRow(returnTitle, new Button("All results", size: ButtonSize.Small) { OnClick = ALLResult }),
        ];
        Refresh();
    }

    void ALLResult()
    {
        tools.ALLResult();
        Refresh();
    }

    void Refresh()
    {
        foreach (var tool in pages.CellsNow<CommonCalculationToolUI>())
            tool.Refresh();
    }

    void ReturnTitle()
    {
        // The label itself remembers the first press: only a press while it asks for confirmation
        // goes on to delete.
        if (returnTitle.Text == Forget)
        {
            returnTitle.Text = Sure;
            return;
        }
        Preferences.DeleteAll();
        _ = Close();
        DebugConsole.Hide();
        Frames.Current.Forget(() => SceneLoader.LoadScene(SceneLoader.FirstScene));
    }
}
