namespace OSTREL.Title;

/// <summary>The guild's gate at night. Six lamps hang in it: how many burn tells how far things are.</summary>
public sealed class GatePicture : Overlay
{
    readonly GateView gate = new();
    readonly GateLamp[] lamps;
    readonly Overlay guests = new();
    readonly Node night = new() { Ground = Skin.Plain(new(0xFF0A1428)), Opacity = 0, IsInert = true };

    public GatePicture()
    {
        lamps = [.. Enumerable.Range(0, 6).Select(LampAt)];
        var dusk = new Node { Ground = PaintDusk, Top = 2130, Left = 0, Right = 0, Bottom = 0, IsLayer = true };
        Children = [gate, night, .. lamps, new Motes(), guests, dusk];
    }

    public int LitLamps
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < lamps.Length; i++)
                lamps[i].IsLit = i < value;
        }
    }

    public bool IsPainted => gate.IsPainted;

    internal IReadOnlyList<GateLamp> Lamps => lamps;

    public bool HasLamps { set => Array.ForEach(lamps, lamp => lamp.IsVisible = value); }

    /// <summary>How much of the light behind the lamps it hides, 0 to 1.</summary>
    public float Night { set => night.Opacity = value; }

    /// <summary>Those who stand before the gate, the hindmost first.</summary>
    public IReadOnlyList<Node> Guests { set => guests.Children = value; }

    /// <summary>They hang from the arch, the outer ones lower.</summary>
    static GateLamp LampAt(int number)
    {
        var aside = (number - 2.5f) * 118;
        var top = GateView.MiddleY - MathF.Sqrt(GateView.Radius * GateView.Radius - aside * aside);
        return new() { Left = GateView.MiddleX + aside - GateLamp.Wide / 2, Top = top };
    }

    /// <summary>Buttons and small print lie on the foot of the picture.</summary>
    static void PaintDusk(Painter painter, Node node) =>
        painter.Fade(node.Box, 0, new(0x000E2832), new(0xF20E2832), 0.75f);
}
