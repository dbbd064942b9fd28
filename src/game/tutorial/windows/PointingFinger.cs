namespace OSTREL.InGame;

/// <summary>
/// Taps on something until the player does. It leaves him time to find out by himself, follows what moves, rests now
/// and then, and is gone while something else is open or spoken of: words and hand always mean the same.
/// </summary>
public sealed class PointingFinger : Overlay
{
    /// <summary>Seconds until the finger comes, and until it comes for something that costs gold.</summary>
    public const double Patience = 8, ShortPatience = 2;

    /// <summary>How long it taps, and from one visit to the next.</summary>
    const double Visit = 9, Interval = 20;

    /// <summary>Looking for a name goes through the whole screen.</summary>
    const double BetweenLooks = 0.2;

    const float HandSize = 150, TapWay = 22, Cuff = 20;

    /// <summary>How far inside a button's edge the finger taps.</summary>
    const float Inset = 16;

    /// <summary>
    /// At a corner it needs more, or it seems to stand between two buttons. Small ones have less room.
    /// </summary>
    const float CornerInset = 56;

    /// <summary>The finger changes sides only where it then covers so many square units of words less.</summary>
    const float Constancy = 2500;

    /// <summary>
    /// The button's own words, all other buttons, and what stands over the fight count so many times as much as other
    /// words. What is said belongs to the finger, and is read just then.
    /// </summary>
    const float Dear = 4, Said = 12;

    /// <summary>Whatever of the hand is off the screen counts so many times: half a hand points at nothing.</summary>
    const float OffScreen = 20;

    /// <summary>The fingertip in the picture of the hand, as a share of its size.</summary>
    static readonly SKPoint TipPlace = new(0.36f, 0.1f);

    /// <summary>From which side of a button the finger may come, the most natural first.</summary>
    static readonly SKPoint[] Sides =
    [
        new(0, 1), new(0.7f, 0.7f), new(-0.7f, 0.7f), new(-1, 0), new(1, 0), new(0, -1), new(0.7f, -0.7f),
        new(-0.7f, -0.7f),
    ];

    readonly InGameLayout layout;
    Node? place;
    SKPoint side;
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

