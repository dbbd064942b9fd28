using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What gold does for the guild master himself.</summary>
public static partial class Adviser
{
    /// <summary>
    /// Skills and friends that cost at most this share of the gold go before levels. The party hardly misses it.
    /// </summary>
    public const double Small = 0.25;

    /// <summary>
    /// A new skill does more than levels of the old ones. Before these are named it may cost this share of the gold.
    /// </summary>
    const double Half = 0.5;

    /// <summary>
    /// Levels of the old skills must make the party so many times as strong to be named, and so many to be said over
    /// the fight. There are new ones to buy all the time, and only whoever has just lost wants to hear of each.
    /// </summary>
    const double WorthPractice = 1.3, WorthCalling = 1.8;

    /// <summary>
    /// The guild master's levels up to the next leap of his taps, or to a later one that costs little. What they add
    /// depends on how fast he taps. Those who are out count: they are back before it pays.
    /// </summary>
    static Advice RaiseMaster(GuildStanding guild)
    {
        var members = Members(guild).ToArray();
        var party = Damage(members, WithFighters(guild, members));
        if (guild.Rules.PlayerJump(guild.MasterLevel, guild.Gold) is not { } leap
            || leap > MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX")
            || guild.Rules.CoinsConsumesForPlayer(guild.MasterLevel, leap) > guild.Gold)
            return default;
        var level = (uint)leap;
        var now = Taps(guild, guild.MasterLevel);
        return new(AdviceKind.RaiseMaster, Gain(party + now, Taps(guild, level) - now), level - guild.MasterLevel);
    }

    /// <summary>What the guild master's taps deal to a boss in a second.</summary>
    static LargeNumber Taps(GuildStanding guild, uint level)
    {
        var strikes = Members(guild).Aggregate((LargeNumber)0, (sum, seat) => sum + seat.StrikeFor(guild.Rules));
        return guild.TapsPerSecond * guild.Rules.TotalTapDamage(level, strikes, ceiling: false)
            * Pace.AverageFactor(guild.Rules, isBoss: true);
    }

    static Advice Learn(GuildStanding guild, Lesson? offered)
    {
        if (offered is not { } lesson)
            return default;
        var isReady = guild.MasterLevel >= lesson.Level;
        var levels = isReady ? 0 : guild.Rules.CoinsConsumesForPlayer(guild.MasterLevel, lesson.Level);
        var share = guild.Said == AdviceKind.LearnSkill ? 1 : guild.Drill is null ? Small : Half;
        return levels + lesson.Price <= guild.Gold * share
            ? new(AdviceKind.LearnSkill, Gain: 0, isReady ? 0 : lesson.Level, Name: lesson.Name)
            : default;
    }

    static bool CallsForSkills(Advice way, GuildStanding guild) =>
        way.Kind == AdviceKind.RaiseSkills && (guild.HasLost || way.Gain >= WorthCalling);

    static Advice RaiseSkills(GuildStanding guild) => guild.Drill is { Gain: >= WorthPractice } drill
        && Learn(guild, guild.Lesson).Kind == AdviceKind.None
        ? new(AdviceKind.RaiseSkills, drill.Gain, drill.Skills, Name: drill.Name)
        : default;
}
