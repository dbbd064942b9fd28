namespace OSTREL.InGame;

/// <summary>
/// A few pictures with a sentence or two each. Only the button leads on, and after the last one out: most open by
/// themselves, where the player has just tapped something else.
/// </summary>
public sealed class PicturePagesUI : Column
{
    /// <param name="Picture">A key of <see cref="ScenePictures"/>.</param>
    public readonly record struct Page(string Picture, string Title, string Text);

    const float PageWidth = 1040, PictureHeight = 585, TextGap = 24, LineHeight = 62;
    const int MostLines = 6;

    readonly Button on = new(" ") { Name = "On", Width = 420, Self = Align.Center };
    readonly CheckLine hide = new(Localizer.GetString("SUB_TUTORIAL_HIDE"), TextStyle.Body, isTicked: true)
    {
        Name = "Not again", Justify = Justify.Center,
    };

    public PicturePagesUI() => Gap = 32;

    /// <summary>The player does not want to see these pages again, or does after all.</summary>
    public Listenable<bool> OnCheckMarkSwitched =>
        Listenable.Create<bool>(hear => hide.OnChange += hear, hear => hide.OnChange -= hear);

    protected override void OnEnter() => Screen!.Windows[^1].OnOutside = null;

    /// <summary>Each page brings its own title to the popup, which closes after the last one.</summary>
    /// <param name="answer">On the button of the last page; OK where nothing is said.</param>
    public void Show(
        PopUpUI popups, EntityId popup, IReadOnlyList<Page> pages, bool canHide = false, string? answer = null)
    {
        Carousel album = null!;
        void GoOn()
        {
            if (album.Page < pages.Count - 1)
                album.GoTo(album.Page + 1);
            else
                popups.Close(popup, PopUpUI.CloseType.OK);
        }

        // The large button leads on. An arrow at the edge would lie where he has just bought levels.
        album = new([.. pages.Select(Draw)], PageWidth,
            PictureHeight + TextGap + LineHeight * pages.Max(page => LinesOf(page.Text)), hasArrowOn: false);
        album.OnPage = ShowPage;
        (on.OnClick, hide.IsVisible, Children) = (GoOn, canHide, [album, on, hide]);
        ShowPage(0);

        void ShowPage(int page)
        {
            if (popups.FindPopupWindowMap(popup).TryGet(out var window))
                (window.TitleText, window.OnlyAnswer) = (pages[page].Title, on);
            on.Text = page < pages.Count - 1
                ? Localizer.GetString("COMMON_Common_NEXT")
                : answer ?? Localizer.GetString("COMMON_Common_OK");
        }
    }

    /// <summary>A generous guess: the pages need their height before anybody can measure words.</summary>
    static int LinesOf(string text) => Math.Clamp(text.Split('\n').Sum(LinesFor), 2, MostLines);

    /// <summary>An icon at its beginning is no wider than a letter.</summary>
    static int LinesFor(string line) =>
        (int)Math.Ceiling(line[(line.IndexOf('>') + 1)..].Sum(letter => letter > 0x2E80 ? 48 : 20.5f) / PageWidth);

    static Label Write(string text) => new(text, TextStyle.Strong.Medium)
    {
        TextAlign = text.StartsWith('<') ? Align.Start : Align.Center, Lines = MostLines, IsMarkup = true,
    };

    /// <summary>Lines that begin with an icon stand apart and below each other.</summary>
    static Column Draw(Page page) => new()
    {
        Gap = TextGap,
        Children =
        [
            new ScenePictureUI(page.Picture, PictureHeight),
            page.Text.StartsWith('<')
                ? new Column { Gap = 14, Self = Align.Center, Children = [.. page.Text.Split('\n').Select(Write)] }
                : Write(page.Text),
        ],
    };
}
