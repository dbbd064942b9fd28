namespace Tests;

public sealed class PainterTests
{
    [Fact]
    public void A_large_gradient_has_no_holes_wherever_it_stands()
    {
        using var assets = new Assets(TestContext.Content);
        using var painter = new Painter(assets);
        using var picture = new SKBitmap(10, 800);
        using var canvas = new SKCanvas(picture);
        painter.Canvas = canvas;
        for (var height = 1000; height < 1300; height++)
        {
            canvas.ResetMatrix();
            canvas.Clear();
            canvas.Scale(0.5f);
            painter.Fade(new(-500, 37, 500, 37 + height), 50, new(0xFFFFFAEC), new(0xFFF9EACB), until: 0.7f);
            Assert.All(
                Enumerable.Range(20, height / 2 - 4), row => Assert.Equal(255, picture.GetPixel(5, row).Alpha));
        }
    }
}
