namespace Engine;

/// <summary>A full screen of its own: the way back and the title on top, perhaps below an awning.</summary>
public class Page : Column
{
    readonly Row head;
    readonly Label title;

    /// <param name="awning">The stripes of a market stall: red for the shop, green for the market.</param>
    public Page(string title, Enamel? awning = null)
    {
        this.title = new(title, TextStyle.Title) { IsOutlined = true, Grow = 1, Least = 44 };
        Back = new("", Skin.Petrol, "arrow_left", ButtonSize.Small) { Name = "Back", Sound = "Cancel" };
        head = new() { Height = 100, Gap = 32, Children = [Back, this.title] };
        (Gap, Padding) = (36, (28, awning is null ? 40 : 226, 28, 0));
        Ground = (painter, node) =>
        {
            painter.Fade(node.Box, 0, new(0xFF235C6D), new(0xFF123440));
            if (awning is { } stripes)
                Skin.DrawAwning(painter, node.Size.Width, stripes);
        };
        Children = [head];
    }

    public Button Back { get; }
    public string Title { get => title.Text; set => title.Text = value; }

    /// <summary>What stands right of the title, for example the player's coins.</summary>
    public IReadOnlyList<Node> Purse { set => head.Children = [Back, title, .. value]; }

    public IReadOnlyList<Node> Body { set => Children = [head, .. value]; }
}
