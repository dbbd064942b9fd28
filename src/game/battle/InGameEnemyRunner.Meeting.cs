namespace OSTREL.InGame;

/// <summary>
/// A great boss is an event, however strong the party is. When it meets him for the first time, he shows his blow
/// before the fight begins: no time runs and nobody is hurt, so a weak party loses nothing. He also has enough health
/// for an even fight. Once beaten he greets a party that would beat him at once. Any other monster that would fall
/// unseen at the first blow stands still for a moment, once.
/// </summary>
public sealed partial class InGameEnemyRunner
{
    /// <summary>A great boss greets a party that would fell him with so many blows of everybody.</summary>
    const int BlowsOfEasyWin = 3;

    /// <summary>
    /// The first great boss of a dungeon has the health that party and player deal in so many seconds. These are fewer
    /// than <see cref="SecondsOfPride"/>, for his blow keeps fighters on the floor meanwhile.
    /// </summary>
    const float SecondsOfFirstFight = 5.6f;

    /// <summary>
    /// How long an even fight against a great boss takes, as a share of the time that there is for it. With a player
    /// who taps it is slightly too long, unless he wakes fighters or uses a skill. Without one the party may win or
    /// lose.
    /// </summary>
    const float ShareOfTime = 1.07f, ShareAlone = 0.94f;

    /// <summary>
    /// A great boss gets more health at the first meeting if the player has skills: this share of the damage that they
    /// would add. So some of them are needed, and even against all of them he stands for nearly half of the time.
    /// </summary>
    const double ShareOfSkills = 0.4;

    /// <summary>The strikes a second of a player who means it.</summary>
    const float BusyHand = 4;

    /// <summary>
    /// A great boss whom the party has met before has at most this share of the health for an even fight, but never
    /// less than any boss so deep in the dungeon.
    /// </summary>
    const float ShareOfKnown = 0.5f;

    /// <summary>
    /// The share of his wounds that heals while a great boss who has won takes a rest. With none the next try would be
    /// a gift, with all of them the player's blows would have been for nothing.
    /// </summary>
    const float HealedByRest = 0.2f;

    /// <summary>
    /// The health with which a great boss comes back who had so much left when he won. Both are shares of his full
    /// health. The player is told so, and it holds however strong the party becomes meanwhile.
    /// </summary>
    internal static float HealthOfWinner(float left) => left + (1 - left) * HealedByRest;

    static Meeting MeetingOf(World world, MonsterData monster)
    {
        var (enemy, known) = (Run.Of(world).Enemy, new Acquaintance(monster.Id));
        var strike = StrikeOf(world, enemy.IsBoss);
        if (!enemy.IsGreat)
            return !known.HasMet && !known.HasPosed && enemy.Hp <= strike
                ? Meeting.InPassing : Meeting.Usual;
        return !known.HasMet ? Meeting.First
            : !IsRoomNew(world) && enemy.Hp <= strike * BlowsOfEasyWin ? Meeting.Again
            : Meeting.Usual;
    }

    /// <summary>Nobody has beaten the boss of this room yet.</summary>
    static bool IsRoomNew(World world)
    {
        var (floor, room) = (Run.Of(world).Floor, Run.Of(world).Room);
        return InGameStageRunner.CheckChangeDeepestRoom(
            floor.Floor, room.RoomIndexInFloor, floor.DeepestReachFloor, floor.DeepestReachRoom);
    }

    /// <summary>
    /// Gives a great boss whom the party meets for the first time the health for an even fight. He keeps it for later
    /// fights, so that the player sees how his party has grown.
    /// </summary>
    static void Challenge(World world, MonsterData boss)
    {
        var (run, last) = (Run.Of(world), HealthOfLast(world));
        var health = HealthForStranger(world, boss, PaceOf(world));
        // Against a hand at rest he would have less than the one before him, and nobody would fear the next.
        if (health < last)
            health = LargeNumber.Max(health, LargeNumber.Min(last, HealthForStranger(world, boss, BusyHand)));
        health = LargeNumber.Max(run.Enemy.MaxHp, health);
        new Acquaintance(boss.Id).Health = health;
        world.Entities.InspectFirst<EnemyState>((ref enemy) =>
            (enemy.IsStranger, enemy.IsMatch, enemy.Hp, enemy.MaxHp) = (true, true, health, health));
    }

    /// <summary>
    /// The player's strikes a second. Whoever has just spent his gold in the tabs strikes again in a moment, and has
    /// his skills.
    /// </summary>
    static float PaceOf(ReadOnlyWorld world) => Math.Max(
        Run.Of(world).Player.PaceAt(Frames.Current.Time), (float)AdviceRunner.State.Of(world).UsualPace);

