using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace Balance;

/// <summary>Plays the dungeon room by room, with the pace of the real fight.</summary>
/// <param name="finds">The relics that the player will find first; without any, chance decides.</param>
sealed partial class Journey(Player player, params IEnumerable<uint> finds)
{
    const int RoomsPerFloor = FloorInfoData.RoomsPerFloor, FirstWayHome = 50;

    /// <summary>By this room the lessons have led everybody to his first chests.</summary>
    const int FirstChests = 7;

    const double MinutesInTown = 1.5, HurriedMinutesInTown = 0.5;

    /// <summary>As the adviser tells him, the player goes home when each of the last rooms has taken longer.</summary>
    const double SlowSeconds = Adviser.SecondsOfSlowRoom;
    const int LastRooms = 3;

    /// <summary>How many seconds the player saves for something better.</summary>
    const double Patience = 45;

    /// <summary>When a newcomer has done what each of the first tasks asks for, and is paid for it.</summary>
    static readonly double[] TaskMinutes = [1, 2.5, 4];

    /// <summary>When a newcomer has done enough of the first steps to furnish a room.</summary>
    const double HouseMinute = 7;

    readonly Guild guild = new(player.Party, player.Mastery, player.Stars, player.Luck) { Finds = new(finds) };
    readonly Queue<(double Second, int Gold)> tasks = new(MasterData.TutorialDatas.GetAll()
        .Where(task => task.Reward > 0).Zip(TaskMinutes, (task, minute) => (minute * 60, task.Reward)));
    readonly Queue<uint> chests = [];
    readonly Random dice = new(player.Luck);
    readonly int lastRoom = MasterData.GameIntSetting.GetDataByLabel("FLOOR_MAX") * RoomsPerFloor;
    readonly int practice = MasterData.GameIntSetting.GetDataByLabel("LOOP_BATTLE");
    int room = 1, startRoom = 1, deepest = 1, deepestReturn, wayHome = FirstWayHome;
    int lamps = 1, skills;
    uint keys;
    int firstPoints = player.FirstSkillPoints;
    double mp, runStart, lastRoomAt;
    LargeNumber found, fought;
    double openedAt, wonAt, nextLook;
    double? matchedAt;
    bool isLooking = true;

    /// <param name="ChestMinutes">When the fight had brought as much gold as the chests; null if none held any.</param>
    public sealed record Run(
        int Number, double Minutes, int FromRoom, int ToRoom, LargeNumber Points, double? ChestMinutes);

    /// <param name="Seconds">How long the boss stood.</param>
    /// <param name="Awake">How long the boss would stand if all friends were awake all the time.</param>
    /// <param name="Practice">How many seconds the party had to get better first.</param>
    public readonly record struct GreatBoss(int Room, double Seconds, double Awake, double Practice);

    Rules Rules => guild.Rules;

    public double Seconds { get; private set; }
    public int Deepest => deepest;
    public int Relics => guild.Relics;
    public int Lamps => lamps;

    /// <summary>How many rooms the party has entered while the player was looking.</summary>
    public int RoomsSeen { get; private set; }

    /// <summary>How long the player has waited for the next great boss in rooms that had nothing new for him.</summary>
    public double SecondsInSlowRooms { get; private set; }
    public List<Run> Runs { get; } = [];
    public List<(double Minute, int Room)> Rooms { get; } = [(0, 1)];
    public List<(double Minute, int Room, string What)> News { get; } = [];

    /// <summary>
    /// The great bosses of the first hour. One that falls at once is no event, and where waking the friends saves no
    /// time nobody does.
    /// </summary>
    public List<GreatBoss> GreatBosses { get; } = [];

    /// <summary>Who dealt how much of all damage. Nobody raises friends who do not count, nor himself.</summary>
    public List<(double Minute, LargeNumber Gold, int Level, Shares Shares)> Shares { get; } = [];

    /// <summary>By day, in minutes: how long a looking player has seen the same room at most.</summary>
    public List<double> LongestStays { get; } = [];

    /// <summary>The first session has no end of its own; from the next day on the player has a rhythm.</summary>
    public void PlayDay(int day, double firstSessionMinutes)
    {
        var end = day * 86400.0;
        LongestStays.Add(0);
        if (day == 1)
            Present("start");
        Present(Chests.Daily(day));
        Play(Seconds + 60 * (day == 1 ? firstSessionMinutes : player.LookingMinutesADay), true);
        Play(Math.Min(Seconds + 3600 * player.BackgroundHoursADay, end), false);
        Sleep(end - Seconds);
    }

