using System.Numerics;

namespace OSTREL.InGame;

/// <summary>The monster: slides in, flinches, strikes back, and burns away while its gold flies.</summary>
public sealed class EnemyPicture : IEnemyView
{
    /// <summary>For so long a great boss waits outside while a window hides the fight.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    /// <summary>The next room comes so much later after a worthy victory over a great boss.</summary>
    static readonly TimeSpan Joy = TimeSpan.FromSeconds(2.2);

    /// <summary>
    /// For so long the name and the empty bar of a fallen enemy stay. The next one takes their place sooner, unless the
    /// party goes on to another room.
    /// </summary>
    const float MemorySeconds = 0.5f;

    /// <summary>For so long no call takes the place of an enemy's name, for nobody has read that yet.</summary>
    const float SecondsForName = 3;

    /// <summary>Between the numbers beside the enemy and whatever limits their line.</summary>
    const float Gap = 28;

    /// <summary>
    /// On the small stage, numbers beside a boss have room from the fighters' hats to his crown. Both stand here as
    /// places from the left on the canvas.
    /// </summary>
    internal const float Hats = 516, Crown = 970;

    /// <summary>The room for numbers beside the enemy on the large stage: no fighter leaps so high.</summary>
    static readonly SKRect Air = new(220, 560, 715, 720);

    /// <summary>The height of the line for numbers on the small stage, between hit points and heads.</summary>
    const float LineHeight = 62;

    /// <summary>So many times as high it is while it strikes.</summary>
    const float Reared = 1.15f;

    internal static readonly Vector3 Breast = Battle.MonsterPlace + new Vector3(-.75f, 1.5f, 1.3f);

    /// <summary>From here its gold bursts, and falls on no fighter.</summary>
    internal static readonly Vector3 Heart = Battle.MonsterPlace + new Vector3(-.1f, 1.4f, .5f);

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly MonsterMoves moves;
    readonly BossPresence boss;
    readonly EnemyLights lights;
    readonly EnemyInfoUI info = new();
    readonly TriumphBanner triumph;
    readonly Random dice = new();
    readonly HitNumbers numbers = new();
    object? call; // of a blow that is still to come
    string? lastCall;
    Motion? fading;
    LargeNumber whole; // all its hit points
    float hardest; // the largest part of them that one blow has taken
    float metAt;
    bool isTimed;

    public EnemyPicture(FightPicture fight, InGameLayout layout)
    {
        (this.fight, this.layout, moves, lights) = (fight, layout, new(fight), new(fight));
        (boss, triumph) = (new(fight, info, layout.Speech), new(fight));
        layout.Hud.Add(info);
        layout.Hud.Add(triumph);
        layout.Blows.Add(numbers);
    }

    Actor? Monster => fight.Battle.Monster;

    bool IsSeen => layout.Hud.Screen is not { } screen
        || (ScreenManager.IsLoaded() && !AttentionRunner.IsCovered(screen));

    public async Task<bool> UntilSeen(CancellationToken cancel)
    {
        if (IsSeen)
            return false;
        var end = Frames.Current.RealTime + Patience;
        if (Monster is null)
            ShowInfo(false);
        await Frames.Current.WaitUntil(() => Frames.Current.RealTime > end || IsSeen, cancel);
        return IsSeen;
    }

    public Task Enter(EnemyModel enemy)
    {
        Remove();
        var monster = fight.Battle.Monster = fight.Battle.Meet(StageArt.MonsterModel(enemy.Design));
        (isTimed, hardest, metAt) = (enemy.IsBoss, 0, fight.Now);
        ShowInfo(true);
        moves.Enter(monster, enemy);
        SE.Play(enemy.IsBoss ? SEType.PopBossEnemy : SEType.PopNormalEnemy);
        if (enemy.IsBoss)
            boss.Begin(monster, enemy);
        StrikeNowAndThen(monster);
        return Task.CompletedTask;
    }

