using Engine;
using Loomwork;
using OSTREL.Common;

namespace OSTREL.DEBUG;

/// <summary>The game's formulas by subject, to be tried with any numbers.</summary>
[Tool("Formula calculator")]
public sealed class CalculationToolsUI : Window
{
    const string Forget = "Forget all settings", Sure = "Sure? The login goes too";

    readonly CalculationTools tools = new();
    readonly CommonCalculationToolUI[] views;
    readonly ScrollView[] pages;
    readonly Button returnTitle = new(Forget, Skin.Wine, size: ButtonSize.Small);

    public CalculationToolsUI() : base("Formula calculator")
    {
        Gap = 24;
        pages =
        [
            .. tools.Groups.Select(group => new ScrollView(
                [.. group.Tools.Select(tool => new CommonCalculationToolUI(tool, Refresh))])
            {
                Height = 1760, Grow = 0, Shrink = 1, Gap = 24, Inset = (4, 8, 28, 24),
            }),
        ];
        views = [.. pages.SelectMany(page => page.All()).OfType<CommonCalculationToolUI>()];
        returnTitle.OnClick = ReturnTitle;
        Body =
        [
            new TabBar([.. tools.Groups.Select(group => group.Name)], isOnPaper: true) { OnChoose = Choose }, .. pages,
            new ButtonRow(returnTitle, new Button("All results", size: ButtonSize.Small) { OnClick = ALLResult }),
        ];
        Choose(0);
        Refresh();
    }

    void Choose(int group)
    {
        foreach (var (place, page) in pages.Index())
            page.IsVisible = place == group;
    }

    void ALLResult()
    {
        tools.ALLResult();
        Refresh();
    }

    void Refresh()
    {
        foreach (var view in views)
            view.Refresh();
    }

    void ReturnTitle()
    {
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