    void Present(string when)
    {
        foreach (var chest in Chests.PresentsOf(when).Where(thing => thing.Type == "item_box"))
            for (var left = chest.Num; left > 0; left--)
                chests.Enqueue(chest.Id);
    }

    void Play(double until, bool looking)
    {
        (isLooking, lastRoomAt) = (looking, Seconds);
        if (fought == 0)
            openedAt = wonAt = Seconds; // the chests' gold could not be spent before
        while (Seconds < until)
            PlayRoom(until);
    }

    void Sleep(double seconds)
    {
        if (seconds <= 0)
            return;
        var reward = IdleReward.Of(
            Rules, TimeSpan.FromSeconds(seconds), room, lastRoom, guild.MonsterDamage,
            guild.BossDamage);
        Seconds += seconds;
        Win(reward.Gold);
        Enter(room + reward.Rooms);
    }

    bool IsHurried => isLooking && Seconds >= (player.HurriesFrom - 1) * 86400.0;

    void PlayRoom(double until)
    {
        if (room >= wayHome && (IsHurried || (MayGoHome && IsSlow)))
        {
            ReturnToTown();
            return;
        }

        var hp = Rules.EnemyHp(room, false);
        var bossHp = Rules.EnemyHp(room, true);
        var baseGold = Rules.BaseGold(hp, room);
        var gold = LargeNumber.Max(Rules.MonsterGoldDrop(baseGold), 1);
        var monsters = Rules.MaxEnemyCount(room, Rules.MonstersPerStage(0));

        var (wanted, ready) = (Shop(gold, hp), default(double?));
        for (var killed = 0; Seconds < until; killed++)
        {
            ready ??= killed >= monsters ? Seconds : null;
            if (killed >= monsters && Beats(bossHp, out var bossSeconds))
            {
                bossSeconds = WithEntrance(bossSeconds);
                if (FloorInfoData.HasGreatBoss(room) && Seconds < 3600)
                    GreatBosses.Add(new(room, bossSeconds, SecondsAwake(bossHp), Seconds - ready!.Value));
                Pass(bossSeconds + (room % RoomsPerFloor == 0 ? Pace.SecondsToNextFloor : Pace.SecondsToNextRoom));
                var isStranger = FloorInfoData.HasGreatBoss(room) && room >= deepest;
                Win(LargeNumber.Max(Rules.NemesisGoldDrop(baseGold), 1) * (isStranger ? 1 + BossFight.Savings : 1));
                Enter(Math.Min(room + RoomsForward(), lastRoom));
                return;
            }

            // When the boss is too strong, the party practises until something better can be bought.
            var each = SecondsForMonster(hp);
            if (MayGoHome && killed >= monsters && room >= wayHome && (IsSlow || killed >= practice))
            {
                ReturnToTown();
                return;
            }
            if (!isLooking && killed >= monsters || killed >= practice || each > until - Seconds)
            {
                var kills = Math.Min((until - Seconds) / each, Math.Max(practice - killed, 0));
                Pass(until - Seconds);
                Win(gold * Math.Floor(kills));
                return;
            }

            Pass(each);
            Win(gold);
            if (guild.Gold >= wanted)
                wanted = Shop(gold, hp);
        }
    }

    bool MayGoHome => isLooking && player.GoesHome && Runs.Count < player.MostReturns;

    bool IsSlow => Rooms.Count > LastRooms && Rooms[^(LastRooms + 1)].Minute * 60 >= runStart
        && Enumerable.Range(1, LastRooms).All(
            back => (Rooms[^back].Minute - Rooms[^(back + 1)].Minute) * 60 > SlowSeconds);

    /// <summary>Returns the gold at which it is worth looking again.</summary>
    LargeNumber Shop(LargeNumber gold, LargeNumber hp)
    {
        if (!isLooking)
            return LargeNumber.NaN;
        if (Seconds < nextLook)
            return 0;
        nextLook = Seconds + player.SecondsToLook;

        if (player.UsesSkills)
            guild.LearnSkills();
        var wanted = player.FollowsButtons
            ? guild.Press(gold / SecondsForMonster(hp))
            : guild.Shop(gold / SecondsForMonster(hp), player.TapsPerSecond, Patience);
        while (lamps < guild.Lamps)
            Tell($"lamp {++lamps}");
        while (skills < guild.Skills)
            Tell($"skill {++skills}");
        return wanted;
    }

    double SecondsForMonster(LargeNumber hp)
    {
        var hit = guild.MonsterDamage + Taps * guild.TapDamage(false);
        var seconds = Pace.SecondsFor(hp, hit);

        // A hit worth two monsters kills the follower too.
        return hit * 0.2 > hp * 2 ? seconds / (1 + Rules.SplashCount(
            MasterData.GameIntSetting.GetDataByLabel("SPLASH_COUNT_DEFAULT"))) : seconds;
    }