    public async Task Die(EnemyDeath death)
    {
        SE.SelectSeStop(SEType.EnemyAttack);
        SE.Play(SEType.DeadEnemy);
        Hush();
        var isTriumph = death.IsGreat && boss.IsWorthy;
        // A boss who has hardly stood is overwhelmed, and any other enemy who has lost much to one blow.
        var isOverwhelmed = death.IsBoss ? !boss.IsWorthy : hardest is 0 or > 0.4f;
        boss.End(isTimeOver: false);
        if (Monster is { } monster)
        {
            moves.Fall(monster, death.IsBoss, isOverwhelmed);
            if (layout.IsPanelLow && !death.IsBoss)
                numbers.MakeWay();
            fight.Hold(isTriumph ? 0.4f : death.IsBoss ? 0.2f : isOverwhelmed ? 0.12f : 0.08f);
            lights.Burst(death.IsBoss);
            if (isOverwhelmed)
                lights.Overwhelm(monster);
            if (death.IsGreat)
                moves.Crash();
            if (death.HasCoins)
                fight.After(MonsterMoves.StandSeconds, () => Drops.Gold(
                    fight, Heart, death.IsGreat ? 170 : death.IsBoss ? 60 : isOverwhelmed ? 20 : 10,
                    death.IsGoldenTouch));
            if (death.HasEventPoints)
                Drops.EventPoints(
                    fight, layout.Fight, Breast,
                    death.IsMiniBoss ? EventPoints.Boss : death.IsBoss ? EventPoints.GreatBoss : EventPoints.Enemy);
            if (death.IsBoss)
                Celebrate(isTriumph, death.IsGreat);
        }
        var rest = isTriumph ? death.Duration + Joy : death.Duration;
        if (isTriumph)
        {
            ShowInfo(false);
            numbers.Hush();
            triumph.Show(boss.SecondsLeft, (float)rest.TotalSeconds);
        }
        await Frames.Current.Delay(rest);
        // After a boss the party goes on to another room.
        fight.After(death.IsBoss ? 0 : MemorySeconds, () => ShowInfo(Monster is not null && !isTriumph));
    }

    public void Remove()
    {
        Hush();
        numbers.Forget();
        lastCall = null;
        boss.End(isTimeOver: boss.SecondsLeft == 0);
        if (Monster is { IsReady: true, Burnt: 0 } monster)
            moves.LeapAway(monster);
        fight.Battle.Monster = null;
    }

    public void Show(EnemyLook look)
    {
        info.Show(look);
        (boss.SecondsLeft, boss.HpShare) = (look.SecondsLeft, look.HpShare);
        if (look.HpShare > 0)
            whole = look.Hp / look.HpShare;
    }

    public void ShowHit(EnemyHit hit)
    {
        if (hit.Damage <= 0)
        {
            ShowMiss(); // he will not give way yet
            return;
        }
        if (hit.IsMirrorBlade)
            SE.Play(SEType.MeleeAttack);
        numbers.Show(hit, whole, FindRoom());
        var weight = Weigh(hit.Damage);
        lights.ShowHit(hit, weight);
        Flinch((hit.IsCrit ? 0.5f : 0.25f) + 0.4f * weight);
    }

    public void ShowPartyHit(LargeNumber damage)
    {
        numbers.ShowParty(damage, FindRoom());
        if (Weigh(damage) is > 0.1f and var weight)
            Flinch(0.15f + 0.5f * weight);
    }

    public void AnnounceAttack(string name, float seconds)
    {
        Hush();
        if (Monster is not { } monster)
            return;
        SE.Play(SEType.EnemyAttack);
        var announced = call = new();
        // Some strike every few seconds, and the call stands where their name was.
        if (lastCall != name && fight.Now - metAt >= SecondsForName)
        {
            info.Call(Localizer.GetStringFormat("INGAME_EnemyInfoCanvas_CALL", name), seconds);
            layout.Speech.Hush(seconds);
            lastCall = name;
        }
        fight.Play(seconds, clock =>
        {
            if (call != announced)
                return;
            if (clock < seconds)
                CalledBlow.Gather(fight, Breast, clock / seconds);
            else
                Strike(monster);
        });
    }

