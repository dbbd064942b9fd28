namespace Tests;

public sealed class RewardTests : IDisposable
{
    readonly Assets assets = new(TestContext.Content);
    readonly Screen screen;

    public RewardTests() => screen = new(assets);

    public void Dispose()
    {
        screen.Dispose();
        assets.Dispose();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // calm effects
    public void An_impatient_player_sees_the_whole_find_at_once_and_takes_it_with_the_next_press(bool isCalm)
    {
        screen.IsCalm = isCalm;
        _ = screen.Open(new FindWindow("Sock", "treasure", new Prize("gold", "×1", "Gold"), "Take it", rarity: 3));
        screen.Step(0.05f);
        Assert.True(screen.Shows("Gold"));

        TapMiddle();
        Assert.Single(screen.Windows);

        screen.Tap("Take it");
        screen.Step(1);
        Assert.Empty(screen.Windows);
    }

    [Fact]
    public void A_swipe_moves_what_lies_in_its_direction()
    {
        var pages = new Carousel([new Button("One"), new Button("Two"), new Button("Three")], 1200, 400);
        var list = new ScrollView(pages, new Space(4000));
        screen.Content = list;
        screen.Step(0);

        Swipe(-300, 10);
        Assert.Equal((1, 0), (pages.Page, list.Offset));

        Swipe(10, -300);
        Assert.Equal(1, pages.Page);
        Assert.InRange(list.Offset, 200, 2000);
    }

    void TapMiddle()
    {
        screen.Point(new(720, 1280), isNowDown: true);
        screen.Step(0.1f);
        screen.Point(new(720, 1280), isNowDown: false);
        screen.Step(0.5f);
    }

    void Swipe(float aside, float down)
    {
        screen.Point(new(720, 200), isNowDown: true);
        for (var step = 1; step <= 5; step++)
        {
            screen.Step(0.02f);
            screen.Point(new(720 + aside * step / 5, 200 + down * step / 5), isNowDown: true);
        }
        screen.Point(new(720 + aside, 200 + down), isNowDown: false);
        for (var step = 0; step < 30; step++)
            screen.Step(0.05f);
    }
}
