using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// Looks at a guild and names what pays most now. It never fills the list for its own sake: who does well hears nothing
/// but his next aim.
/// </summary>
public static partial class Adviser
{
    /// <summary>The longest list of advice.</summary>
    public const int Most = 4;

    /// <summary>Advice must make the party at least so many times as strong. A skill of +20 % still counts.</summary>
    public const double WorthSaying = 1.19;

    /// <summary>Whoever hears of something for the first time wants to know it for much less.</summary>
    const double WorthKnowing = 1.06;

    /// <summary>What makes the party so many times as strong is due: nobody should miss it.</summary>
    const double Due = 2;

    /// <summary>
    /// A new line-up must make the party so many times as strong. It may send home an adventurer who has only just
    /// come.
    /// </summary>
    const double WorthParting = 2;

    /// <summary>
    /// The gold of the next minutes makes the party so many times as strong as the gold at hand can. Only a boss who
    /// needs more than that is a reason to go home.
    /// </summary>
    const double SoonThere = 1.5;

    /// <summary>
    /// The party is sure to beat a boss who needs at most this share of its strength. The rest is for bad luck.
    /// </summary>
    const double Sure = 0.8;

    /// <summary>A room that takes longer is slow.</summary>
    public const double SecondsOfSlowRoom = 12;

    /// <summary>The same for whoever has never been home, and does not know yet how much that is worth.</summary>
    const double SecondsOfFirstSlowRoom = 6;

    const int RoomsToLookAround = 3;

    /// <summary>
    /// While rooms are slow, an aim that is further away is no reason to stay: whoever goes home now is deeper an hour
    /// later. With less patience he would be on his way home all the time.
    /// </summary>
    const double SecondsOfPatience = 300;

    /// <summary>
    /// Whoever has heard of home hears nothing else before rooms are clearly faster: with each purchase they fall
    /// faster for a moment.
    /// </summary>
    const double Weariness = 1.25;

    /// <summary>
    /// Whose gold can make the party so many times as strong does not go home yet. Relics and training can wait: they
    /// are as good in the next journey.
    /// </summary>
    const double WorthStaying = 1.5;

    /// <summary>And who has heard of home turns back for no less, or the advice would change with each coin.</summary>
    const double WorthTurning = 3;

    public static Counsel Advise(GuildStanding guild)
    {
        // Running skills and mimics' gifts do not count: they are over before a purchase has paid.
        guild = guild with { Rules = guild.Rules with { Moment = new() } };
        var party = Damage(guild.Seats.Where(seat => seat.State == SeatState.Fights), guild);
        // Nobody keeps up his quickest pace through a whole fight.
        var steady = guild with { TapsPerSecond = Math.Min(guild.TapsPerSecond, SkillScales.TapsPerSecond) };
        var (alone, hand) = (BossNeeds(guild, party), Gain(party, Taps(steady, guild.MasterLevel)));
        // What gold does is read from the party tab, where those count who are out for a while.
        guild = WithFighters(guild, Members(guild));
        var (levels, own) = (RaiseLevels(guild), RaiseMaster(guild));
        var (purchase, worth) = BestPurchase(guild, levels, own);
        var goal = Goal(guild, purchase);
        if (goal.Kind != AdviceKind.None)
            purchase = goal.IsSoon ? default : goal;
        var needs = alone / (Math.Max(hand, 1) * Math.Max(guild.SkillGain, guild.FullSkillGain));
        // A return costs levels and gold. It is advised only if even all the gold would not help against the boss.
        var isStuck = guild.HasLost && needs > Math.Max(worth, 1) * SoonThere;
        var (home, cure) = (GoHome(guild), Cure(guild));
        var best = new[]
        {
            AgainstBoss(guild, alone, hand), cure, RaiseSkills(guild), purchase,
            OtherWay(purchase, levels.Advice, own), DiscoverRelic(guild), Train(guild),
            isStuck ? home : default,
            // No new line-up while a cure is worth it: those who are out hold their places.
            cure.Gain < WorthSaying && guild.GainOfAuto >= WorthParting
                ? new(AdviceKind.LineUp, guild.GainOfAuto)
                : default,
        }.Where(way => way.Gain >= WorthSaying || way.Kind == AdviceKind.FightBoss || IsNews(way, guild)
                || (way.Kind == AdviceKind.OpenPlace && IsGrowing(guild)))
            .OrderByDescending(UrgencyOf).ToArray();
        var hasMore = worth >= (guild.IsTired ? WorthTurning : WorthStaying);
        var (aim, others) = (AimOf(guild, hasMore), Errands(guild).Prepend(goal));
        if (aim is { IsFar: true } far)
            aim = far with { HomeGain = home.Gain };
        // Where home is worth more, nobody has to hear of each level that he could buy.
        var due = DueOf(best, guild).Where(way => aim is not { IsFar: true } || !way.TakesGold).ToArray();
        var trip = home with { Gain = 0, IsTimely = aim is { IsFar: true } };
        Advice[] all =
        [
            .. due, .. trip.IsTimely ? [trip] : Array.Empty<Advice>(), .. best,
            .. others.Append(trip).Where(way => way.Count > 0),
        ];
        return new([.. all.DistinctBy(way => way.Kind).Take(Most)], due.Length > 0, aim, needs);
    }