    public void Strike()
    {
        if (call is not null && Monster is { Burnt: 0 } monster)
            Strike(monster);
    }

    public void ShowMiss()
    {
        if (Monster is { IsReady: true } monster)
            lights.GlanceOff(monster);
    }

    /// <summary>
    /// Strikes somebody down, with the blow that was called, if there is one. Returns in how many seconds it lands.
    /// </summary>
    public float Deliver()
    {
        Strike();
        return Monster is { Burnt: 0, Act: Act.Swing } monster
            ? MathF.Max(0, monster.Since + Blows.UntilHit - fight.Now)
            : 0;
    }

    /// <summary>Somebody has hit it. It cannot both flinch and strike.</summary>
    /// <param name="push">How far that drives it back.</param>
    public void Flinch(float push)
    {
        if (Monster is not { Burnt: 0 } monster)
            return;
        moves.Push(monster, push);
        if (!IsBusy(monster))
            monster.Do(Act.Hurt, fight.Now);
    }

    /// <summary>Returns which part of the enemy it takes, from 0 to 1.</summary>
    float Weigh(LargeNumber damage)
    {
        var part = whole > 0 ? (float)Math.Min((double)(damage / whole), 1) : 0;
        hardest = MathF.Max(hardest, part);
        return part;
    }

    HitNumbers.Room FindRoom()
    {
        var feet = fight.Find(Battle.MonsterPlace);
        if (layout.IsPanelLow)
            return new(feet.X, feet.Y - (Monster is { } monster ? Reach(monster) : 0), Air);
        // Above the high panel only the line under the hit points is free.
        var (left, right) = isTimed
            ? (Hats, Crown)
            : (EnemyInfoUI.Start, layout.RightMenu.ToCanvas(SKPoint.Empty).X);
        return new(feet.X, Head: 0, new(
            left + Gap, InGameLayout.EnemyInfoFoot - LineHeight, right - Gap, InGameLayout.EnemyInfoFoot));
    }

    /// <summary>How high it is on the canvas. Whoever strikes rears up.</summary>
    float Reach(Actor monster) => fight.HeightOf(monster) * (IsStriking(monster) ? Reared : 1);

    void Strike(Actor monster)
    {
        Hush();
        monster.Do(Act.Swing, fight.Now);
        fight.After(Blows.UntilHit, () => CalledBlow.Release(fight, Breast));
    }

    bool IsStriking(Actor monster) => monster.Act == Act.Swing && fight.Now - monster.Since < Blows.AttackSeconds;

    bool IsBusy(Actor monster) =>
        IsStriking(monster) || (monster.Act == Act.Hurt && fight.Now - monster.Since < 0.2f);

    void Celebrate(bool isTriumph, bool isGreat)
    {
        fight.Shake(isTriumph ? .016f : .01f, isTriumph ? 1 : 0.7f);
        if (isTriumph)
        {
            Feast.Begin(fight);
            return;
        }
        fight.After(0.4f, () => PartyLeaps.Cheer(fight));
        if (isGreat)
            SE.Play(SEType.Reward, 0.4f);
    }

    /// <summary>The enemy strikes back now and then. These blows hurt no one for long.</summary>
    void StrikeNowAndThen(Actor monster) => fight.After(2.4f + dice.NextSingle() * 2, () =>
    {
        if (monster != Monster || monster.Burnt > 0)
            return;
        if (call is null)
        {
            monster.Do(Act.Swing, fight.Now);
            fight.After(Blows.UntilHit, () => fight.Battle.Victim?.Do(Act.Hurt, fight.Now));
        }
        StrikeNowAndThen(monster);
    });

    void ShowInfo(bool isThere)
    {
        fading?.Stop();
        fading = info.FadeTo(isThere ? 1 : 0, 0.15f);
    }

    void Hush()
    {
        info.Hush();
        call = null;
    }
}
