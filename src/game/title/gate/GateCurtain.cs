namespace OSTREL.Title;

/// <summary>
/// What the player sees on his way between the title, the dungeon and the town: the gate through which all of them go.
/// Its lamps stand for the party, so they are not there. If it takes long, a ring of lights in the night sky says that
/// the game is at work.
/// </summary>
public sealed class GateCurtain : Overlay
{
    const float RingTop = 360, RingSize = 260;

    /// <summary>Until then nobody waits; he walks through a gate.</summary>
    const float Walk = 1.5f;

    readonly LoadingMark ring = new(RingSize)
    {
        IsVisible = false, Left = GateView.MiddleX - RingSize / 2, Top = RingTop,
    };

    public GateCurtain() => Children = [new GatePicture { HasLamps = false }, ring];

    protected override void OnEnter() => Tween(Walk, Ease.Linear, part => ring.IsVisible = part >= 1);

    /// <summary>Ends when nothing else can be seen.</summary>
    public static Task Close() => ScreenManager.FadePanelOpen(() => new GateCurtain());
}
