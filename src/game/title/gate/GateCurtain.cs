namespace OSTREL.Title;

/// <summary>
/// What the player sees on his way between the title, the dungeon and the town: the gate through which all of them go.
/// Its lamps stand for the party, so they are not there. If it takes long, a ring of lights says that the game is at
/// work.
/// </summary>
public sealed class GateCurtain : Overlay
{
    /// <summary>Where it stands in the gate.</summary>
    const float Middle = 1240, MarkSize = 220, PlateSize = 300;

    /// <summary>Until then nobody waits; he walks through a gate.</summary>
    const float Walk = 1.5f;

    readonly Overlay ring = new()
    {
        IsVisible = false, Left = GateView.MiddleX - PlateSize / 2, Top = Middle - PlateSize / 2, Width = PlateSize,
        Height = PlateSize, Ground = Skin.Disc(Skin.Petrol),
        Children = [new LoadingMark(MarkSize) { Self = Align.Center }],
    };

    public GateCurtain() => Children = [new GatePicture { HasLamps = false }, ring];

    protected override void OnEnter() => Tween(Walk, Ease.Linear, part => ring.IsVisible = part >= 1);

    /// <summary>Ends when nothing else can be seen.</summary>
    public static Task Close() => ScreenManager.FadePanelOpen(() => new GateCurtain());
}