    /// <summary>What nobody should miss, first of all what the player has chosen.</summary>
    static Advice[] DueOf(Advice[] best, GuildStanding guild) =>
    [
        .. best
            .Where(way => way.Gain >= Due || way.Kind is AdviceKind.CallFriends or AdviceKind.OpenPlace
                    or AdviceKind.FightBoss or AdviceKind.UseSkills or AdviceKind.FillMp
                || CallsForSkills(way, guild)
                || way.Kind == guild.Chosen.Kind)
            // Training comes first once, and so does a friend who can learn from a shard. Nobody would ever know what
            // they are good for.
            .Prepend(Array.Find(best, way => IsNews(way, guild)))
            .Prepend(guild.Pupil is { IsNews: true } ? Teach(guild) : default)
            // How much a skill is worth depends on who uses it. Those known before a return go before new ones.
            .Append(Learn(guild, guild.Refresher)).Append(Furnish(guild)).Append(Learn(guild, guild.Lesson))
            .Concat(best.Where(way => way.TakesGold && way.Kind != AdviceKind.RaiseSkills))
            .Where(way => way.Kind != AdviceKind.None && !IsOwnAffair(way, guild))
            .OrderByDescending(way => way.Kind == guild.Chosen.Kind),
    ];

    /// <summary>What waits for the player without making the party stronger at once.</summary>
    static Advice[] Errands(GuildStanding guild) =>
    [
        new(AdviceKind.FurnishRoom, 0, guild.SkillPoints), Teach(guild),
        new(AdviceKind.OpenPresents, 0, guild.Presents),
        new(AdviceKind.MeetNewcomers, 0, guild.Newcomers), new(AdviceKind.OpenChests, 0, guild.Chests),
    ];

    static bool IsNews(Advice way, GuildStanding guild) =>
        way is { Kind: AdviceKind.TrainFriend, Gain: >= WorthKnowing } && guild.HasTrainingNews;

    static Advice Teach(GuildStanding guild) =>
        guild.Pupil is { } pupil ? new(AdviceKind.TeachFriend, 0, Count: 1, pupil.Slot, pupil.Name) : default;

    /// <summary>
    /// Whether the player does this without advice: using skills in a fight, and spending gold on levels as he likes.
    /// Once a boss has beaten him, he hears all.
    /// </summary>
    static bool IsOwnAffair(Advice way, GuildStanding guild) => !guild.HasLost && way.Kind switch
    {
        AdviceKind.UseSkills or AdviceKind.FillMp => true,
        AdviceKind.RaiseEverybody or AdviceKind.RaiseLevels or AdviceKind.RaiseMaster =>
            guild.ChoosesLevels && way.Kind != guild.Chosen.Kind,
        _ => false,
    };

    /// <summary>The least that beats the boss: fighting again, using skills, or an MP drink for them.</summary>
    /// <param name="alone">How many times as strong the party must be to win without the player.</param>
    /// <param name="hand">How many times as strong the player's taps make it.</param>
    static Advice AgainstBoss(GuildStanding guild, double alone, double hand) =>
        alone <= 0 ? default
        : alone <= Math.Max(hand, Sure) ? guild.HasLost
            ? new(AdviceKind.FightBoss, IsSure(guild, alone) ? double.PositiveInfinity : hand)
            : default
        : alone <= Sure * hand * guild.SkillGain ? new(AdviceKind.UseSkills, guild.SkillGain)
        : alone <= Sure * hand * guild.FullSkillGain ? new(AdviceKind.FillMp, guild.FullSkillGain)
        : default;

