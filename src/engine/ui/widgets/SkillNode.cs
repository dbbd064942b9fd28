namespace Engine;

public enum NodeState { Maximum, Learned, Free, Locked }

/// <summary>A node of the skill board.</summary>
public sealed class SkillNode : Overlay
{
    static readonly Enamel Golden = new(0xFFE08A, 0xE9950F, 0x9A5505);

    readonly Label level = new("", TextStyle.Caption.Black) { Colour = Skin.White };

    public SkillNode(string icon, NodeState state, string text)
    {
        (Width, Height, SinksIn) = (152, 152, true);
        var isLocked = state == NodeState.Locked;
        var disc = Skin.Disc(state switch
        {
            NodeState.Maximum => Golden,
            NodeState.Learned => Skin.Jade,
            NodeState.Free => Skin.Cream,
            _ => Skin.Off,
        });
        Ground = (painter, node) =>
        {
            if (IsChosen)
            {
                painter.Ring(SKRect.Inflate(Box, 26, 26), 102, 22, Skin.Ink);
                painter.Ring(SKRect.Inflate(Box, 20, 20), 96, 10, Skin.Brass);
            }
            disc(painter, node);
        };
        level.Text = text;
        Children =
        [
            new Icon(icon, 100) { Self = Align.Center, Margin = (0, 0, 0, 10), Opacity = isLocked ? 0.45f : 1 },
            new Icon("lock", 62) { Right = -8, Top = -8, IsVisible = isLocked },
            new Row
            {
                Left = 8, Right = 8, Bottom = -24, Height = 52, Justify = Justify.Center, Children = [level],
                Ground = Skin.Ringed(
                    state switch
                    {
                        NodeState.Maximum => Skin.Marigold.Low, NodeState.Locked => Skin.Off.Low, _ => Skin.Ink,
                    },
                    26),
            },
        ];
    }

    public bool IsChosen { get; set => Show(ref field, value); }

    /// <summary>Its level is one that the player does not have yet.</summary>
    public bool IsPlanned { get; set => (field, level.Colour) = (value, value ? Skin.Brass : Skin.White); }

    /// <summary>The line between two nodes: straight, or with two corners half-way.</summary>
    public static void DrawLine(Painter painter, SKPoint from, SKPoint to, bool isLearned)
    {
        var half = (from.Y + to.Y) / 2 + 20;
        using var path = Skin.Shape(false, from, new(from.X, half), new(to.X, half), to);
        painter.Path(path, Skin.Ink, 28);
        painter.Path(path, isLearned ? Skin.Brass : new(0xFF5E7F8A), 14);
    }
}
