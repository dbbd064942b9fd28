namespace OSTREL.Title;

/// <summary>The gate, those who wait before it, and what lies over them.</summary>
public sealed class TitleUI : Overlay
{
    /// <summary>Who stands where, the hindmost first, as long as the guild has nobody else.</summary>
    static readonly (uint Person, float Middle, float Foot, float Height)[] places =
    [
        (4, 705, 1790, 730), (2, 345, 1870, 700), (5, 1080, 1830, 700), (6, 238, 2150, 740), (3, 1205, 2150, 740),
        (1, 720, 2185, 860),
    ];

    public TitleUI(TitlePhaseChange opening, LoadingUI loading, TitlePhaseUI bar)
    {
        var party = GateParty.Recall();
        var gate = new GatePicture
        {
            Guests = party.Length == 0
                ? [.. places.Select(place => new GateGuest(place.Person, place.Middle, place.Foot, place.Height))]
                : [.. party.Zip(places.Reverse(), (member, place) =>
                    new GateGuest(() => member, place.Middle, place.Foot, place.Height)).Reverse()],
        };
        loading.OnProgress = part => gate.LitLamps = (int)MathF.Ceiling(part * 6);
        Children = [gate, opening, loading, bar];
    }
}
