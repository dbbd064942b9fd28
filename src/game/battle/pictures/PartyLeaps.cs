namespace OSTREL.InGame;

/// <summary>All fighters off their feet: thrown up by something heavy, or for joy.</summary>
static class PartyLeaps
{
    public static void Toss(FightPicture fight, float height)
    {
        foreach (var hero in fight.Battle.Heroes.OfType<Actor>())
            Leap(fight, hero, height, 0.3f);
    }

    /// <summary>Each twice, one after the other. Whoever sits on the floor has had enough.</summary>
    public static void Cheer(FightPicture fight)
    {
        var number = 0;
        foreach (var hero in fight.Battle.Heroes.OfType<Actor>().Where(hero => hero.OutSince is null))
        {
            var start = 0.07f * number++;
            fight.After(start, () => Leap(fight, hero, 0.8f, 0.36f));
            fight.After(start + 0.4f, () => Leap(fight, hero, 0.5f, 0.3f));
        }
    }

    /// <summary>The fighters lean towards the enemy. Whoever is on his way or on the floor has enough to do.</summary>
    public static void Lean(FightPicture fight)
    {
        const float seconds = 0.5f;
        if (fight.IsCalm)
            return;
        foreach (var hero in fight.Battle.Heroes.OfType<Actor>())
            if (hero is { OutSince: null, Act: not Act.Trot })
                fight.Play(seconds, clock =>
                {
                    if (hero.Act != Act.Trot)
                        hero.Shift = hero.Shift with
                        {
                            X = clock < seconds ? 0.45f * Ease.Arch(MathF.Sqrt(clock / seconds)) : 0,
                        };
                });
    }

    public static void Leap(FightPicture fight, Actor hero, float height, float seconds)
    {
        if (fight.IsCalm)
            return;
        fight.Play(seconds, clock => hero.Shift = hero.Shift with
        {
            Y = clock < seconds ? height * Ease.Arch(clock / seconds) : 0,
        });
    }
}
