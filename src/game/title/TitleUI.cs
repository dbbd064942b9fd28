namespace OSTREL.Title;

/// <summary>The gate, those who wait before it, and what lies over them.</summary>
public sealed class TitleUI : Overlay
{
    /// <summary>Who stands where, the hindmost first, as long as the guild has nobody else.</summary>
    static readonly (uint Person, GatePlace At)[] Places =
    [
        (4, GatePlace.Rear), (2, GatePlace.BackLeft), (3, GatePlace.BackRight), (6, GatePlace.Left),
        (5, GatePlace.Right), (1, GatePlace.Front),
    ];

    public TitleUI(TitlePhaseChange opening, LoadingUI loading, TitlePhaseUI bar)
    {
        var party = GateParty.Recall();
        var gate = new GatePicture
        {
            Guests = party.Length == 0
                ? [.. Places.Select(place => new GateGuest(place.Person, place.At))]
                : [.. party.Zip(Places.Reverse(), (member, place) => new GateGuest(() => member, place.At)).Reverse()],
        };
        loading.OnProgress = part => gate.LitLamps = (int)MathF.Ceiling(part * 6);
        Children = [gate, opening, loading, bar];
    }
}