    /// <summary>Whether the party wins without the player even if the boss strikes down the strongest.</summary>
    static bool IsSure(GuildStanding guild, double alone) =>
        guild.Boss is { } boss && alone * boss.Seconds <= Sure * boss.LeastSeconds;

    /// <summary>New skill points are mentioned once. The player may well want to save them for a better room.</summary>
    static Advice Furnish(GuildStanding guild) => guild.HasNewPoints && guild.SkillPoints > 0
        ? new(AdviceKind.FurnishRoom, 0, guild.SkillPoints)
        : default;

    /// <summary>
    /// First the boss who can be beaten now, and those who wait outside, then those who are out. What costs next to
    /// nothing comes before what takes all the gold, unless that does much more.
    /// </summary>
    static double UrgencyOf(Advice way) => way.Kind switch
    {
        AdviceKind.FightBoss or AdviceKind.UseSkills or AdviceKind.CallFriends or AdviceKind.OpenPlace =>
            double.PositiveInfinity,
        AdviceKind.Cure => double.MaxValue,
        AdviceKind.RaiseSkills => Math.Max(way.Gain, Due),
        _ => way.Gain,
    };

    /// <summary>The first way home, and after that the next floor that no return has counted yet.</summary>
    static Aim? AimOf(GuildStanding guild, bool hasMore)
    {
        if (guild.HomeRoom <= 0)
            return null;
        var isOpen = guild.Room >= guild.HomeRoom;
        var room = isOpen
            ? PrestigeInfoData.CalculateNextSkillPointReward(guild.Room, guild.PaidRoom)
            : guild.HomeRoom;
        var (floor, place) = FloorInfoData.CalculateCurrentFloorRoom(room);
        return new(
            floor, place, room - guild.Room,
            isOpen
                ? PrestigeInfoData.CalculateSkillPointReward(room, LargeNumber.Max(guild.Room, guild.PaidRoom))
                : 0)
        {
            IsFar = isOpen && !hasMore && !guild.HasJustReturned && HasLookedAround(guild)
                && IsSlow(guild, room - guild.Room),
        };
    }

    /// <summary>Nobody is sent home from the first rooms of a floor that he has fought for.</summary>
    static bool HasLookedAround(GuildStanding guild) =>
        guild.HasLost || FloorInfoData.CalculateCurrentFloorRoom(guild.Room).Room > RoomsToLookAround;

    static bool IsSlow(GuildStanding guild, LargeNumber rooms)
    {
        var seconds = guild.SecondsPerRoom * (guild.IsTired ? Weariness : 1);
        return seconds > (guild.PaidRoom > 0 ? SecondsOfSlowRoom : SecondsOfFirstSlowRoom)
            && seconds * (double)rooms > SecondsOfPatience;
    }

    static Advice DiscoverRelic(GuildStanding guild)
    {
        var relics = RelicsFor(guild.RelicPoints, guild);
        return new(AdviceKind.DiscoverRelic, relics > 0 ? With(relics, guild.Rules) : 0, relics);
    }

    /// <summary>What a return brings in points is sure; how strong they make depends on how they are spent.</summary>
    static Advice GoHome(GuildStanding guild)
    {
        if (guild.HomeRoom <= 0 || guild.Room < guild.HomeRoom)
            return default;
        var points = guild.Rules.ApReward(guild.Room);
        return new(
            AdviceKind.GoHome, With(RelicsFor(guild.RelicPoints + points, guild), guild.Rules), points,
            SkillPoints: PrestigeInfoData.CalculateSkillPointReward(guild.Room, guild.PaidRoom));
    }

    /// <summary>How many new relics the points last for.</summary>
    static int RelicsFor(LargeNumber points, GuildStanding guild)
    {
        var found = 0;
        while (found < guild.HiddenRelics)
        {
            points -= CalculateAP.GetDiscoverNextApCost(guild.Relics + found);
            if (points < 0)
                break;
            found++;
        }
        return found;
    }

    /// <summary>Every relic adds to all damage, whatever else it does.</summary>
    public static double With(int relics, Rules rules) =>
        1 + relics * BonusOfRelic / (double)rules.AllLegacyItemDamage(1);

    static double BonusOfRelic => MasterData.Legacy.GetAll().Min(relic => (double)relic.LegacyDmgBouns);
}
