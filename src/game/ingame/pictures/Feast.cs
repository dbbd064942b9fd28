using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// A floor where nobody of the guild has ever stood, or a great boss who was a match for them: light falls on the
/// party, glitter comes down, and all cheer. The fight goes on meanwhile.
/// </summary>
static class Feast
{
    const float Seconds = 3.6f, UntilCheer = 0.9f, UntilSecondCheer = 2;

    const int Glitter = 48;

    static readonly Vector3 Gold = new(1, .8f, .35f), Rose = new(1, .45f, .4f), Mint = new(.45f, 1, .8f);

    public static void Begin(FightPicture fight)
    {
        SE.Play(SEType.Reward);
        fight.After(UntilCheer, () => PartyLeaps.Cheer(fight));
        fight.After(UntilSecondCheer, () => PartyLeaps.Cheer(fight));
        fight.Play(Seconds, clock =>
        {
            var strength = MathF.Min(1, 2.5f * Ease.Arch(clock / Seconds));
            foreach (var hero in fight.Battle.Heroes.OfType<Actor>())
                fight.Sparks.Add(new(hero.Home + new Vector3(0, 1.6f, -.4f), 4.6f, Gold, 0.3f * strength));
            for (var number = 0; number < Glitter; number++)
                fight.Sparks.Add(Fall(fight, number, strength));
        });
    }

    /// <summary>All over the room, a little nearer than the party and a little farther.</summary>
    static Spark Fall(FightPicture fight, int number, float strength)
    {
        var (turn, part) = Motes.Beat(fight, number, Glitter, seconds: 2.2f);
        var aside = (number * 2.63f + turn * 1.9f) % 9 - 5;
        var place = new Vector3(aside + .3f * MathF.Sin(fight.Now * 3 + number), 5 * (1 - part), number % 5 - 3);
        return new(
            place, .3f + .15f * (number % 3), number % 4 == 0 ? Rose : number % 4 == 1 ? Mint : Gold,
            1.2f * strength * Ease.Arch(part), number % 2 == 0 ? Glow.Star : Glow.Dot, fight.Now * 120 + number * 40);
    }
}