    double SecondsForBoss(LargeNumber hp, double limit) =>
        BossFight.Seconds(
            BossFight.BossOf(room), hp, guild.BossDamage, Taps * guild.TapDamage(true), limit,
            new(guild.Parties, guild.Lamps));

    double SecondsAwake(LargeNumber hp) => (double)(hp / (guild.BossDamage + Taps * guild.TapDamage(true)));

    double Taps => isLooking ? player.TapsPerSecond : 0;

    void Win(LargeNumber gold)
    {
        guild.Gold += gold;
        fought += gold;
        if (fought >= found)
            matchedAt ??= Seconds - (Seconds - wonAt) * (double)((fought - found) / gold); // a night comes at once
        wonAt = Seconds;
    }

    void Pass(double seconds)
    {
        Seconds += seconds;
        while (tasks.TryPeek(out var task) && task.Second <= Seconds)
            guild.Gold += tasks.Dequeue().Gold;
        if (firstPoints > 0 && Seconds >= HouseMinute * 60)
        {
            guild.SkillPoints += firstPoints;
            firstPoints = 0;
            guild.SpendPoints(deepest / RoomsPerFloor + 1);
        }
        var cap = (double)Rules.MaxMPCap(35 * guild.Skills);
        mp = Math.Min(mp + seconds / 60 * Rules.MPRegen(), cap);
    }

    void Enter(int next)
    {
        if (isLooking)
        {
            RoomsSeen++;
            if (next > room && !FloorInfoData.HasGreatBoss(room) && Seconds - lastRoomAt > SlowSeconds)
                SecondsInSlowRooms += Seconds - lastRoomAt;
            LongestStays[^1] = Math.Max(LongestStays[^1], (Seconds - lastRoomAt) / 60);
        }
        (room, bossHealth, lastRoomAt) = (next, 1, Seconds);
        if (isLooking)
            Shares.Add((Seconds / 60, guild.Gold, guild.Level, guild.SharesWith(Taps)));
        if ((next - 1) / RoomsPerFloor > (deepest - 1) / RoomsPerFloor)
            Tell($"floor {(next - 1) / RoomsPerFloor + 1}");
        deepest = Math.Max(deepest, room);
        if (room == FirstChests && Runs.Count == 0)
            OpenChests();
        MeetMimic();
        Rooms.Add((Seconds / 60, room));
    }

    void ReturnToTown()
    {
        var points = Rules.ApReward(room);
        Runs.Add(new(
            Runs.Count + 1, (Seconds - runStart) / 60, startRoom, room, points,
            found > 0 ? ((matchedAt ?? Seconds) - openedAt) / 60 : null));
        Tell("home");
        guild.RelicPoints += points;
        guild.SkillPoints += PrestigeInfoData.CalculateSkillPointReward(room, Math.Max(deepestReturn, 1));
        var (floor, inFloor) = PrestigeInfoData.CalculateStartFloorAndRoom(Rules, deepest, keys);
        keys += PrestigeInfoData.CalculateKeyReward(keys, deepest);
        deepestReturn = Math.Max(deepestReturn, room);

        if (Runs.Count == 1)
            guild.SkillPoints += player.BoughtSkillPoints;
        guild.StartRun();
        guild.SpendPoints(deepest / RoomsPerFloor + 1);
        Seconds += (IsHurried ? HurriedMinutesInTown : MinutesInTown) * 60;
        runStart = Seconds;
        mp = 0;
        startRoom = (int)FloorInfoData.CalculateCurrentRoom(floor, inFloor);
        wayHome = Math.Max(FirstWayHome, PrestigeInfoData.CalculateNextReturnRoom(deepestReturn, startRoom));
        Enter(startRoom);
        guild.Gold = Rules.StartGold(room);
        if (Runs.Count == 1)
            Present("first_return");
        OpenChests();
    }

    /// <summary>
    /// Clever players save chests for the start of a run, where gold is rare. If a chest held more than this place is
    /// worth, the way back would be free.
    /// </summary>
    void OpenChests()
    {
        (found, fought, openedAt, wonAt, matchedAt) = (0, 0, Seconds, Seconds, null);
        while (chests.TryDequeue(out var chest))
            foreach (var gold in Chests.Draw(chest, luck: 0, dice).Where(thing => thing.Type == "max_progress_gold"))
                found += gold.Num * Rules.ChestGold(room);
        guild.Gold += found;
    }

    void Tell(string what) => News.Add((Seconds / 60, room, what));
}
