/*
 * Plays the sound of the place the player is in, soon after he arrives and then at random
 * intervals. One command runs on each frame, and its captured variables keep the countdown and the
 * last place.
 */
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>What one hears of a place: when one comes in, and now and then.</summary>
static class TownSounds
{
    const float UntilFirst = 0.4f, Least = 6, Most = 12;

    public static Command Play()
    {
        var (place, seconds) = (default(ContentsType?), 0f);
        return Render.OnEveryFrame((deltaTime, world) =>
        {
            var now = world.Entities.First<MintContentsState>().WithDefault(default).Contents;
            // A change of place drops the old countdown. The first frame counts as one, since
            // place starts as null.
            seconds = now == place ? seconds - deltaTime : UntilFirst;
            place = now;
            if (seconds > 0)
                return;
            // A draw of 0.5 gives 6 + 6 * 0.5 = 9 seconds.
            seconds = Least + (Most - Least) * Random.Shared.NextSingle();
            SE.Play(SoundOf(now));
        });
    }

    static SEType SoundOf(ContentsType place) => place switch
    {
        ContentsType.Shop => SEType.TownShop,
        ContentsType.Candidate => SEType.TownCandidate,
        ContentsType.Ashe => SEType.TownAshe,
        ContentsType.Farewell => SEType.TownFarewell,
        ContentsType.Monument => SEType.TownMonument,
        _ => SEType.TownHall,
    };
}
