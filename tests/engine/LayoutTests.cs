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

    [Fact]
    public void What_hangs_between_two_edges_is_as_high_as_its_words_need_there()
    {
        using var thread = new ViewThread();
        Label Hang(float edge) => new("Good luck, everybody who leaves!", TextStyle.Body)
        {
            Lines = 2, Left = edge, Right = edge,
        };
        var (wide, narrow) = (Hang(0), Hang(500));
        using var screen = new Screen(assets) { Content = new Overlay { Children = [wide, narrow] } };
        screen.Step(0);
        Assert.Equal(2 * wide.Bounds.Height, narrow.Bounds.Height);
    }
}
