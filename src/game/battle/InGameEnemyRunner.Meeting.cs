namespace OSTREL.InGame;

/// <summary>
/// A great boss is an event, however strong the party is. Whom it has never met calls his blow and strikes into the air
/// first; no sand runs yet and nobody is hurt, so a weak party loses nothing. Then he stands for some seconds at least.
/// Whoever has been beaten greets it. Any other boss whom nobody has beaten yet stands at least for a moment, and
/// whatever would fall unseen at the first blow shows itself once.
/// </summary>
public sealed partial class InGameEnemyRunner
{
    /// <summary>Whoever would fall sooner does not try any more.</summary>
    const int SecondsOfMatch = 3;

    /// <summary>So many seconds of blows the very first one takes. Nobody is up for all of his pride.</summary>
    const float SecondsOfFirstFight = 5.6f;

    /// <summary>
    /// Of the time that there is for a boss. Who strikes along but lets his friends sleep misses him by a hair. A party
    /// that fights alone is left to chance.
    /// </summary>
    const float ShareOfTime = 1.07f, ShareAlone = 0.94f;

    /// <summary>
    /// So much of what the player's skills can bring now he stands more: whoever has them shall need some, and with all
    /// of them he is still there for about a third of the time.
    /// </summary>
    const double ShareOfSkills = 0.3;

    /// <summary>So much of it whoever knows him needs, unless he has outgrown him.</summary>
    const float ShareOfKnown = 0.5f;

    /// <summary>
    /// Of what he had left a winner has so much the next time, whatever the party does meanwhile: the player is told.
    /// </summary>
    const float ShareOfWinner = 0.5f;

    /// <summary>
    /// Even if he has lost nearly all of it, there shall be a fight: so much of his health he gets back, or most of
    /// what the party has just taken from him if that is less.
    /// </summary>
    const float LeastOfWinner = 0.3f, ShareOfDealt = 0.8f;

    /// <summary>With how much of his health a winner comes back.</summary>
    /// <param name="left">Of it.</param>
    /// <param name="first">With which he had come.</param>
    internal static float HealthOfWinner(float left, float first) =>
        Math.Max(left * ShareOfWinner, Math.Min(LeastOfWinner, (first - left) * ShareOfDealt));

    static Meeting MeetingOf(World world, MonsterData monster)
    {
        var (enemy, known) = (Run.Of(world).Enemy, new Acquaintance(monster.Id));
        var strike = StrikeOf(world, enemy.IsBoss);
        if (!enemy.IsGreat)
            return !known.HasMet && !known.HasPosed && enemy.Hp <= strike
                ? Meeting.InPassing : Meeting.Usual;
        return !known.HasMet ? Meeting.First
            : !IsRoomNew(world) && enemy.Hp <= strike * SecondsOfMatch ? Meeting.Again
            : Meeting.Usual;
    }

    /// <summary>Nobody has beaten the boss of this room yet.</summary>
    static bool IsRoomNew(World world)
    {
        var (floor, room) = (Run.Of(world).Floor, Run.Of(world).Room);
        return InGameStageRunner.CheckChangeDeepestRoom(
            floor.Floor, room.RoomIndexInFloor, floor.DeepestReachFloor, floor.DeepestReachRoom);
    }

    /// <summary>He stays as strong as he was on that day, for the party to see how it grows.</summary>
    static void Challenge(World world, MonsterData boss)
    {
        var health = LargeNumber.Max(
            Run.Of(world).Enemy.MaxHp, HealthForMatch(world.AsReadOnly(), boss) * NeedOfSkills(world.AsReadOnly()));
        new Acquaintance(boss.Id).Health = health;
        world.Entities.InspectFirst<EnemyState>((ref enemy) =>
            (enemy.IsStranger, enemy.IsMatch, enemy.Hp, enemy.MaxHp) = (true, true, health, health));
    }

    static void Recall(World world, MonsterData boss)
    {
        var usual = Run.Of(world).Enemy.MaxHp;
        var (hp, whole) = HealthOfKnown(world.AsReadOnly(), boss, usual);
        if (whole <= usual)
            return;
        // Of a boss whom the party has outgrown nobody would understand why his bar is nearly empty.
        var isMatch = !new Acquaintance(boss.Id).IsBeaten;
        if (!isMatch)
            whole = hp;
        world.Entities.InspectFirst<EnemyState>((ref enemy) =>
            (enemy.IsMatch, enemy.IsTired, enemy.Hp, enemy.MaxHp) = (isMatch, hp < whole, hp, whole));
    }

