namespace Tests;

/// <summary>The toolkit's own parts, to be compared with the design.</summary>
static class SheetPictures
{
    [Picture("components", height: 4400)]
    static Screen Components()
    {
        var screen = new Screen(new(TestContext.Content), size: new(1440, 4400))
        {
            Content = new ComponentSheet(), HasMotion = false,
        };
        screen.Step(0);
        screen.Focus(screen.Find("Focused"));
        screen.Point(screen.Find("Hover")!.ToCanvas(SKPoint.Empty), isNowDown: false);
        return screen;
    }

    [Picture("skills", height: 1000)]
    static Node Skills() => new SkillSheet();
}
