namespace OSTREL.InGame;

/// <summary>
/// Taps on something until the player does. It leaves him time to find out by himself, follows what moves, rests now
/// and then, and is gone while something else is open or spoken of: words and hand always mean the same.
/// </summary>
public sealed class PointingFinger : Overlay
{
    /// <summary>The seconds until it comes by itself, or for something whose gold may soon be gone.</summary>
    public const double Patience = 8, ShortPatience = 2;

    /// <summary>How long it taps, and from one visit to the next.</summary>
    const double Visit = 9, Interval = 20;

    /// <summary>Looking for a name goes through the whole screen.</summary>
    const double BetweenLooks = 0.2;

    const float HandSize = 190, TapWay = 26;

    /// <summary>How it turns at the right edge and at the foot, so that all of it stays on the screen.</summary>
    const float FromTheLeft = 45, UpsideDown = 180;

    /// <summary>In the picture of the hand, as a share of it.</summary>
    static readonly SKPoint TipPlace = new(0.36f, 0.1f);

    readonly InGameLayout layout;
    Node? place;
    SKPoint part;
    double since, lastLook;
    bool isAsked, isLookDue;

    public PointingFinger(InGameLayout layout)
    {
        this.layout = layout;
        (Name, Left, Top, Width, Height, IsInert, IsVisible) = ("Finger", 0, 0, HandSize, HandSize, true, false);
        Children = [new Icon("finger", HandSize)];
    }

    /// <summary>A name that a node bears.</summary>
    public string Target { get; private set; } = "";

    /// <summary>What it touches while it taps, on the canvas.</summary>
    public SKPoint Tip => new(Left + TipInHand.X, Top + TipInHand.Y);

    SKPoint TipInHand
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
            var (x, y) = (TipPlace.X - 0.5f, TipPlace.Y - 0.5f);
            return new(HandSize * (0.5f + x * cos - y * sin), HandSize * (0.5f + x * sin + y * cos));
        }
    }

    /// <param name="target">The patience begins with the first one, and anew where there is none.</param>
    public void Show(string target, double patience)
    {
        isAsked = patience == 0;
        if (Target.Length == 0 || isAsked)
            since = (Screen?.Time ?? 0) - (Patience - patience);
        (Target, isLookDue) = (target, true);
    }

    protected override void OnEnter() => Tween(float.PositiveInfinity, Ease.Linear, _ => Follow());

    void Follow()
    {
        var now = Screen!.Time;
        if (isLookDue || now >= lastLook + BetweenLooks)
        {
            // Its line cannot be read meanwhile, so it has all of its time still before it.
            var isSilent = layout.Speech.IsSpeaking && !isAsked;
            since += isSilent ? now - lastLook : 0;
            (lastLook, isLookDue) = (now, false);
            var waited = now - since - Patience;
            var isTurn = waited >= 0 && waited % Interval < Visit;
            var isDue = Target.Length > 0 && !isSilent && (isTurn || IsHidden);
            // Nobody is sent to a button that is off.
            place = isDue && Find() is { IsOff: false } found ? found : null;
            part = place is null ? default : PartOf(place);
            IsVisible = place is not null;
        }
        if (place is { Screen: not null })
            PointAt(place, (float)now);
    }

    /// <summary>Words about a button that nobody can see are nothing without the way there.</summary>
    bool IsHidden => layout.IsPanelLow && Screen!.FindFree(Target) is null;

    /// <summary>What the low panel hides comes to light with its handle.</summary>
    Node? Find() =>
        Screen!.FindFree(Target) ?? (layout.IsPanelLow ? Screen.FindFree(layout.Panel.Handle.Name) : null);

    /// <summary>At a button's foot, so that its price can be read, unless the foot of a list covers it.</summary>
    SKPoint PartOf(Node node)
    {
        // The fight is large: the monster stands right of its middle.
        if (Target == "Fight")
            return new(0.71f, 0.58f);
        SKPoint middle = new(0.5f, 0.5f), low = new(0.5f, Math.Clamp(1 - TapWay / node.Size.Height, 0.3f, 0.9f));
        return Screen!.PressableAt(PlaceOf(node, low)) == Screen.PressableAt(PlaceOf(node, middle)) ? low : middle;
    }

    /// <summary>Just inside, so that the picture below stays free.</summary>
    static float TopOf(Node node) => node.ToCanvas(new(0, 8)).Y;

    static SKPoint PlaceOf(Node node, SKPoint part) =>
        node.ToCanvas(new(node.Size.Width * part.X, node.Size.Height * part.Y));

    void PointAt(Node node, float now)
    {
        var tip = PlaceOf(node, part);
        var tap = Screen!.IsCalm ? 0 : TapWay * MathF.Abs(MathF.Sin(now * 4));
        Turn = tip.Y + HandSize > Screen.Size.Height ? UpsideDown
            : tip.X + (1 - TipPlace.X) * HandSize > Screen.Size.Width ? FromTheLeft : 0;
        if (Turn == UpsideDown) // above what it points at
            (tip.Y, tap) = (TopOf(Screen.PressableAt(tip) ?? node), -tap);
        (Left, Top) = (MathF.Round(tip.X - TipInHand.X), MathF.Round(tip.Y - TipInHand.Y));
        Shift = new(Turn == FromTheLeft ? -tap : tap, tap);
    }
}
