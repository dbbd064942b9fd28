namespace OSTREL.Title;

/// <summary>
/// What the player sees on his way between the title, the dungeon and the town: the gate through which all of them go.
/// While he waits its lamps are lit.
/// </summary>
public sealed class GateCurtain : Overlay
{
    const float SecondsOfLamp = 0.4f;

    readonly GatePicture gate = new() { LitLamps = 1 };

    public GateCurtain() => Children = [gate];

    /// <summary>Ends when nothing else can be seen.</summary>
    public static Task Close() => ScreenManager.FadePanelOpen(() => new GateCurtain());

    protected override void OnEnter() => Tween(
        6 * SecondsOfLamp, Ease.Linear, part => gate.LitLamps = Math.Max(gate.LitLamps, (int)(part * 6)));
}
