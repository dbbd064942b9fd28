using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// What makes a boss one: a banner at his name, embers in the air, and for a great one music of his own if the fight
/// lasts.
/// </summary>
sealed class BossPresence(FightPicture fight, EnemyInfoUI info, SpeechStrip speech)
{
    /// <summary>
    /// Seconds until a great boss has his own music. If the party beats him sooner, the dungeon's tune goes on.
    /// </summary>
    const float UntilMusic = 2.5f;

    const float BannerSeconds = 1.5f;

    /// <summary>The room begins to glow so many seconds before the time runs out.</summary>
    const float Pressing = 5;

    /// <summary>
    /// A boss who wins with no more than this share of his health has barely won, and the player is told so.
    /// </summary>
    const float Close = 0.25f;

    static readonly Vector3 Ember = new(1, .5f, .2f), Menace = new(1, .12f, .05f);

    /// <summary>Left and right, where they hide nobody.</summary>
    static readonly Vector3[] Edges = [new(-5, 2.2f, 1.5f), new(5.2f, 2.2f, 1.5f)];

    /// <summary>How dark the room is while a great boss is there, from 0 to 1.</summary>
    const float Gloom = 0.5f;

    Actor? present;
    bool getsTired;

    /// <summary>The time left to beat him; below 0 there is no limit.</summary>
    public float SecondsLeft { get; set; }

    /// <summary>What is left of him, from 0 to 1.</summary>
    public float HpShare { get; set; }

    /// <summary>Whoever has stood for a while was a match for the party.</summary>
    public bool IsWorthy { get; private set; }

    public void Begin(Actor boss, EnemyModel enemy)
    {
        var isGreat = enemy.IsGreat;
        var isMatch = enemy.Meeting != Meeting.Again;
        (speech.HasBoss, speech.HasGreatBoss) = (true, isGreat && isMatch);
        (present, IsWorthy) = (boss, false);
        getsTired = enemy.GetsTired;
        info.Announce(
            Localizer.GetString(
                isGreat ? "INGAME_EnemyInfoCanvas_DREADNEMESIS" : "INGAME_EnemyInfoCanvas_DREAD"),
            BannerSeconds);
        Darken(isGreat ? Gloom : 0);
        fight.After((float)enemy.Entrance.TotalSeconds, () =>
        {
            if (isGreat && boss == present)
                Quake();
            Smoulder(boss, isGreat);
        });
        if (isMatch)
            fight.After(UntilMusic, () =>
            {
                if (boss != present)
                    return;
                IsWorthy = true;
                if (isGreat)
                    Bgm.Interrupt("Boss");
            });
    }

    /// <param name="isTimeOver">Nobody has beaten him, and the player should know why he goes.</param>
    public void End(bool isTimeOver)
    {
        if (present is null)
            return;
        (present, IsWorthy, speech.HasBoss, speech.HasGreatBoss) = (null, false, false, false);
        Darken(0);
        Bgm.Resume("Boss");
        if (!isTimeOver)
            return;
        Humble();
        // A great boss comes back with some of his wounds healed, and the player hears how many.
        var (left, back) = (Percent(HpShare), Percent(InGameEnemyRunner.HealthOfWinner(HpShare)));
        var words = getsTired && left < back ? "INGAME_BossFailed_TIRED"
            : HpShare <= Close ? "INGAME_BossFailed_CLOSE" : "INGAME_BossFailed_AGAIN";
        speech.Say(new("hourglass", Localizer.GetStringFormat(words, left, back))
        {
            Turn = Saying.Rank.Answer, Colour = Skin.Wine.Low, IsImportant = true, IsOver = () => present is not null,
        });
    }

    /// <summary>Somebody who stands has something left.</summary>
    static float Percent(float share) => Math.Max(MathF.Round(100 * share), 1);

    /// <summary>The latest call counts: the next one may already come.</summary>
    void Darken(float to)
    {
        var (from, mine) = (fight.Battle.Dusk, present);
        if (from != to)
            fight.Play(0.5f, clock =>
            {
                if (present == mine)
                    fight.Battle.Dusk = float.Lerp(from, to, clock / 0.5f);
            });
    }

    /// <summary>A great one lands: the floor gives way to a wave of fire.</summary>
    void Quake()
    {
        LightFan.Open(fight, EnemyPicture.Breast, Menace, 14, 1.1f);
        Waves.Send(fight, Battle.MonsterPlace, 12, Ember);
        fight.After(0.15f, () => Waves.Send(fight, Battle.MonsterPlace, 16, Menace));
    }

    /// <summary>Before he goes he throws them all back.</summary>
    void Humble()
    {
        SE.Play(SEType.PartyBeaten);
        fight.Shake(.012f, 0.8f);
        Waves.Send(fight, EnemyPicture.Breast, 14, Menace);
        foreach (var hero in fight.Battle.Heroes.OfType<Actor>())
            hero.Do(Act.Hurt, fight.Now);
        PartyLeaps.Toss(fight, 0.6f);
        fight.Play(1.2f, clock =>
        {
            foreach (var edge in Edges)
                fight.Sparks.Add(new(edge, 9, Menace, 1 - clock / 1.2f));
        });
    }

    /// <summary>A second, and the next one if he still stands.</summary>
    void Smoulder(Actor boss, bool isGreat) => fight.Play(1, clock =>
    {
        if (boss != present)
            return;
        if (clock >= 1)
        {
            Smoulder(boss, isGreat);
            return;
        }
        var count = isGreat ? 16 : 8;
        for (var i = 0; i < count; i++)
        {
            var (turn, part) = Motes.Beat(fight, i, count, seconds: 1.9f);
            var aside = 1.9f * MathF.Sin(turn * 1.7f + i * 2.4f) + .25f * MathF.Sin(fight.Now * 3 + i);
            fight.Sparks.Add(new(
                Battle.MonsterPlace + new Vector3(aside, .2f + 3.4f * part, 1.1f), .2f + .1f * (i % 3), Ember,
                1.3f * Ease.Arch(part)));
        }
        // One beat a second, like the figures of the clock.
        if (SecondsLeft is > 0 and < Pressing && !fight.IsCalm)
            foreach (var edge in Edges)
                fight.Sparks.Add(new(edge, 7, Menace, 0.9f * Ease.Arch(SecondsLeft % 1)));
        if (isGreat)
            fight.Sparks.Add(new(
                Battle.MonsterPlace + new Vector3(0, 2, -1), 7, Menace, 0.9f + 0.2f * MathF.Sin(fight.Now * 4)));
    });
}
