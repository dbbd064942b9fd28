namespace OSTREL.Title;

/// <summary>
/// What the player sees on his way between the title, the dungeon and the town: the gate through which all of them go.
/// A lamp burns for everybody who has fought last; before there was a fight, none hangs there. If it takes long, a ring
/// of lights in the night sky says that the game is at work.
/// </summary>
public sealed class GateCurtain : Overlay
{
    const float RingTop = 360, RingSize = 260;

    /// <summary>After so long the ring of lights comes. Until then nobody waits; he walks through a gate.</summary>
    const float Walk = 1.5f;

    readonly LoadingMark ring = new(RingSize)
    {
        IsVisible = false, Left = GateView.MiddleX - RingSize / 2, Top = RingTop,
    };

    /// <param name="lamps">So many of the six burn, if it is not for the party.</param>
    public GateCurtain(int? lamps = null)
    {
        var lit = lamps ?? GateParty.Recall().Length;
        Children = [new GatePicture { HasLamps = lit > 0, LitLamps = lit }, ring];
    }

    protected override void OnEnter() => Tween(Walk, Ease.Linear, part => ring.IsVisible = part >= 1);

    /// <summary>Ends when nothing else can be seen.</summary>
    public static Task Close(int? lamps = null) => ScreenManager.FadePanelOpen(() => new GateCurtain(lamps));
}