    static LargeNumber HealthForStranger(World world, MonsterData boss, float pace) =>
        HealthForMatch(world, boss, pace) * NeedOfSkills(world, pace);

    /// <summary>What the great boss before this one had; 0 if there was none.</summary>
    static LargeNumber HealthOfLast(World world)
    {
        var (room, dungeon) = ((int)Run.Of(world).RoomTotal, MasterData.Dungeon.GetData(Run.DungeonOf(world)));
        return dungeon.IsMain && room > FloorInfoData.RoomsPerGreatBoss
            ? new Acquaintance(BossFight.BossOf(room - FloorInfoData.RoomsPerGreatBoss).Id).Health
            : 0;
    }

    static void Recall(World world, MonsterData boss)
    {
        var (hp, whole) = HealthOfKnown(world, boss, Run.Of(world).Enemy.MaxHp);
        // A boss whom the party has beaten comes with a full bar: nobody would understand a nearly empty one. If he has
        // won since, the player was told how much of it is left.
        var isMatch = !new Acquaintance(boss.Id).IsBeaten;
        if (!isMatch && Run.Of(world).Enemy.Winner.Id != boss.Id)
            whole = hp;
        world.Entities.InspectFirst<EnemyState>((ref enemy) =>
            (enemy.IsMatch, enemy.IsTired, enemy.Hp, enemy.MaxHp) = (isMatch, hp < whole, hp, whole));
    }

    /// <summary>
    /// What a great boss has now whom the party has met before, and what he has when he is well. Whether he has won or
    /// lost, he has not recovered further than for a fair fight.
    /// </summary>
    /// <param name="usual">The health of any boss so deep in the dungeon, and the least with which he begins.</param>
    internal static (LargeNumber Hp, LargeNumber Whole) HealthOfKnown(
        ReadOnlyWorld world, MonsterData boss, LargeNumber usual)
    {
        var whole = LargeNumber.Max(new Acquaintance(boss.Id).Health, usual);
        var winner = Run.Of(world).Enemy.Winner;
        var match = HealthForMatch(world, boss, PaceOf(world));
        // Whoever has nearly beaten him is not to begin all over again.
        if (winner.Id == boss.Id)
        {
            whole = winner.Whole > 0 ? winner.Whole : whole;
            return (whole * HealthOfWinner((float)(winner.Hp / whole)), whole);
        }
        return whole <= usual ? (usual, usual)
            : (LargeNumber.Max(LargeNumber.Min(match * ShareOfKnown, whole), usual), whole);
    }

    static LargeNumber StrikeOf(World world, bool isBoss) =>
        Strikes.OfAll(Rules.Of(world), world.Entities, areWhole: false)
        * InGameBattleRunner.GetEnemyDamageMultiplier(Rules.Of(world), isBoss);

    /// <summary>
    /// What a great boss needs for an even fight against the party as it is now, and against the player's taps. He
    /// really has these hit points, so that each blow takes from him what its number says.
    /// </summary>
    /// <param name="pace">The player's strikes a second.</param>
    static LargeNumber HealthForMatch(ReadOnlyWorld world, MonsterData boss, float pace)
    {
        var (rules, entities) = (Rules.Of(world), world.Entities);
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

    /// <summary>
    /// Differs from boss to boss by up to 18 %, or each even fight would be won or lost in its last second.
    /// </summary>
    static float StaminaOf(MonsterData boss) => 1 - 0.06f * (boss.Id % 4);

    /// <summary>
    /// How many times the health for an even fight the player's skills call for. A party that fights alone has nobody
    /// who would use them.
    /// </summary>
    static double NeedOfSkills(ReadOnlyWorld world, float pace) => !IsFirstGreat(world) && pace > 0
        ? 1 + ShareOfSkills * (SkillGain.Of(world, MpFor(world), pace) - 1)
        : 1;

    /// <summary>Whoever has used his MP just before, and has a drink, would fell him in a moment.</summary>
    static LargeNumber MpFor(ReadOnlyWorld world)
    {
        var mp = world.Entities.First<MpState>().WithDefault(default);
        return PlayerInfoUIRunner.HasDrink(world) ? LargeNumber.Max(mp.Mp, mp.MaxMp * 0.5) : mp.Mp;
    }

    static bool IsFirstGreat(ReadOnlyWorld world) => Run.Of(world).RoomTotal <= FloorInfoData.RoomsPerGreatBoss;

    /// <summary>
    /// A strike that goes on into the next rooms may kill a great boss who has not even appeared. If the party knows
    /// him, he greets it all the same.
    /// </summary>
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
}
