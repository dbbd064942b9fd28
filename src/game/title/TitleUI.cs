namespace OSTREL.Title;

/// <summary>The gate, those who wait before it, and what lies over them.</summary>
public sealed class TitleUI : Overlay
{
    /// <summary>
    /// Who stands where, the hindmost first, as long as the guild has nobody else. Each looks out between those before
    /// him, so that no hat hides a face.
    /// </summary>
    static readonly (uint Person, float Middle, float Foot, float Height)[] Places =
    [
        (4, 720, 1745, 630), (2, 455, 1850, 690), (3, 985, 1850, 690), (6, 222, 2150, 740), (5, 1200, 2150, 740),
        (1, 720, 2185, 840),
    ];

    public TitleUI(TitlePhaseChange opening, LoadingUI loading, TitlePhaseUI bar)
    {
        var party = GateParty.Recall();
        var gate = new GatePicture
        {
            Guests = party.Length == 0
                ? [.. Places.Select(place => new GateGuest(place.Person, place.Middle, place.Foot, place.Height))]
                : [.. party.Zip(Places.Reverse(), (member, place) =>
                    new GateGuest(() => member, place.Middle, place.Foot, place.Height)).Reverse()],
        };
        loading.OnProgress = part => gate.LitLamps = (int)MathF.Ceiling(part * 6);
        Children = [gate, opening, loading, bar];
    }
}
