using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What makes the party stronger. All that it deals is per second.</summary>
public static partial class Adviser
{
    /// <summary>
    /// The guild master's own levels go before the party's if they do so many times as much. For less the player would
    /// go to and fro between two tabs.
    /// </summary>
    const double WorthAWay = 1.25;

    /// <summary>A new friend counts so many times as much as he brings at once: he grows with all later gold.</summary>
    const double GrowsOn = 1.1;

    /// <summary>How many times as strong as now the party must be to beat the boss alone.</summary>
    /// <param name="party">The damage that it deals.</param>
    static double BossNeeds(GuildStanding guild, LargeNumber party) => guild.Boss is { } boss && party > 0
        ? (double)(boss.Hp / (party * boss.Seconds))
        : 0;

    /// <summary>
    /// The best of the things that gold does for the fight, or what the player is on his way to: its button waits for
    /// him. What it brings is told as the party tab counts it, where he looks for it afterwards.
    /// </summary>
    /// <returns>Also how many times as strong the party can be once all the gold is spent.</returns>
    static (Advice Advice, double Worth) BestPurchase(
        GuildStanding guild, (Advice Advice, double Worth) levels, Advice own)
    {
        // After a return friends are called back first, for alone nobody gets far. A full party calls them if they cost
        // little or add most.
        if (Join(guild, SeatState.Waits) is { Advice.Gain: >= WorthSaying } friends
            && (IsGrowing(guild) || IsSmall(guild, friends.Advice)
                || friends.Advice.Gain >= levels.Advice.Gain))
            return friends;
        // Gold that was a gift for the next friend is not spent on levels.
        if (guild.AwaitsFriend && guild.Seats.Any(seat => seat.State == SeatState.IsForSale))
            return Join(guild, SeatState.IsForSale);
        var chosen = Again(guild, levels.Advice, own);
        if (chosen.Gain >= WorthSaying)
            return (chosen, Math.Max(chosen.Gain, Math.Max(levels.Worth, own.Gain)));
        var others = own.Gain > levels.Worth * WorthAWay ? (Advice: own, Worth: own.Gain) : levels;
        // The next friend goes first, unless levels do clearly more. As long as they are not six, he need only do as
        // much as the one purchase that would be named instead.
        return guild.Seats.Any(seat => seat.ComesFirst(guild.Gold, guild.Rules))
            && Join(guild, SeatState.IsForSale) is var friend
            && (friend.Worth * GrowsOn >= others.Worth
                || (IsGrowing(guild) && friend.Advice.Gain >= others.Advice.Gain))
                ? friend
                : others;
    }

    /// <summary>Whether the first party still has room. Each new friend in it counts, however weak he is.</summary>
    static bool IsGrowing(GuildStanding guild) => Members(guild).Count() < PartySlotData.PerParty;

    static bool IsSmall(GuildStanding guild, Advice friends) => guild.Seats
        .Where(seat => seat.State == SeatState.Waits).Take((int)friends.Count)
        .Aggregate((LargeNumber)0, (sum, seat) => sum + seat.PriceFor(guild.Rules)) <= guild.Gold * Small;

    /// <summary>What the player has chosen, as it stands now.</summary>
    static Advice Again(GuildStanding guild, params Advice[] ways) => guild.Chosen.Kind == AdviceKind.RaiseLevels
        ? RaiseChosen(guild)
        : Array.Find(ways, way => way.Kind == guild.Chosen.Kind);

    /// <summary>As many friends as the gold lasts for, the cheapest first.</summary>
    /// <returns>Also how many times as strong the party can be with the rest of the gold.</returns>
    static (Advice Advice, double Worth) Join(GuildStanding guild, SeatState state)
    {
        var (gold, joining) = (guild.Gold, new List<Seat>());
        foreach (var seat in guild.Seats)
            if (seat.State == state && ComesAlong(joining.Count, seat.PriceFor(guild.Rules), gold))
            {
                gold -= seat.PriceFor(guild.Rules);
                joining.Add(seat);
            }
        if (joining.Count == 0)
            return default;
        var (before, more) = (Strength(Members(guild), guild), Strength(joining, guild));
        var rest = Raise(guild, [.. Members(guild), .. joining], gold);
        return (
            new(
                state == SeatState.Waits ? AdviceKind.CallFriends : AdviceKind.OpenPlace, Gain(before, more),
                joining.Count, (int)joining[0].Slot.Id, joining[0].Name),
            Gain(before, more) + rest.Gain - 1);
    }

    /// <summary>
    /// Whether somebody joins together with others. Once they are six, whoever costs much of the gold waits: levels may
    /// do more.
    /// </summary>
    /// <param name="others">How many join before this one. One more is in the party already.</param>
    /// <param name="gold">What is left after the others are paid.</param>
    public static bool ComesAlong(int others, LargeNumber price, LargeNumber gold) =>
        price <= (others + 1 < PartySlotData.PerParty ? gold : gold * Small);

    /// <summary>The party as its tab counts it: with those who are out for a while.</summary>
    static IEnumerable<Seat> Members(GuildStanding guild) => guild.Seats.Where(seat => seat.IsInParty);

    static Advice Cure(GuildStanding guild)
    {
        var struck = guild.Seats.Count(seat => seat.State == SeatState.Struck);
        if (struck == 0 || !guild.CanCure)
            return default;
        var all = Members(guild).ToArray();
        // The guild's own rules leave out whoever sleeps for a moment, and nobody has to cure him.
        var well = Array.FindAll(all, static seat => seat.State == SeatState.Fights);
        var before = Damage(well, WithFighters(guild, well));
        return new(AdviceKind.Cure, Gain(before, Damage(all, WithFighters(guild, all)) - before), struck);
    }

    /// <summary>Training for whoever deals most: he makes most of it, and what he does for others grows too.</summary>
    static Advice Train(GuildStanding guild)
    {
        var fighters = guild.Seats.Where(seat => seat.State == SeatState.Fights).ToArray();
        var best = fighters.OrderByDescending(seat => seat.DamageFor(guild)).FirstOrDefault();
        if (best.Trained <= best.Proficiency)
            return default;
        var before = Damage(fighters, WithFighters(guild, fighters));
        fighters[Array.IndexOf(fighters, best)] = best with { Proficiency = best.Trained };
        return new(
            AdviceKind.TrainFriend, Gain(before, Damage(fighters, WithFighters(guild, fighters)) - before),
            best.Trained, (int)best.Slot.Id, best.Name);
    }

    /// <summary>The guild with only these in the fight: what each of them can do helps all others.</summary>
    static GuildStanding WithFighters(GuildStanding guild, IEnumerable<Seat> fighters) => guild with
    {
        Rules = guild.Rules.WithParty(fighters.Select(seat => seat.Fighter), guild.Dungeon.Id),
    };

    /// <summary>How many times as strong the party is with so much more. Nothing cannot be multiplied.</summary>
    static double Gain(LargeNumber party, LargeNumber more) =>
        party > 0 ? (double)((party + more) / party) : more > 0 ? double.PositiveInfinity : 0;

    static LargeNumber Strength(IEnumerable<Seat> seats, GuildStanding guild) =>
        seats.Aggregate((LargeNumber)0, (sum, seat) => sum + seat.StrengthFor(guild.Rules));

    static LargeNumber Damage(IEnumerable<Seat> seats, GuildStanding guild) =>
        seats.Aggregate((LargeNumber)0, (sum, seat) => sum + seat.DamageFor(guild));
}
