using Engine;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Title;

/// <summary>The gate, those who wait before it, and what lies over them.</summary>
public sealed class TitleUI : Overlay
{
    /// <summary>Who stands where, the hindmost first: the guild's first six.</summary>
    static readonly (uint Person, float Middle, float Foot, float Height)[] places =
    [
        (4, 700, 1860, 600), (2, 250, 1960, 600), (5, 1200, 1960, 600), (6, 190, 2240, 640), (3, 1250, 2240, 640),
        (1, 720, 2250, 700),
    ];

    public TitleUI(TitlePhaseChange opening, LoadingUI loading, TitlePhaseUI bar)
    {
        var people = Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json");
        var gate = new GatePicture
        {
            Guests =
            [
                .. places.Select(place => new GateGuest(
                    new(people.First(person => person.Id == place.Person).AdventurerData), place.Middle, place.Foot,
                    place.Height)),
            ],
        };
        loading.OnProgress = part => gate.LitLamps = (int)MathF.Ceiling(part * 6);
        Children = [gate, opening, loading, bar];
    }
}
