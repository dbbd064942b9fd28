namespace OSTREL.Title;

/// <summary>
/// What the player sees on his way between the title, the dungeon and the town: the gate through which all of them go.
/// Its lamps stand for the party, and are there only for whoever has just stood before them. If it takes long, a ring
/// of lights in the night sky says that the game is at work.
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

    /// <param name="lamps">So many of the six burn; with 0 none hangs there.</param>
    public GateCurtain(int lamps = 0) =>
        Children = [new GatePicture { HasLamps = lamps > 0, LitLamps = lamps }, ring];

    protected override void OnEnter() => Tween(Walk, Ease.Linear, part => ring.IsVisible = part >= 1);

    /// <summary>Ends when nothing else can be seen.</summary>
    public static Task Close(int lamps = 0) => ScreenManager.FadePanelOpen(() => new GateCurtain(lamps));
}
