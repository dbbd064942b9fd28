using Engine;

namespace OSTREL.InGame;

/// <summary>
/// Taps on something until the player does. It leaves him time to find out by himself, follows what moves, and is gone
/// while something else is open.
/// </summary>
public sealed class PointingFinger : Overlay
{
    const float Patience = 8, HandSize = 190;

    readonly Icon hand = new("finger", HandSize);
    double since;

    public PointingFinger() => (Left, Top, Width, Height, IsInert, IsVisible, Children) =
        (0, 0, HandSize, HandSize, true, false, [hand]);

    /// <summary>A name that a node bears. The patience begins with the first one.</summary>
    public string Target
    {
        get;
        set
        {
            if (field.Length == 0)
                since = Screen?.Time ?? 0;
            field = value;
        }
    } = "";

    protected override void OnEnter() => Tween(float.PositiveInfinity, Ease.Linear, _ => Follow());

    void Follow()
    {
        var screen = Screen!;
        var place = Target.Length > 0 && screen.Time - since > Patience ? screen.FindFree(Target) : null;
        // Nobody is sent to a button that is off.
        IsVisible = place is { IsOff: false };
        if (place is null)
            return;
        // The fight is large: the monster stands right of its middle.
        var part = Target == "Fight" ? new SKPoint(0.71f, 0.58f) : new SKPoint(0.5f, 0.5f);
        var tip = place.ToCanvas(new(place.Size.Width * part.X, place.Size.Height * part.Y));
        var tap = screen.IsCalm ? 0 : 26 * MathF.Abs(MathF.Sin((float)screen.Time * 4));
        // At the foot of the screen the hand would slip out of it.
        var top = Math.Min(tip.Y - 0.1f * HandSize, screen.Size.Height - HandSize - 20);
        (Left, Top) = (MathF.Round(tip.X - 0.36f * HandSize + tap), MathF.Round(top + tap));
    }
}