    /// <summary>
    /// Whoever has been met before has not recovered further than for a fair fight, whether he has won or lost.
    /// </summary>
    /// <param name="usual">What the room gives him, and the least that he has.</param>
    internal static (LargeNumber Hp, LargeNumber Whole) HealthOfKnown(
        ReadOnlyWorld world, MonsterData boss, LargeNumber usual)
    {
        var whole = new Acquaintance(boss.Id).Health;
        if (whole <= usual)
            return (usual, usual);
        var winner = Run.Of(world).Enemy.Winner;
        var hp = winner.Id == boss.Id
            ? whole * HealthOfWinner((float)(winner.Hp / whole), (float)(winner.HpAtFirst / whole))
            : LargeNumber.Min(HealthForMatch(world, boss) * ShareOfKnown, whole);
        return (LargeNumber.Max(hp, usual), whole);
    }

    static LargeNumber StrikeOf(World world, bool isBoss) =>
        Strikes.OfAll(Rules.Of(world), world.Entities.AsReadOnly(), areWhole: false)
        * InGameBattleRunner.GetEnemyDamageMultiplier(Rules.Of(world), isBoss);

    /// <summary>
    /// A stranger is a match for whoever comes, so that each blow takes from him what stands over his head. Whoever
    /// strikes along needs a little more than the time, unless he wakes his friends or uses a skill.
    /// </summary>
    static LargeNumber HealthForMatch(ReadOnlyWorld world, MonsterData boss)
    {
        var (rules, entities) = (Rules.Of(world), world.Entities);
        var pace = Run.Of(world).Player.PaceAt(Frames.Current.Time);
        var strike = Strikes.OfAll(rules, entities, areWhole: false);
        var tap = pace * rules.TotalTapDamage(Run.Of(world).Player.Level, strike, ceiling: false);
        if (IsFirstGreat(world))
            return LargeNumber.Ceiling(
                (strike + tap) * SecondsOfFirstFight
                * InGameBattleRunner.GetEnemyDamageMultiplier(rules, isBoss: true));
        var seconds = rules.NemesisTimerDuration(Pace.BossSeconds) * (pace > 0 ? ShareOfTime : ShareAlone);
        var party = Strikes.PerSecond(rules, entities) * BossFight.SecondsOfParty(boss, seconds, FormationOf(entities));
        return LargeNumber.Ceiling(
            (party + tap * seconds) * Pace.AverageFactor(rules, isBoss: true) / rules.LentStrength()
            * StaminaOf(boss));
    }

    /// <summary>If all had the same, each fight would be won or lost in its last second.</summary>
    static float StaminaOf(MonsterData boss) => 1 - 0.06f * (boss.Id % 4);

    /// <summary>A party that fights alone has nobody who would use them.</summary>
    static double NeedOfSkills(ReadOnlyWorld world) =>
        IsFirstGreat(world) || Run.Of(world).Player.PaceAt(Frames.Current.Time) <= 0
            ? 1
            : 1 + ShareOfSkills * (SkillGain.Of(world, world.Entities.First<MpState>().Unwrap(mp => mp.Mp, 0)) - 1);

    static bool IsFirstGreat(ReadOnlyWorld world) => Run.Of(world).RoomTotal <= FloorInfoData.RoomsPerGreatBoss;

    /// <summary>Whom the last strike has taken along in passing still has his say. Strangers keep theirs.</summary>
    static Command HearFallen(World world)
    {
        var (floor, splash) = (Run.Of(world).Floor, Run.Of(world).Splash);
        foreach (var room in splash.KillBoss.Skip(splash.IsFirstKillBoss ? 1 : 0))
        {
            var place = room - FloorInfoData.CalculateCurrentRoom(floor.Floor, 0);
            if (FloorInfoData.HasGreatBoss((int)room)
                && InGameStageRunner.RoomOf(floor.FloorId, place) is { } where
                && BossFight.BossOf(where) is var boss
                && new Acquaintance(boss.Id).HasMet)
                return Dispatch.Just(_ => new GuestComesMessage(boss, Meeting.Again));
        }
        return Command.None;
    }

    /// <summary>Ends when he has struck.</summary>
    async Task ShowBlow(MonsterData monster, TimeSpan time)
    {
        if (!MasterData.MonsterAttack.TryGetData(monster.AttackPattern1Id, out var blow))
            return;
        await Showing.OrWithout(() =>
        {
            view.AnnounceAttack(Localizer.GetString(blow.Name), (float)time.TotalSeconds);
            return Frames.Current.Delay(time);
        });
    }
}
