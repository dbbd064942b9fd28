namespace Tests;

public sealed class LayoutTests : IDisposable
{
    readonly Assets assets = new(TestContext.Content);

    public void Dispose() => assets.Dispose();

    [Theory]
    [InlineData("12.50", true)]
    [InlineData("+2.50", false)]
    [InlineData("4.00", true)] // no change at all
    [InlineData("1.83K", false)]
    [InlineData("×1.83", false)]
    public void Only_cents_are_small_on_a_price_tag(string amount, bool isSmaller)
    {
        float WidthOf(bool isPrice)
        {
            using var block = TextBlock.Set(
                assets.Fonts, amount, TextStyle.Strong, 900, new(IsPrice: isPrice));
            return block.Size.Width;
        }

        Assert.Equal(isSmaller, WidthOf(isPrice: true) < WidthOf(isPrice: false));
    }

    [Fact]
    public void The_dot_between_two_facts_is_gone_where_the_line_ends()
    {
        float WidthOf(string facts)
        {
            using var block = TextBlock.Set(assets.Fonts, facts, TextStyle.Small, 330, new(Lines: 2, IsMarkup: true));
            return block.Size.Width;
        }

        Assert.Equal(WidthOf("Extraordinarily\noverwhelmed"), WidthOf("<bad>Extraordinarily</> · <bad>overwhelmed</>"));
    }

    /// <summary>A purse that showed what was spent already would look robbed a little later.</summary>
    [Fact]
    public void A_number_that_runs_ends_where_it_was_sent_last()
    {
        using var thread = new ViewThread();
        var purse = new CurrencyPill("gold");
        using var screen = new Screen(assets) { Content = purse };
        purse.CountTo(759, seconds: 0.35f);
        purse.CountTo(228, seconds: 0.1f);
        screen.Step(0.2f);
        screen.Step(0.2f);
        Assert.Equal(228, purse.Value);
    }

    /// <summary>As long as such sparks flew, nothing of the screen could be drawn.</summary>
    [Fact]
    public void What_has_no_place_yet_throws_no_sparks()
    {
        using var thread = new ViewThread();
        var ground = new Node { Left = 0, Right = 0, Top = 0, Bottom = 0, Ground = Skin.Plain(SKColors.Red) };
        using var screen = new Screen(assets) { Content = new Overlay { Left = 0, Right = 0, Top = 0, Bottom = 0 } };
        screen.Content.Children = [ground];
        ground.Sparkle();
        screen.Step(0.1f);
        using var picture = screen.Picture(SKColors.Black, 0.1f);
        Assert.Equal(SKColors.Red, picture.GetPixel(9, 9));
    }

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