    /// <param name="target">As long as one target follows another, the time until the finger comes runs on.</param>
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
        // The line that belongs to the finger cannot be read meanwhile, so its time does not run.
        var isSilent = layout.Speech.IsSpeaking && (!isAsked || layout.Speech.IsCalling);
        if (isLookDue || now >= lastLook + BetweenLooks || (isSilent && IsVisible))
        {
            since += isSilent ? now - lastLook : 0;
            (lastLook, isLookDue) = (now, false);
            var waited = now - since - Patience;
            var isTurn = waited >= 0 && waited % Interval < Visit;
            var isDue = Target.Length > 0 && !isSilent && (isTurn || IsHidden);
            place = isDue && Find() is { IsOff: false } found && !LeadsAway(found) ? found : null;
            side = place is null ? default : SideOf(place);
            IsVisible = place is not null;
            layout.IsHandleShown = place == layout.Panel.Handle;
        }
        if (place is { Screen: not null })
            PointAt(place, (float)now);
    }

    /// <summary>
    /// Nobody is sent out of the fight against a great boss, unless he has asked what would make him stronger. What the
    /// menu holds never does.
    /// </summary>
    bool LeadsAway(Node found) => layout.Speech.HasGreatBoss && !found.IsIn(layout.Fight)
        && (!isAsked || found.IsIn(layout.RightMenu));

    /// <summary>The low panel hides the button, so the finger has to show the way there.</summary>
    bool IsHidden => layout.IsPanelLow && Screen!.FindFree(Target) is null
        && layout.PanelContent.All().Any(node => node.Name == Target);

    /// <summary>
    /// What the low panel hides comes to light with its handle. Words stand for the button on which they are written:
    /// beside them alone the hand would lie on its picture.
    /// </summary>
    Node? Find()
    {
        var found = Screen!.FindFree(Target) ?? (IsHidden ? Screen.FindFree(layout.Panel.Handle.Name) : null);
        return found is Label words ? Screen.PressableAt(MiddleOf(words)) : found;
    }

    static SKPoint MiddleOf(Node node) => node.ToCanvas(new(node.Size.Width / 2, node.Size.Height / 2));

    /// <summary>
    /// Where it covers the fewest words, icons and fighters, which may change while it is there. Words in the fight are
    /// soon gone. On another button it would seem to mean that one.
    /// </summary>
    SKPoint SideOf(Node node)
    {
        if (node.Name == FightTaps.FieldName)
            return Sides[0];
        var signs = Screen!.Signs().Where(sign => !sign.IsIn(this) && !sign.IsIn(layout.Fight))
            .Select(sign => sign.IsIn(layout.Speech) ? (AreaOf(sign), Said)
                : sign.IsIn(node) || sign.IsIn(layout.Hud) ? (AreaOf(sign), Dear)
                : ButtonOf(sign) is { } other ? (AreaOf(other), Dear) : (AreaOf(sign), 1))
            // Whoever bears a sign himself may be covered for it.
            .Append((layout.Fighters, node.IsIn(layout.Fight) ? 0 : 1)).ToArray<(SKRect Place, float Weight)>();
        var target = Screen.PressableAt(MiddleOf(node));
        float Cost(SKPoint side)
        {
            var hand = HandAt(node, side);
            // The hand with its cuff, also drawn back before the tap.
            var behind = hand;
            behind.Offset(side.X * (Cuff + TapWay), side.Y * (Cuff + TapWay));
            var whole = SKRect.Union(hand, behind);
            // The foot of a list may cover a part of the button.
            return (Screen.PressableAt(PlaceOf(node, side)) == target ? 0 : 1e6f)
                + OffScreen * (whole.Width * whole.Height - Common(whole, SKRect.Create(Screen.Size)))
                + signs.Sum(sign => Common(sign.Weight == Said ? whole : hand, sign.Place) * sign.Weight);
        }
        var best = Sides.MinBy(Cost);
        return side != default && Cost(side) <= Cost(best) + Constancy ? side : best;
    }

    static Node? ButtonOf(Node? sign) =>
        sign is null or Button or RoundButton or BuyButton or { Parent: Footer } ? sign : ButtonOf(sign.Parent);

    static SKRect AreaOf(Node node) => SKRect.Create(node.ToCanvas(SKPoint.Empty), node.Size);

    static float Common(SKRect one, SKRect other) =>
        SKRect.Intersect(one, other) is { IsEmpty: false } both ? both.Width * both.Height : 0;

    static SKRect HandAt(Node node, SKPoint side)
    {
        const float toMiddle = 0.42f * HandSize, reach = 0.38f * HandSize;
        var (tip, middle) = (PlaceOf(node, side), new SKPoint(side.X * toMiddle, side.Y * toMiddle));
        return SKRect.Inflate(SKRect.Create(tip + middle, SKSize.Empty), reach, reach);
    }

    /// <summary>The fight is large: the monster stands right of its middle.</summary>
    static SKPoint PlaceOf(Node node, SKPoint side)
    {
        var (width, height) = (node.Size.Width, node.Size.Height);
        return node.ToCanvas(node.Name == FightTaps.FieldName
            ? new(0.71f * width, 0.58f * height)
            : new(
                width / 2 + Math.Sign(side.X) * (width / 2 - (side.Y == 0 ? Inset : Math.Min(CornerInset, width / 4))),
                height / 2 + Math.Sign(side.Y) * Math.Max(height / 2 - Inset, 0)));
    }

    void PointAt(Node node, float now)
    {
        var tip = PlaceOf(node, side);
        var tap = Screen!.IsCalm ? 0 : TapWay * MathF.Abs(MathF.Sin(now * 4));
        Turn = MathF.Atan2(-side.X, side.Y) * 180 / MathF.PI;
        (Left, Top) = (MathF.Round(tip.X - TipInHand.X), MathF.Round(tip.Y - TipInHand.Y));
        Shift = new(side.X * tap, side.Y * tap);
    }
}
