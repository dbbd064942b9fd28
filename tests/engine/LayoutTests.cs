namespace Tests;

public sealed class LayoutTests : IDisposable
{
    readonly Assets assets = new(TestContext.Content);

    public void Dispose() => assets.Dispose();

    /// <summary>A length that is no number would spread to everything around it.</summary>
    [Fact]
    public void A_word_that_is_not_there_yet_takes_no_part_in_a_crowded_row()
    {
        using var thread = new ViewThread();
        var next = new Label("Next", TextStyle.Body);
        using var screen = new Screen(assets)
        {
            Content = new Column
            {
                Children =
                [
                    new Row
                    {
                        Width = 200,
                        Children =
                        [
                            new Label("", TextStyle.Body) { Shrink = 1 }, new Overlay { Width = 300, Height = 50 },
                        ],
                    },
                    next,
                ],
            },
        };
        screen.Step(0);
        Assert.Equal(50, next.Bounds.Top);
    }
}
